import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import type { ClassState } from '@kovani/class-player/store/classState';
import { updateChat } from '@kovani/class-player/store/slices/chat';
import { readTexts } from '@kovani/platform/read';

/** The restored texts that the draft consists of; none once the learner has changed it. */
const textsInDraft = ({ chat: { draftText, restoredTexts } }: ClassState): readonly string[] =>
  restoredTexts.join('\n') === draftText ? restoredTexts : [];

/** Keeps the message being written and those that the room hasn't confirmed, to send or edit on the next visit. */
export function keepChatDraft(session: ClassSession): void {
  const setTexts = (restoredTexts: readonly string[]) =>
    session.store.dispatch(updateChat({ draftText: restoredTexts.join('\n'), restoredTexts }));
  const dropArrived = () => {
    const restored = textsInDraft(session.state);
    if (restored.length === 0) return;
    const { messages } = session.state.chat;
    const arrived = new Set(messages.filter(({ sender }) => sender.isSelf).map(({ text }) => text));
    if (restored.some((text) => arrived.has(text))) setTexts(restored.filter((text) => !arrived.has(text)));
  };
  session.watch(({ chat }) => chat.messages, dropArrived);
  keepDraft(session, {
    kind: 'CHAT',
    read(state) {
      const { draftText, unsentMessages } = state.chat;
      const restored = textsInDraft(state);
      const drafts = restored.length > 0 ? restored : [draftText];
      const texts = [...unsentMessages.map(({ text }) => text), ...drafts].filter(Boolean);
      return texts.length > 0 ? { texts } : null;
    },
    restore(draft) {
      // Earlier versions joined them.
      setTexts(readTexts(draft.texts ?? [draft.text]));
      dropArrived();
    },
  });
}
