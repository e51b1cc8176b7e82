/*
 * Tells what a like, a new comment or a deletion does to a raw story record, so that lists can
 * update rows they already hold. The handlers are looked up by action type and compare the story's
 * uid with the one in the action; a story that doesn't match is returned as the same object.
 */
import { readComment } from '@kovani/app/models/feed/StoryComment';
import { storyCommentsPath } from '@kovani/app/services/endpoints/feeds';
import { readNumber, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import type { PlainAction } from '../../requestAction';
import { type Handlers, successOf } from '../../sliceTools';
import { changeLike, deleteStory } from '../educatorFeed';

export const addComment = defineRequest('stories/ADD_COMMENT', {
  url: ({ storyId }: { storyId: string; text: string }) => storyCommentsPath(storyId),
  body: ({ text }) => ({ text }),
  read: readComment,
});

const changes: Handlers<UnknownRecord> = {
  ...changeLike.on<UnknownRecord>({
    optimistic: (story, { storyId }, reaction) => (story.uid === storyId ? { ...story, ...reaction } : story),
  }),
  ...addComment.on<UnknownRecord>({
    // The count goes up only on success, so 4 becomes 5 once the comment is accepted and a failure
    // needs no undo.
    success: (story, { storyId }) =>
      story.uid === storyId ? { ...story, comments_count: readNumber(story.comments_count) + 1 } : story,
  }),
};

/** What each action does to a story's record, in every list that shows it; undefined removes the story. */
export const storyChanges: Readonly<
  Record<string, (story: UnknownRecord, action: PlainAction) => UnknownRecord | undefined>
> = {
  ...changes,
  // `params` is the deleted story's uid itself here, not an object with `storyId`.
  [successOf(deleteStory.types)]: (story, { params }) => (story.uid === params ? undefined : story),
};
