import { chatEvents } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { MAX_MESSAGE_LENGTH } from '@kovani/class-player/constants/limits';
import { afterTyping } from '@kovani/class-player/session/afterTyping';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { deliverToRoom } from '@kovani/class-player/session/deliverToRoom';
import { socketSendMessage } from '@kovani/class-player/socket/socketActions';
import {
  type ChatMessageRecord,
  ISocketMessageTypes,
  readChatMessage,
} from '@kovani/class-player/store/models/chatMessage';
import type { Emoji } from '@kovani/class-player/store/models/emoji';
import {
  appendChatMessage,
  dropUnsentMessage,
  setIsMessagesSendLimitExceeded,
  updateChat,
} from '@kovani/class-player/store/slices/chat';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { generateUUID } from '@kovani/platform/device/idUtils';
import { cutText } from '@kovani/platform/text/characters';
import { showToast } from '@kovani/platform/ui/toast';
import { CHAT_STRINGS } from './strings';

export const CHAT_MESSAGE_LIMIT = 10;
export const CHAT_EMOJI_LIMIT = 15;
export const CHAT_BLOCK_SECONDS = 30;

const TEXT_WINDOW = 60_000;
const EMOJI_WINDOW = 30_000;

/** Sends the learner's texts and emojis within their limits, and tracks each text until the room confirms it. */
export class ChatSender {
  readonly #session: ClassSession;
  #messagesSent = 0;
  #emojisSent = 0;
  #stopLimitTimer?: Stop;

  constructor(session: ClassSession) {
    this.#session = session;
    const { dispatch } = session.store;
    deliverToRoom(session, {
      select: ({ chat }) => chat.unsentMessages,
      send: ({ text }) =>
        dispatch(socketSendMessage({ message: { type: ISocketMessageTypes.MESSAGE, text } })),
      isCatchingUp: ({ chat }) => !chat.isHistoryKnown,
      onLost: (message) => afterTyping(session, () => this.#returnToInput(message)),
    });
  }

  readonly onSendPress = (draft: string): void => {
    const { store, state } = this.#session;
    const text = cutText(draft.trim(), MAX_MESSAGE_LENGTH);
    if (!text || state.chat.isMessagesSendLimitExceeded) return;
    const { userId, persona } = state.classData;
    const { name, avatar } = state.screen.learner;
    const id = `unsent-${generateUUID()}`;
    const payload = { id, text, sender: { uid: userId, name, image: avatar, persona } };
    const message = readChatMessage(payload, state.chat.messages.at(-1)?.timetoken ?? 0, userId);
    store.dispatch(appendChatMessage({ ...message, isUnsent: true }));
    PlayerEventBus.send({ type: 'SelfTextMessageSent', data: undefined });
    this.#countText();
  };

  readonly handleEmojiClick = (emoji: Emoji): void => {
    const { store, state, scope } = this.#session;
    if (this.#emojisSent >= CHAT_EMOJI_LIMIT || !state.sidebar.isSocketSubscribed) return;
    if (this.#emojisSent++ === 0) {
      scope.after(EMOJI_WINDOW, () => {
        this.#emojisSent = 0;
      });
    }
    store.dispatch(socketSendMessage({ message: { ...emoji, type: ISocketMessageTypes.MESSAGE } }));
  };

  /** Below what the learner has written since. */
  #returnToInput(message: ChatMessageRecord) {
    const { store, state } = this.#session;
    const { draftText, unsentMessages } = state.chat;
    if (!unsentMessages.includes(message)) return;
    store.dispatch(dropUnsentMessage(message.id));
    store.dispatch(updateChat({ draftText: [draftText, message.text].filter(Boolean).join('\n') }));
    showToast(CHAT_STRINGS.NOT_DELIVERED);
  }

  #countText() {
    const { store, scope } = this.#session;
    const reset = () => {
      this.#messagesSent = 0;
      store.dispatch(setIsMessagesSendLimitExceeded(false));
    };
    if (this.#messagesSent++ === 0) this.#stopLimitTimer = scope.after(TEXT_WINDOW, reset);
    if (this.#messagesSent < CHAT_MESSAGE_LIMIT) return;
    this.#stopLimitTimer?.();
    scope.after(CHAT_BLOCK_SECONDS * 1000, reset);
    store.dispatch(setIsMessagesSendLimitExceeded(true, Date.now() + CHAT_BLOCK_SECONDS * 1000));
    SegmentEventManager.sendEvent(chatEvents.CHAT_MESSAGES_LIMIT_EXCEEDED, {}, [sourceTypes.LIVE]);
  }
}
