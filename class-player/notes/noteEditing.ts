import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { type LearnerNoteRecord, LearnerNotesUtil } from '@kovani/class-player/store/models/learnerNote';
import {
  type DraftNote,
  NO_EDIT,
  resetDraftNote,
  resetDraftTimestamp,
  setEditNoteItem,
  setIsDraftNoteFocused,
  setNoteInFocus,
  setShouldResetDraftTimestamp,
  updateDraftNote,
} from '@kovani/class-player/store/slices/learnerNotes';
import { createLearnerNote, updateLearnerNote } from './learnerNotesActions';
import { sendNoteCreated, sendNoteSaved } from './notesAnalytics';

const { getNoteNameFromType } = LearnerNotesUtil;

function stampDraft({ store, orderIds }: ClassSession): void {
  store.dispatch(resetDraftTimestamp(orderIds.latestOrderId));
  store.dispatch(setShouldResetDraftTimestamp(false));
}

/** A draft that already has text keeps the time at which it was begun. */
export function openDraft(session: ClassSession): void {
  if (!session.state.learnerNotes.draftNote.title) stampDraft(session);
  session.store.dispatch(setIsDraftNoteFocused(true));
}

export function typeDraft(session: ClassSession, title: string): void {
  const { draftNote, shouldResetDraftTimestamp } = session.state.learnerNotes;
  session.store.dispatch(updateDraftNote({ ...draftNote, title }));
  if (shouldResetDraftTimestamp) stampDraft(session);
}

export function saveDraft(session: ClassSession): void {
  const { isDraftNoteFocused, shouldResetDraftTimestamp } = session.state.learnerNotes;
  if (!isDraftNoteFocused) return;
  if (shouldResetDraftTimestamp) stampDraft(session);
  const draft = session.state.learnerNotes.draftNote;
  const { category, ordering_id } = draft;
  const name = getNoteNameFromType(category);
  const title = draft.title.trim() || name;
  const note = { category, ordering_id, description: { title, x: 0, y: 0 } };
  sendNoteCreated(session.state, note, title !== name);
  session.store.dispatch(setIsDraftNoteFocused(false));
  session.store.dispatch(resetDraftNote(session.orderIds.latestOrderId));
  createLearnerNote(session, note).catch(() => restoreDraft(session, draft));
}

/** Gives the text of a failed note back, before anything typed since. */
function restoreDraft({ state, store }: ClassSession, failed: DraftNote): void {
  if (!failed.title) return;
  const title = [failed.title, state.learnerNotes.draftNote.title].filter(Boolean).join('\n');
  store.dispatch(updateDraftNote({ ...failed, title }));
}

export function beginEdit(
  { state, store }: ClassSession,
  { uid, category, description }: LearnerNoteRecord,
): void {
  if (state.learnerNotes.editNoteItem.uid !== uid) {
    store.dispatch(setEditNoteItem({ uid, category, content: description?.title ?? '' }));
  }
  store.dispatch(setNoteInFocus(uid));
}

/** Closes the editor and saves what changed. If that fails, the next edit starts from the unsaved text. */
export async function endEdit(session: ClassSession, isManual: boolean): Promise<void> {
  const { dispatch } = session.store;
  const { inFocusNoteUid, editNoteItem: edit, learnerNotes } = session.state.learnerNotes;
  if (!inFocusNoteUid) return;
  dispatch(setNoteInFocus(''));
  dispatch(setEditNoteItem(NO_EDIT));

  const note = learnerNotes.find(({ uid }) => uid === inFocusNoteUid);
  const title = edit.content.trim() || getNoteNameFromType(edit.category);
  if (!note?.description || (title === note.description.title && edit.category === note.category)) return;
  const { x, y } = note.description;
  const updated = { ...note, category: edit.category, description: { title, x, y } };
  sendNoteSaved(session.state, updated, isManual);
  const isSaved = await updateLearnerNote(session, updated);
  if (!isSaved && !session.state.learnerNotes.inFocusNoteUid) dispatch(setEditNoteItem(edit));
}
