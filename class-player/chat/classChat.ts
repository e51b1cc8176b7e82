/*
 * Starts the chat of a session once and feeds pins and reactions into the store. The first call
 * for a session creates its sender and history and begins following, and in a live class it also
 * keeps the draft; later calls return the same pair. Pins come from the player's news, from seeks
 * and, in a live class, from the socket, and they all end in the same store update.
 */
import { PLUGINS } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import {
  resetActiveGroup,
  setEmojis,
  setIsEmojisActiveViewVisible,
  updateChat,
} from '@kovani/class-player/store/slices/chat';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { ChatHistory } from './ChatHistory';
import { ChatSender } from './ChatSender';
import { keepChatDraft } from './keepChatDraft';
import { readPinnedMessage, toChatPayload } from './readChat';

const REACTIONS_TIME = 10_000;

/**
 * The weak keys let a session be collected once nothing else holds it, even if its sender and
 * history refer back to it.
 */
const chats = new WeakMap<ClassSession, { readonly sender: ChatSender; readonly history: ChatHistory }>();

/** The chat of a session. It runs whichever tab is open. */
export function getOrStartChat(session: ClassSession) {
  let chat = chats.get(session);
  if (!chat) {
    chat = { sender: new ChatSender(session), history: new ChatHistory(session) };
    chats.set(session, chat);
    followPins(session);
    followReactions(session);
    if (session.state.classData.isLive) keepChatDraft(session);
  }
  return chat;
}

/**
 * A payload without a text clears the pin. A seek in a recording to a point with no pin event
 * therefore passes an empty record, which removes a pin left over from the earlier position.
 */
function followPins(session: ClassSession) {
  const { scope, store, player } = session;
  const { isLive } = session.state.classData;
  const onPinMessageData = (payload: UnknownRecord) =>
    store.dispatch(updateChat({ pinnedMessage: readPinnedMessage(payload, session.state) }));
  scope.add(player.onNews(({ plugin, data }) => plugin === PLUGINS.Chat && onPinMessageData(data)));
  // A live pin may have come over the socket alone, so only a recording's timeline can tell that there is none.
  scope.add(
    player.onSeek(
      ({ pinnedMsgEvent }) => (pinnedMsgEvent || !isLive) && onPinMessageData(pinnedMsgEvent?.data ?? {}),
    ),
  );
  if (isLive)
    scope.add(
      listenToSocket(store.dispatch, {
        messages: { PIN_MESSAGE: (message) => onPinMessageData(toChatPayload(message)) },
      }),
    );
}

function followReactions(session: ClassSession) {
  const { scope, store } = session;
  let stopTimer: Stop | undefined;
  scope.add(session.onToken((token) => store.dispatch(setEmojis(readRecord(token.special_events).emojis))));
  session.watch(
    ({ chat }) => chat.activeGroups,
    (groups) => {
      // Every change of the groups cancels the running timer, so the reset comes 10 seconds after
      // the last change: with reactions at 0 and 4 seconds, it comes at 14. Groups without a count
      // hide the view and start no timer.
      stopTimer?.();
      const hasReactions = groups.some(({ count }) => count > 0);
      store.dispatch(setIsEmojisActiveViewVisible(hasReactions));
      if (hasReactions) stopTimer = scope.after(REACTIONS_TIME, () => store.dispatch(resetActiveGroup()));
    },
  );
}
