import { readComment } from '@kovani/app/models/feed/StoryComment';
import { storiesPath, storyCommentsPath, storyPath } from '@kovani/app/services/endpoints/feeds';
import type { UnknownRecord } from '@kovani/platform/read';
import { mapRows, pagedList } from '../lists/pagedList';
import type { Handlers } from '../sliceTools';
import { addComment, storyChanges } from './userFeed/storyChanges';

export { addComment };

const followStoryChanges = <List extends { readonly results: readonly UnknownRecord[] }>(): Handlers<List> =>
  Object.fromEntries(
    Object.entries(storyChanges).map(([type, change]) => [
      type,
      (list, action) => mapRows(list, (story) => change(story, action)),
    ]),
  );

// Stories stay records, as in the home feed, so that the same changes apply. `storyOf` gives the model.

/** The posts of an educator's or a course's channel. */
export const channelStories = pagedList({
  name: 'channelStories',
  request: 'stories/LOAD_CHANNEL_STORIES',
  address: storiesPath,
  readRow: (story) => story,
  // The profile loads it ahead; the list shows a failure itself.
  quiet: true,
}).updateOn(followStoryChanges());

export function getChannelStories(channelUid: string, loadMore = false, reset = false) {
  if (reset) return channelStories.refresh(channelUid);
  return (loadMore ? channelStories.loadMore : channelStories.load)(channelUid);
}

/** The story above its comments: a list of one row, or of none once it is deleted. */
export const openedStory = pagedList({
  name: 'openedStory',
  request: 'stories/LOAD_STORY',
  address: storyPath,
  unwrap: (story) => [story],
  readRow: (story) => story,
}).updateOn(followStoryChanges());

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
