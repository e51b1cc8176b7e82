/*
 * Builds the URLs for a paper test from enrolment through the upload of answer sheets to the
 * report. Enrolment takes the test's uid, while the steps after it take the uid of a session. Most
 * session steps extend one shared v1 prefix; fetching questions and recording a response use v2
 * and spell out their path.
 */
import { path } from './path';

// Tests that are answered on paper

const session = (uid: string) => path`v1/quizzes/sts-session/${uid}/`;

/** POST with `language`: begins an attempt. */
export const paperTestEnrolmentPath = (testUid: string) => path`v2/quizzes/sts-quiz/${testUid}/enroll/`;
export const paperTestQuestionsPath = (sessionUid: string) =>
  path`v2/quizzes/sts-session/${sessionUid}/get_questions/`;
/** GET the form for reporting a question. */
export const paperTestFeedbackPath = () => 'v1/feedback/subjective_test_question/';

export const markAttemptedPath = (uid: string) => path`v2/quizzes/sts-session/${uid}/question_response/`;
/**
 * `session` returns encoded text that ends in a slash, so an untagged template extends it. Passing
 * it through `path` would escape its slashes.
 */
export const bookmarkQuestionPath = (uid: string) => `${session(uid)}mark_unmark_question/`;
export const finishPaperTestPath = (uid: string) => `${session(uid)}finish_quiz/`;
export const uploadAnswersPath = (uid: string) => `${session(uid)}upload_answers/`;
export const rejectUploadPath = (uid: string) => `${session(uid)}reject_upload/`;
export const paperSessionPath = (uid: string) => `${session(uid)}details/`;
export const paperReportPath = (uid: string) => `${session(uid)}get_elastic_analytics_report/`;
export const evaluatedSheetPath = (uid: string) => `${session(uid)}get_evaluated_sheet/`;
export const paperFiltersPath = (uid: string) => `${session(uid)}get_filter/`;

/** Upload kinds. */
const IMAGE = 3;
const ANSWER_FILE = 4;

/**
 * Asks for an image upload, so the query ends in `type=3`; no session is attached.
 */
export const signImagePath = (objectName: string, contentType: string) =>
  path`v1/s3_url/?objectName=${objectName}&contentType=${contentType}&type=${IMAGE}`;

/**
 * An answer file also names its session in `uid`, which `signImagePath` leaves out.
 */
export const signAnswerFilePath = (objectName: string, contentType: string, sessionUid: string) =>
  path`v1/s3_url/?objectName=${objectName}&contentType=${contentType}&type=${ANSWER_FILE}&uid=${sessionUid}`;
