import { path } from './address';

export const testDetailsPath = (testUid: string) => path`v2/quizzes/quiz/${testUid}/details/`;
/** GET the learner's attempts at an invite-only test, which the details response omits. */
export const testAttemptsPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/my_attempts/`;
/** GET the running attempt with its questions. */
export const testQuestionsPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/get_questions/`;
/** POST with `language`: begins an attempt. */
export const testEnrolmentPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/enroll/`;
export const scholarshipTestPath = (goalUid: string) =>
  path`v1/quizzes/scholarship/details/?goal_uid=${goalUid}`;
export const firstWeekTestPath = (goalUid: string) => path`v1/quizzes/first_week_test/?goal_uid=${goalUid}`;

// Tests that are answered on paper

/** POST with `language`: begins an attempt. */
export const paperTestEnrolmentPath = (testUid: string) => path`v2/quizzes/sts-quiz/${testUid}/enroll/`;
export const paperTestQuestionsPath = (sessionUid: string) =>
  path`v2/quizzes/sts-session/${sessionUid}/get_questions/`;
/** GET the form for reporting a question. */
export const paperTestFeedbackPath = () => 'v1/feedback/subjective_test_question/';
