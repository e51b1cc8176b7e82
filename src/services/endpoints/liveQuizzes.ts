import { path } from './path';

// On the live-quiz server

/** POST with `code` and `language`: joins a quiz or contest. */
export const joinQuizPath = () => 'v1/quizzes/join/';
/** GET the quiz's current screen. */
export const quizScreenPath = (quizUid: string, resync = false) =>
  path`v1/quizzes/${quizUid}/screen/` + (resync ? '?resync=true' : '');
/** GET the server's time in milliseconds. */
export const epochPath = () => 'v1/epoch/';

type QuizResource =
  | 'currentQuestion'
  | 'answer'
  | 'userCurrentQuestionStatus'
  | 'userCurrentAnswerStats'
  | 'currentAnswerStats'
  | 'leaderboard'
  | 'myRank'
  | 'userSummary'
  | 'solutions'
  | 'userAnswers';

/** `answer` is a POST with `questionUid` and `answer`; the others are GETs. */
export const liveQuizPath = (quizUid: string, resource: QuizResource) =>
  path`api/v1/quiz/${quizUid}/${resource}`;
