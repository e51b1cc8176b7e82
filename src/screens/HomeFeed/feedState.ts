import type { ComponentType } from 'react';
import { handleEvent } from '../../analytics/handleEvent';
import type { BaseScreenProps } from '../../screen-frame/BaseScreen';
import { selectStreakLoad, streakActions } from '../../store/slices/creditStreak';
import { deleteStory, toggleThumbUpStory } from '../../store/slices/educatorFeed';
import { getAppRouter, selectCurrentRoute } from '../../store/slices/nav';
import { getNotifications } from '../../store/slices/notifications';
import { getLibrary, toggleFollowUser } from '../../store/slices/profile';
import {
  selectCurrentGoal,
  selectLaunchProperties,
  selectUser,
  setFollowTipAsShown,
  setSaveTipAsShown,
} from '../../store/slices/user';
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
} from '../../store/slices/userFeed';
import type { RootState } from '../../store/store';
import { type BoundActionCreators, custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';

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
