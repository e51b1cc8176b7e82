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
const FIRST_RETRY_DELAY = 60_000;

const serviceOf = ({ state }: ClassSession) => notesService(state.learnerNotes);

/** Without a timeline, notes show the time at which they were saved. */
export const hasTimeline = (state: ClassState) =>
  !(state.classData.isLive && (isLowLatencyClass(state) || state.screen.isCanvasStreaming));

export const readNote = ({ state, orderIds }: ClassSession, note: UnknownRecord) =>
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

/** By learner and class. An earlier visit to the class may have begun it. */
const notebookCreations = new Map<string, Promise<string>>();

/** The response to an earlier request may have got lost. */
async function createNotebook(session: ClassSession): Promise<string> {
  const service = serviceOf(session);
  return (await service.findNotebook())?.uid || service.createNotebook();
}

/** The notebook is created with the first note; notes saved meanwhile wait for the same one. */
async function initLearnerNote(session: ClassSession): Promise<string> {
  const key = `${session.state.classData.userId} ${session.state.learnerNotes.parentUid}`;
  const creation = notebookCreations.get(key) ?? createNotebook(session);
  notebookCreations.set(key, creation);
  const noteUid = await creation.finally(() => notebookCreations.delete(key));
  session.store.dispatch(setNoteUid(noteUid));
  return noteUid;
}

const getNotebook = async (session: ClassSession): Promise<string> =>
  session.state.learnerNotes.noteUid || initLearnerNote(session);

/** If the response to a new note got lost, the newest notes tell whether it is saved nevertheless. */
async function findSaved(session: ClassSession, { uid }: LearnerNoteRecord) {
  const isSaved = (note: LearnerNoteRecord) => note.description?.draftUid === uid && note.uid !== uid;
  const listed = session.state.learnerNotes.learnerNotes.find(isSaved);
  if (listed) return { ...listed };
  const items = await serviceOf(session).fetchPage(await getNotebook(session), 1);
  return items.find((item) => isSaved(readNote(session, item)));
}

async function create(session: ClassSession, note: LearnerNoteRecord): Promise<UnknownRecord> {
  const noteUid = await getNotebook(session);
  const service = serviceOf(session);
  const earlier = note.unsaved === 'FAILED' && (await findSaved(session, note));
  if (earlier) return earlier;
  try {
    return await service.create(noteUid, note);
  } catch (error) {
    const saved = await findSaved(session, note).catch(() => undefined);
    if (saved) return saved;
    throw error;
  }
}

/** By note, its last request, also from an earlier visit to the class. The next one waits for it. */
const requests = new Map<string, Promise<unknown>>();

function sendInTurn<Response>(uid: string, send: () => Promise<Response>): Promise<Response> {
  const request = Promise.resolve(requests.get(uid)).then(send);
  requests.set(
    uid,
    request.catch(() => {}),
  );
  return request;
}

/** Lists a new or changed note at once, and sends it. If that fails, the list keeps it. */
async function saveNote(session: ClassSession, note: LearnerNoteRecord): Promise<LearnerNoteRecord> {
  const { dispatch } = session.store;
  const isNew = note.status === NOTE_UI_STATES.INIT;
  const findListed = () => session.state.learnerNotes.learnerNotes.find(({ uid }) => uid === note.uid);
  const isNewest = () => findListed()?.description === note.description;
  dispatch(addDraftNote({ ...note, unsaved: 'SAVING' }));
  try {
    const response = await sendInTurn(note.uid, async () => {
      if (!isNewest()) return {};
      return isNew ? create(session, note) : serviceOf(session).update(await getNotebook(session), note);
    });
    // The service may leave out what it was sent; without those fields the note would stay hidden.
    const saved = readNote(session, { ...note, status: NOTE_UI_STATES.SAVED, ...response });
    if (!isNewest()) return saved;
    const { category, description } = note;
    const isSame = category === saved.category && description?.title === saved.description?.title;
    if (isNew && note.unsaved && !isSame) {
      // An earlier try had arrived, and the learner has changed the note since.
      dispatch(noteDeleted(note.uid));
      return saveNote(session, { ...saved, category, description });
    }
    dispatch(isNew ? noteCreated(saved, note.uid) : noteUpdated(saved));
    if (isNew || note.category !== NotesCategory.SCREENSHOT) notifyHost(saved);
    // The service responds again.
    saveUnsavedNotes(session);
    return saved;
  } catch (error) {
    const listed = findListed();
    if (!listed || !isNewest()) return note;
    dispatch(noteUpdated({ ...listed, unsaved: 'FAILED' }));
    throw error;
  }
}

