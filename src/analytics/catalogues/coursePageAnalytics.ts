/*
 * Sends the lesson download, app update and planner events, which take different routes. The
 * download event forwards properties as given, the update event builds its own keyed record for
 * the other transport, and the planner events map named fields through one shared sender.
 */
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { eventSender } from '../eventProperties';
import { ANALYTICS_PROPERTY_KEYS, SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { type EventProperties, sendKv, sendSegmentEvent } from '../transports';

const LESSON_DOWNLOAD_STARTED = 'ZRN - Lesson Download Started';
const APP_UPDATE_NUDGE_CLICKED = 'ZRN - App Update Nudge Clicked';
const ADD_TO_PLANNER_CLICKED = 'Add To Planner - Clicked';
const ADD_TO_PLANNER_REMOVED = 'Add To Planner - Removed';

export const lessonDownloadAnalytics = {
  // No mapping happens here, so callers must pass properties that already use the property keys.
  sendLessonDownloadStartedEvent: (properties: EventProperties): void =>
    sendSegmentEvent(LESSON_DOWNLOAD_STARTED, properties),

  /** Sent when the learner opens the app store because this version can't play a download. */
  sendAppUpdateNudgeClickedEvent(goalUid: string, goalName: string): void {
    const keys = ANALYTICS_PROPERTY_KEYS;
    // The event name travels inside the record here, whereas the segment transport takes it as a
    // separate argument.
    const event = {
      name: APP_UPDATE_NUDGE_CLICKED,
      [keys.GOAL_UID_SC]: goalUid || DEFAULT_EVENT_VALUE,
      [keys.GOAL_NAME_SC]: goalName || DEFAULT_EVENT_VALUE,
      [keys.LAST_PRIMARY_SOURCE_SECTION_SC]: 'Course',
      [keys.UPDATE_TYPE]: 'Download class',
      [keys.CLICKED_ON]: 'Update Now',
    };
    sendKv(event, true);
  },
} as const;

const sendPlanned = eventSender(
  {
    goalUid: KEYS.GOAL_ID_SEG,
    goalName: KEYS.GOAL_NAME_SEG,
    uid: KEYS.COURSE_UID,
    title: KEYS.COURSE_TITLE,
    entityType: KEYS.ENTITY_TYPE_SEG,
  },
  DEFAULT_EVENT_VALUE,
);

/**
 * Fixes the name and turns positional arguments into the named fields of `sendPlanned`; a field
 * renamed here must be renamed in its key table too.
 */
const plannerEvent =
  (name: string) =>
  (
    goalUid?: string,
    goalName?: string,
    uid?: string,
    title?: string,
    entityType?: 'Course' | 'Test Series',
  ): void =>
    sendPlanned(name, { goalUid, goalName, uid, title, entityType });

export const addToPlannerAnalytics = {
  sendAddToPlannerClicked: plannerEvent(ADD_TO_PLANNER_CLICKED),
  sendAddToPlannerRemoved: plannerEvent(ADD_TO_PLANNER_REMOVED),
} as const;
