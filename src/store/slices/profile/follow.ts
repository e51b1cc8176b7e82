import { EVENT_BUS_FOLLOW_USER, EVENT_BUS_UNFOLLOW_USER, eventBus } from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';
import type { Thunk } from '../../requestAction';
import { toggleFollowUser } from './people';
import type { ProfileRootState } from './state';

/** Follows or unfollows, then tells the host and the other screens. Resolves to whether it succeeded. */
export const setFollowing =
  (username: string, isFollowing: boolean, isEducator: boolean): Thunk<Promise<boolean>, ProfileRootState> =>
  async (dispatch) => {
    if (!(await dispatch(toggleFollowUser(username, isFollowing ? 'follow' : 'unfollow', isEducator)))) {
      return false;
    }
    activity.sendFollowEvent?.(username, isFollowing);
    eventBus.publish(isFollowing ? EVENT_BUS_FOLLOW_USER : EVENT_BUS_UNFOLLOW_USER, username);
    return true;
  };
