import { EVENT_TEST_FINISH, TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { Attempt, type AttemptServer } from '@kovani/app/components/attempts/Attempt';
import type { AttemptState } from '@kovani/app/components/attempts/attemptState';
import { questionReport } from '@kovani/app/components/questions/QuestionReportSheet';
import type { QuestionFeedback } from '@kovani/app/components/questions/TestQuestionCard';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { isAnswered } from '@kovani/app/models/quiz/QuizQuestion';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openInHost } from '@kovani/app/navigation/operations/opens';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { raiseError, raiseSuccess } from '@kovani/app/store/slices/error';
import { selectRouteBelow } from '@kovani/app/store/slices/nav';
import * as quizStore from '@kovani/app/store/slices/quiz';
import { findTopologyNode, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { selectUser } from '@kovani/app/store/slices/user';
import {
  getZelraTestQuestionFeedbackOptions,
  submitSubscriptionFeedback,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { withOutcome } from '@kovani/app/store/withOutcome';
import { activity } from '@kovani/platform/host';
import { readFlag, readOptionalNumber, readOptionalText, readText } from '@kovani/platform/read';
import { AttemptView } from './AttemptView';
import { destinationAfter } from './afterFinish';
import { sendAnalyticsForFinishTest, sendTestEvent } from './testEvents';

const readParams = paramsReader('TestSeriesQA', {
  quizId: required(readText),
  timer: readOptionalNumber,
  sessionUid: readOptionalText,
  isScholarshipTest: readFlag,
  goalUid: readOptionalText,
});

const FEATURE_TASTER_QUESTIONS = 10;

const actions = {
  loadQuiz: quizStore.loadQuiz,
  reloadQuiz: (quizId: string) => quietly(quizStore.loadQuiz(quizId)),
  fetchQuizQuestions: quizStore.fetchQuizQuestions,
  rereadSession: quizStore.rereadSession,
  openAnswerQueue: quizStore.openAnswerQueue,
  markQuestion: quizStore.markQuestion,
  sendViewQuestion: quizStore.sendViewQuestion,
  finishSection: withOutcome(quizStore.finishSection),
  finishQuiz: withOutcome(quizStore.finishQuiz),
  finishScholarshipTest: withOutcome(quizStore.finishScholarshipTest),
  getZelraTestQuestionFeedbackOptions,
  prepareReportForm: () => quietly(getZelraTestQuestionFeedbackOptions()),
  submitSubscriptionFeedback,
  findTopologyNode,
  raiseError,
  raiseSuccess,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId, goalUid } = readParams(navigation);
  const currentGoalUid = selectPageGoal(state, navigation)?.uid ?? '';
  return {
    quizDetails: quizStore.selectQuiz(state, quizId),
    quizCurrentSession: quizStore.selectUserSession(state, quizId),
    scholarshipInstructions: quizStore.selectScholarshipQuiz(state, goalUid ?? currentGoalUid)?.instructions,
    feedbackData: state.zelra.zelraTestQuestionFeedbackData,
    currentGoalUid,
    goalDetails: selectTopologyNode(state, currentGoalUid),
    user: selectUser(state),
    isIntroBelow: selectRouteBelow(state, navigation.state.visit) === 'TestSeriesInstructions',
  };
}

interface State extends BaseScreenState {
  readonly attemptState?: AttemptState;
}

/** Connects an `Attempt` to the store and the navigator. */
class TestSeriesQAScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = {};
  /** The test goes on without a connection. */
  protected override readonly offlineView = false;
  readonly #params = readParams(this.props.navigation);
  #attempt?: Attempt;

  protected override onScreenMount() {
    const { currentGoalUid } = this.props;
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.TEST_SERIES_QA_SCREEN_LOAD, {
      networkResponseTimer: this.#params.timer,
    });
    this.#open();
    this.props.prepareReportForm();
    if (currentGoalUid) this.props.findTopologyNode(currentGoalUid);
  }

  protected override onScreenUnmount() {
    this.#attempt?.dispose();
  }

  protected override goBack() {
    if (this.state.attemptState) this.#attempt?.showSheet('review');
    else super.goBack();
  }

  readonly #open = () => {
    const { navigation, quizDetails, quizCurrentSession: held } = this.props;
    const { quizId, sessionUid } = this.#params;
    // Who names the session has just loaded it.
    if (quizDetails && held && held.uid === sessionUid && held.questions.length > 0)
      return this.#run(quizDetails, held);
    this.load(
      () => this.props.loadQuiz(quizId).then((quiz) => ({ quiz })),
      ({ quiz }) => {
        if (!quiz?.activeSession)
          navigationHelper.goToTestSeriesInstructionsScreen(navigation, quizId, { replace: true });
        else
          this.load(
            () => this.#fetchSession(),
            (session) => this.#run(quiz, session),
          );
      },
    );
  };

  /** A session without questions counts as a failure, so that a blank test can't be handed in. */
  async #fetchSession() {
    const session = (await this.props.fetchQuizQuestions(this.#params.quizId))?.data;
    return session?.questions.length ? session : undefined;
  }

  #run(quiz: Quiz, session: QuizSession) {
    this.#attempt = new Attempt(quiz, session, this.#serverOf(session.uid), {
      onChange: (attemptState) => this.setState({ attemptState }),
      onError: this.props.raiseError,
      onSuccess: this.props.raiseSuccess,
      onEnd: (result) => this.#onEnd(quiz, session, result),
    });
    this.#attempt.start();
    this.props.navigation.setBusy(true);
  }

  #serverOf(sessionUid: string): AttemptServer {
    const { props } = this;
    const { quizId, isScholarshipTest } = this.#params;
    const finish = isScholarshipTest ? props.finishScholarshipTest : props.finishQuiz;
    return {
      answers: props.openAnswerQueue({ sessionUid }),
      mark: (questionUid, isMarked) => props.markQuestion({ sessionUid, questionUid, isMarked }),
      view: (questionUid) => props.sendViewQuestion({ sessionUid, questionUid }),
      finishSection: (sectionUid) => props.finishSection({ sessionUid, sectionUid }),
      finish: () => finish(sessionUid),
      readSession: () => props.rereadSession({ quizId, sessionUid }),
    };
  }

  #onEnd(quiz: Quiz, session: QuizSession, result: QuizSession | undefined) {
    const { isScholarshipTest } = this.#params;
    const goalUid = quiz.collection.programme.goal.uid;
    const attemptedQuestions = Object.values(this.#attempt?.state.answers ?? {}).filter(isAnswered).length;
    sendTestEvent(EVENT_TEST_FINISH, quiz, { attemptedQuestions });
    sendAnalyticsForFinishTest(quiz, this.props.user);
    if (result && !isScholarshipTest && goalUid && session.questions.length >= FEATURE_TASTER_QUESTIONS) {
      activity.sendFeatureTasterCompletedEvent?.(goalUid, 'test');
    }
    this.whenResolved(this.props.reloadQuiz(quiz.uid), (loaded) => {
      if (quiz.isWhiteListed) {
        quizStore.logBugSnagErrorForAttemptIfRequired(loaded, this.props.quizDetails, 'TestSeriesQAScreen');
      }
      this.#redirectToResultsScreen(loaded ?? quiz, result?.uid || session.uid, result);
    });
  }

  #redirectToResultsScreen(quiz: Quiz, sessionUid: string, result: QuizSession | undefined) {
    const { navigation } = this.props;
    const { TestEnd } = TestResultsLPSS;
    const toIntro = () =>
      this.props.isIntroBelow
        ? navigation.goBack()
        : navigationHelper.goToTestSeriesInstructionsScreen(navigation, quiz.uid, { replace: true });
    const open = {
      intro: toIntro,
      olderResults: () =>
        navigationHelper.gotoQuizResultOldScreen(navigation, quiz.uid, {
          comingAfterQuiz: true,
          sessionId: sessionUid,
          lastPrimarySourceSection: TestEnd,
        }),
      scholarship() {
        activity.updateTestDetailsScreen?.();
        return navigationHelper.gotoScholarshipTestResultsScreen(navigation, quiz.uid, sessionUid, {
          replace: true,
          lastPrimarySourceSection: TestEnd,
          isTestFinished: true,
        });
      },
      hostResults() {
        openInHost('gotoTestResultScreen', quiz.uid, sessionUid);
        return false;
      },
    };
    navigation.closeAbove();
    this.whenFocused(() => {
      navigation.setBusy(false);
      const hasLeft = open[destinationAfter(quiz, result, this.#params.isScholarshipTest)]();
      if (!hasLeft) super.goBack();
    });
  }

  readonly #report = async ({ feedbackData, question_uid }: QuestionFeedback) => {
    const form = this.props.feedbackData;
    return (
      form &&
      this.props.submitSubscriptionFeedback(questionReport(form, question_uid, feedbackData), form.uid)
    );
  };

  readonly #loadReportForm = () =>
    this.props.feedbackData ?? this.props.getZelraTestQuestionFeedbackOptions();

  protected override renderScreen() {
    const { navigation, quizDetails, scholarshipInstructions, feedbackData, goalDetails } = this.props;
    const { attemptState } = this.state;
    if (!quizDetails || !attemptState || !this.#attempt) {
      return this.status === 'failed' ? this.getFailureView(this.#open) : this.getLoader(true);
    }
    return (
      <AttemptView
        navigation={navigation}
        quiz={quizDetails}
        attempt={this.#attempt}
        state={attemptState}
        instructions={quizDetails.instructions || scholarshipInstructions || ''}
        hasLabValues={goalDetails?.isGtpGoal === true}
        reportForm={feedbackData}
        onReportPress={this.#loadReportForm}
        onReport={this.#report}
      />
    );
  }
}

export default connectScreen('TestSeriesQA', mapState, actions, TestSeriesQAScreen);
