import { bookmarkPath, bookmarkRemovalPath } from '@kovani/app/services/endpoints/library';
import { defineRequest } from '../../defineRequest';

interface Save {
  readonly target: string;
  /** The target's story type: a course, lesson or list. */
  readonly targetType: number;
  readonly isSaved: boolean;
}

const defineSave = (type: string) =>
  defineRequest(type, {
    url: ({ isSaved }: Save) => (isSaved ? bookmarkPath() : bookmarkRemovalPath()),
    body: ({ target, targetType }) => ({ target, target_type: targetType }),
    confirm: 'unnecessary',
    optimistic: ({ target, isSaved }) => ({
      subject: target,
      value: isSaved,
      previous: !isSaved,
      flag: 'isSaved',
    }),
  });

const changeItem = defineSave('userFeed/BOOKMARK_ITEM');
/** For the feeds of educators, courses and batches. */
const changeItemWithoutGoal = defineSave('userFeed/BOOKMARK_ITEM_WITHOUT_GOAL');

export const bookmarkItem = (target: string, targetType: number) =>
  changeItem({ target, targetType, isSaved: true });
export const deleteBookmarkItem = (target: string, targetType: number) =>
  changeItem({ target, targetType, isSaved: false });

export const bookmarkItemWithoutGoal = (target: string, targetType: number) =>
  changeItemWithoutGoal({ target, targetType, isSaved: true });
export const deleteBookmarkItemWithoutGoal = (target: string, targetType: number) =>
  changeItemWithoutGoal({ target, targetType, isSaved: false });

export const toggleBookmarkItem = (
  { uid, isSaved }: { readonly uid: string; readonly isSaved: boolean },
  targetType: number,
) => changeItem({ target: uid, targetType, isSaved: !isSaved });
