import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { SUBJECTIVE_TEST } from '@kovani/app/models/quiz/Quiz';
import { isFromHost } from '@kovani/app/navigation/leaveRedirect';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { returnToAttempt } from '@kovani/app/navigation/returnToAttempt';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import * as quiz from '@kovani/app/store/slices/quiz';
import * as subjectiveTest from '@kovani/app/store/slices/subjectiveTest';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { quietly } from '@kovani/app/store/storeHelpers';
import { isRefusal, withOutcome } from '@kovani/app/store/withOutcome';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { activity } from '@kovani/platform/host';
import {
  readFlag,
  readList,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader('TestSeriesRedirectionScreen', {
  quizId: readText,
  goalUid: readOptionalText,
  isScholarship: readFlag,
  meta: readText,
});

const actions = {
  fetchQuizDetails: quiz.fetchQuizDetails,
  fetchMyAttempts: quiz.fetchMyAttempts,
  settleAnswers: quiz.settleAnswers,
  enrollForQuiz: withOutcome(quiz.enrollForQuiz),
  fetchQuizQuestions: quiz.fetchQuizQuestions,
  fetchScholarshipQuizDetails: quiz.fetchScholarshipQuizDetails,
  fetchD7TestSeriesQuestions: quiz.fetchD7TestSeriesQuestions,
  clearAttemptedAnswersForD7Feature: quiz.clearAttemptedAnswersForD7Feature,
  saveStartTestDateForD7Feature: quiz.saveStartTestDateForD7Feature,
  setTestDetails: subjectiveTest.setTestDetails,
  getQuestions: subjectiveTest.getQuestions,
  enrollAndPopulateQuestions: subjectiveTest.enrollAndPopulateQuestions,
  fetchFeedBackDetail: () => quietly(subjectiveTest.fetchFeedBackDetail()),
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** Starts or resumes a test. */
class TestSeriesRedirectionScreen extends RedirectScreen<Props> {
  readonly #startedAt = steadyNow();
  readonly #testUid = readParams(this.props.navigation).quizId;
  readonly #goalUid = readParams(this.props.navigation).goalUid;
  readonly #isScholarship = readParams(this.props.navigation).isScholarship;
  readonly #isFirstWeekTest = readParams(this.props.navigation).meta === SEGMENT_PROPERTY_KEYS.FEATURE_D7;
  /**
   * "true" to go straight to the questions, or a language code. Only the host's links say how to begin, since the
   * learner has chosen there: a link in somebody's post must not use up an attempt.
   */
  readonly #meta = isFromHost(this.props.navigation) ? readParams(this.props.navigation).meta : '';

  protected override async redirect() {
    if (this.#returnToAttempt()) return true;
    if (this.#isFirstWeekTest) return this.#openFirstWeekTest();
    const { currentGoal, fetchScholarshipQuizDetails, fetchQuizDetails, fetchMyAttempts } = this.props;
    if (this.#isScholarship) fetchScholarshipQuizDetails(this.#goalUid ?? currentGoal?.uid ?? '');

    const details = await this.whileMounted(() => fetchQuizDetails(this.#testUid));
    if (!details?.result) return this.giveUpRequest();
    this.props.settleAnswers(details.data);
    const test = readRecord(details.result);
    const { sessionToUpload } = details.data;
    if (sessionToUpload)
      return navigationHelper.gotToTestUploadScreen(this.props.navigation, sessionToUpload, this.#testUid);
    if (test.quiz_type === SUBJECTIVE_TEST) return this.#openSubjectiveTest(test);
    if (!test.is_whitelisted) return this.#openTest(test);
    const attempts = await this.whileMounted(() => fetchMyAttempts(details.data));
    if (attempts) this.props.settleAnswers(attempts.data);
    return attempts ? this.#openTest({ ...test, ...readRecord(attempts.result) }) : this.giveUpRequest();
  }

  /** A test mustn't begin unnoticed, so the learner tries again. */
  protected override readonly retryLoad = () => {};

  #returnToAttempt() {
    const { navigation } = this.props;
    return this.#isFirstWeekTest
      ? navigation.returnToBusy({ goalUid: this.props.currentGoal?.uid }, 'D7TestSeriesQA')
      : returnToAttempt(navigation, this.#testUid);
  }

  async #openTest(test: UnknownRecord) {
    const running = readText(test.user_active_session);
    if (this.#meta === 'true' || (running && this.#mayBegin)) return this.#openQuestions(running);
    const wasTakenLive = readList(test.previous_sessions).length > 0 && readNumber(test.quiz_over_in) > 0;
    if (wasTakenLive || !this.#mayBegin) return this.#openIntro();
    if (!this.checkCanOpen('TestSeriesQA')) return false;
    const { data: session, failure } = await this.whileMounted(() =>
      this.props.enrollForQuiz({ quizId: this.#testUid, language: this.#language }),
    );
    if (session) return this.#openQuestions(session.uid);
    if (!isRefusal(failure?.status)) return this.giveUpRequest();
    // The test can no longer be taken.
    activity.gotoTestEvaluationScreen?.(this.#testUid);
    return false;
  }

  #openIntro() {
    return navigationHelper.goToTestSeriesInstructionsScreen(this.props.navigation, this.#testUid, {
      replace: true,
      isScholarshipTest: this.#isScholarship,
      goalUid: this.#goalUid,
    });
  }

  async #openQuestions(sessionUid: string) {
    if (!(await this.whileMounted(() => this.props.fetchQuizQuestions(this.#testUid))))
      return this.giveUpRequest();
    return navigationHelper.openTestAttempt(this.props.navigation, {
      replace: true,
      quizId: this.#testUid,
      timer: Math.round(steadyNow() - this.#startedAt),
      sessionUid: sessionUid || undefined,
      isScholarshipTest: this.#isScholarship,
      goalUid: this.#goalUid,
    });
  }

  async #openSubjectiveTest(test: UnknownRecord) {
    const sessionUid = readText(test.user_active_session);
    if (!sessionUid && !this.#mayBegin) return this.#openIntro();
    if (!this.checkCanOpen('SubjectiveTestQuestionScreen')) return false;
    const { setTestDetails, getQuestions, enrollAndPopulateQuestions, fetchFeedBackDetail } = this.props;
    setTestDetails(test);
    const send = () =>
      sessionUid
        ? getQuestions(this.#testUid, sessionUid)
        : enrollAndPopulateQuestions(this.#testUid, this.#language);
    if (!(await this.whileMounted(send))) return this.giveUpRequest();
    // The test has begun, so it doesn't wait for the form for reports.
    fetchFeedBackDetail();
    return navigationHelper.goToSubjectiveTestScreen(this.props.navigation, this.#testUid, true);
  }

  async #openFirstWeekTest() {
    if (!this.checkCanOpen('D7TestSeriesQA')) return false;
    const goalUid = this.props.currentGoal?.uid;
    if (!goalUid) return this.giveUp();
    if (!(await this.whileMounted(() => this.props.fetchD7TestSeriesQuestions(goalUid))))
      return this.giveUpRequest();
    this.props.clearAttemptedAnswersForD7Feature();
    this.props.saveStartTestDateForD7Feature({ goalUid, date: new Date() });
    return navigationHelper.goToD7FeatureTestSeriesQAScreen(this.props.navigation, goalUid, {
      replace: true,
    });
  }

  get #mayBegin() {
    return this.#meta === 'true' || this.#language !== undefined;
  }

  get #language() {
    return readOptionalNumber(this.#meta);
  }
}

const mapState = (state: UserRootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
});

export default connectScreen('TestSeriesRedirectionScreen', mapState, actions, TestSeriesRedirectionScreen);
