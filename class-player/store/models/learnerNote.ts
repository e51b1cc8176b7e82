import { isRecord, parseJson, readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';

/** The values travel to and from the notes service. */
export enum NotesCategory {
  BOOKMARK = 0,
  IMPORTANT = 10,
  DOUBT = 20,
  SCREENSHOT = 30,
}

export enum NOTE_UI_STATES {
  /** Made on the device and not yet returned by the service. */
  INIT = 0,
  SAVED = 10,
  DELETE = 20,
}

export const NotesType = {
  BOOKMARK: 'Bookmark',
  IMPORTANT: 'Important',
  DOUBT: 'Doubt',
  SCREENSHOT: 'Screenshot',
} as const;

export const NotesMainType = { WRITTEN_NOTE: 'Written Note', SCREENSHOT: 'Screenshot' } as const;

/** The time of a note or a slide that isn't on the known timeline. */
export const NOT_PLACED = -1;

interface NoteDescription {
  readonly title: string;
  /** Where the note is pinned on the canvas; empty for a capture. */
  readonly x: number | '';
  readonly y: number | '';
  readonly imageUrl?: string;
  /** The uid under which the phone made the note. */
  readonly draftUid?: string;
}

export interface LearnerNoteRecord {
  readonly uid: string;
  readonly category: NotesCategory;
  readonly status: NOTE_UI_STATES;
  /** The timeline's sync point at which the note was taken. */
  readonly ordering_id: number;
  /** Null when the stored JSON is unreadable. */
  readonly description: NoteDescription | null;
  readonly created_at: string;
  /** Timeline milliseconds, or `NOT_PLACED`. */
  readonly timestamp: number;
  /** The service doesn't have the note, or its last changes. They are kept on the phone until it does. */
  readonly unsaved?: 'SAVING' | 'FAILED';
}

const readPlace = (value: unknown) => (value === '' ? value : readNumber(value));

function readDescription(value: unknown): NoteDescription | null {
  const fields = typeof value === 'string' ? parseJson(value) : value;
  if (!isRecord(fields)) return null;
  const { imageUrl, draftUid } = optional(fields);
  return {
    title: readText(fields.title),
    x: readPlace(fields.x),
    y: readPlace(fields.y),
    ...(readText(imageUrl) && { imageUrl: readText(imageUrl) }),
    ...(readText(draftUid) && { draftUid: readText(draftUid) }),
  };
}

/** Parses a note of the notes service. Its time always comes from the timeline. */
export function readLearnerNote(
  note: UnknownRecord,
  timeOf: (orderingId: number) => number,
): LearnerNoteRecord {
  checkFields('note', note, (checked) => readLearnerNote(checked, timeOf));
  const ordering_id = readNumber(note.ordering_id);
  return {
    uid: readText(note.uid),
    category: readNumber(note.category),
    status: readNumber(note.status),
    ordering_id,
    description: readDescription(note.description),
    created_at: readText(note.created_at),
    timestamp: timeOf(ordering_id),
  };
}

type Notes = readonly LearnerNoteRecord[];

const NAMES: Readonly<Record<number, string>> = {
  [NotesCategory.BOOKMARK]: NotesType.BOOKMARK,
  [NotesCategory.IMPORTANT]: NotesType.IMPORTANT,
  [NotesCategory.DOUBT]: NotesType.DOUBT,
  [NotesCategory.SCREENSHOT]: NotesType.SCREENSHOT,
};

const COLORS = {
  [NotesCategory.BOOKMARK]: 'BOOKMARK',
  [NotesCategory.IMPORTANT]: 'IMPORTANT',
  [NotesCategory.DOUBT]: 'DOUBT',
  [NotesCategory.SCREENSHOT]: 'SCREENSHOT',
} as const;

/** The theme's name for a category's colour. */
export const getColorFromType = (category: NotesCategory) => COLORS[category] ?? 'BOOKMARK';

/** Newest first. */
function comparator(a: LearnerNoteRecord, b: LearnerNoteRecord): number {
  if (a.ordering_id !== b.ordering_id) return b.ordering_id - a.ordering_id;
  return Number(a.created_at < b.created_at) - Number(a.created_at > b.created_at);
}

export const LearnerNotesUtil = {
  comparator,

  /** Merges by uid: a note created during a fetch shifts the pages, so a page may repeat a note. */
  addNotes(list: Notes, notes: Notes): Notes {
    if (notes.length === 0) return list;
    return [...new Map([...list, ...notes].map((note) => [note.uid, note])).values()].sort(comparator);
  },

  updateNote: (list: Notes, note: LearnerNoteRecord): Notes =>
    list.map((other) => (other.uid === note.uid ? note : other)),

  /** The uid can also be the one under which the phone made the note. */
  deleteNote: (list: Notes, uid: string): Notes =>
    list.filter((note) => note.uid !== uid && note.description?.draftUid !== uid),

  getMainTypeFromType: (category: NotesCategory) =>
    category === NotesCategory.SCREENSHOT ? NotesMainType.SCREENSHOT : NotesMainType.WRITTEN_NOTE,

  getNoteNameFromType: (category: NotesCategory): string => NAMES[category] ?? '',
};

/** Those that are readable and placed on the timeline. While a new note waits for its confirmation, it hides the service's copy. */
export function shownNotes(notes: Notes): Notes {
  const unsaved = new Set(notes.filter((note) => note.unsaved).map(({ uid }) => uid));
  return notes.filter(({ uid, timestamp, description }) => {
    const { draftUid = uid } = description ?? {};
    return timestamp !== NOT_PLACED && description !== null && (draftUid === uid || !unsaved.has(draftUid));
  });
}
