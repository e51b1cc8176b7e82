import type FeedStory from '@kovani/app/models/feed/FeedStory';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { channelStories } from '@kovani/app/store/slices/stories';
import type { RootState } from '@kovani/app/store/store';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { useCallback, useEffect, useState } from 'react';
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

/** A channel's stories, reloaded whenever the list opens. */
export function ChannelStoryList({ channelUid, filterType, filterValue, actions, emptyMsg }: Props) {
  const dispatch = useRootDispatch();
  const stories = useSelector((state: RootState) =>
    channelStories.select(state, channelUid, filterType, filterValue),
  );
  const [isPulled, setPulled] = useState(false);
  const reload = useCallback(
    () => dispatch(channelStories.refresh(channelUid, filterType, filterValue)),
    [dispatch, channelUid, filterType, filterValue],
  );
  useEffect(() => void reload(), [reload]);
  const renderStory = useCallback(
    (story: FeedStory) => <StoryCard story={story} actions={actions} />,
    [actions],
  );

  async function refresh() {
    setPulled(true);
    await reload();
    setPulled(false);
  }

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
