import { bookmarkPath, bookmarkRemovalPath } from '@kovani/app/services/endpoints/library';
import type { RequestAction } from '../../requestAction';
import { postRequest, type RequestFamily } from '../../sliceTools';
import { type Mark, showAtOnce } from '../../undo';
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
  return showAtOnce(
    postRequest(types, isSaved ? bookmarkPath() : bookmarkRemovalPath(), body, { ...fields, isSaved }),
    { subject: target, field: 'isSaved', before: !isSaved, mark },
  );
}

/**
 * Saves an item. Feeds show it at once. So does any other list for which `mark` is given, the action that turns
 * the item's mark there, such as `bookmarkListCourseItem(…)`. A refusal turns all of them back.
 */
export const bookmarkItem = (target: string, targetType: number, key = '', mark?: Mark) =>
  change(BOOKMARK_ITEM, true, target, targetType, { uid: target, key }, mark);
export const deleteBookmarkItem = (target: string, targetType: number, key = '', mark?: Mark) =>
  change(BOOKMARK_ITEM, false, target, targetType, { uid: target, key }, mark);

/** Saves what isn't saved yet, and takes back what is. */
export const toggleBookmarkItem = (
  { uid, isSaved }: { readonly uid: string; readonly isSaved: boolean },
  targetType: number,
  key = '',
  mark?: Mark,
) => (isSaved ? deleteBookmarkItem : bookmarkItem)(uid, targetType, key, mark);

// The same in feeds that belong to no goal: those of educators, courses and batches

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
