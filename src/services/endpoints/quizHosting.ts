import { path } from './path';

/** GET the learner's live-quiz totals. */
export const quizStatsPath = () => 'v1/quizzes/host/stats';
/** GET the goal's next scheduled quiz. */
export const nextQuizPath = (goalUid: string) => path`v1/quizzes/host/next_quiz?goal_uid=${goalUid}`;
/** GET the results of an ended quiz or contest. */
export const endedQuizPath = (quizUid: string) =>
  path`api/v1/quizzes/host/ended_quiz_details/?quiz_uid=${quizUid}`;
/** GET, paged. */
export const hostedQuizzesPath = (username: string) => path`v1/quizzes/host/hosted?username=${username}`;
/** GET, paged. */
export const attemptedQuizzesPath = (username: string) =>
  path`v1/quizzes/host/attempted?username=${username}`;
/** GET, paged: a goal's topics, or a topic's sub-topics with their concepts. */
export const quizTopicsPath = (parentUid: string) => path`v1/quizzes/host/topics?uid=${parentUid}`;
/** GET the choices that a host has. */
export const quizConfigPath = () => 'v1/quizzes/host/config';
/** POST a new pending quiz, or a new title for one. */
export const createQuizPath = () => 'v1/quizzes/host/create';
/** POST: publishes a pending quiz. */
export const confirmQuizPath = () => 'v1/quizzes/host/confirm';
/** POST: swaps one question of a pending quiz. */
export const changeQuestionPath = () => 'v1/quizzes/host/change_question';
/** POST: ends the lobby. */
export const startQuizPath = () => 'v1/quizzes/host/start';
