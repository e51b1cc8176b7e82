import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import * as quiz from '@kovani/app/store/slices/quiz';
import * as subjectiveTest from '@kovani/app/store/slices/subjectiveTest';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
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

const SUBJECTIVE_TEST = 3;

const actions = {
  fetchQuizDetails: quiz.fetchQuizDetails,
  fetchMyAttempts: quiz.fetchMyAttempts,
  enrollForQuiz: quiz.enrollForQuiz,
  fetchQuizQuestions: quiz.fetchQuizQuestions,
  fetchScholarshipQuizDetails: quiz.fetchScholarshipQuizDetails,
  fetchD7TestSeriesQuestions: quiz.fetchD7TestSeriesQuestions,
  clearAttemptedAnswersForD7Feature: quiz.clearAttemptedAnswersForD7Feature,
  saveStartTestDateForD7Feature: quiz.saveStartTestDateForD7Feature,
  setTestDetails: subjectiveTest.setTestDetails,
  getQuestions: subjectiveTest.getQuestions,
  enrollAndPopulateQuestions: subjectiveTest.enrollAndPopulateQuestions,
  fetchFeedBackDetail: subjectiveTest.fetchFeedBackDetail,
};

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly currentGoal: CurrentGoal | null;
}

/** Begins a test or goes on with it. */
class TestSeriesRedirectionScreen extends RedirectScreen<Props> {
  readonly #startedAt = Date.now();
  readonly #testUid = readText(this.props.navigation.getParam('quizId'));
  readonly #goalUid = readOptionalText(this.props.navigation.getParam('goalUid'));
  readonly #isScholarship = readFlag(this.props.navigation.getParam('isScholarship'));
  /** "true" for straight to the questions, the mark of the first week's test, or the code of a language. */
  readonly #meta = readText(this.props.navigation.getParam('meta'));

  protected override async redirect() {
    if (this.#meta === SEGMENT_PROPERTY_KEYS.FEATURE_D7) return this.#openFirstWeekTest();
    const { currentGoal, fetchScholarshipQuizDetails, fetchQuizDetails, fetchMyAttempts } = this.props;
    if (this.#isScholarship) fetchScholarshipQuizDetails(this.#goalUid ?? currentGoal?.uid ?? '');

    const details = await this.awaited(fetchQuizDetails(this.#testUid));
    if (!details?.result) return this.giveUp();
    const test = readRecord(details.result);
    if (test.quiz_type === SUBJECTIVE_TEST) return this.#openSubjectiveTest(test);
    if (!test.is_whitelisted) return this.#openTest(test);
    const attempts = await this.awaited(fetchMyAttempts(this.#testUid));
    return attempts ? this.#openTest({ ...test, ...readRecord(attempts.result) }) : this.giveUp();
  }

  async #openTest(test: UnknownRecord) {
    if (this.#meta === 'true') return this.#openQuestions(test.user_active_session);
    if (readList(test.previous_sessions).length > 0 && readNumber(test.quiz_over_in) > 0) {
      const { navigation } = this.props;
      return navigationHelper.goToTestSeriesInstructionsScreen(navigation, readText(test.uid), '', true);
    }
    if (!this.checkCanOpen('TestSeriesQA')) return false;
    const enrolment = await this.awaited(this.props.enrollForQuiz(this.#testUid, this.#language));
    if (enrolment) return this.#openQuestions(readRecord(enrolment.result).uid);
    activity.gotoTestEvaluationScreen?.(this.#testUid);
    return false;
  }

  async #openQuestions(sessionUid: unknown) {
    if (!(await this.awaited(this.props.fetchQuizQuestions(this.#testUid)))) return this.giveUp();
    return navigationHelper.goToTestSeriesQAScreen(
      this.props.navigation,
      this.#testUid,
      Date.now() - this.#startedAt,
      true,
      readOptionalText(sessionUid),
      this.#isScholarship,
      this.#goalUid,
    );
  }

  async #openSubjectiveTest(test: UnknownRecord) {
    if (!this.checkCanOpen('SubjectiveTestQuestionScreen')) return false;
    const { setTestDetails, getQuestions, enrollAndPopulateQuestions, fetchFeedBackDetail } = this.props;
    setTestDetails(test);
    const sessionUid = readText(test.user_active_session);
    const questions = sessionUid
      ? getQuestions(this.#testUid, sessionUid)
      : enrollAndPopulateQuestions(this.#testUid, this.#language);
    if (!(await this.awaited(questions)) || !(await this.awaited(fetchFeedBackDetail()))) {
      return this.giveUp();
    }
    return navigationHelper.goToSubjectiveTestScreen(this.props.navigation, this.#testUid, true);
  }

  async #openFirstWeekTest() {
    if (!this.checkCanOpen('D7TestSeriesQA')) return false;
    const goalUid = this.props.currentGoal?.uid;
    if (!goalUid || !(await this.awaited(this.props.fetchD7TestSeriesQuestions(goalUid)))) {
      return this.giveUp();
    }
    this.props.clearAttemptedAnswersForD7Feature();
    this.props.saveStartTestDateForD7Feature(goalUid, new Date());
    return navigationHelper.goToD7FeatureTestSeriesQAScreen(this.props.navigation, null, true);
  }

  get #language() {
    return readOptionalNumber(this.#meta);
  }
}

export default customConnect(
  (state: UserRootState) => ({ currentGoal: selectCurrentGoal(state) }),
  (dispatch) => custombindActionCreators(actions, dispatch, 'TestSeriesRedirectionScreen'),
  'TestSeriesRedirectionScreen',
)(withKvTheme(TestSeriesRedirectionScreen));
