import FeedStory from '@kovani/app/models/feed/FeedStory';
import { readComment } from '@kovani/app/models/feed/StoryComment';
import { withChanges } from '@kovani/app/models/withChanges';
import { storiesPath, storyCommentsPath, storyPath } from '@kovani/app/services/endpoints/feeds';
import { defineRequest } from '../defineRequest';
import { mapRows, pagedList } from '../lists/pagedList';
import type { Handlers } from '../sliceTools';
import { changeLike, deleteStory } from './educatorFeed';

/** The screen keeps the text of a failed comment, and says why it failed. */
export const addComment = defineRequest('stories/ADD_COMMENT', {
  url: ({ storyId }: { storyId: string; text: string }) => storyCommentsPath(storyId),
  body: ({ text }) => ({ text }),
  read: readComment,
});

/** For the `updateOn` of a list that `mapStories` maps the stories of: keeps its likes and comment counts. */
export function followStories<List>(
  mapStories: (list: List, change: (story: FeedStory) => FeedStory | undefined) => List,
): Handlers<List> {
  const changeOne = (list: List, uid: string, change: (story: FeedStory) => Partial<FeedStory>) =>
    mapStories(list, (story) => (story.uid === uid ? withChanges(story, change(story)) : story));
  return {
    ...changeLike.on<List>({
      optimistic: (list, { storyId }, reaction) => changeOne(list, storyId, () => reaction),
    }),
    ...addComment.on<List>({
      success: (list, { storyId }) =>
        changeOne(list, storyId, ({ commentsCount }) => ({ commentsCount: commentsCount + 1 })),
    }),
    ...deleteStory.on<List>({
      success: (list, uid) => mapStories(list, (story) => (story.uid === uid ? undefined : story)),
    }),
  };
}

/** The posts of an educator's or a course's channel. */
export const channelStories = pagedList({
  name: 'channelStories',
  request: 'stories/LOAD_CHANNEL_STORIES',
  address: storiesPath,
  readRow: (row) => new FeedStory(row),
  // The profile loads it ahead; the list shows a failure itself.
  quiet: true,
}).updateOn(followStories(mapRows));

export const getChannelStories = (channelUid: string, loadMore = false, reset = false) =>
  channelStories.get({ loadMore, reset }, channelUid);

/** The story above its comments: a list of one row, or of none once it is deleted. */
export const openedStory = pagedList({
  name: 'openedStory',
  request: 'stories/LOAD_STORY',
  address: storyPath,
  unwrap: (story) => [story],
  readRow: (row) => new FeedStory(row),
}).updateOn(followStories(mapRows));

export const storyComments = pagedList({
  name: 'storyComments',
  request: 'stories/LOAD_COMMENTS',
  address: storyCommentsPath,
  readRow: readComment,
  quiet: true,
}).updateOn(
  addComment.on({
    success: (list, { storyId }, comment) =>
      list.args[0] === storyId ? { ...list, results: [comment, ...list.results] } : list,
  }),
);
