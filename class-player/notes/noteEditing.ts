import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import type { ClassState } from '@kovani/class-player/store/classState';
import { type LearnerNoteRecord, LearnerNotesUtil } from '@kovani/class-player/store/models/learnerNote';
import {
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
  const { category, ordering_id, title: text } = session.state.learnerNotes.draftNote;
  const name = getNoteNameFromType(category);
  const title = text.trim() || name;
  const note = { category, ordering_id, description: { title, x: 0, y: 0 } };
  sendNoteCreated(session.state, note, title !== name);
  session.store.dispatch(setIsDraftNoteFocused(false));
  session.store.dispatch(resetDraftNote(session.orderIds.latestOrderId));
  createLearnerNote(session, note).catch(() => {});
}

export function beginEdit({ store }: ClassSession, { uid, category, description }: LearnerNoteRecord): void {
  store.dispatch(setEditNoteItem({ uid, category, content: description?.title ?? '' }));
  store.dispatch(setNoteInFocus(uid));
}

/** The note in the editor with its changes; undefined without any. */
export function readEdited({ learnerNotes }: ClassState): LearnerNoteRecord | undefined {
  const { editNoteItem: edit, learnerNotes: notes } = learnerNotes;
  const note = notes.find(({ uid }) => uid === edit.uid);
  if (!note?.description) return undefined;
  const title = edit.content.trim() || getNoteNameFromType(edit.category);
  const isChanged = title !== note.description.title || edit.category !== note.category;
  if (!isChanged && !note.unsaved) return undefined;
  return { ...note, category: edit.category, description: { ...note.description, title } };
}

/** Closes the editor and saves what changed. */
export function endEdit(session: ClassSession, isManual: boolean): void {
  const { dispatch } = session.store;
  if (!session.state.learnerNotes.inFocusNoteUid) return;
  const updated = readEdited(session.state);
  dispatch(setNoteInFocus(''));
  dispatch(setEditNoteItem(NO_EDIT));
  if (!updated) return;
  sendNoteSaved(session.state, updated, isManual);
  updateLearnerNote(session, updated);
}
