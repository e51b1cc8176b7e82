import { handleEvent } from '@kovani/app/analytics/handleEvent';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { selectStreakLoad, streakActions } from '@kovani/app/store/slices/creditStreak';
import { deleteStory, toggleThumbUpStory } from '@kovani/app/store/slices/educatorFeed';
import { getAppRouter, selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { getNotifications } from '@kovani/app/store/slices/notifications';
import { getLibrary, toggleFollowUser } from '@kovani/app/store/slices/profile';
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
  selectUserFeed,
  submitPollResponse,
  toggleBookmarkItem,
  updateBookMarkItemFromEventBus,
  updateDistKeyForFeedItem,
  updateFollowUserFromEventBus,
  updateListSaveFromEventBus,
  updateTapToRefreshForFeed,
} from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentType } from 'react';

const actions = {
  checkToUpdate,
  deleteStory,
  getGoalChannels,
  getLibrary,
  getNotifications,
  getUserFeed,
  handleEvent,
  setFollowTipAsShown,
  setSaveTipAsShown,
  submitPollResponse,
  toggleBookmarkItem,
  toggleFollowUser,
  toggleThumbUpStory,
  updateBookMarkItemFromEventBus,
  updateDistKeyForFeedItem,
  updateFollowUserFromEventBus,
  updateListSaveFromEventBus,
  updateTapToRefreshForFeed,
};

function selectFeed(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  return {
    currentGoal,
    user: selectUser(state),
    auth: selectLaunchProperties(state),
    currentRoute: selectCurrentRoute(state),
    feed: selectUserFeed(state, currentGoal?.uid ?? ''),
    shouldUpdateFeed: state.userFeed.shouldUpdateFeed,
    hasCommentPages: getAppRouter().canOpen(state.nav, 'StoryComments'),
    ...selectStreakLoad(state),
  };
}

/** What the feed's screens have of the store. */
export type FeedProps = BaseScreenProps & ReturnType<typeof selectFeed> & BoundActionCreators<typeof actions>;

/** Gives one of the feed's screens what it needs of the store. */
export const connectFeed = (Screen: ComponentType<FeedProps>, name: string) =>
  customConnect(
    selectFeed,
    (dispatch) => custombindActionCreators({ ...actions, ...streakActions }, dispatch, name),
    name,
  )(withKvTheme(Screen));
