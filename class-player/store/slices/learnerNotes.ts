import { byName } from '@kovani/class-player/utils/byName';
import type { LayoutRectangle } from 'react-native';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import { type LearnerNoteRecord, LearnerNotesUtil, NotesCategory } from '../models/learnerNote';

export const LearnerNotesActionTypes = byName(
  'SET_NOTES_ACTION',
  'SET_DRAG_STATE',
  'SET_CANVAS_DROP_ZONE_ACTION',
  'SET_IS_LEARNER_NOTES_VISIBLE',
  'SET_IS_LEARNER_NOTES_ENABLED',
  'SET_HAS_NOTES_LOAD_FAILED',
  'SET_ARE_NOTES_LOADED',
  'SET_LEARNER_NOTES_DATA',
  'SET_LEARNER_NOTES_NOTE_UID',
  'ADD_LEARNER_NOTES',
  'REPROCESS_LEARNER_NOTES',
  'CREATE_LEARNER_NOTE',
  'UPDATE_LEARNER_NOTE',
  'DELETE_LEARNER_NOTE',
  'ADD_DRAFT_NOTE',
  'UPDATE_DRAFT_NOTE',
  'REMOVE_DRAFT_NOTE',
  'RESET_DRAFT_NOTE',
  'RESET_DRAFT_TIMESTAMP',
  'SET_SHOULD_RESET_DRAFT_TIMESTAMP',
  'SET_DRAFT_NOTE_FOCUSED',
  'SET_NOTE_IN_FOCUS',
  'SET_ACTIVE_OVERLAY',
  'SET_EDIT_NOTE_ITEM',
  'SET_SEEK_BAR_WIDTH',
  'SET_SCREENSHOT_BUTTON_STATUS',
  'SET_IS_SCREENSHOT_TOOLTIP_SHOWN',
  'SET_SHOW_SCREENSHOT_FRAME',
  'TOGGLE_IS_SCREENSHOT_ENABLED_BY_USER',
  'SET_IS_SCREENSHOT_FEATURE_ENABLED',
  'SET_IS_SCREENSHOT_AWARENESS_ENABLED',
);

const Types = LearnerNotesActionTypes;

export const ScreenshotButtonStatus = byName('NORMAL', 'LOADING', 'SUCCESS', 'FAILURE');

/** The note that the learner is writing and hasn't saved. */
export interface DraftNote {
  readonly title: string;
  readonly category: NotesCategory;
  readonly ordering_id: number;
}

/** The unsaved changes to an existing note. */
interface EditNoteItem {
  readonly uid: string;
  readonly content: string;
  readonly category: NotesCategory;
}

/** How to reach the learner's notebook for this class. */
export interface NotesAccess {
  readonly endpoint: string;
  readonly notesToken: string;
  readonly parentUid: string;
  readonly isLearnerNotesEnabled: boolean;
}

interface LearnerNotesState extends NotesAccess {
  /** The notebook's uid; empty until the learner has one. */
  readonly noteUid: string;
  /** Newest first. Views show only `shownNotes`. */
  readonly learnerNotes: readonly LearnerNoteRecord[];
  readonly currentPage: number;
  readonly hasMoreNotes: boolean;
  readonly hasNotesLoadFailed: boolean;
  readonly areNotesLoaded: boolean;
  /** The notes view is open. */
  readonly isLearnerNotesVisible: boolean;

  // For pinning notes to the canvas, which no view offers at present.
  readonly notesList?: readonly LearnerNoteRecord[];
  readonly draggingStamp: string;
  readonly canvasDropZone?: LayoutRectangle;

  readonly draftNote: DraftNote;
  readonly isDraftNoteFocused: boolean;
  /** The draft takes the current class time when the learner next types or saves. */
  readonly shouldResetDraftTimestamp: boolean;
  readonly inFocusNoteUid: string;
  readonly editNoteItem: EditNoteItem;
  /** The note whose edit and delete buttons show. */
  readonly activeOverlayUid: string;
  readonly seekBarWidth: number;

  readonly screenshotButtonStatus: keyof typeof ScreenshotButtonStatus;
  readonly isScreenshotTooltipShown: boolean;
  readonly showScreenshotFrame: boolean;
  readonly isScreenshotEnabledByUser: boolean;
  readonly isScreenshotFeatureEnabled: boolean;
  readonly isScreenshotAwarenessEnabled: boolean;
}

export const NOTES_PAGE_SIZE = 20;

export const NO_EDIT: EditNoteItem = { uid: '', content: '', category: NotesCategory.BOOKMARK };

