import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isLowLatencyClass } from '@kovani/class-player/session/classKind';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  type LearnerNoteRecord,
  NOT_PLACED,
  NOTE_UI_STATES,
  NotesCategory,
  readLearnerNote,
} from '@kovani/class-player/store/models/learnerNote';
import {
  addDraftNote,
  addLearnerNotes,
  noteCreated,
  noteDeleted,
  noteUpdated,
  setAreNotesLoaded,
  setHasNotesLoadFailed,
  setNoteUid,
} from '@kovani/class-player/store/slices/learnerNotes';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { generateUUID } from '@kovani/platform/device/idUtils';
import { activity } from '@kovani/platform/host';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { showToast } from '@kovani/platform/ui/toast';
import { notesService } from './notesService';
import { TOAST_MESSAGES } from './notesTexts';

/** The list has been drawn with the new note by then. */
const ANNOUNCE_DELAY = 1000;

const serviceOf = ({ state }: ClassSession) => notesService(state.learnerNotes);

/** Without a timeline, notes show the time at which they were saved. */
export const hasTimeline = (state: ClassState) =>
  !(state.classData.isLive && (isLowLatencyClass(state) || state.screen.isCanvasStreaming));

const readNote = ({ state, orderIds }: ClassSession, note: UnknownRecord) =>
  readLearnerNote(note, (id) =>
    hasTimeline(state)
      ? orderIds.getTimeStampFromOrderId(id)
      : Date.parse(readText(note.created_at)) || NOT_PLACED,
  );

const showFailure = (text: string) => showToast(text, { duration: 'long', gravity: 'bottom' });

function notifyHost({ category }: LearnerNoteRecord): void {
  if (category === NotesCategory.SCREENSHOT) activity.onScreenshotNoteChange?.();
  else activity.onNoteChange?.();
}

/** Finds the learner's notebook and fetches all its pages. After a failure the earlier pages stay. */
export async function hydrateLearnerNote(session: ClassSession): Promise<void> {
  const { dispatch } = session.store;
  dispatch(setHasNotesLoadFailed(false));
  try {
    const notebook = await serviceOf(session).findNotebook();
    if (notebook?.uid) {
      dispatch(setNoteUid(notebook.uid));
      if (notebook.itemCount > 0) await fetchLearnerNotes(session, notebook.uid);
    }
    dispatch(setAreNotesLoaded(true));
  } catch {
    dispatch(setHasNotesLoadFailed(true));
  }
}

async function fetchLearnerNotes(session: ClassSession, noteUid: string): Promise<void> {
  for (let page = 1; !session.scope.isDisposed; page++) {
    const items = await serviceOf(session).fetchPage(noteUid, page);
    session.store.dispatch(
      addLearnerNotes(
        items.map((item) => readNote(session, item)),
        page,
      ),
    );
    if (items.length === 0) return;
  }
}

/** Bookmarks share a default title, and screenshots have none. */
const hasSameContent = (one: LearnerNoteRecord, other: LearnerNoteRecord): boolean =>
  one.category === other.category &&
  one.ordering_id === other.ordering_id &&
  one.description?.title === other.description?.title &&
  one.description?.imageUrl === other.description?.imageUrl;

/** The sessions in which a note may be saved though its response got lost. */
const unconfirmedSessions = new WeakSet<ClassSession>();

/** Saves a note only once: if the response gets lost, the newest notes tell whether it is saved. */
async function saveOnce(
  session: ClassSession,
  noteUid: string,
  note: LearnerNoteRecord,
): Promise<UnknownRecord> {
  const service = serviceOf(session);
  const { learnerNotes } = session.state.learnerNotes;
  async function findSaved() {
    const items = await service.fetchPage(noteUid, 1);
    return items.find((item) => {
      const saved = readNote(session, item);
      return hasSameContent(saved, note) && !learnerNotes.some(({ uid }) => uid === saved.uid);
    });
  }
  const earlier = unconfirmedSessions.has(session) && (await findSaved());
  if (earlier) return earlier;
  try {
    return await service.create(noteUid, note);
  } catch (error) {
    unconfirmedSessions.add(session);
    const saved = await findSaved().catch(() => undefined);
    if (saved) return saved;
    throw error;
  }
}

const notebookCreations = new WeakMap<ClassSession, Promise<string>>();

