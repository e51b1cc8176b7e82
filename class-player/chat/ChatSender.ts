import { chatEvents } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { MAX_MESSAGE_LENGTH } from '@kovani/class-player/constants/limits';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { socketSendMessage } from '@kovani/class-player/socket/socketActions';
import { ISocketMessageTypes, readChatMessage } from '@kovani/class-player/store/models/chatMessage';
import type { Emoji } from '@kovani/class-player/store/models/emoji';
import { appendChatMessage, dropUnsentMessage, updateChat } from '@kovani/class-player/store/slices/chat';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { showToast } from '@kovani/platform/ui/toast';

export const CHAT_MESSAGE_LIMIT = 10;
export const CHAT_EMOJI_LIMIT = 15;
export const CHAT_BLOCK_SECONDS = 30;

const TEXT_WINDOW = 60_000;
const EMOJI_WINDOW = 30_000;
/** Longer than the socket takes to notice a dead connection. */
const CONFIRMATION_LIMIT = 35_000;
/** After a reconnect, the history gets this long to confirm a text before it is sent again. */
const RESEND_DELAY = 3000;

/** Sends the learner's texts and emojis within their limits, and sees each text through to the room. */
export class ChatSender {
  readonly #session: ClassSession;
  /** The timer of each text that the room hasn't confirmed. */
  readonly #unconfirmed = new Map<string, Stop>();
  #lastId = 0;
  #messagesSent = 0;
  #emojisSent = 0;
  #stopTextWindow?: Stop;

  constructor(session: ClassSession) {
    this.#session = session;
    session.watch(({ sidebar }) => sidebar.isSocketSubscribed, this.#onConnectionChange);
  }

  readonly onSendPress = (draft: string): void => {
    const { store, state } = this.#session;
    const text = draft.trim().slice(0, MAX_MESSAGE_LENGTH);
    if (!text || state.chat.blockedUntil > 0) return;
    const { userId, persona } = state.classData;
    const { name, avatar } = state.screen.learner;
    const id = `unsent-${++this.#lastId}`;
    const payload = { id, text, sender: { uid: userId, name, image: avatar, persona } };
    const message = readChatMessage(payload, state.chat.messages.at(-1)?.timetoken ?? 0, userId);
    store.dispatch(appendChatMessage({ ...message, isUnsent: true }));
    if (state.sidebar.isSocketSubscribed) this.#transmit(id);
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

  #countText() {
    const { store, scope } = this.#session;
    const reset = () => {
      this.#messagesSent = 0;
      store.dispatch(updateChat({ blockedUntil: 0 }));
    };
    if (this.#messagesSent++ === 0) this.#stopTextWindow = scope.after(TEXT_WINDOW, reset);
    if (this.#messagesSent < CHAT_MESSAGE_LIMIT) return;
    this.#stopTextWindow?.();
    scope.after(CHAT_BLOCK_SECONDS * 1000, reset);
    store.dispatch(updateChat({ blockedUntil: Date.now() + CHAT_BLOCK_SECONDS * 1000 }));
    SegmentEventManager.sendEvent(chatEvents.CHAT_MESSAGES_LIMIT_EXCEEDED, {}, [sourceTypes.LIVE]);
  }

  readonly #onConnectionChange = (isSubscribed: boolean) => {
    const { state, scope } = this.#session;
    for (const stop of this.#unconfirmed.values()) stop();
    if (!isSubscribed) return;
    for (const { id } of state.chat.unsentMessages) {
      const mayHaveArrived = this.#unconfirmed.has(id);
      this.#unconfirmed.set(
        id,
        scope.after(mayHaveArrived ? RESEND_DELAY : 0, () => this.#transmit(id)),
      );
    }
  };

  #transmit(id: string) {
    const { store, scope } = this.#session;
    const find = () => store.getState().chat.unsentMessages.find((message) => message.id === id);
    const text = find()?.text;
    if (!text) return;
    const giveUp = () => {
      this.#unconfirmed.delete(id);
      if (!find()) return;
      store.dispatch(dropUnsentMessage(id));
      showToast('Your message wasn’t delivered.');
    };
    this.#unconfirmed.set(id, scope.after(CONFIRMATION_LIMIT, giveUp));
    store.dispatch(socketSendMessage({ message: { type: ISocketMessageTypes.MESSAGE, text } }));
  }
}
