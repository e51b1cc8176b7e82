import { optional, path } from './path';

export const upcomingContestPath = (goalUid: string) => path`v1/kzelra/contest/upcoming/?goal_uid=${goalUid}`;
/** GET the contest after the one just played. `classUid` may be empty. */
export const upcomingContestCardPath = (goalUid: string, classUid: string) =>
  path`v1/kzelra/contest/upcoming_card/?filter_uids=${classUid}&goal_uid=${goalUid}`;
/** GET a contest with what is needed to join it. */
export const contestInfoPath = (goalUid: string, contestUid: string) =>
  path`v1/kzelra/contest/detail_v2/?goal_uid=${goalUid}&contest_uid=${contestUid}`;
export const contestDetailsPath = (contestUid: string) =>
  path`v1/kzelra/contest/detail/?contest_uid=${contestUid}`;
export const pastContestsPath = (goalUid: string) => path`v1/kzelra/contest/past/?goal_uid=${goalUid}`;
export const contestRatingPath = (goalUid: string, days = 0) =>
  path`v1/kzelra/contest/my_rating/?goal_uid=${goalUid}` + optional('time_period', days > 0 && days);
export const contestLeaderboardPath = (goalUid: string, limit = 3) =>
  path`v1/kzelra/contest/leaderboard/?goal_uid=${goalUid}&limit=${limit}&offset=0`;
export const contestGoalsPath = () => 'api/v1/kzelra/contest/my_goals';
export const contestSolutionsPath = (contestUid: string) =>
  path`v1/kzelra/contest/solution/?contest_uid=${contestUid}`;
export const contestFeedbackPath = () => 'v1/feedback/contest_experience/';
export const contestSolutionFeedbackPath = () => 'v1/feedback/contest_question_solution/';

// On the live-quiz server

export const badgesAndRatingPath = (quizUid: string) => path`/api/v1/quiz/${quizUid}/badgesAndRating`;

// On the content server

export const contestTextsPath = (goalUid: string) => path`/contests/${goalUid}`;
export const ratingLevelsPath = (goalUid: string) => path`/contest-ratings/${goalUid}`;
