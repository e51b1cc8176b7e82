/*
 * Sends the events for saving and unsaving content and for viewing the saved items and their
 * folders. Three senders extend the same goal keys, and the goal object is spread into the event,
 * so its `uid` and `name` are reported as the goal's.
 */
import { type EventFields, eventSender } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';

export const SAVE_CONTENT = 'Save - Save Content';
export const UNSAVE_CONTENT = 'Save - Unsave Content';
export const SAVE_VIEWED = 'Save - Save Viewed';
export const SAVE_FOLDER_VIEWED = 'Save - Folder Viewed';

interface Goal {
  readonly uid?: string;
  readonly name?: string;
}

/** Labels of saved content, keyed by server code and by schedule item type. */
const typeLabels = new Map<unknown, string>([
  [1, 'Lesson'],
  ['post', 'Lesson'],
  [2, 'Test'],
  ['quiz', 'Test'],
  [3, 'Question'],
  ['question', 'Question'],
]);

/**
 * The lookup does not convert types: the number 1 gives 'Lesson', but the string '1' is not found.
 */
export const getType = (type: string | number) => typeLabels.get(type) ?? '';

const goalKeys = { uid: KEYS.GOAL_ID_SEG, name: KEYS.GOAL_NAME_SEG };
const sendViewed = eventSender(goalKeys, '');
const sendFolderViewed = eventSender({ ...goalKeys, folder: KEYS.SAVE_FOLDER_NAME }, '');

/**
 * `uid` belongs to the goal, so the saved item's id needs the separate name `contentUid`.
 */
const contentKeys = {
  ...goalKeys,
  type: KEYS.SAVE_CONTENT_TYPE,
  contentUid: KEYS.SAVE_CONTENT_UID,
  title: KEYS.SAVE_CONTENT_TITLE,
};
const sendContent = eventSender(contentKeys, '');

const contentEvent =
  (name: string) =>
  (goal: Goal | null | undefined, type: string | number, contentUid?: string, title?: string): void => {
    const event: EventFields<typeof contentKeys> = { ...goal, type: getType(type), contentUid, title };
    sendContent(name, event);
  };

export const saveContentAnalytics = {
  sendEvent: sendSegmentEvent,
  sendSaveContent: contentEvent(SAVE_CONTENT),
  sendUnsaveContent: contentEvent(UNSAVE_CONTENT),
  // Spreading null or undefined gives an empty object, so a missing goal is accepted here and in
  // the folder event.
  sendSaveViewed: (goal?: Goal | null) => sendViewed(SAVE_VIEWED, { ...goal }),
  sendSaveFolderViewed: (goal?: Goal | null, folder?: string) =>
    sendFolderViewed(SAVE_FOLDER_VIEWED, { ...goal, folder }),
} as const;
