/*
 * Builds the URLs for taking a test and reading its results. A test uid leads to details and
 * enrolment; the running attempt and its reports are then addressed by a session uid, while
 * leaderboards and ranks go back to the test uid. The API versions differ from one endpoint to the
 * next, so a version can't be changed for the whole group at once. Paper tests share the
 * solutions, leaderboard and rank functions through an `isSubjective` flag that swaps one path
 * segment.
 */
import { path } from './path';

export const testDetailsPath = (testUid: string) => path`v2/quizzes/quiz/${testUid}/details/`;
/** GET the learner's attempts at an invite-only test, which the details response omits. */
export const testAttemptsPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/my_attempts/`;
/** GET the running attempt with its questions. */
export const testQuestionsPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/get_questions/`;
/** POST with `language`: begins an attempt. */
export const testEnrolmentPath = (testUid: string) => path`v2/quizzes/quiz/${testUid}/enroll/`;
export const scholarshipTestPath = (goalUid: string) =>
  path`v1/quizzes/scholarship/details/?goal_uid=${goalUid}`;
export const firstWeekTestPath = (goalUid: string) => path`v1/quizzes/first_week_test/?goal_uid=${goalUid}`;

export const firstWeekOnboardingPath = () => 'v1/quizzes/first_week_test/onboard/';
export const createScholarshipTestPath = () => 'v1/quizzes/scholarship/create/';
export const instantScholarshipResultPath = (goalUid: string) =>
  path`v1/quizzes/scholarship/instant_result/?goal_uid=${goalUid}`;

// A running attempt

export const sessionQuestionsPath = (sessionUid: string) =>
  path`v2/quizzes/session/${sessionUid}/get_questions/`;
export const submissionsPath = (sessionUid: string) =>
  path`v2/quizzes/session/${sessionUid}/get_submissions/`;
export const answerPath = (sessionUid: string) => path`v2/quizzes/session/${sessionUid}/question_response/`;
/**
 * Saves through a different endpoint from `answerPath`, though both belong to the same session and
 * API version.
 */
export const bulkAnswersPath = (sessionUid: string) =>
  path`v2/quizzes/session/${sessionUid}/bulk_question_response/`;
/** The older quiz screen saves an option by its rank. */
export const choicePath = (sessionUid: string) => path`v1/quizzes/session/${sessionUid}/question_response/`;
export const markQuestionPath = (sessionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/mark_unmark_question/`;
export const viewQuestionPath = (sessionUid: string) => path`v1/quizzes/session/${sessionUid}/view_question/`;
/**
 * Ends one section; `finishQuizPath` and `finishScholarshipPath` end the attempt as a whole, each
 * through its own endpoint.
 */
export const finishSectionPath = (sessionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/finish_section/`;
export const finishQuizPath = (sessionUid: string) => path`v1/quizzes/session/${sessionUid}/finish_quiz/`;
export const finishScholarshipPath = (sessionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/finish_scholarship_test/`;

// Results

export const sessionDetailsPath = (sessionUid: string) => path`v1/quizzes/session/${sessionUid}/details/`;
export const newReportPath = (sessionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/get_elastic_analytics_report/`;
/**
 * The report endpoints export another `reportPath`, which takes no argument and is for sending a
 * report. A module that needs both must rename one on import.
 */
export const reportPath = (sessionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/get_analytics_report/`;
export const sectionReportPath = (sessionUid: string, sectionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/get_section_analytics_report/?section_uid=${sectionUid}`;
export const sectionResultsPath = (sessionUid: string, sectionUid: string) =>
  path`v1/quizzes/session/${sessionUid}/get_section_results/?section_uid=${sectionUid}`;
export const sessionFiltersPath = (sessionUid: string) => path`v1/quizzes/session/${sessionUid}/get_filter/`;

/**
 * Accepts a number or its string form, as both read the same once they are in the URL.
 */
type Filter = string | number;

/**
 * Has no topic filter and a fixed limit of 10, where the solutions queries use 5.
 */
export const attemptedQuestionsPath = (sessionUid: string, sectionUid: string, attemptType: Filter) =>
  path`v2/quizzes/session/${sessionUid}/get_questions_paginated_with_attempts/?section_uid=${sectionUid}&attempt_type=${attemptType}&limit=10`;

/** The servers expect the word "null" for no topic. */
const solutionsQuery = (sectionUid: string, topicUid: string | null, attemptType: Filter) =>
  path`?section_uid=${sectionUid}&topic_uid=${topicUid ?? 'null'}&attempt_type=${attemptType}&limit=5`;

/**
 * Derived from the helper, so a parameter added to `solutionsQuery` reaches both functions below
 * without editing their signatures.
 */
type SolutionsQuery = Parameters<typeof solutionsQuery>;

/**
 * The query is appended with `+` because it is already encoded; inside the template its `?` and
 * `&` would be escaped. ('s1', true, 'a', null, 1) gives
 * `v2/quizzes/sts-session/s1/get_questions_paginated_with_attempts/?section_uid=a&topic_uid=null&attempt_type=1&limit=5`.
 */
export const sessionSolutionsPath = (sessionUid: string, isSubjective: boolean, ...query: SolutionsQuery) =>
  path`v2/quizzes/${isSubjective ? 'sts-session' : 'session'}/${sessionUid}/get_questions_paginated_with_attempts/` +
  solutionsQuery(...query);
/**
 * Addressed by test rather than by session, and without a variant for paper tests.
 */
export const testSolutionsPath = (testUid: string, ...query: SolutionsQuery) =>
  path`v1/quizzes/quiz/${testUid}/get_questions_with_solutions_paginated/` + solutionsQuery(...query);

/**
 * Names the segment for a test; a session's segment is `sts-session` or `session` instead, so this
 * can't be used for session URLs.
 */
const quizKind = (isSubjective: boolean) => (isSubjective ? 'sts-quiz' : 'quiz');

/** `isLive` is 1 for the live attempts and 0 for all. */
export const testLeaderboardPath = (testUid: string, isLive: Filter, isSubjective = false) =>
  path`v2/quizzes/${quizKind(isSubjective)}/${testUid}/get_quiz_leaderboard/?is_live=${isLive}&limit=10`;
/**
 * Pass the same `isLive` and `isSubjective` as for `testLeaderboardPath`, or the rank and the list
 * cover different attempts. A 0 is kept and sent as `is_live=0`.
 */
export const testRankPath = (testUid: string, isLive: Filter, isSubjective = false) =>
  path`v2/quizzes/${quizKind(isSubjective)}/${testUid}/get_user_rank/?is_live=${isLive}`;
export const quizLeaderboardPath = (testUid: string) => path`v1/quizzes/quiz/${testUid}/leaderboard/`;
