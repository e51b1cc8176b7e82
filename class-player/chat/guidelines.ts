/*
 * Decides whether the learner still has to see the chat guidelines, and records that they were
 * accepted. Either the flag in the store or a stored item is enough to hide them. Special classes
 * use a key of their own with 1 day instead of 30.
 */
import { ASYNC_STORAGE_KEYS, hasItem, setItem } from '@kovani/class-player/storage/playerStorage';
import type { ClassState, ClassThunk } from '@kovani/class-player/store/classState';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { readFlag } from '@kovani/platform/read';

const storageOf = ({ classData }: ClassState) =>
  readFlag(classData.lessonData.is_special)
    ? { key: ASYNC_STORAGE_KEYS.CHAT_GUIDELINES_SPECIAL_CLASS, days: 1 }
    : { key: ASYNC_STORAGE_KEYS.CHAT_GUIDELINES, days: 30 };

export const shouldShowChatGuidelines = (state: ClassState): boolean =>
  !state.chat.hasAcceptedGuidelines && !hasItem(storageOf(state).key);

export const acceptChatGuidelines = (): ClassThunk => (dispatch, getState) => {
  const { key, days } = storageOf(getState());
  // This flag hides the guidelines at once, without waiting for the storage.
  dispatch(updateChat({ hasAcceptedGuidelines: true }));
  // If the write fails, the next class merely asks again.
  setItem(key, null, days).catch(() => {});
};
