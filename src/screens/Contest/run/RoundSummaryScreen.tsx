/*
 * Shows the score of a finished round until the contest moves on. The first poll accepted by
 * onResynced is kept in the state as `round` and drives what is drawn, while the store's latest
 * poll supplies only the title and learner count on leaving. The score comes from the route or, if
 * that has none, from a request repeated until it is answered. Before the final results the badges
 * and rating are fetched during the pause, because gotoNextSection chooses the next screen by
 * them.
 */
import { AnimatedFillBar } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import { ContestCountdownPill } from '@kovani/app/components/liveQuiz/ContestCountdownPill';
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { QuizGradientBackground } from '@kovani/app/components/liveQuiz/QuizGradientBackground';
import { ON_BLUE, textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import { randomWait } from '@kovani/app/components/liveQuiz/SpreadRequests';
import {
  isSameRound,
  type QuizSection,
  type ScreenPollResult,
  Screens,
  timeLeft,
} from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchBadgesAndRating, selectBadgesAndRating } from '@kovani/app/store/slices/contest';
import {
  getCurrentEpoch,
  getUserCurrentAnswerStats,
  selectScreenPoll,
  selectTimeDiffServer,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H3 } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { storyPages } from './storyPages';

const actions = { ...liveActions, getCurrentEpoch, getUserCurrentAnswerStats, fetchBadgesAndRating };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizUid } = readVisit(navigation);
  return {
    latestPoll: selectScreenPoll(state, quizUid),
    timeDiffServer: selectTimeDiffServer(state),
    earned: selectBadgesAndRating(state, quizUid),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

interface State extends LiveSectionState {
  /** The first poll that found the contest in this summary. */
  readonly round?: ScreenPollResult;
  /**
   * Filled only if the route brought no score; #renderRound prefers the route's value.
   */
  readonly fetchedScore?: number;
}

/**
 * Stands in when timeLeft gives 0, so that the bar still has a time to fill in.
 */
const DEFAULT_BAR_TIME = 5000;
/** The pause lasts only seconds. */
const RETRY_DELAY = 1000;

/** The pause after a contest's round: the round's score and a countdown to what follows. */
class RoundSummaryScreen extends LiveSectionScreen<Props, State> {
  override state: State = {};

  protected override onScreenMount() {
    const { timeDiffServer } = this.props;
    // An offset of 200 is kept, one of 800 is fetched again, and so is 0. Nothing here waits for
    // the answer; a new offset reaches the countdown through the props.
    if (timeDiffServer === 0 || timeDiffServer > 500) this.props.getCurrentEpoch();
    // A learner who joined or came back after the last answer reveal has no score in the route's parameters.
    if (!this.visit.roundScore) this.#fetchScore();
    // Without a poll the follower synchronises with a timeout. A poll that does not belong to this
    // summary makes it synchronise at once, and an accepted one needs nothing more, since
    // onResynced already follows it.
    this.follower.poll((poll) => {
      if (!poll) this.follower.syncQuizWithTimeout();
      else if (!this.onResynced(poll)) this.follower.syncQuiz();
    });
  }

  /**
   * Passes itself to the timer, so an empty response leads to another request after 1000 ms, and
   * so on until one is answered. Being an arrow field, it keeps its `this` there.
   */
  readonly #fetchScore = () => {
    this.whenResolved(this.props.getUserCurrentAnswerStats(this.visit.quizUid), (response) => {
      if (response) this.setState({ fetchedScore: response.data.rankInfo.currentRoundScore });
      else this.after(RETRY_DELAY, this.#fetchScore);
    });
  };

  /**
   * Tells whether the poll belongs to the summary on display. Both refusals come before follow(),
   * so a poll of another section or round is never followed from here.
   */
  protected override onResynced(poll: ScreenPollResult) {
    const { currentSection, nextSection } = poll;
    const { round } = this.state;
    if (currentSection.section !== Screens.ROUND_SUMMARY) return false;
    // The section name alone is not enough: a learner who returns during the next round's pause
    // gets ROUND_SUMMARY again, but for a different round.
    if (round && !isSameRound(round.currentSection, currentSection)) return false;
    this.follower.follow(poll);
    // Later polls of the same round only renew the following. The first one stays in the state,
    // and the badges are not requested a second time.
    if (round) return true;
    this.setState({ round: poll });
    // The last round is the one followed by SUMMARY. Its badges are requested now so that they can
    // be there when gotoNextSection looks at them.
    if (nextSection.section === Screens.SUMMARY) {
      this.after(randomWait(), () => this.props.fetchBadgesAndRating(this.visit.quizUid));
    }
    return true;
  }

  protected override gotoNextSection(section: QuizSection) {
    const { navigation, latestPoll, earned } = this.props;
    const { quizUid, contestUid, contestStartDate, contestDuration } = this.visit;
    const title = latestPoll?.title ?? '';
    // The story screen needs the final section and at least one page. Badges that have not
    // arrived, or a rating of 0 without badges, give no pages, and the base class then leads on as
    // for any other section.
    if (section.section !== Screens.SUMMARY || storyPages(earned).length === 0) {
      super.gotoNextSection(section, {
        quizTitle: title,
        learnersCount: latestPoll?.numberOfLearnersJoined,
        roundScore: undefined,
      });
      return;
    }
    // This way out bypasses the base class's navigation, so the follower is disposed of here,
    // before the screen is replaced.
    this.follower.dispose();
    navigationHelper.gotToContestEndScreen(navigation, quizUid, title, {
      replace: true,
      contestUidEvent: contestUid,
      contestStartDate,
      contestDuration,
    });
  }

  #renderRound({ currentSection, nextSection }: ScreenPollResult) {
    // The index counts from 0: index 0 gives "Your score from Round 1" and "Round 2 starts in". A
    // missing index is taken as 0.
    const { roundIndex = 0, endTime } = currentSection;
    // A route score of 0 is passed over by `||` in favour of the fetched one, and "-" shows until
    // that arrives. A fetched 0 is shown as 0, because `??` skips only a missing value.
    return (
      <>
        <KvView style={styles.bar}>
          <AnimatedFillBar isLinear animationDuration={timeLeft(currentSection) || DEFAULT_BAR_TIME} />
        </KvView>
        <KvView style={styles.middle}>
          <H1 text={this.visit.roundScore || (this.state.fetchedScore ?? '-')} style={styles.score} />
          <H3 text={`Your score from Round ${roundIndex + 1}`} style={styles.note} />
        </KvView>
        <ContestCountdownPill
          startTime={endTime}
          timeDiffServer={this.props.timeDiffServer}
          preText={
            nextSection.section === Screens.SUMMARY
              ? 'Contest results in'
              : `Round ${roundIndex + 2} starts in`
          }
          style={styles.pill}
        />
      </>
    );
  }

  protected override renderLive() {
    const { round } = this.state;
    // Until a poll has been accepted, only the background is drawn.
    return (
      <ScreenWrapper>
        <QuizGradientBackground />
        {round && this.#renderRound(round)}
      </ScreenWrapper>
    );
  }
}

const styles = {
  bar: { flexDirection: 'row', margin: T.SPACING_SMALL },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  score: { ...ON_BLUE, ...textSize(scaledSize(64)) },
  note: { ...ON_BLUE, ...textSize(T.fontSize16) },
  pill: { marginBottom: T.SPACING_MEDIUM },
} as const;

export default connectScreen('RoundSummaryScreen', mapState, actions, RoundSummaryScreen);
