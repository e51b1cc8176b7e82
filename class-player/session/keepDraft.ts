import { loadDraft, saveDraft } from '@kovani/class-player/storage/drafts';
import type { ClassState } from '@kovani/class-player/store/classState';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { ClassSession } from './ClassSession';

const SAVE_INTERVAL = 1000;

interface DraftRules {
  readonly kind: 'CHAT' | 'DOUBT' | 'NOTE';
  /** What to keep of the store; null while nothing is being written. */
  readonly read: (state: ClassState) => object | null;
  /** Puts a stored draft back into the store. Its fields come from the device, so read them with care. */
  readonly restore: (draft: UnknownRecord) => void;
}

/** Keeps what the learner is writing, for this learner and class, also if the app is killed. */
export async function keepDraft(session: ClassSession, { kind, read, restore }: DraftRules): Promise<void> {
  const { scope, state } = session;
  const { userId, lessonId, lessonData } = state.classData;
  if (!userId) return;
  const id = { kind, learnerId: userId, classId: readText(lessonData.uid, lessonId) };
  const stored = await loadDraft(id);
  if (scope.isDisposed) return;
  if (stored && !read(session.state)) restore(readRecord(stored));
  let saved = JSON.stringify(stored);
  const save = () => {
    const draft = read(session.state);
    const text = JSON.stringify(draft);
    if (text === saved) return;
    saved = text;
    saveDraft(id, draft).catch(() => {});
  };
  scope.every(SAVE_INTERVAL, save);
  session.onAway(save);
  session.onLeave(() => {
    save();
    // What can't be sent after the learner has left comes back into the store.
    session.store.subscribe(() => read(session.state) && save());
  });
}
