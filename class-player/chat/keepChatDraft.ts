import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { keepDraft } from '@kovani/class-player/session/keepDraft';
import { type RestoredText, updateChat } from '@kovani/class-player/store/slices/chat';
import { readOptionalNumber, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';

const readRestoredText = ({ text, sentAfter }: UnknownRecord): RestoredText => ({
  text: readText(text),
  sentAfter: readOptionalNumber(sentAfter),
});

/** Keeps the message being written and those that the room hasn't confirmed, to send or edit on the next visit. */
export function keepChatDraft(session: ClassSession): void {
  const setTexts = (restoredTexts: readonly RestoredText[]) =>
    session.store.dispatch(
      updateChat({ draftText: restoredTexts.map(({ text }) => text).join('\n'), restoredTexts }),
    );
  const dropArrived = () => {
    const { messages, restoredTexts } = session.state.chat;
    if (restoredTexts.length === 0) return;
    const own = messages.filter(({ sender }) => sender.isSelf);
    const waiting = restoredTexts.filter(
      ({ text, sentAfter = Number.POSITIVE_INFINITY }) =>
        !own.some((message) => message.text === text && message.timetoken > sentAfter),
    );
    if (waiting.length < restoredTexts.length) setTexts(waiting);
  };
  session.watch(({ chat }) => chat.messages, dropArrived);
  keepDraft(session, {
    kind: 'CHAT',
    read({ chat: { draftText, restoredTexts, unsentMessages } }) {
      const unsent = unsentMessages.map(({ text, timetoken }) => ({ text, sentAfter: timetoken }));
      const draft = restoredTexts.length > 0 ? restoredTexts : [{ text: draftText }];
      const texts = [...unsent, ...draft].filter(({ text }) => text);
      return texts.length > 0 ? { texts } : null;
    },
    restore(draft) {
      setTexts(readRecords(draft.texts).map(readRestoredText));
      dropArrived();
    },
  });
}
