import * as at from '@kovani/app/services/endpoints/zelra';
import { getRequest, postRequest } from '../../sliceTools';
import { requests } from './actionTypes';

/** Course and result pages load their form in the background; the feedback screens show a failure themselves. */
const QUIET = { hideGloabalErrorToast: true };

export const getZelraTestFeedbackOptions = (testUid: string) =>
  getRequest(requests.LOAD_TEST_FEEDBACK, at.testFeedbackPath(testUid), { uid: testUid, ...QUIET });
export const getZelraCourseFeedbackOptions = (courseUid: string) =>
  getRequest(requests.LOAD_COURSE_FEEDBACK, at.courseFeedbackPath(courseUid), { uid: courseUid, ...QUIET });
export const getZelraTestSeriesFeedbackOptions = (courseUid: string) =>
  getRequest(requests.LOAD_TEST_SERIES_FEEDBACK, at.testSeriesFeedbackPath(courseUid), {
    uid: courseUid,
    ...QUIET,
  });
export const getZelraTestSolutionFeedbackOptions = () =>
  getRequest(requests.LOAD_TEST_SOLUTION_FEEDBACK, at.testSolutionFeedbackPath(), QUIET);
export const getZelraTestQuestionFeedbackOptions = () =>
  getRequest(requests.LOAD_TEST_QUESTION_FEEDBACK, at.testQuestionFeedbackPath());

export interface FeedbackAnswer {
  /** Free-text feedback. */
  readonly others?: string;
  readonly options?: readonly unknown[];
  readonly choice_id: number;
  /** The test, course, question or session that the answer is about. */
  readonly object_id: string;
}

export const submitSubscriptionFeedback = (answer: FeedbackAnswer, formUid: string) =>
  postRequest(requests.SUBMIT_FEEDBACK, at.feedbackAnswerPath(formUid), answer, {
    uid: answer.object_id,
    sentAt: new Date().toISOString(),
  });
