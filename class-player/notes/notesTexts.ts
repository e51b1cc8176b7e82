import { inLowerCase } from '@kovani/class-player/utils/byName';

export const LEARNER_NOTES = {
  INPUT_HINT: 'Add a note',
  EMPTY_MESSAGE_TITLE: 'No notes yet',
  EMPTY_MESSAGE_DESC: 'Only you can see the notes that you take.',
  CLASS_OVER_TITLE: 'This class is over',
  CLASS_OVER_DESC: 'Any notes that you took are in its recording.',
  LOAD_FAILED: 'Your notes couldn’t be loaded',
  WALK_THROUGH_TITLE: 'Take notes as you learn',
  WALK_THROUGH_DESC: 'Mark what matters, and jump straight back to it when you revise.',
  WALK_THROUGH_CTA: 'Start taking notes',
} as const;

/** Beside the time of a note that the service doesn't have yet. */
export const UNSAVED = { SAVING: 'Saving…', FAILED: 'Not saved yet' } as const;

export const CAPTURE_AWARENESS_CARD = {
  TITLE: 'Capture the board',
  DESCRIPTION_1: 'Tap the camera on a slide',
  DESCRIPTION_2: 'It is saved in your notes',
  DESCRIPTION_3: 'Revise it whenever you like',
  FOOTER: 'Captures include everything your educator has drawn so far.',
} as const;

export const TOAST_MESSAGES = {
  CREATE_NOTE_FAILED: 'Your note couldn’t be saved yet.',
  CAPTURE_FAILED: 'Your screenshot couldn’t be saved. Please try again.',
  UPDATE_NOTE_FAILED: 'Your changes couldn’t be saved yet.',
  DELETE_NOTE_FAILED: 'Your note couldn’t be deleted. Please try again.',
} as const;

export const TEST_IDS = {
  ...inLowerCase('CREATE_NOTE_CTA', 'NOTE_ITEM_JUMP_BTN', 'NOTE_ITEM_EDIT_BTN', 'NOTE_ITEM_DELETE_BTN'),
  NOTE_ITEM_TEXT: 'note_item_text_description',
  DRAFT_EDITOR: {
    field: 'create_note_text_box',
    bookmark: 'create_note_bookmark_radio_btn',
    important: 'create_note_important_radio_btn',
    save: 'create_note_save_btn',
  },
  NOTE_EDITOR: {
    field: 'edit_note_text_box',
    bookmark: 'edit_note_bookmark_radio_btn',
    important: 'edit_note_important_radio_btn',
    save: 'edit_note_save_btn',
  },
  WALKTHROUGH: {
    lottie: 'notes_walkthrough_lottie',
    title: 'notes_walkthrough_title',
    description: 'notes_walkthrough_description',
    button: 'notes_walkthrough_button',
  },
} as const;
