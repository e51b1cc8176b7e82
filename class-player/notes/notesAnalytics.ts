import {
  notesEvents as EVENTS,
  notesProperties as KEYS,
} from '@kovani/class-player/analytics/names/notesNames';
import { segmentEventProperties } from '@kovani/class-player/analytics/names/segmentNames';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import type { ClassState } from '@kovani/class-player/store/classState';
import {
  type LearnerNoteRecord,
  LearnerNotesUtil,
  type NotesCategory,
} from '@kovani/class-player/store/models/learnerNote';
import type { NewNote } from './learnerNotesActions';

export function getMedium({ classData: { isLive, isLiveDVR } }: ClassState): string {
  if (!isLive) return 'Recorded';
  return isLiveDVR ? 'DVR' : 'Live';
}

export const kindOf = (category: NotesCategory) => ({
  [KEYS.LEARNER_NOTES_TYPE_OF_NOTE]: LearnerNotesUtil.getMainTypeFromType(category),
  [KEYS.LEARNER_NOTES_NOTE_TYPE]: LearnerNotesUtil.getNoteNameFromType(category),
});

const contentOf = ({ description }: NewNote) => ({
  [KEYS.LEARNER_NOTES_PINNED]: Boolean(description?.x || description?.y),
  [KEYS.LEARNER_NOTES_CHAR_COUNT]: description?.title.length ?? 0,
});

const identityOf = ({ uid, category }: LearnerNoteRecord) => ({
  [KEYS.LEARNER_NOTES_NOTE_UID]: uid,
  ...kindOf(category),
  [segmentEventProperties.LAST_PRIMARY_SOURCE_SECTION]: 'Class',
});

const saveProperties = (state: ClassState, note: NewNote, isEdited: boolean, isManual: boolean) => ({
  [KEYS.LEARNER_NOTES_NOTE_TYPE]: LearnerNotesUtil.getNoteNameFromType(note.category),
  [KEYS.LEARNER_NOTES_NOTE_SAVE_MEDIUM]: getMedium(state),
  ...contentOf(note),
  [KEYS.LEARNER_NOTES_EDITED]: isEdited,
  [KEYS.LEARNER_NOTES_SAVE_TYPE]: isManual ? 'Manual' : 'Auto',
});

export const sendNoteCreated = (state: ClassState, note: NewNote, isEdited: boolean) =>
  sendLessonEvent(state, EVENTS.LEARNER_NOTES_CREATED, {
    ...kindOf(note.category),
    ...saveProperties(state, note, isEdited, true),
  });

export const sendNoteSaved = (state: ClassState, note: NewNote, isManual: boolean) =>
  sendLessonEvent(state, EVENTS.LEARNER_NOTES_SAVED, saveProperties(state, note, true, isManual));

export const sendNoteClicked = (state: ClassState, note: LearnerNoteRecord) =>
  sendLessonEvent(state, EVENTS.LEARNER_NOTES_CLICKED, {
    ...identityOf(note),
    [KEYS.LEARNER_NOTES_NOTE_CLICKED_MEDIUM]: getMedium(state),
    ...contentOf(note),
  });

export const sendNoteDeleted = (state: ClassState, note: LearnerNoteRecord) =>
  sendLessonEvent(state, EVENTS.LEARNER_NOTES_DELETED, identityOf(note));

export const sendAskedAsDoubt = (state: ClassState, { uid }: LearnerNoteRecord) =>
  sendLessonEvent(state, EVENTS.DOUBTS_SCREENSHOT_ASK_AS_DOUBT, { [KEYS.LEARNER_NOTES_NOTE_UID]: uid });
