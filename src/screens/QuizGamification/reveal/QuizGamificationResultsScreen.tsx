/*
 * Takes a player through the outcome of one question: text, animation and XP on top, the room's
 * answers and then the leaderboard below. Two requests start on mount, one here for the learner's
 * own result and one in RevealFlow for the room's, and the shimmer stays until both have
 * succeeded. Later sections pass through #enterSection, which lets the flow decide whether the
 * screen stays and may ask for the own result again. A section that the flow refuses opens the
 * next screen, with the round score where it is known.
 */
import {
  LiveSectionScreen,
  type LiveSectionState,
  liveActions,
  readVisit,
} from '@kovani/app/components/liveQuiz/LiveSectionScreen';
import { QuizLeaderboardList } from '@kovani/app/components/liveQuiz/QuizLeaderboardList';
import { ON_BLUE } from '@kovani/app/components/liveQuiz/quizStyles';
import {
  isSameQuestion,
  isSameRound,
  type QuizAnswerStats,
  type QuizSection,
  type ScreenPollResult,
  Screens,
  type UserAnswerStats,
} from '@kovani/app/models/liveQuiz';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  getQuizCurrentAnswerStats,
  getTopLeaderboard,
  getUserCurrentAnswerStats,
  selectQuizResults,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { getRandomValueFromArray } from '@kovani/app/utils/generalUtils';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { BluePage, GROWS } from '../BluePage';
import { PRELOAD_DELAY, preload } from '../preload';
import { mapRunningQuiz, nextScreenParams, reportExit, reportExitRequest } from '../runningQuizState';
import { AnswerPollCard, NumericAnswerCard } from './answerCards';
import { RevealFlow, type RevealState } from './RevealFlow';
import { QuizResultsShimmer, RevealPages } from './RevealPages';
import { LATE_TEXT, RESULT_TEXTS, resultTypeOf } from './revealRules';
import { XpGainedMeter } from './XpGainedMeter';

const PAGE_HEIGHT = scaledSize(250);
const LEADERS_SHOWN = 6;

const actions = { ...liveActions, getUserCurrentAnswerStats, getQuizCurrentAnswerStats, getTopLeaderboard };

/**
 * Besides the two sets of answer stats and the leaders, this picks the latest and the answered
 * question, which #isLate compares.
 */
function mapState(state: RootState, props: ScreenProps) {
  const results = selectQuizResults(state, readVisit(props.navigation).quizUid);
  return {
    ...mapRunningQuiz(state, props),
    userCurrentAnswerStats: results.userCurrentAnswerStats,
    quizCurrentAnswerStats: results.quizCurrentAnswerStats,
    leaders: results.leaderboardData?.leaderboard,
    latestQuestion: results.currentQuestionData,
    answeredQuestion: results.answeredQuestion,
  };
}

interface State extends LiveSectionState, RevealState {
  /** Set when the learner's own result arrives. */
  readonly resultText?: string;
}

/** A player's screen between two questions. */
class QuizGamificationResultsScreen extends LiveSectionScreen<
  ConnectedProps<typeof mapState, typeof actions>,
  State
