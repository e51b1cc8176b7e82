/*
 * Shows a host who doesn't play the room's answers to a question and then the leaderboard.
 * RevealFlow does the loading and reports flags and bar durations through onChange; these go into
 * the state, while the figures themselves come from the store through mapState. A section that
 * arrives by a resync or as the next step is offered to the flow first, and only one that it
 * refuses leads to another screen. Until the flow reports the first response, a placeholder stands
 * in for the pages.
 */
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { QuizLeaderboardList } from '@kovani/app/components/liveQuiz/QuizLeaderboardList';
import { ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import type { QuizSection, ScreenPollResult } from '@kovani/app/models/liveQuiz';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  getQuizCurrentAnswerStats,
  getTopLeaderboard,
  selectQuizResults,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { getRandomValueFromArray } from '@kovani/app/utils/generalUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { BluePage, GROWS } from '../BluePage';
import { CelebrationIllustration, MissingResultBackground, ResultTypeBackground } from '../backgrounds';
import { PRELOAD_DELAY, preload } from '../preload';
import { mapRunningQuiz, nextScreenParams } from '../runningQuizState';
import { AnswerPollCard } from './answerCards';
import { RevealFlow, type RevealState } from './RevealFlow';
import { EducatorResultsPlaceholder, RevealPages } from './RevealPages';

const PAGE_HEIGHT = scaledSize(365);
const LEADERS_SHOWN = 10;
const CHEERS = [
  'Good job! Keep it going',
  'Amazing! You guys are good at this',
  'Awesome! You are on a roll',
];

const actions = { ...liveActions, getQuizCurrentAnswerStats, getTopLeaderboard };

/**
 * Results are looked up by the quizUid of this visit. The leaders stay undefined as long as the
 * store has no leaderboard for that quiz.
 */
function mapState(state: RootState, props: ScreenProps) {
  const results = selectQuizResults(state, readVisit(props.navigation).quizUid);
  return {
    ...mapRunningQuiz(state, props),
    quizCurrentAnswerStats: results.quizCurrentAnswerStats,
    leaders: results.leaderboardData?.leaderboard,
  };
}

type State = LiveSectionState & RevealState;

/** The screen between two questions of a host who doesn't play. */
class PostQuizGamificationEducatorScreen extends LiveSectionScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  /**
   * With no flag set, #stats is undefined and renderLive draws the placeholder.
   */
  override state: State = {};
  /**
   * Drawn once per instance, so that the text doesn't change with each render.
   */
  readonly #cheer = getRandomValueFromArray(CHEERS, CHEERS.length);
  /**
   * The callbacks read this.props and this.visit when they are called, so the flow keeps working
   * with current props. As setState merges, each change leaves the flags set before it in place.
   */
  readonly #flow = new RevealFlow({
    follower: this.follower,
    loadStats: () => this.props.getQuizCurrentAnswerStats(this.visit.quizUid),
    loadLeaderboard: () => this.props.getTopLeaderboard(this.visit.quizUid),
    onChange: (changes) => this.setState(changes),
  });

  /** Until a response to this screen arrives, the store holds the previous question's. */
  get #stats() {
    return this.state.hasStats ? this.props.quizCurrentAnswerStats : undefined;
  }

  /**
   * Starting the flow sends the first request; nothing else on this screen does so before a
   * section arrives.
   */
  protected override onScreenMount() {
    this.#flow.start();
    this.after(PRELOAD_DELAY, () => preload(import('../summary/QuizGamificationSummaryScreen')));
  }

  /**
   * The result tells whether the flow took the section. A section of another question, or one that
   * is neither an answer nor a leaderboard, gives false.
   */
  protected override onResynced({ currentSection }: ScreenPollResult) {
    return this.#flow.enter(currentSection);
  }

  /**
   * A leaderboard section of the same question only turns the page, so the screen stays. For a
   * refused section the number of learners goes along, or undefined if no stats have arrived.
   */
  protected override gotoNextSection(section: QuizSection) {
    if (!this.#flow.enter(section))
      super.gotoNextSection(section, nextScreenParams(this.props, this.#stats?.numberOfLearnersJoined));
  }

  protected override renderLive() {
    const stats = this.#stats;
    // The list below looks at hasLeaderboard as well, because leaders can still be the standing
    // after the previous question.
    const { leaders = [] } = this.props;
    if (!stats) {
      return (
        <BluePage background={<ResultTypeBackground resultType={null} />}>
          <EducatorResultsPlaceholder height={PAGE_HEIGHT} />
        </BluePage>
      );
    }
    return (
      <BluePage background={<MissingResultBackground />}>
        <KvView style={STYLES.top}>
          <CelebrationIllustration />
          <H2 text={this.#cheer} style={STYLES.cheer} />
        </KvView>
        <RevealPages
          reveal={this.state}
          height={PAGE_HEIGHT}
          answerPage={<AnswerPollCard stats={stats} />}
          leaderboardPage={
            <QuizLeaderboardList
              leaderboardList={this.state.hasLeaderboard ? leaders : []}
              displayCount={LEADERS_SHOWN}
              style={GROWS}
            />
          }
        />
      </BluePage>
    );
  }
}

/**
 * Declared below the class that uses it, which works because it is read only while rendering,
 * after the module has been evaluated.
 */
const STYLES = {
  top: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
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