export const learnerNotesInitialState: LearnerNotesState = {
  endpoint: '',
  notesToken: '',
  parentUid: '',
  isLearnerNotesEnabled: false,
  noteUid: '',
  learnerNotes: [],
  currentPage: 0,
  hasMoreNotes: true,
  hasNotesLoadFailed: false,
  areNotesLoaded: false,
  isLearnerNotesVisible: false,

  draggingStamp: 'NONE',

  draftNote: { title: '', category: NotesCategory.BOOKMARK, ordering_id: 0 },
  isDraftNoteFocused: false,
  shouldResetDraftTimestamp: true,
  inFocusNoteUid: '',
  editNoteItem: NO_EDIT,
  activeOverlayUid: '',
  seekBarWidth: 0,

  screenshotButtonStatus: ScreenshotButtonStatus.NORMAL,
  isScreenshotTooltipShown: false,
  showScreenshotFrame: false,
  isScreenshotEnabledByUser: true,
  isScreenshotFeatureEnabled: false,
  isScreenshotAwarenessEnabled: false,
};

/** Makes the action creator that sets one field. */
const setter =
  <Type extends string, Name extends keyof LearnerNotesState>(type: Type, name: Name) =>
  (value: LearnerNotesState[Name]) => ({ type, fields: { [name]: value } as Partial<LearnerNotesState> });

export const setLearnerNotesData = (fields: NotesAccess) => ({ type: Types.SET_LEARNER_NOTES_DATA, fields });
export const setNotesAction = setter(Types.SET_NOTES_ACTION, 'notesList');
export const setDragStateAction = setter(Types.SET_DRAG_STATE, 'draggingStamp');
export const setCanvasDropZones = setter(Types.SET_CANVAS_DROP_ZONE_ACTION, 'canvasDropZone');
export const setIsLearnerNotesVisible = setter(Types.SET_IS_LEARNER_NOTES_VISIBLE, 'isLearnerNotesVisible');
export const setHasNotesLoadFailed = setter(Types.SET_HAS_NOTES_LOAD_FAILED, 'hasNotesLoadFailed');
export const setAreNotesLoaded = setter(Types.SET_ARE_NOTES_LOADED, 'areNotesLoaded');
export const setNoteUid = setter(Types.SET_LEARNER_NOTES_NOTE_UID, 'noteUid');
export const updateDraftNote = setter(Types.UPDATE_DRAFT_NOTE, 'draftNote');
export const setShouldResetDraftTimestamp = setter(
  Types.SET_SHOULD_RESET_DRAFT_TIMESTAMP,
  'shouldResetDraftTimestamp',
);
export const setIsDraftNoteFocused = setter(Types.SET_DRAFT_NOTE_FOCUSED, 'isDraftNoteFocused');
export const setNoteInFocus = setter(Types.SET_NOTE_IN_FOCUS, 'inFocusNoteUid');
export const setEditNoteItem = setter(Types.SET_EDIT_NOTE_ITEM, 'editNoteItem');
export const setActiveOverlayUid = setter(Types.SET_ACTIVE_OVERLAY, 'activeOverlayUid');
export const setSeekBarWidth = setter(Types.SET_SEEK_BAR_WIDTH, 'seekBarWidth');
export const setScreenshotButtonStatus = setter(Types.SET_SCREENSHOT_BUTTON_STATUS, 'screenshotButtonStatus');
export const setIsScreenshotTooltipShown = setter(
  Types.SET_IS_SCREENSHOT_TOOLTIP_SHOWN,
  'isScreenshotTooltipShown',
);
export const setShowScreenshotFrame = setter(Types.SET_SHOW_SCREENSHOT_FRAME, 'showScreenshotFrame');
export const setIsScreenshotFeatureEnabled = setter(
  Types.SET_IS_SCREENSHOT_FEATURE_ENABLED,
  'isScreenshotFeatureEnabled',
);
export const setIsScreenshotAwarenessEnabled = setter(
  Types.SET_IS_SCREENSHOT_AWARENESS_ENABLED,
  'isScreenshotAwarenessEnabled',
);
export const toggleIsScreenshotEnabledByUser = () => ({ type: Types.TOGGLE_IS_SCREENSHOT_ENABLED_BY_USER });

export const addLearnerNotes = (notes: readonly LearnerNoteRecord[], page: number) => ({
  type: Types.ADD_LEARNER_NOTES,
  notes,
  page,
});
/** Places the notes on the timeline again; `timestamps` are keyed by ordering id. */
export const reprocessLearnerNotes = (timestamps: Readonly<Record<number, number>>) => ({
  type: Types.REPROCESS_LEARNER_NOTES,
  timestamps,
});
/** Holds a new note, or a changed one, in the list while the service saves it. */
export const addDraftNote = (draftNote: LearnerNoteRecord) => ({ type: Types.ADD_DRAFT_NOTE, draftNote });
export const noteCreated = (createdNote: LearnerNoteRecord, draftUid: string) => ({
  type: Types.CREATE_LEARNER_NOTE,
  createdNote,
  draftUid,
});
export const noteUpdated = (note: LearnerNoteRecord) => ({ type: Types.UPDATE_LEARNER_NOTE, note });
export const noteDeleted = (uid: string) => ({ type: Types.DELETE_LEARNER_NOTE, uid });
export const resetDraftNote = (orderingId: number) => ({ type: Types.RESET_DRAFT_NOTE, orderingId });
export const resetDraftTimestamp = (orderingId: number) => ({
  type: Types.RESET_DRAFT_TIMESTAMP,
  orderingId,
});

