import { bookmarkPath, bookmarkRemovalPath } from '@kovani/app/services/endpoints/library';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { nativeHelper } from '@kovani/platform/host/nativeHelper';
import { defineRequest } from '../../defineRequest';
import type { SuccessAction, Thunk } from '../../requestAction';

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

export const changeItem = defineSave('userFeed/BOOKMARK_ITEM');
/** For the feeds of educators, courses and batches. */
export const changeItemWithoutGoal = defineSave('userFeed/BOOKMARK_ITEM_WITHOUT_GOAL');

export const bookmarkItem = (target: string, targetType: number) =>
  changeItem({ target, targetType, isSaved: true });
export const deleteBookmarkItem = (target: string, targetType: number) =>
  changeItem({ target, targetType, isSaved: false });

export const bookmarkItemWithoutGoal = (target: string, targetType: number) =>
  changeItemWithoutGoal({ target, targetType, isSaved: true });
export const deleteBookmarkItemWithoutGoal = (target: string, targetType: number) =>
  changeItemWithoutGoal({ target, targetType, isSaved: false });

/** The host stores the saved flag with the download, for offline use. */
function updateSavedFlagInHost({ target, targetType, isSaved }: Save): void {
  if (targetType === STORY_TYPES.STORY_TYPE_COURSE) nativeHelper.updateCourseInDB(target, isSaved);
  if (targetType === STORY_TYPES.STORY_TYPE_LESSON) nativeHelper.updateLessonInDB(target, isSaved);
}

const toggleWith =
  (change: typeof changeItem) =>
  (
    { uid, isSaved }: { readonly uid?: string | null; readonly isSaved: boolean },
    targetType: number,
  ): Thunk<Promise<SuccessAction | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    if (!uid) return undefined;
    const save = { target: uid, targetType, isSaved: !isSaved };
    const response = await dispatch({ ...change(save), screenKey });
    if (response) updateSavedFlagInHost(save);
    return response;
  };

/** Saves or unsaves a course, lesson or list. */
export const toggleBookmarkItem = toggleWith(changeItem);
/** For the feeds of educators, courses and batches, whose saves go by another request type. */
export const toggleBookmarkItemWithoutGoal = toggleWith(changeItemWithoutGoal);
