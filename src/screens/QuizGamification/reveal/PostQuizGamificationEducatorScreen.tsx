import type { QuizSection, ScreenPollResult } from '@kovani/app/models/liveQuiz';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  LiveScreen,
  type LiveScreenState,
  liveActions,
  readVisit,
} from '@kovani/app/screen-frame/live/LiveScreen';
import {
  getQuizCurrentAnswerStats,
  getTopLeaderboard,
  selectQuizResults,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { ON_BLUE } from '@kovani/app/ui-components/composite/live/look';
import { QuizLeaderboardList } from '@kovani/app/ui-components/composite/live/QuizLeaderboardList';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { getRandomValueFromArray } from '@kovani/app/utils/generalUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { BluePage, GROWS } from '../parts';
import { handOn, mapRunning } from '../running';
import { AnswerPollCard } from './answerCards';
import { RevealFlow, type RevealState } from './RevealFlow';
import { QuizResultsShimmer, RevealPages } from './RevealPages';

const PAGE_HEIGHT = scaledSize(365);
const LEADERS_SHOWN = 10;
const CHEERS = [
  'Good job! Keep it going',
  'Amazing! You guys are good at this',
  'Awesome! you are on a roll',
];

const actions = { ...liveActions, getQuizCurrentAnswerStats, getTopLeaderboard };

const mapState = (state: RootState, props: ScreenProps) => ({
  ...mapRunning(state, props),
  leaders: selectQuizResults(state, readVisit(props.navigation).quizUid).leaderboardData?.leaderboard,
});

type State = LiveScreenState & RevealState;

/** The screen between two questions of a host who doesn't play. */
class PostQuizGamificationEducatorScreen extends LiveScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  override state: State = {};
  readonly #cheer = getRandomValueFromArray(CHEERS, CHEERS.length);
  readonly #flow = new RevealFlow({
    follower: this.follower,
    loadStats: () => this.props.getQuizCurrentAnswerStats(this.visit.quizUid),
    loadLeaderboard: () => this.props.getTopLeaderboard(this.visit.quizUid),
    onChange: (changes) => this.setState(changes),
  });

  protected override onScreenMount() {
    this.#flow.start();
  }

  protected override onResynced({ currentSection }: ScreenPollResult) {
    return this.#flow.enter(currentSection);
  }

  protected override goToSection(section: QuizSection) {
    if (!this.#flow.enter(section))
      super.goToSection(section, handOn(this.props, this.state.stats?.numberOfLearnersJoined));
  }

  protected override renderLive() {
    const { stats } = this.state;
    const { leaders = [] } = this.props;
    if (!stats) {
      return (
        <BluePage>
          <QuizResultsShimmer isHost height={PAGE_HEIGHT} />
        </BluePage>
      );
    }
    return (
      <BluePage>
        <KvView style={STYLES.top}>
          <Picture name="celebration" size={scaledSize(128)} />
          <H2 text={this.#cheer} style={STYLES.cheer} />
        </KvView>
        <RevealPages
          reveal={this.state}
          height={PAGE_HEIGHT}
          answerPage={<AnswerPollCard stats={stats} />}
          leaderboardPage={
            <QuizLeaderboardList leaderboardList={leaders} displayCount={LEADERS_SHOWN} style={GROWS} />
          }
        />
      </BluePage>
    );
  }
}

const STYLES = {
  top: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
  },
  cheer: { ...ON_BLUE, textAlign: 'center' },
} as const;

export default connectScreen(
  'PostQuizGamificationEducatorScreen',
  mapState,
  actions,
  PostQuizGamificationEducatorScreen,
);