> {
  override state: State = {};
  /**
   * Fixed for the life of the screen. A contest skips the summary preload and the exit reports,
   * and has its points labelled as a score.
   */
  readonly #isContest = this.visit.contestUid !== undefined;
  readonly #flow = new RevealFlow({
    follower: this.follower,
    loadStats: () => this.props.getQuizCurrentAnswerStats(this.visit.quizUid),
    loadLeaderboard: () => this.props.getTopLeaderboard(this.visit.quizUid),
    onChange: (changes) => this.setState(changes),
  });

  /**
   * Neither request waits for the other, so the own result and the room's can arrive in either
   * order.
   */
  protected override onScreenMount() {
    this.#loadOwnResult();
    this.#flow.start();
    if (!this.#isContest)
      this.after(PRELOAD_DELAY, () => preload(import('../summary/QuizGamificationSummaryScreen')));
  }

  // Until a response to this screen arrives, the store holds the previous question's.

  get #own() {
    // The text doubles as the sign that the own result has arrived, so every text in RESULT_TEXTS
    // must be non-empty; an empty one would keep the shimmer on the screen.
    return this.state.resultText ? this.props.userCurrentAnswerStats : undefined;
  }

  get #stats() {
    return this.state.hasStats ? this.props.quizCurrentAnswerStats : undefined;
  }

  /**
   * A failed request leaves the state as it was and asks the follower for a sync. If that brings a
   * section of this question while the own result is still absent, #enterSection calls this method
   * again.
   */
  #loadOwnResult() {
    this.whenResolved(this.props.getUserCurrentAnswerStats(this.visit.quizUid), (response) => {
      if (!response) return this.follower.syncQuizWithTimeout();
      // The text is drawn here and kept in the state rather than in render, where it would change
      // each time. A repeated load draws again.
      const texts = RESULT_TEXTS[resultTypeOf(response.data)];
      this.setState({ resultText: getRandomValueFromArray(texts, texts.length) });
    });
  }

  /**
   * Lets the flow handle a section and reloads the own result where it may be absent or stale.
   * With both results present, an answer section with questionIndex 3 causes no reload, but the
   * same section without an index does. A leaderboard section reloads only while one of the two is
   * absent.
   */
  #enterSection(section: QuizSection): boolean {
    // This has to come first: it makes the flow load or turn the page, and its result decides
    // whether the own result matters here at all.
    const stays = this.#flow.enter(section);
    // Without an index, a learner who was away may be looking at the result of an earlier question.
    const isUncertain = section.section === Screens.ANSWER && section.questionIndex === undefined;
    // Until the room's answers have come, the learner's may have been asked for too early.
    if (stays && (!this.#own || !this.#stats || isUncertain)) this.#loadOwnResult();
    return stays;
  }

  protected override onResynced({ currentSection }: ScreenPollResult) {
    return this.#enterSection(currentSection);
  }

  /**
   * Leaves the screen only for a section that the flow refused; otherwise the flow has already
   * acted on it.
   */
  protected override gotoNextSection(section: QuizSection) {
    if (this.#enterSection(section)) return;
    const stats = this.#stats;
    // A resync can skip to a later round, whose score this screen doesn't know.
    const isRoundKnown = stats && isSameRound(section, stats.currentSection);
    // The score is left undefined when the round differs, when no stats arrived, or when the own
    // result is absent, so the next screen has to accept that.
    super.gotoNextSection(section, {
      ...nextScreenParams(this.props, stats?.numberOfLearnersJoined),
      roundScore: isRoundKnown ? this.#own?.rankInfo.currentRoundScore : undefined,
    });
  }

  /**
   * Requests and confirmed exits are reported for ordinary quizzes only; both hooks do nothing in
   * a contest.
   */
  protected override onExitRequested(isBackKey: boolean) {
    if (!this.#isContest) reportExitRequest(this.props, isBackKey);
  }

  protected override onExitConfirmed() {
    if (!this.#isContest) reportExit(this.props);
  }

  /**
   * True for a learner whose result says not attempted although the latest question is the one
   * marked as answered. The stats must belong to that question too, or the text would be about
   * another one.
   */
  #isLate({ attempted }: UserAnswerStats, { currentSection }: QuizAnswerStats) {
    const { latestQuestion, answeredQuestion } = this.props;
    if (attempted || latestQuestion?.currentQuestion.uid !== answeredQuestion) return false;
    // The check for undefined is needed: with neither a latest nor an answered question, the
    // comparison above finds undefined on both sides and lets the code get here.
    return latestQuestion !== undefined && isSameQuestion(currentSection, latestQuestion.currentSection);
  }

  /**
   * Called only when both results are present, so nothing in here has to deal with a missing one.
   */
  #renderResult(own: UserAnswerStats, stats: QuizAnswerStats) {
    const { user, leaders = [] } = this.props;
    // The same function chose the text in #loadOwnResult, so the animation and the text speak of
    // the same outcome, except where the late text replaces the latter.
    const type = resultTypeOf(own);
    const AnswerCard = stats.isNumeric ? NumericAnswerCard : AnswerPollCard;
    // Rank and score come from the own result, not from the leaders, so they are available even
    // while the list is still empty.
    const { rank, score } = own.rankInfo;
    return (
      <>
        <KvView style={STYLES.result}>
          <LiveRegion>
            <H2 text={this.#isLate(own, stats) ? LATE_TEXT : this.state.resultText} style={STYLES.text} />
          </LiveRegion>
          <AnswerAnimation autoPlay name={type} source={ANIMATIONS[type]} style={STYLES.animation} />
        </KvView>
        <XpGainedMeter
          xpGained={own.xp}
          credits={own.credits}
          questionIndex={stats.currentSection.questionIndex}
          isContest={this.#isContest}
        />
        <RevealPages
          reveal={this.state}
          height={PAGE_HEIGHT}
          answerPage={<AnswerCard stats={stats} own={own} />}
          leaderboardPage={
            <QuizLeaderboardList
              leaderboardList={this.state.hasLeaderboard ? leaders : []}
              own={{
                userUid: user?.uid || '',
                name: user?.fullName ?? '',
                avatar: user?.avatar ?? '',
                rank,
                score,
              }}
              displayCount={LEADERS_SHOWN}
              scoreHeader={this.#isContest ? 'Score' : undefined}
              style={GROWS}
            />
          }
        />
      </>
    );
  }

  protected override renderLive() {
    // Both getters are read once, which lets the check below narrow the types for #renderResult.
    const [own, stats] = [this.#own, this.#stats];
    return (
      <BluePage>
        {own && stats ? this.#renderResult(own, stats) : <QuizResultsShimmer height={PAGE_HEIGHT} />}
      </BluePage>
    );
  }
}

const STYLES = {
  result: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
  text: { ...ON_BLUE, textAlign: 'center' },
  animation: { width: T.ICON_SIZE_GINORMOUS, height: T.ICON_SIZE_GINORMOUS },
} as const;

export default connectScreen(
  'QuizGamificationResultsScreen',
  mapState,
  actions,
  QuizGamificationResultsScreen,
);
