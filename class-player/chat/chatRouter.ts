import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import type { RouterStore, SocketRouter } from '@kovani/class-player/socket/socketRouter';
import type { ClassState } from '@kovani/class-player/store/classState';
import { gatherActions } from '@kovani/class-player/store/gatherActions';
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
  let gathered: ReturnType<typeof gather> | undefined;

  const gather = ({ dispatch }: Store) => ({
    texts: new ChatMessageAccumulator((messages) =>
      dispatch(addChatMessages(messages, { isAnnounced: true })),
    ),
    reactions: gatherActions(dispatch),
  });

  function onSocketChatMessage(message: ClassSocketDataMessage, store: Store) {
    const state = store.getState();
    const payload = toChatPayload(message);
    const reaction = readReaction(payload, state);
    const listed = readListedMessage(payload, state);
    const isOwn = message.sender.uid === state.classData.userId;
    gathered ??= gather(store);
    if (reaction) gathered.reactions.accumulate(updateActiveGroup(reaction, isOwn), isOwn);
    if (listed) gathered.texts.accumulate(listed);
  }

  function deleteUserMessages({ payload }: ClassSocketDataMessage, { dispatch }: Store) {
    // Also drop the messages that are still buffered.
    gathered?.texts.flush();
    const uid = readText(readRecord(payload).uid);
    if (uid) dispatch(removeMessagesOfUser(uid));
  }

  return {
    messages: { MESSAGE: onSocketChatMessage, DELETE: deleteUserMessages },

    onFrame(frame, { dispatch }) {
      if (frame.type !== 'AUTOSUGGEST') return;
      dispatch(setMessageSuggestions([...new Set(frame.suggestions)].filter((text) => !nonASCIICheck(text))));
    },

    onClosed() {
      gathered?.texts.stop();
      gathered?.reactions.stop();
    },
  };
}
