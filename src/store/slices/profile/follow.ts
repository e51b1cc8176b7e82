import { EVENT_BUS_FOLLOW_USER, EVENT_BUS_UNFOLLOW_USER, eventBus } from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import type { Thunk } from '../../requestAction';
import { clearFollowActionError, toggleFollowUser } from './people';
import type { ProfileRootState } from './state';

/** Follows or unfollows, then tells the host and the other screens. Resolves to whether it succeeded. */
export const setFollowing =
  (username: string, isFollowing: boolean, isEducator: boolean): Thunk<Promise<boolean>, ProfileRootState> =>
  async (dispatch) => {
    if (await dispatch(toggleFollowUser(username, isFollowing ? 'follow' : 'unfollow', isEducator))) {
      activity.sendFollowEvent?.(username, isFollowing);
      eventBus.publish(isFollowing ? EVENT_BUS_FOLLOW_USER : EVENT_BUS_UNFOLLOW_USER, username);
      return true;
    }
    dispatch(showFollowError());
    return false;
  };

/** Shows the server's reason for refusing a follow, if it gave one. */
export const showFollowError = (): Thunk<void, ProfileRootState> => (dispatch, getState) => {
  const error = getState().profile.followActionError;
  if (error?.isEducator) {
    activity.showError?.(readText(error.detail), readText(error.message), readText(error.error_code));
  }
  if (error) dispatch(clearFollowActionError());
};
