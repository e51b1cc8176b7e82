import { bookmarkPath, bookmarkRemovalPath } from '@kovani/app/services/endpoints/library';
import type { RequestAction } from '../../requestAction';
import { postRequest, type RequestFamily } from '../../sliceTools';
import { type Mark, withOptimisticUpdate } from '../../undo';
import { BOOKMARK_ITEM, BOOKMARK_ITEM_WITHOUT_GOAL } from './actionTypes';

// Courses, lessons and lists are saved by their uid and story type.

function change(
  types: RequestFamily,
  isSaved: boolean,
  target: string,
  targetType: number,
  fields: object,
  mark?: Mark,
): RequestAction {
  const body = { target, target_type: targetType };
  return withOptimisticUpdate(
    postRequest(types, isSaved ? bookmarkPath() : bookmarkRemovalPath(), body, {
      ...fields,
      uid: target,
      isSaved,
    }),
    { subject: target, field: 'isSaved', before: !isSaved, mark },
  );
}

/**
 * Saves an item, updating feeds optimistically. To update another list too, pass its toggle action as `mark`,
 * such as `bookmarkListCourseItem(…)`. All are rolled back on failure.
 */
export const bookmarkItem = (target: string, targetType: number, key = '', mark?: Mark) =>
  change(BOOKMARK_ITEM, true, target, targetType, { key }, mark);
export const deleteBookmarkItem = (target: string, targetType: number, key = '', mark?: Mark) =>
  change(BOOKMARK_ITEM, false, target, targetType, { key }, mark);

export const toggleBookmarkItem = (
  { uid, isSaved }: { readonly uid: string; readonly isSaved: boolean },
  targetType: number,
  key = '',
  mark?: Mark,
) => (isSaved ? deleteBookmarkItem : bookmarkItem)(uid, targetType, key, mark);

// For feeds without a goal: those of educators, courses and batches

export const bookmarkItemWithoutGoal = (
  target: string,
  targetType: number,
  channelId: string | null = null,
) => change(BOOKMARK_ITEM_WITHOUT_GOAL, true, target, targetType, { channelId, target, targetType });
export const deleteBookmarkItemWithoutGoal = (
  target: string,
  targetType: number,
  channelId: string | null = null,
) => change(BOOKMARK_ITEM_WITHOUT_GOAL, false, target, targetType, { channelId, target, targetType });
