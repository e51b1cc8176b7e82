import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { readTexts } from '@kovani/platform/read';

/** Keeps the message being written and those that the room hasn't confirmed, to send or edit on the next visit. */
export function keepChatDraft(session: ClassSession): void {
  const { dispatch } = session.store;
  keepDraft(session, {
    kind: 'CHAT',
    read({ chat: { draftText, unsentMessages } }) {
      const texts = [...unsentMessages.map(({ text }) => text), draftText].filter(Boolean);
      return texts.length > 0 ? { texts } : null;
    },
    restore(draft) {
      // Earlier versions joined them.
      let texts = readTexts(draft.texts ?? [draft.text]);
      const toText = () => texts.join('\n');
      dispatch(updateChat({ draftText: toText() }));
      // Any of them may have arrived after all, if the learner left just before its confirmation.
      const stop = session.watch(
        ({ chat }) => chat.messages,
        (messages) => {
          if (session.state.chat.draftText !== toText()) return stop();
          const arrived = messages.filter(({ sender }) => sender.isSelf).map(({ text }) => text);
          texts = texts.filter((text) => !arrived.includes(text));
          dispatch(updateChat({ draftText: toText() }));
        },
      );
    },
  });
}
