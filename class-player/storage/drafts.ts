import { getItem, load, removeItem, setItem } from '@kovani/platform/storage/expiringStorage';

/**
 * What a learner is writing in a class, kept on the device until it is sent or emptied. A class uses it through
 * `keepDraft` of the session.
 */

const KEPT_DAYS = 30;

interface DraftId {
  readonly kind: 'CHAT' | 'DOUBT' | 'NOTE';
  readonly learnerId: string;
  readonly classId: string;
}

const keyOf = ({ kind, learnerId, classId }: DraftId) => `CLASS_DRAFT_${kind}_${learnerId}_${classId}`;

/** Resolves with null if there is none. */
export async function loadDraft(id: DraftId): Promise<unknown> {
  const key = keyOf(id);
  await load([key]);
  return getItem(key);
}

/** Null removes the stored draft. */
export const saveDraft = (id: DraftId, draft: object | null): Promise<void> =>
  draft ? setItem(keyOf(id), draft, KEPT_DAYS) : removeItem(keyOf(id));
