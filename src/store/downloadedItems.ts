import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { pick } from '@kovani/app/utils/generalUtils';
import { readNumber, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { updateCourseDownloadCounters } from './downloadCounters';

// Merges the phone's download state into feed and library rows.

/** A change in one lesson's download state. */
interface DownloadStep extends UnknownRecord {
  readonly lessonUid?: unknown;
  readonly courseUid?: unknown;
  readonly previousDownloadState?: unknown;
  readonly currentDownloadState?: unknown;
}

/** Applies the step to a row. Returns the same row if it is unaffected. */
export function lessonDownloadItemUpdate<Item extends UnknownRecord>(item: Item, step: DownloadStep): Item {
  const object = readRecord(item.object);
  const type = readNumber(item.target_type);
  if (type === STORY_TYPES.STORY_TYPE_LESSON && object.uid === step.lessonUid) {
    return { ...item, object: { ...object, download_state: step.currentDownloadState } };
  }
  if (type === STORY_TYPES.STORY_TYPE_COURSE) {
    const course = updateCourseDownloadCounters(object, step);
    return course === object ? item : { ...item, object: course };
  }
  return item;
}

/** The courses or lessons of the host's download entries, by uid. */
function objectsByUid(entries: unknown): Readonly<Record<string, UnknownRecord>> {
  const objects = readRecords(entries).map((entry) => readRecord(entry.object));
  return Object.fromEntries(objects.map((object) => [readText(object.uid), object]));
}

export const getDownloadedCoursesObject = objectsByUid;
export const getDownloadedLessonsObject = objectsByUid;

const COURSE_FIELDS = [
  'lessons_downloaded',
  'lessons_failed_downloading',
  'latestDownloadTimeStamp',
  'lessons_queued',
  'downloadedCount',
  'lessons_downloading',
];
const LESSON_FIELDS = ['downloadTimeStamp', 'download_state'];

/** The server's record plus the local download fields. */
export const mergeLocalDownloadCourseWithApiModel = (course: UnknownRecord, local: UnknownRecord) => ({
  ...course,
  ...pick(local, COURSE_FIELDS),
});
export const mergeLocalDownloadLessonWithApiModel = (lesson: UnknownRecord, local: UnknownRecord) => ({
  ...lesson,
  ...pick(local, LESSON_FIELDS),
});
