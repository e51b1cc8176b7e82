import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { joinExperiment } from '@kovani/app/store/experiments';
import type { Dispatch, Dispatchable, Thunk } from '@kovani/app/store/requestAction';
import {
  fetchCmsContestRatings,
  fetchContestAttemptedGoals,
  fetchMyContestRating,
  selectRatingLevels,
} from '@kovani/app/store/slices/contest';
import { loadLatestStreak, loadStreakData } from '@kovani/app/store/slices/creditStreak';
import { getAllFollowedGoals } from '@kovani/app/store/slices/explore';
import { fetchLevelConfig, selectHasLevels } from '@kovani/app/store/slices/levels';
import * as profile from '@kovani/app/store/slices/profile';
import {
  educatorCoursesAndFilters,
  getLearnerCourses,
  getLearnerZelraCourses,
  minutesLeaderboard,
} from '@kovani/app/store/slices/profile';
import { channelStories } from '@kovani/app/store/slices/stories';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import type { RootState } from '@kovani/app/store/store';
import { quietly, withScreenKey } from '@kovani/app/store/storeHelpers';
import { settings } from '@kovani/platform/settings';
import { LEADERBOARD_EXCERPT } from './constants';
import { isTopicLevelFilteringExpActive, specialClassFilters } from './educator/courseFilters';
import { isCommunityEnabled } from './isCommunityEnabled';
import { selectVantorGoal } from './learner/vantorGoal';

/** Resolves to whether every request succeeded. */
type Loading = Thunk<Promise<boolean>, RootState>;

/** Quietly, because the page itself says that some of it failed. */
async function sendAll(
  dispatch: Dispatch,
  screenKey: string | undefined,
  requests: readonly Dispatchable[],
): Promise<boolean> {
  const sent = requests.map((request) => dispatch(withScreenKey(quietly(request), screenKey)));
  return (await Promise.all(sent)).every(Boolean);
}

const EXPERIMENT = EXPERIMENT_KEYS.TOPIC_FILTER_EDUCATOR_PROFILE_EXPERIMENT;

const loadFreeClasses =
  (username: string, goalUid: string): Loading =>
  async (dispatch, getState, screenKey) => {
    if (settings.topicFilterGoals.includes(goalUid)) await dispatch(joinExperiment(EXPERIMENT, goalUid));
    const isByTopic = isTopicLevelFilteringExpActive(getState());
    return sendAll(dispatch, screenKey, [
      educatorCoursesAndFilters.refresh(username, 'profile', specialClassFilters(goalUid), isByTopic),
    ]);
  };

/** What an educator teaches. These requests don't need the profile's record. */
export const loadEducatorClasses =
  (username: string, goalUid = ''): Loading =>
  (dispatch, _getState, screenKey) =>
    sendAll(dispatch, screenKey, [
      profile.fetchEducatorZelraCourses(username, goalUid),
      loadFreeClasses(username, goalUid),
      profile.fetchEducatorLiveClass(username),
    ]);

/** What else decides which tabs an educator has. */
export const loadEducatorTabs =
  ({ uid, username, kind }: UserProfile, goalUid = ''): Loading =>
  async (dispatch, _getState, screenKey) => {
    if (kind === 'platformEducator') return true;
    return sendAll(dispatch, screenKey, [
      profile.fetchEducatorProfileTabs(username, goalUid, uid),
      ...(goalUid ? [profile.fetchEducatorSyllabus(goalUid, uid, username)] : []),
    ]);
  };

/** What can load after an educator's tabs are shown. */
export const loadEducatorExtras =
  ({ uid, username, kind, leaderboardGoalUid }: UserProfile): Loading =>
  async (dispatch, getState, screenKey) => {
    isCommunityEnabled().then((isEnabled) => {
      if (isEnabled) dispatch(profile.fetchRelatedCommunitiesInfo(uid));
    });
    if (kind === 'platformEducator') return true;
    if (!selectHasLevels(getState())) dispatch(fetchLevelConfig());
    if (leaderboardGoalUid) dispatch(findTopologyNode(leaderboardGoalUid));
    return sendAll(dispatch, screenKey, [
      profile.fetchEducatorPracticeCards(username),
      profile.loadSimilarEducators(username),
    ]);
  };

export const loadLearner =
  (username: string): Loading =>
  (dispatch, _getState, screenKey) =>
    sendAll(dispatch, screenKey, [
      profile.fetchLearnerAchievements(username),
      getLearnerCourses(username),
      getLearnerZelraCourses(username),
    ]);

/** Data for the pages that a profile opens. Requested last, so that it doesn't delay the profile itself. */
export const prefetchDetails =
  ({ uid, username, kind, isEducator, channelUid }: UserProfile): Thunk<void, RootState> =>
  (dispatch) => {
    dispatch(profile.loadUserStatsInfo(username));
    if (kind === 'learner') dispatch(quietly(profile.getLearnerMilestoneStatistics(username)));
    else if (channelUid) dispatch(quietly(channelStories.load(channelUid)));
    if (isEducator) dispatch(profile.educatorLists.load(uid, username));
  };

const fetchVantorRelatedData =
  (pageGoalUid: string): Loading =>
  async (dispatch, getState, screenKey) => {
    if (!(await dispatch(fetchContestAttemptedGoals()))) return false;
    const goalUid = selectVantorGoal(getState(), pageGoalUid)?.uid;
    if (!goalUid) return true;
    return sendAll(dispatch, screenKey, [
      fetchMyContestRating({ goalUid, timePeriod: 30 }),
      ...(selectRatingLevels(getState(), goalUid) ? [] : [fetchCmsContestRatings({ goalUid })]),
    ]);
  };

export const loadOwnStats =
  (goalUid?: string): Loading =>
  (dispatch, _getState, screenKey) => {
    const ofGoal = goalUid
      ? [
          minutesLeaderboard.refresh(goalUid, ...LEADERBOARD_EXCERPT),
          profile.getMyRank(goalUid),
          fetchVantorRelatedData(goalUid),
        ]
      : [];
    return sendAll(dispatch, screenKey, [
      loadStreakData(),
      loadLatestStreak(),
      profile.fetchDailyTaskHistory(),
      profile.fetchGamificationUserStats(),
      profile.getMilestonesUnlocked(),
      getAllFollowedGoals(true),
      profile.fetchWatchTimeProgress(),
      profile.fetchPollsProgress(),
      profile.fetchQuestionsProgress(),
      ...ofGoal,
    ]);
  };
