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

/** By draft, the newest visit. What an earlier one is still sending must not write over what the learner writes now. */
const visits = new Map<string, symbol>();

/** Keeps what the learner is writing, for this learner and class, also if the app is killed. */
export async function keepDraft(session: ClassSession, { kind, read, restore }: DraftRules): Promise<void> {
  const { scope, state } = session;
  const { userId, lessonId, lessonData } = state.classData;
  if (!userId) return;
  const id = { kind, learnerId: userId, classId: readText(lessonData.uid, lessonId) };
  const stored = await loadDraft(id);
  if (scope.isDisposed) return;
  const [draftKey, visit] = [JSON.stringify(id), Symbol('visit')];
  visits.set(draftKey, visit);
  if (stored && !read(session.state)) restore(readRecord(stored));
  let saved = JSON.stringify(stored);
  const save = () => {
    const draft = read(session.state);
    const text = JSON.stringify(draft);
    if (text === saved || visits.get(draftKey) !== visit) return;
    saved = text;
    saveDraft(id, draft).catch(() => {});
  };
  scope.every(SAVE_INTERVAL, save);
  session.onAway(save);
  session.onLeave(() => {
    save();
    // An image may still be on its way to the server, and what can't be sent comes back into the store.
    session.store.subscribe(save);
  });
}
