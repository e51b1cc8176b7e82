import FeedStory from '@kovani/app/models/feed/FeedStory';
import StoryComment from '@kovani/app/models/feed/StoryComment';
import type User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import {
  commentRepliesPath,
  storiesPagePath,
  storiesPath,
  storyCommentsPath,
  storyPath,
} from '@kovani/app/services/endpoints/feeds';
import { readRecord, readText } from '@kovani/platform/read';
import { isNewSince, type ReadForCheck } from '../confirmedWrite';
import { defineRequest } from '../defineRequest';
import { type ListFlags, mapRows, pagedList } from '../lists/pagedList';
import { type Handlers, rowsOf } from '../sliceTools';
import { changeLike, changeStory, deleteStory } from './educatorFeed';

interface NewComment {
  readonly text: string;
  /** The learner's uid, to find the comment if the response gets lost. */
  readonly author: User['uid'] | undefined;
}

/** The learner's new comment among the newest ones. */
async function findComment(response: Promise<unknown>, { text, author }: NewComment, since: number) {
  return rowsOf(await response).find(
    (row) =>
      readText(row.text).trim() === text && readRecord(row.author).uid === author && isNewSince(row, since),
  );
}

export const addComment = defineRequest('stories/ADD_COMMENT', {
  url: ({ storyId }: NewComment & { readonly storyId: string }) => storyCommentsPath(storyId),
  body: ({ text }) => ({ text }),
  read: (response) => new StoryComment(response),
  confirm: (get: ReadForCheck, comment, since) =>
    findComment(get(storyCommentsPath(comment.storyId)), comment, since),
});
export const addReply = defineRequest('stories/ADD_REPLY', {
  url: ({ commentId }: NewComment & { readonly commentId: string }) => commentRepliesPath(commentId),
  body: ({ text }) => ({ text }),
  read: (response) => new StoryComment(response),
  confirm: (get: ReadForCheck, reply, since) =>
    findComment(get(commentRepliesPath(reply.commentId)), reply, since),
});

/**
 * If the response got lost, the list may have been loaded with the new comment. The service can also confirm without
 * sending it.
 */
const withNewest = (comments: readonly StoryComment[], newest: StoryComment) =>
  newest.uid ? [newest, ...comments.filter(({ uid }) => uid !== newest.uid)] : comments;

/** For the `updateOn` of a list that `mapStories` maps the stories of: keeps its text, likes and comment counts. */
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
    ...changeStory.on<List>({
      success: (list, { storyUid, message }) =>
        changeOne(list, storyUid, () => ({ message: message.trim() })),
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
  url: storiesPagePath,
  key: storiesPath,
  readRow: (row) => new FeedStory(row),
  // The profile loads it ahead; the list shows a failure itself.
  quiet: true,
}).updateOn(followStories(mapRows));

/** The story above its comments: a list of one row, or of none once it is deleted. */
export const openedStory = pagedList({
  name: 'openedStory',
  request: 'stories/LOAD_STORY',
  url: storyPath,
  unwrap: (story) => [story],
  readRow(row) {
    const story = new FeedStory(row);
    if (!story.uid) throw new Error('The response is not a story');
    return story;
  },
}).updateOn(followStories(mapRows));

export const storyComments = pagedList({
  name: 'storyComments',
  request: 'stories/LOAD_COMMENTS',
  url: storyCommentsPath,
  readRow: (row) => new StoryComment(row),
  quiet: true,
}).updateOn({
  ...addComment.on({
    success: (list, { storyId }, comment) =>
      list.args[0] === storyId ? { ...list, results: withNewest(list.results, comment) } : list,
  }),
  ...addReply.on({
    success: (list, { commentId }) =>
      mapRows(list, (comment) =>
        comment.uid === commentId
          ? withChanges(comment, { repliesCount: comment.repliesCount + 1 })
          : comment,
      ),
  }),
});

export const commentReplies = pagedList({
  name: 'commentReplies',
  request: 'stories/LOAD_REPLIES',
  url: commentRepliesPath,
  readRow: (row) => new StoryComment(row),
}).updateOn(
  addReply.on({
    success: (list, { commentId }, reply) =>
      list.args[0] === commentId ? { ...list, results: withNewest(list.results, reply) } : list,
  }),
);

// Agreed names (see `ListFlags`)
export const getChannelStories = (channelUid: string, ...flags: ListFlags) =>
  channelStories.get(flags, channelUid);
