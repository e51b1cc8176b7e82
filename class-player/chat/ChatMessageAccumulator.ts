import type { ChatMessageRecord } from '@kovani/class-player/store/models/chatMessage';
import { Throttle } from '@kovani/class-player/utils/Throttle';

const WINDOW = 1500;

/** Gathers incoming messages, so that a busy chat updates the store once per window. */
export class ChatMessageAccumulator {
  readonly #throttle = new Throttle(WINDOW);
  readonly #onFlush: (messages: readonly ChatMessageRecord[]) => void;
  readonly #messages: ChatMessageRecord[] = [];

  constructor(onFlush: (messages: readonly ChatMessageRecord[]) => void) {
    this.#onFlush = onFlush;
  }

  /** The learner's own message doesn't wait. */
  accumulate(message: ChatMessageRecord): void {
    this.#messages.push(message);
    if (message.sender.isSelf) this.flush();
    else this.#throttle.run(() => this.flush());
  }

  flush(): void {
    if (this.#messages.length > 0) this.#onFlush(this.#messages.splice(0));
  }

  stop(): void {
    this.#throttle.cancel();
    this.flush();
  }
}
