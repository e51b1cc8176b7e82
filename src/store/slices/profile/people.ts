import * as at from '@kovani/app/services/endpoints/profiles';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import type { SuccessAction, Thunk } from '../../requestAction';
import { getRequest } from '../../sliceTools';
import { clearError } from '../error';
import * as types from './actionTypes';
import type { ProfileRootState } from './state';

const { requests } = types;

interface Follow {
  readonly username: string;
  readonly isFollowing: boolean;
  readonly isEducator: boolean;
}

export const followUser = defineRequest('profile/FOLLOW_USER', {
  method: 'post',
  url: ({ username, isFollowing }: Follow) =>
    isFollowing ? at.followPath(username) : at.unfollowPath(username),
  optimistic: ({ username, isFollowing }) => ({
    subject: username,
    value: isFollowing,
    previous: !isFollowing,
    flag: 'isFollowing',
  }),
});

/** Follows or unfollows a person. The host shows why an educator can't be followed. */
export const toggleFollowUser =
  (
    username: string,
    actionName: 'follow' | 'unfollow',
    isEducator = false,
  ): Thunk<Promise<SuccessAction | undefined>, ProfileRootState> =>
  async (dispatch, getState, screenKey) => {
    const isFollowing = actionName === 'follow';
    const response = await dispatch({ ...followUser({ username, isFollowing, isEducator }), screenKey });
    // The host's community home shows what followed educators write.
    if (response) activity.forceUpdateCommunityHome?.();
    const refusal = getState().profile.followActionError;
    if (refusal?.isEducator && activity.showError) {
      activity.showError(readText(refusal.detail), readText(refusal.message), readText(refusal.error_code));
      dispatch(clearError());
    }
    if (refusal) dispatch(clearFollowActionError());
    return response;
  };
export const clearFollowActionError = () => ({ type: types.CLEAR_FOLLOW_ACTION_ERROR });

/** Loads a profile's basic info; `goalUid` selects which subscription applies. */
export const loadUserBasicInfo = (username: string, goalUid = '') =>
  getRequest(requests.LOAD_BASIC_INFO, at.userOverviewPath(username, goalUid), { username });
export const loadUserInfo = (username: string) =>
  getRequest(requests.LOAD_USER_INFO, at.userPath(username), { username });
/** Loads the profile as a `User`. */
export const getProfileData = (username: string) =>
  getRequest(requests.LOAD_PROFILE, at.userPath(username), { username });
export const loadUserStatsInfo = (username: string) =>
  getRequest(requests.LOAD_STATISTICS, at.userStatisticsPath(username), {
    username,
    hideGloabalErrorToast: true,
  });
