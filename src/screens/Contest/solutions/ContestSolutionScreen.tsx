/*
 * Loads and shows the solutions of a contest, either one just played or a past one. A live contest
 * needs two requests, for questions and for answers, which #solutions joins into the shape that a
 * past contest delivers in one piece. The responses reach rendering through the store, and #fetch
 * reports only whether all of them came. From the list the learner can save a question, report it
 * or play its video, which leads on to the feedback screen.
 */
import {
  EVENT_VANTOR_QUESTION_REPORTED,
  EVENT_VANTOR_VIDEO_PLAYED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import { showSavedToast } from '@kovani/app/components/questions/SaveIcon';
import type { ContestSolutions } from '@kovani/app/models/contest/solutions';
import { contentIn, linkIn, type QuizSolution } from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as contest from '@kovani/app/store/slices/contest';
import { selectHasRunningPlan } from '@kovani/app/store/slices/contestLearner';
import { getQuizSolutions, getUserAnswers, selectQuizResults } from '@kovani/app/store/slices/liveQuiz';
import { changeSavedContent, ENTITY_TYPE_QUESTION } from '@kovani/app/store/slices/save';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { ContestSolutionList } from './ContestSolutionList';

/** `contestUid` names the live quiz of a contest that was just played, else the contest, as `contestUidEvent` does. */
const readParams = paramsReader('ContestSolutionScreen', {
  contestUid: required(readText),
  contestUidEvent: readText,
  isLive: readFlag,
  segmentEventData: readRecord,
});

const actions = {
  changeSavedContent,
  setLoading: contest.setLoading,
  fetchContestEndedSolution: contest.fetchContestEndedSolution,
  getQuizSolutions,
  getUserAnswers,
};

/** The languages in which a contest that was just played is known; a past one has its own. */
const NO_LANGUAGES = { availableLanguages: [] };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { contestUid, isLive } = readParams(navigation);
  const currentGoal = selectPageGoal(state, navigation);
  const { quizSolutions, userAnswers } = selectQuizResults(state, contestUid);
  // NO_LANGUAGES is a constant because a literal here would be a new object on each call and look
  // like a changed prop.
  return {
    currentGoal,
    isZelraUser: selectHasRunningPlan(state, currentGoal?.uid ?? ''),
    loading: contest.selectIsContestPageLoading(state),
    quizSolutions,
    userAnswers,
    languageData: contest.selectContestLanguageData(state, contestUid) ?? NO_LANGUAGES,
    endedSolution: isLive ? undefined : contest.selectContestEndedSolution(state, contestUid),
  };
}

/** Every question of a contest with the learner's result, the correct answer and the video solution. */
class ContestSolutionScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Read once, so loading, rendering and events agree on the same contest for as long as the
   * screen lives.
   */
  readonly #params = readParams(this.props.navigation);
  /**
   * The uids of questions with a save request under way. Nothing drawn depends on it, so it is not
   * part of the state.
   */
  readonly #saving = new Set<string>();

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * The flag is cleared in finally, so also after an error. Were it left set, renderScreen would
   * stay on the loader and never reach the failure view or the list.
   */
  readonly #load = () => {
    this.props.setLoading(true);
    this.load(() => this.#fetch().finally(() => this.props.setLoading(false)));
  };

  async #fetch() {
    const { contestUid, isLive } = this.#params;
    const responses: readonly unknown[] = await Promise.all(
      isLive
        ? [this.props.getQuizSolutions(contestUid), this.props.getUserAnswers(contestUid)]
        : [this.props.fetchContestEndedSolution(contestUid)],
    );
    // One missing response is enough to give undefined: for a live contest, questions without
    // answers do not count as loaded.
    return responses.every(Boolean) || undefined;
  }

  /** Also those of an earlier visit, if they can't be loaded again. */
  get #solutions(): ContestSolutions | undefined {
    const { quizSolutions, userAnswers, languageData, endedSolution } = this.props;
    if (!this.#params.isLive) return endedSolution;
    // Both halves must be there; with only one of them the result is undefined and no list is
    // drawn.
    return quizSolutions && userAnswers && { ...languageData, questions: quizSolutions, userAnswers };
  }

  readonly #toggleSaved = (question: QuizSolution, language: number) => {
    const { uid, content } = question;
    // A second tap is ignored until the first request is answered, so opposite requests for one
    // question cannot overtake each other. Other questions can be saved meanwhile.
    if (this.#saving.has(uid)) return;
    this.#saving.add(uid);
    // The wanted state is the reverse of what the card showed when tapped, and the toast later
    // reports this same value.
    const isSaved = !question.isSaved;
    const saved = {
      uid,
      entityType: ENTITY_TYPE_QUESTION,
      title: contentIn(content, language),
    };
    this.whenResolved(this.props.changeSavedContent(saved, isSaved, this.props.currentGoal), (response) => {
      // Removed before the response is looked at, so that after a failed request the learner can
      // try again.
      this.#saving.delete(uid);
      if (response) showSavedToast(isSaved);
    });
  };

  readonly #gotToVideoSolutionScreen = (question: QuizSolution, language: number) => {
    const { navigation, currentGoal } = this.props;
    const { contestUid, segmentEventData } = this.#params;
    vantorAnalytics.sendSegmentEvent(
      { ...segmentEventData, questionUid: question.uid },
      EVENT_VANTOR_VIDEO_PLAYED,
    );
    // The link is picked in the language the card was showing, so the video matches the text.
    navigationHelper.goToDoubtSolutionVideo(navigation, linkIn(question.video, language), {
      goalId: currentGoal?.uid,
      isContest: true,
      // Going back from the player opens the feedback screen for this question, with the same
      // event data as the play event.
      onBackPress: () =>
        navigationHelper.gotToContestSolutionFeedBackScreen(
          navigation,
          contestUid,
          question.uid,
          segmentEventData,
        ),
    });
  };

  /**
   * The reasons are sent as one text joined by commas. The question uid follows the spread and so
   * wins over one in the event data.
   */
  readonly #sendReportEvent = (questionUid: string, reasons: readonly string[]) =>
    vantorAnalytics.sendSegmentEvent(
      { ...this.#params.segmentEventData, questionUid, questionReportReason: reasons.join() },
      EVENT_VANTOR_QUESTION_REPORTED,
    );

  protected override renderScreen() {
    const solutions = this.#solutions;
    // Tested first, so a reload shows the loader even when solutions of an earlier visit are in
    // the store.
    if (this.props.loading) return this.getLoader();
    // The failure view appears only if there is nothing to show: after a failed load, earlier
    // solutions are still listed. With no solutions and no failure, the loader stays.
    if (!solutions) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    // The list gets contestUidEvent because after a live contest contestUid names the quiz. The
    // save handler is passed only to learners with a running plan, and without it the cards leave
    // out the button.
    return (
      <ScreenWrapper>
        <ContestSolutionList
          contestUid={this.#params.contestUidEvent}
          solutions={solutions}
          onPlayVideo={this.#gotToVideoSolutionScreen}
          onToggleSaved={this.props.isZelraUser ? this.#toggleSaved : undefined}
          onReport={this.#sendReportEvent}
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('ContestSolutionScreen', mapState, actions, ContestSolutionScreen);