type LearnerNotesAction =
  | CommonAction
  | ReturnType<
      | typeof setLearnerNotesData
      | typeof setNotesAction
      | typeof setDragStateAction
      | typeof setCanvasDropZones
      | typeof setIsLearnerNotesVisible
      | typeof setHasNotesLoadFailed
      | typeof setAreNotesLoaded
      | typeof setNoteUid
      | typeof updateDraftNote
      | typeof setShouldResetDraftTimestamp
      | typeof setIsDraftNoteFocused
      | typeof setNoteInFocus
      | typeof setEditNoteItem
      | typeof setActiveOverlayUid
      | typeof setSeekBarWidth
      | typeof setScreenshotButtonStatus
      | typeof setIsScreenshotTooltipShown
      | typeof setShowScreenshotFrame
      | typeof setIsScreenshotFeatureEnabled
      | typeof setIsScreenshotAwarenessEnabled
      | typeof toggleIsScreenshotEnabledByUser
      | typeof addLearnerNotes
      | typeof reprocessLearnerNotes
      | typeof addDraftNote
      | typeof noteCreated
      | typeof noteUpdated
      | typeof noteDeleted
      | typeof resetDraftNote
      | typeof resetDraftTimestamp
    >;

export function learnerNotesReducer(
  state: LearnerNotesState = learnerNotesInitialState,
  action: LearnerNotesAction,
): LearnerNotesState {
  const { addNotes, updateNote, deleteNote } = LearnerNotesUtil;
  const list = state.learnerNotes;
  switch (action.type) {
    case Types.SET_NOTES_ACTION:
    case Types.SET_DRAG_STATE:
    case Types.SET_CANVAS_DROP_ZONE_ACTION:
    case Types.SET_IS_LEARNER_NOTES_VISIBLE:
    case Types.SET_HAS_NOTES_LOAD_FAILED:
    case Types.SET_ARE_NOTES_LOADED:
    case Types.SET_LEARNER_NOTES_DATA:
    case Types.SET_LEARNER_NOTES_NOTE_UID:
    case Types.UPDATE_DRAFT_NOTE:
    case Types.SET_SHOULD_RESET_DRAFT_TIMESTAMP:
    case Types.SET_DRAFT_NOTE_FOCUSED:
    case Types.SET_NOTE_IN_FOCUS:
    case Types.SET_EDIT_NOTE_ITEM:
    case Types.SET_ACTIVE_OVERLAY:
    case Types.SET_SEEK_BAR_WIDTH:
    case Types.SET_SCREENSHOT_BUTTON_STATUS:
    case Types.SET_IS_SCREENSHOT_TOOLTIP_SHOWN:
    case Types.SET_SHOW_SCREENSHOT_FRAME:
    case Types.SET_IS_SCREENSHOT_FEATURE_ENABLED:
    case Types.SET_IS_SCREENSHOT_AWARENESS_ENABLED:
      return withFields(state, action.fields);
    case Types.TOGGLE_IS_SCREENSHOT_ENABLED_BY_USER:
      return { ...state, isScreenshotEnabledByUser: !state.isScreenshotEnabledByUser };
    case Types.ADD_LEARNER_NOTES:
      return {
        ...state,
        learnerNotes: addNotes(
          addNotes(list, action.notes),
          list.filter(({ unsaved }) => unsaved),
        ),
        currentPage: action.page,
        hasMoreNotes: action.notes.length >= NOTES_PAGE_SIZE,
      };
    case Types.REPROCESS_LEARNER_NOTES: {
      const placed = list.map((note) =>
        withFields(note, { timestamp: action.timestamps[note.ordering_id] ?? note.timestamp }),
      );
      return placed.some((note, at) => note !== list[at]) ? { ...state, learnerNotes: placed } : state;
    }
    case Types.ADD_DRAFT_NOTE:
      return { ...state, learnerNotes: addNotes(list, [action.draftNote]) };
    case Types.CREATE_LEARNER_NOTE:
      return { ...state, learnerNotes: addNotes(deleteNote(list, action.draftUid), [action.createdNote]) };
    case Types.UPDATE_LEARNER_NOTE:
      return { ...state, learnerNotes: updateNote(list, action.note) };
    case Types.DELETE_LEARNER_NOTE:
      return { ...state, learnerNotes: deleteNote(list, action.uid) };
    case Types.RESET_DRAFT_NOTE:
      return {
        ...state,
        draftNote: { ...learnerNotesInitialState.draftNote, ordering_id: action.orderingId },
      };
    case Types.RESET_DRAFT_TIMESTAMP:
      return { ...state, draftNote: { ...state.draftNote, ordering_id: action.orderingId } };
    case CommonActionTypes.RESET_STORE:
      return learnerNotesInitialState;
    default:
      return state;
  }
}
