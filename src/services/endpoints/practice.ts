import { optional, path } from './path';

/** GET the practice topics under a goal, topic group or topic. */
export const practiceTopicsPath = (topologyUid: string, language?: number) =>
  path`v1/quizzes/practice_session/topologies/?topology_uid=${topologyUid}` + optional('language', language);
/** GET one practice topic, with the learner's latest session. */
export const practiceTopicPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/topology/?topology_uid=${topologyUid}`;
/** GET a topic group's full-syllabus, previous-year and incorrectly answered practice. */
export const practiceOptionsPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/other_options/?topology_uid=${topologyUid}`;
export const incorrectTopicsPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/incorrect_attempt_topologies/?topology_uid=${topologyUid}`;
/** GET the exams and years of previous-year questions. */
export const pyqFiltersPath = (topologyUid: string) =>
  path`v1/quizzes/practice_session/pyq_filters/?topology_uid=${topologyUid}`;
export const pyqTopicsPath = (topicGroup: string, examUid: string, startYear?: number, endYear?: number) =>
  path`v1/quizzes/practice_session/get_pyq_topologies?topic_group=${topicGroup}&exam_uid=${examUid}` +
  (startYear ? path`&start_year=${startYear}&end_year=${endYear}` : '');
/** GET the goal's practice languages, or POST the preferred `language`. */
export const practiceLanguagesPath = (goalUid: string) =>
  path`v1/quizzes/practice_session/languages/?goal_uid=${goalUid}`;
/** GET the daily practice problem sets suggested for a goal. */
export const dppSuggestionsPath = (goalUid: string) =>
  path`v1/quizzes/practice_session/dpp_suggestions/?goal_uid=${goalUid}`;

/** POST: creates a session over topics. */
export const practiceSessionsPath = () => 'v1/quizzes/practice_session/';
/** POST `quiz_uid`: creates the session of a problem set, or returns the one that exists. */
export const dppSessionPath = () => 'v1/quizzes/practice_session/dpp/';
export const activeSessionPath = (goalUid: string) =>
  path`v1/quizzes/practice_session/active/?goal_uid=${goalUid}`;
/** GET the first unanswered question; an empty record if there is none. */
export const nextQuestionPath = (sessionUid: string) => path`v1/quizzes/practice_session/${sessionUid}/next/`;
export const practiceAnswerPath = (sessionUid: string) =>
  path`v1/quizzes/practice_session/${sessionUid}/answer/`;
export const finishPracticePath = (sessionUid: string) =>
  path`v1/quizzes/practice_session/${sessionUid}/finish/`;
export const freeQuestionsPath = (topologyUid: string, goalUid?: string) =>
  path`v1/quizzes/practice_session/free_questions/?topology_uid=${topologyUid}` +
  optional('goal_uid', goalUid);
export const quickQuestionsPath = (goalUid: string) =>
  path`v1/quizzes/practice_session/quick_questions/?goal_uid=${goalUid}`;
export const practiceFeedbackPath = () => 'v1/feedback/practice_session/';

export const levelDetailsPath = (goalUid: string) =>
  path`v1/gamification/learner/xp/level_details/?topology_uid=${goalUid}`;
/** POST `current_threshold`: the daily question goal. */
export const dailyGoalPath = (goalUid: string) =>
  path`v1/gamification/practice/daily_goal/?goal_uid=${goalUid}`;
export const practiceStreakPath = (goalUid: string) =>
  path`v1/gamification/practice/streak/?goal_uid=${goalUid}`;
/** GET or DELETE the daily reminder. */
export const practiceReminderPath = (goalUid: string) =>
  path`v1/gamification/practice/reminder/?goal_uid=${goalUid}`;
export const reminderCardPath = (goalUid: string) =>
  path`v1/gamification/practice/reminder_card/?goal_uid=${goalUid}`;
/** `duration` is in days; -1 means all time. */
export const xpLeaderboardPath = (goalUid: string, duration: number | string) =>
  path`v1/gamification/zelra/xp/leader_board/?topology_uid=${goalUid}&duration=${duration}`;
export const ownXpPath = (goalUid: string, duration: number | string) =>
  path`v1/gamification/zelra/xp/self/?topology_uid=${goalUid}&duration=${duration}`;
export const xpGraphPath = (goalUid: string, duration: number | string, points: number | string) =>
  path`v1/gamification/zelra/xp/graph/?topology_uid=${goalUid}&duration=${duration}&points=${points}`;
