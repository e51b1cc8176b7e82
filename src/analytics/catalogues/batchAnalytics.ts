/*
 * Sends the events about batches, from app models as well as raw server records. For most of them,
 * contentSender combines a key map with a function that prepares the batch, and the result makes
 * one sending method for each event name. A tap on a batch in a profile goes another way: it joins
 * properties of the educator, the goal and the batch and calls sendSegmentEvent itself. The text
 * getters for languages and authors serve both ways and are also exported.
 */
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { readList, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { eventProperties } from '../eventProperties';
import { ANALYTICS_PROPERTY_KEYS, SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';
import { type Content, contentSender } from './contentSender';
import { EDUCATOR_BATCH_CLICKED } from './educatorProfileAnalytics';

export const BATCH_VIEWED = 'Batch Viewed';
export const BATCH_ENROLLED = 'Batch Enrolled';
export const BATCH_UNENROLLED = 'Batch Unenrolled';
export const BATCH_SHARED = 'Batch Shared';
export const BATCH_ABOUT = 'Batch About';
export const BATCH_VIDEO_PREVIEW = 'Batch Video Preview';
export const BATCH_UPDATES = 'Batch Updates';
export const BATCH_SYLLABUS_VIEWED = 'Batch Syllabus Viewed';
export const BATCH_SCHEDULE_VIEWED = 'Batch Schedule Viewed';

/** A batch model or a raw server record. */
interface BatchContent extends Content {
  /**
   * Here name, is_enrolled, starts_at and ends_at are the record's counterparts of title,
   * isEnrolled, startsAt and endsAt.
   */
  readonly name?: unknown;
  readonly is_enrolled?: unknown;
  readonly authors?: unknown;
  readonly languages?: unknown;
  readonly starts_at?: unknown;
  readonly ends_at?: unknown;
}

/** Accepts a User model or a raw server record. */
const nameOf = (person: UnknownRecord) =>
  `${readText(person.first_name ?? person.firstName)} ${readText(person.last_name ?? person.lastName)}`;

/**
 * Separates with a comma and no space. An absent list gives an empty string.
 */
const joined = (list: unknown, textOf: (entry: UnknownRecord) => string) =>
  readRecords(list).map(textOf).join(',');

const getLanguagesFromBatch = (batch?: BatchContent | null) =>
  joined(batch?.languages, ({ label }) => readText(label));
const getAuthorsFromBatch = (batch?: BatchContent | null) =>
  joined(batch?.authors, ({ uid }) => readText(uid));
const getAuthorsUserNameFromBatch = (batch?: BatchContent | null) =>
  joined(batch?.authors, ({ username }) => readText(username));
/**
 * nameOf puts a space between the two names even if one is missing, so a lone first name gives
 * "Asha " with a space at its end.
 */
const getAuthorsNameFromBatch = (batch?: BatchContent | null) => joined(batch?.authors, nameOf);

/**
 * Shared by both senders and the tap event, so a change here reaches all batch events of this
 * catalogue.
 */
const keys = { uid: KEYS.BATCH_UID, title: KEYS.BATCH_TITLE };

/**
 * Passes the batch's fields on as they are, without the fallbacks of the sender below. An
 * isEnrolled of false is therefore sent as false, and the educator isn't taken from the authors
 * list. languageDisplay comes after the spread to win over a field of that name.
 */
const viewedSender = contentSender<BatchContent>(keys, (batch) => ({
  ...batch,
  languageDisplay: getLanguagesFromBatch(batch),
}));

/**
 * Works for models and raw records. A model has `false` where the record has no value; both are sent as "".
 */
const sender = contentSender<BatchContent>(keys, (batch) => ({
  uid: batch?.uid,
  title: batch?.title || batch?.name,
  languageDisplay: getLanguagesFromBatch(batch),
  isEnrolled: batch?.isEnrolled || batch?.is_enrolled,
  author: readRecord(batch?.author).uid ? batch?.author : readList(batch?.authors)[0],
  startsAt: batch?.startsAt || batch?.starts_at,
  endsAt: batch?.endsAt || batch?.ends_at,
}));

/**
 * Maps the fields of "from" in sendBatchClicked to property keys; the two must keep the same field
 * names. The educator's name takes its key from the other key table.
 */
const clickedFrom = {
  educatorUid: KEYS.EDUCATOR_UID_SEG,
  educatorUsername: KEYS.EDUCATOR_USERNAME_SEG,
  educatorName: ANALYTICS_PROPERTY_KEYS.EDUCATOR_NAME_SC,
  goalUid: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  source: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
};

/**
 * Doubles as the list of what is sent: fields of the batch that aren't named here are left out.
 */
const clickedBatch = {
  ...keys,
  languages: KEYS.LANGUAGE_SEG,
  isEnrolled: KEYS.IS_ENROLLED_SG,
  startsAt: KEYS.START_DATE,
  endsAt: KEYS.END_DATE,
  authorUids: KEYS.EDUCATOR_UID_LIST_SEG,
  authorUsernames: KEYS.EDUCATOR_USERNAME_LIST_SEG,
  authorNames: KEYS.EDUCATOR_NAME_LIST_SEG,
};

export const batchAnalytics = {
  sendEvent: sendSegmentEvent,
  sendBatchViewed: viewedSender(BATCH_VIEWED),
  sendBatchEnrolled: sender(BATCH_ENROLLED),
  sendBatchUnenrolled: sender(BATCH_UNENROLLED),
  sendBatchShared: sender(BATCH_SHARED),
  sendBatchAbout: sender(BATCH_ABOUT),
  sendBatchVideoPreview: sender(BATCH_VIDEO_PREVIEW),
  sendBatchUpdates: sender(BATCH_UPDATES),
  sendBatchSyllabusViewed: sender(BATCH_SYLLABUS_VIEWED),
  sendBatchScheduleViewed: sender(BATCH_SCHEDULE_VIEWED),

  /** A tap on a batch of an educator's profile. */
  sendBatchClicked(
    educator: unknown,
    goal?: { readonly uid?: string; readonly name?: string } | null,
    batch?: BatchContent | null,
    source?: string,
  ): void {
    const person = readRecord(educator);
    // The || also catches empty strings: a goal name of "" becomes the default value, and an
    // educator uid of "" becomes undefined.
    const from = {
      educatorUid: person.uid || undefined,
      educatorUsername: person.username || undefined,
      educatorName: nameOf(person),
      goalUid: goal?.uid || DEFAULT_EVENT_VALUE,
      goalName: goal?.name || DEFAULT_EVENT_VALUE,
      source,
    };
    // The texts follow the spread because languages would otherwise still be the batch's own list.
    const clicked = {
      ...batch,
      languages: getLanguagesFromBatch(batch),
      authorUids: getAuthorsFromBatch(batch),
      authorUsernames: getAuthorsUserNameFromBatch(batch),
      authorNames: getAuthorsNameFromBatch(batch),
    };
    // Only the batch's part has a fallback, so a missing start date is sent as "", while an
    // undefined source isn't turned into "".
    sendSegmentEvent(EDUCATOR_BATCH_CLICKED, {
      ...eventProperties(from, clickedFrom),
      ...eventProperties(clicked, clickedBatch, ''),
    });
  },

  getLanguagesFromBatch,
  getAuthorsFromBatch,
  getAuthorsNameFromBatch,
  getAuthorsUserNameFromBatch,
} as const;
