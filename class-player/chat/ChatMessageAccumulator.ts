import type { ChatMessageRecord } from '@kovani/class-player/store/models/chatMessage';
import { Accumulator } from '@kovani/class-player/utils/Accumulator';

const WINDOW = 1500;

/** Gathers incoming texts, so that a busy chat updates the store once per window. The learner's own doesn't wait. */
export class ChatMessageAccumulator extends Accumulator<ChatMessageRecord> {
  constructor(onFlush: (messages: readonly ChatMessageRecord[]) => void) {
    super(WINDOW, onFlush);
  }

  override accumulate(message: ChatMessageRecord): void {
    super.accumulate(message, message.sender.isSelf);
  }
}
