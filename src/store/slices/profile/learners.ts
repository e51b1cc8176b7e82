import * as at from '@kovani/app/services/endpoints/profiles';
import type { UnknownRecord } from '@kovani/platform/read';
import { getRequest, postRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import * as types from './actionTypes';

const { requests } = types;

// Any learner, by username

export const fetchLearnerAchievements = (username: string) =>
  getRequest(requests.LOAD_ACHIEVEMENTS, at.learnerAchievementsPath(username), { username });
export const getLearnerMilestoneStatistics = (username: string) =>
  getRequest(requests.LOAD_MILESTONE_STATISTICS, at.learnerMilestonesPath(username), { username });
export const getLearnerCourses = (username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.learnerCoursesPath(username),
    (address) => getRequest(requests.LOAD_LEARNER_COURSES, address, { username }),
    'learnerCourses',
    username,
  )(loadMore);
export const getLearnerZelraCourses = (username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.learnerSubscriptionCoursesPath(username),
    (address) => getRequest(requests.LOAD_LEARNER_ZELRA_COURSES, address, { username }),
    'learnerZelraCourses',
    username,
  )(loadMore);

// Milestones of the signed-in learner

export const getMilestonesUnlocked = () => getRequest(requests.LOAD_MILESTONES, at.ownMilestonesPath());
export const milestoneRead = (milestoneId: string | number) =>
  postRequest(requests.READ_MILESTONE, at.milestoneReadPath(milestoneId), undefined);
export const writeDedication = (text: string, educatorUsername: string, milestoneId: string | number) =>
  postRequest(
    requests.WRITE_DEDICATION,
    at.milestoneDedicationPath(milestoneId),
    { text, educator: educatorUsername },
    { milestoneId },
  );
export const setMileStoneModalOpen = (state: string) => ({ type: types.SET_MILESTONE_MODAL, state });
/** The server then stops asking for a rating in the feed. */
export const markAppRatingShown = () => postRequest(requests.MARK_APP_RATING, at.appRatingPath(), undefined);

// The signed-in learner's activity

export const fetchDailyTaskHistory = () =>
  getRequest(requests.LOAD_DAILY_TASK_HISTORY, at.dailyTaskHistoryPath());
export const fetchGamificationUserStats = () =>
  getRequest(requests.LOAD_GAMIFICATION_STATS, at.activityStatsPath());
const fetchProgress = (section: 'watchtime' | 'polls' | 'questions') => () =>
  getRequest(requests.LOAD_PROGRESS, at.progressPath(section), { section });
export const fetchWatchTimeProgress = fetchProgress('watchtime');
export const fetchPollsProgress = fetchProgress('polls');
export const fetchQuestionsProgress = fetchProgress('questions');

// Leaderboards of learning minutes

/** The key of the list `leaderboard`; the days are 0 for today, 7 or 30. */
export const leaderboardKey = (goalUid: string, days: number) => `${goalUid}_${days}`;
export const getLeaderboardData = (
  goalUid: string,
  days: number,
  loadMore = false,
  reset = false,
  pageSize = 10,
) => {
  const key = leaderboardKey(goalUid, days);
  return getInfiniteListDispatchAction(
    at.leaderboardPath(goalUid, days, pageSize),
    (address) => getRequest(requests.LOAD_LEADERBOARD_DATA, address, { key, resetWithoutEmpty: reset }),
    'leaderboard',
    key,
    reset,
  )(loadMore);
};
export const getMyRank = (goalUid: string) =>
  getRequest(requests.LOAD_MY_RANK, at.ownRankPath(goalUid), { goal_id: goalUid });
export const selectLeaderboardGoal = (goal: UnknownRecord) => ({ type: types.SELECT_LEADERBOARD_GOAL, goal });
