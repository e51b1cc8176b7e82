import { readComment } from '@kovani/app/models/feed/StoryComment';
import { withSave } from '@kovani/app/models/marks';
import { storyCommentsPath } from '@kovani/app/services/endpoints/feeds';
import { readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import type { PlainAction } from '../../requestAction';
import { changeInside, type Handlers, successOf } from '../../sliceTools';
import { onEveryPhase } from '../../undo';
import { DELETE_STORY, TOGGLE_THUMB_UP_STORY } from '../educatorFeed';
import { BOOKMARK_ITEM, BOOKMARK_ITEM_WITHOUT_GOAL } from './actionTypes';

export const addComment = defineRequest('stories/ADD_COMMENT', {
  url: ({ storyId }: { storyId: string; text: string }) => storyCommentsPath(storyId),
  body: ({ text }) => ({ text }),
  read: readComment,
  quiet: true,
});

export const changeSavedMark = (story: UnknownRecord, { uid, isSaved }: PlainAction) =>
  changeInside(story, 'object', (content) => (content.uid === uid ? withSave(content, isSaved) : content));

const changeLike = (story: UnknownRecord, { storyId, reaction }: PlainAction) =>
  story.uid === storyId ? { ...story, ...readRecord(reaction) } : story;

const changes: Handlers<UnknownRecord> = {
  ...onEveryPhase(BOOKMARK_ITEM, changeSavedMark),
  ...onEveryPhase(BOOKMARK_ITEM_WITHOUT_GOAL, changeSavedMark),
  ...onEveryPhase(TOGGLE_THUMB_UP_STORY, changeLike),
  ...addComment.on<UnknownRecord>({
    success: (story, { storyId }) =>
      story.uid === storyId ? { ...story, comments_count: readNumber(story.comments_count) + 1 } : story,
  }),
};

/** What each action does to a story's record, in every list that shows it; undefined removes the story. */
export const storyChanges: Readonly<
  Record<string, (story: UnknownRecord, action: PlainAction) => UnknownRecord | undefined>
> = {
  ...changes,
  [successOf(DELETE_STORY)]: (story, { storyId }) => (story.uid === storyId ? undefined : story),
};
