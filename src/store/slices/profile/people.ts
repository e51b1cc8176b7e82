import * as at from '@kovani/app/services/endpoints/profiles';
import { activity } from '@kovani/platform/host';
import type { SuccessAction, Thunk } from '../../requestAction';
import { getRequest, postRequest } from '../../sliceTools';
import { withOptimisticUpdate } from '../../undo';
import * as types from './actionTypes';

const { requests } = types;

/** Follows or unfollows a person, optimistically and everywhere they are shown. */
export const toggleFollowUser =
  (
    username: string,
    actionName: 'follow' | 'unfollow',
    isEducator = false,
    key?: string,
  ): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const isFollowing = actionName === 'follow';
    const address = isFollowing ? at.followPath(username) : at.unfollowPath(username);
    const fields = { username, actionName, isEducator, key, isFollowing, screenKey };
    const request = postRequest(types.FOLLOW_USER, address, undefined, fields);
    const response = await dispatch(
      withOptimisticUpdate(request, {
        subject: username,
        field: 'isFollowing',
        before: !isFollowing,
        explainsRefusal: isFollowing,
      }),
    );
    // The host's community home shows what followed educators write.
    if (response) activity.forceUpdateCommunityHome?.();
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
