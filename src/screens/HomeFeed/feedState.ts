/*
 * Defines what the feed screens take from the store: a map of actions and a selector, whose
 * combined result is the type FeedProps. The selector reads the current goal first, because the
 * feed is looked up by the goal's uid, and then derives from that feed's rows which story carries
 * the save tooltip.
 */
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import { createStoryActions } from '@kovani/app/components/stories/storyActions';
import { storyOf } from '@kovani/app/models/feed/FeedStory';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { selectMarked } from '@kovani/app/store/marks';
import { selectStreakLoad, streakActions } from '@kovani/app/store/slices/creditStreak';
import { selectCurrentRoute } from '@kovani/app/store/slices/nav';
import { getNotifications, refreshNotifications } from '@kovani/app/store/slices/notifications';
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
  resetTotalCount,
  selectUserFeed,
  toggleBookmarkItem,
  updateDistKeyForFeedItem,
  updateTapToRefreshForFeed,
} from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { readRecord } from '@kovani/platform/read';
import { isSaveable } from './StoryItem';

/**
 * The keys become prop names on the screens. The streak actions are spread first, so an action
 * listed below wins if the names clash.
 */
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
  toggleBookmarkItem,
  toggleFollowUser,
  updateDistKeyForFeedItem,
  updateTapToRefreshForFeed,
};

/** The first story that the learner could save gets the tooltip, until it is dismissed. */
function findTippedStory(state: RootState, feed: readonly unknown[]): string | undefined {
  // Once the tip has been dismissed, the rows needn't be searched at all.
  if (selectLaunchProperties(state).initial_save_tip_shown) return undefined;
  for (const row of feed) {
    // Rows are untyped and may be of other kinds, so the type is checked before the data is read
    // as a story.
    const { type, data } = readRecord(row);
    if (type !== 'story') continue;
    const { uid, content } = storyOf(data);
    // The saved state comes from the store's marks, so saving a story moves the tip on: with S1
    // saved and S2 not, the result is S2.
    if (isSaveable(content) && !selectMarked(state, content.object).isSaved) return uid;
  }
  return undefined;
}

export function selectFeed(state: RootState) {
  const currentGoal = selectCurrentGoal(state);
  const feed = selectUserFeed(state, currentGoal?.uid ?? '');
  // This is a new object on each call, and the search for the tipped story runs each time too.
  return {
    currentGoal,
    user: selectUser(state),
    auth: selectLaunchProperties(state),
    currentRoute: selectCurrentRoute(state),
    feed,
    tippedStoryUid: findTippedStory(state, feed.results),
    shouldUpdateFeed: state.userFeed.shouldUpdateFeed,
    countedGoalUid: state.userFeed.countedGoalUid,
    ...selectStreakLoad(state),
  };
}

/** The props that the feed screens get from the store. */
export type FeedProps = ConnectedProps<typeof selectFeed, typeof feedActions>;
