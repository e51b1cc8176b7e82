import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { readRecords, readText } from '@kovani/platform/read';

/** Keeps the message being written and those that the room hasn't confirmed, to send or edit on the next visit. */
export function keepChatDraft(session: ClassSession): void {
  keepDraft(session, {
    kind: 'CHAT',
    read({ chat: { draftText, unsentMessages } }) {
      const texts = [...unsentMessages, { text: draftText }].flatMap(({ text }) => (text ? { text } : []));
      return texts.length > 0 ? { texts } : null;
    },
    restore({ texts }) {
      const draftText = readRecords(texts)
        .map(({ text }) => readText(text))
        .join('\n');
      session.store.dispatch(updateChat({ draftText }));
    },
  });
}
