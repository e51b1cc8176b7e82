/*
 * Routes the chat's socket frames into the store. Each chat message becomes a payload that is
 * tried first as a reaction and then as a text or attendance entry for the list. Reactions update
 * the active group, while listed messages pass through an accumulator that hands them on as an
 * array. That accumulator is shared by the handlers: the first listed message creates it, a
 * deletion flushes it and the closing of the socket stops it.
 */
import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import type { RouterStore, SocketRouter } from '@kovani/class-player/socket/socketRouter';
import type { ClassState } from '@kovani/class-player/store/classState';
import { applySoon } from '@kovani/class-player/store/playerStore';
import {
  addChatMessages,
  removeMessagesOfUser,
  setMessageSuggestions,
  updateActiveGroup,
} from '@kovani/class-player/store/slices/chat';
import { readRecord, readText } from '@kovani/platform/read';
import { ChatMessageAccumulator } from './ChatMessageAccumulator';
import { readListedMessage, readReaction, toChatPayload } from './readChat';

const nonASCIICheck = (text: string) => /\P{ASCII}/u.test(text);

type Store = RouterStore<ClassState>;

export function createChatRouter(): SocketRouter<ClassState> {
  let accumulator: ChatMessageAccumulator | undefined;

  function onSocketChatMessage(message: ClassSocketDataMessage, { dispatch, getState }: Store) {
    const state = getState();
    const payload = toChatPayload(message);
    const reaction = readReaction(payload, state);
    // No return is needed after a reaction, because readListedMessage makes the same test against
    // the same state and gives undefined for it.
    if (reaction) {
      const isOwn = message.sender.uid === state.classData.userId;
      const change = updateActiveGroup(reaction, isOwn);
      dispatch(isOwn ? change : applySoon(change));
    }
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
    messages: { MESSAGE: onSocketChatMessage, DELETE: deleteUserMessages },

    onFrame(frame, { dispatch }) {
      if (frame.type !== 'AUTOSUGGEST') return;
      // The Set drops repeats and keeps the order of first appearance, and one character outside
      // ASCII is enough to leave a text out: "ok", "ok", "né" gives just "ok".
      dispatch(setMessageSuggestions([...new Set(frame.suggestions)].filter((text) => !nonASCIICheck(text))));
    },

    onClosed: () => accumulator?.stop(),
  };
}
