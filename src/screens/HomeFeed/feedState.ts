import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { selectStreakLoad, streakActions } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { getNotifications, refreshNotifications } from '@kovani/app/store/slices/notifications';
import { getLibrary, toggleFollowUser } from '@kovani/app/store/slices/profile';
import { showFollowError } from '@kovani/app/store/slices/profile/follow';
import {
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
  setFollowTipAsShown,
  setSaveTipAsShown,
} from '@kovani/app/store/slices/user';
import {
  checkToUpdate,
  getGoalChannels,
  getUserFeed,
  resetTotalCount,
  selectUserFeed,
  toggleBookmarkItem,
  updateBookMarkItemFromEventBus,
  updateDistKeyForFeedItem,
  updateFollowUserFromEventBus,
  updateListSaveFromEventBus,
  updateTapToRefreshForFeed,
} from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';

export const feedActions = {
  ...streakActions,
  checkToUpdate,
  createStoryActions,
  getGoalChannels,
  getLibrary,
  getNotifications,
  refreshNotifications,
  getUserFeed,
  handleEvent,
  resetTotalCount,
  setFollowTipAsShown,
  setSaveTipAsShown,
  showFollowError,
  toggleBookmarkItem,
  toggleFollowUser,
  updateBookMarkItemFromEventBus,
  updateDistKeyForFeedItem,
  updateFollowUserFromEventBus,
  updateListSaveFromEventBus,
  updateTapToRefreshForFeed,
};

export function selectFeed(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  return {
    currentGoal,
    user: selectUser(state),
    auth: selectLaunchProperties(state),
    currentRoute: selectCurrentRoute(state),
    feed: selectUserFeed(state, currentGoal?.uid ?? ''),
    shouldUpdateFeed: state.userFeed.shouldUpdateFeed,
    countedGoalUid: state.userFeed.countedGoalUid,
    ...selectStreakLoad(state),
  };
}

/** The props that the feed screens get from the store. */
export type FeedProps = ConnectedProps<typeof selectFeed, typeof feedActions>;
