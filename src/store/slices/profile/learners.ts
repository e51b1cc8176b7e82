import * as at from '@kovani/app/services/endpoints/profiles';
import type { UnknownRecord } from '@kovani/platform/read';
import type { Thunk } from '../../requestAction';
import { entryOf, getRequest, postRequest } from '../../sliceTools';
import { raiseError } from '../error';
import * as types from './actionTypes';
import type { ProfileRootState } from './state';

const { requests } = types;

// Any learner, by username

export const fetchLearnerAchievements = (username: string) =>
  getRequest(requests.LOAD_ACHIEVEMENTS, at.learnerAchievementsPath(username), { username });
export const getLearnerMilestoneStatistics = (username: string) =>
  getRequest(requests.LOAD_MILESTONE_STATISTICS, at.learnerMilestonesPath(username), { username });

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
/** Shows the server's reason for refusing a duplicate. Resolves to whether the dedication was accepted. */
export const sendDedication =
  (text: string, educatorUsername: string, milestoneId: string): Thunk<Promise<boolean>, ProfileRootState> =>
  async (dispatch, getState) => {
    if (await dispatch(writeDedication(text, educatorUsername, milestoneId))) return true;
    const refusal = entryOf(getState().profile.multipleDedicateErrorState, milestoneId);
    if (refusal) dispatch(raiseError(refusal));
    return false;
  };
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

export const getMyRank = (goalUid: string) =>
  getRequest(requests.LOAD_MY_RANK, at.ownRankPath(goalUid), {
    goal_id: goalUid,
    hideGloabalErrorToast: true,
  });
export const selectLeaderboardGoal = (goal: UnknownRecord) => ({ type: types.SELECT_LEADERBOARD_GOAL, goal });