export type NewNote = Pick<LearnerNoteRecord, 'category' | 'ordering_id' | 'description'>;

/** Resolves with the saved note. On a failure it shows a toast and rejects; a written note then stays in the list. */
export async function createLearnerNote(session: ClassSession, note: NewNote): Promise<LearnerNoteRecord> {
  const uid = generateUUID();
  const created_at = new Date().toISOString();
  const description = { ...note.description, draftUid: uid };
  const draft = readNote(session, { ...note, description, uid, created_at, status: NOTE_UI_STATES.INIT });
  const created = await saveNote(session, draft).catch((error) => {
    const isCapture = note.category === NotesCategory.SCREENSHOT;
    // Its button offers to capture again.
    if (isCapture) session.store.dispatch(noteDeleted(uid));
    showFailure(isCapture ? TOAST_MESSAGES.CAPTURE_FAILED : TOAST_MESSAGES.CREATE_NOTE_FAILED);
    throw error;
  });
  session.scope.after(ANNOUNCE_DELAY, () =>
    PlayerEventBus.send({ type: 'LearnerNoteCreated', data: created }),
  );
  return created;
}

export function updateLearnerNote(session: ClassSession, note: LearnerNoteRecord): void {
  saveNote(session, note).catch(() => showFailure(TOAST_MESSAGES.UPDATE_NOTE_FAILED));
}

/** By class, the scope of the newest visit. It takes over from an earlier one: the learner may delete a note there. */
const visits = new Map<string, ClassSession['scope']>();

export const takeOverNotes = ({ state, scope }: ClassSession) =>
  void visits.set(state.learnerNotes.parentUid, scope);

const isNewestVisit = ({ state, scope }: ClassSession) => visits.get(state.learnerNotes.parentUid) === scope;

/** Tries again to save what failed, and what an earlier visit to the class left unsaved. */
export function saveUnsavedNotes(session: ClassSession): void {
  const { learnerNotes, areNotesLoaded, inFocusNoteUid } = session.state.learnerNotes;
  // After a class in which they couldn't be loaded, the notes are saved nevertheless.
  if (!isNewestVisit(session) || !(areNotesLoaded || session.scope.isDisposed)) return;
  for (const note of learnerNotes) {
    if (note.unsaved === 'FAILED' && note.uid !== inFocusNoteUid) saveNote(session, note).catch(() => {});
  }
}

/** After the learner has left, nothing else tries again. A service that struggles is asked ever more rarely. */
export function goOnSaving(session: ClassSession, delay = FIRST_RETRY_DELAY): void {
  saveUnsavedNotes(session);
  const { learnerNotes, inFocusNoteUid } = session.state.learnerNotes;
  // An open editor saves its note when it closes, which is later.
  const isWaiting = inFocusNoteUid !== '' || learnerNotes.some(({ unsaved }) => unsaved);
  if (isWaiting && isNewestVisit(session)) setTimeout(() => goOnSaving(session, 2 * delay), delay);
}

export async function deleteLearnerNote(session: ClassSession, note: LearnerNoteRecord): Promise<void> {
  const remove = async () => {
    const saved = note.status === NOTE_UI_STATES.INIT ? await findSaved(session, note) : note;
    if (saved) await serviceOf(session).delete(await getNotebook(session), readText(saved.uid));
    session.store.dispatch(noteDeleted(note.description?.draftUid ?? note.uid));
  };
  try {
    await sendInTurn(note.uid, remove);
    notifyHost(note);
  } catch {
    showFailure(TOAST_MESSAGES.DELETE_NOTE_FAILED);
  }
}