/** The response to an earlier request may have got lost. */
async function createNotebook(session: ClassSession): Promise<string> {
  const service = serviceOf(session);
  return (await service.findNotebook())?.uid || service.createNotebook();
}

/** The notebook is created with the first note; notes saved meanwhile wait for the same one. */
async function initLearnerNoteAndCreateNote(
  session: ClassSession,
  note: LearnerNoteRecord,
): Promise<UnknownRecord> {
  const creation = notebookCreations.get(session) ?? createNotebook(session);
  notebookCreations.set(session, creation);
  const noteUid = await creation.finally(() => notebookCreations.delete(session));
  session.store.dispatch(setNoteUid(noteUid));
  return saveOnce(session, noteUid, note);
}

export type NewNote = Pick<LearnerNoteRecord, 'category' | 'ordering_id' | 'description'>;

/** Resolves with the saved note. On a failure it shows a toast and rejects. */
export async function createLearnerNote(session: ClassSession, note: NewNote): Promise<LearnerNoteRecord> {
  const { dispatch } = session.store;
  const draft = {
    ...note,
    uid: generateUUID(),
    status: NOTE_UI_STATES.INIT,
    created_at: new Date().toISOString(),
    timestamp: NOT_PLACED,
  };
  dispatch(addDraftNote(draft));
  let created: LearnerNoteRecord;
  try {
    const { noteUid } = session.state.learnerNotes;
    const saved = noteUid
      ? await saveOnce(session, noteUid, draft)
      : await initLearnerNoteAndCreateNote(session, draft);
    // The service may leave out what it was sent; without those fields the note would stay hidden.
    created = readNote(session, { ...draft, status: NOTE_UI_STATES.SAVED, ...saved });
  } catch (error) {
    dispatch(noteDeleted(draft.uid));
    showFailure(TOAST_MESSAGES.CREATE_NOTE_FAILED);
    throw error;
  }
  dispatch(noteCreated(created, draft.uid));
  notifyHost(created);
  session.scope.after(ANNOUNCE_DELAY, () =>
    PlayerEventBus.send({ type: 'LearnerNoteCreated', data: created }),
  );
  return created;
}

/** The changes of one note that are under way. */
interface Edits {
  newest: LearnerNoteRecord;
  /** As the service has it. */
  saved: LearnerNoteRecord;
  sending: Promise<unknown>;
}

const editsOf = new WeakMap<ClassSession, Map<string, Edits>>();

/**
 * Shows the change at once, and sends it after the note's earlier one, which it may replace. Resolves with false if the
 * change is lost.
 */
export async function updateLearnerNote(session: ClassSession, note: LearnerNoteRecord): Promise<boolean> {
  const { dispatch } = session.store;
  const running = editsOf.get(session) ?? new Map<string, Edits>();
  editsOf.set(session, running);
  const shown = session.state.learnerNotes.learnerNotes.find(({ uid }) => uid === note.uid) ?? note;
  const edits = running.get(note.uid) ?? { newest: note, saved: shown, sending: Promise.resolve() };
  running.set(note.uid, edits);
  edits.newest = note;
  dispatch(noteUpdated(note));

  const isNewest = () => edits.newest === note;
  async function send() {
    if (!isNewest()) return;
    const updated = await serviceOf(session).update(session.state.learnerNotes.noteUid, note);
    edits.saved = readNote(session, { ...note, ...updated });
  }
  const sending = edits.sending.then(send);
  edits.sending = sending.catch(() => undefined);
  const isSaved = await sending.then(
    () => true,
    () => false,
  );
  if (!isNewest()) return true;
  running.delete(note.uid);
  dispatch(noteUpdated(edits.saved));
  if (!isSaved) showFailure(TOAST_MESSAGES.UPDATE_NOTE_FAILED);
  else if (note.category !== NotesCategory.SCREENSHOT) notifyHost(note);
  return isSaved;
}

export async function deleteLearnerNote(session: ClassSession, note: LearnerNoteRecord): Promise<void> {
  try {
    await serviceOf(session).delete(session.state.learnerNotes.noteUid, note.uid);
  } catch {
    showFailure(TOAST_MESSAGES.DELETE_NOTE_FAILED);
    return;
  }
  session.store.dispatch(noteDeleted(note.uid));
  notifyHost(note);
}
