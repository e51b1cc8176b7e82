import { path } from './address';

/** GET a contest with what is needed to join it. */
export const contestInfoPath = (goalUid: string, contestUid: string) =>
  path`v1/kzelra/contest/detail_v2/?goal_uid=${goalUid}&contest_uid=${contestUid}`;

// On the live-quiz server

/** POST with `code` and `language`: joins a quiz or contest. */
export const joinQuizPath = () => 'v1/quizzes/join/';
/** GET the quiz's current screen. */
export const quizScreenPath = (quizUid: string) => path`v1/quizzes/${quizUid}/screen/`;
