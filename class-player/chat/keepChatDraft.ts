import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { readText } from '@kovani/platform/read';

/** Keeps the message being written and those that the room hasn't confirmed, as one text to send or edit. */
export function keepChatDraft(session: ClassSession): void {
  const { dispatch } = session.store;
  keepDraft(session, {
    kind: 'CHAT',
    read({ chat: { draftText, unsentMessages } }) {
      const texts = [...unsentMessages.map(({ text }) => text), draftText].filter(Boolean);
      return texts.length > 0 ? { text: texts.join('\n') } : null;
    },
    restore({ text }) {
      const draftText = readText(text);
      dispatch(updateChat({ draftText }));
      // It may have arrived after all, if the learner left just before its confirmation.
      const stop = session.watch(
        ({ chat }) => chat.messages,
        (messages) => {
          const isUnchanged = session.state.chat.draftText === draftText;
          const hasArrived = messages.some(({ sender, text: sent }) => sender.isSelf && sent === draftText);
          if (isUnchanged && hasArrived) dispatch(updateChat({ draftText: '' }));
          if (!isUnchanged || hasArrived) stop();
        },
      );
    },
  });
}
