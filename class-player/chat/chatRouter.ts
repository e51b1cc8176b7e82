import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import { socketGetHistory } from '@kovani/class-player/socket/socketActions';
import type { RouterStore, SocketRouter } from '@kovani/class-player/socket/socketRouter';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  addChatMessages,
  removeMessagesOfUser,
  setMessageSuggestions,
  updateActiveGroup,
} from '@kovani/class-player/store/slices/chat';
import { readRecord, readText } from '@kovani/platform/read';
import { ChatMessageAccumulator } from './ChatMessageAccumulator';
import { readHistory, readListedMessage, readReaction, toChatPayload } from './readChat';

/** The page size for what was missed while disconnected. Other reads ask for less. */
const CATCH_UP_PAGE = 100;

/** Starts a millisecond early: several messages can share one. */
export const catchUpFrom = (time: number) =>
  socketGetHistory({ time: time - 1, previous: false, limit: CATCH_UP_PAGE });

const nonASCIICheck = (text: string) => /\P{ASCII}/u.test(text);

type Store = RouterStore<ClassState>;

function onSocketChatHistory({ payload }: ClassSocketDataMessage, { dispatch, getState }: Store) {
  if (!Array.isArray(payload)) return;
  const { messages, times } = readHistory(payload, getState());
  dispatch(addChatMessages(messages, { canAddSystemMessage: getState().classData.isLive }));
  const newest = Math.max(...times);
  if (times.length >= CATCH_UP_PAGE && newest > Math.min(...times)) dispatch(catchUpFrom(newest));
}

export function createChatRouter(): SocketRouter<ClassState> {
  let accumulator: ChatMessageAccumulator | undefined;

  function onSocketChatMessage(message: ClassSocketDataMessage, { dispatch, getState }: Store) {
    const state = getState();
    const payload = toChatPayload(message);
    const reaction = readReaction(payload, state);
    if (reaction) dispatch(updateActiveGroup(reaction, message.sender.uid === state.classData.userId));
    const listed = readListedMessage(payload, state);
    if (!listed) return;
    accumulator ??= new ChatMessageAccumulator((messages) =>
      dispatch(addChatMessages(messages, { isAnnounced: true })),
    );
    accumulator.accumulate(listed);
  }

  function deleteUserMessages({ payload }: ClassSocketDataMessage, { dispatch }: Store) {
    // Also drop the messages that are still buffered.
    accumulator?.flush();
    const uid = readText(readRecord(payload).uid);
    if (uid) dispatch(removeMessagesOfUser(uid));
  }

  return {
    messages: { MESSAGE: onSocketChatMessage, HISTORY: onSocketChatHistory, DELETE: deleteUserMessages },

    onFrame(frame, { dispatch }) {
      if (frame.type !== 'AUTOSUGGEST') return;
      dispatch(setMessageSuggestions([...new Set(frame.suggestions)].filter((text) => !nonASCIICheck(text))));
    },

    onClosed: () => accumulator?.stop(),
  };
}
