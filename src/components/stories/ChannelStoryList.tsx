/*
 * Shows one channel's stories from the store in a paginated list. Selecting, updating, refreshing
 * and loading more all use the same channel, filter type and filter value, which must stay in step
 * so that what is fetched is what is shown.
 */
import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { PageUpdater } from '@kovani/app/screen-frame/PageUpdater';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { channelStories } from '@kovani/app/store/slices/stories';
import type { RootState } from '@kovani/app/store/store';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { ScreenFocusContext } from '@kovani/platform/ui/ScreenFocus';
import { useCallback, useContext, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import type { StoryActions } from './FeedStoryCard/FeedStoryCard';
import { StoryCard } from './StoryCard';

interface Props {
  readonly channelUid: string;
  readonly filterType?: string;
  readonly filterValue?: string;
  readonly actions: StoryActions;
  readonly emptyMsg: string;
}

/** A channel's stories, kept current while the list is open. */
export function ChannelStoryList({ channelUid, filterType, filterValue, actions, emptyMsg }: Props) {
  const dispatch = useRootDispatch();
  const stories = useSelector((state: RootState) =>
    channelStories.select(state, channelUid, filterType, filterValue),
  );
  // Set only by a pull, so updates in the background don't show the refresh indicator.
  const [isPulled, setPulled] = useState(false);
  const screen = useContext(ScreenFocusContext);
  // Updates at once, then leaves later updates to the subscriptions. A change of channel or filter
  // removes the old ones first; otherwise they would go on updating the previous list.
  useEffect(() => {
    const update = () => dispatch(channelStories.update(channelUid, filterType, filterValue));
    update();
    const subscriptions = new PageUpdater(screen, update).start();
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [dispatch, screen, channelUid, filterType, filterValue]);
  // Stays the same function while `actions` does, so callers should pass a stable object to spare
  // the list needless work.
  const renderStory = useCallback(
    (story: FeedStory) => <StoryCard story={story} actions={actions} />,
    [actions],
  );

  async function refresh() {
    setPulled(true);
    await dispatch(channelStories.refresh(channelUid, filterType, filterValue));
    setPulled(false);
  }

  // The empty message waits for `loaded`, so it doesn't appear before the first stories have had a
  // chance to arrive.
  return (
    <PaginatedList
      paginate={stories}
      renderItem={renderStory}
      loadMore={() => dispatch(channelStories.loadMore(channelUid, filterType, filterValue))}
      initialNumToRender={3}
      refreshing={isPulled}
      onRefresh={refresh}
      renderEmpty={stories.loaded}
      emptyMsg={emptyMsg}
    />
  );
}
