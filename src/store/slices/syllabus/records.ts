/*
 * Turns untyped server JSON into the typed records of the syllabus slice. The readers take a row
 * or a whole response body and rebuild it field by field with the platform's read functions,
 * handing sessions and lessons to their own readers. The types are derived from the readers with
 * `ReturnType`, so changing a reader changes its type too. The reducer calls them when a response
 * arrives; course rows go through `syllabusCoursesOf`, which also drops unusable ones.
 */
import { readSession } from '@kovani/app/models/course/ProgrammeSession';
import { cachedByRecord } from '@kovani/app/models/modelOf';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { readLesson } from '../zelra/lessons';

/** Syllabus records, with the server's field names. `dataKey` goes into analytics events. */

export type TopicGroup = ReturnType<typeof readTopicGroup>;
export const readTopicGroup = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  title: readText(json.title),
  color: readText(json.color),
  total_count: readNumber(json.total_count),
  upcoming_count: readNumber(json.upcoming_count),
  enrolled_count: readNumber(json.enrolled_count),
  dataKey: readText(json.dataKey),
});

export type SyllabusConcept = ReturnType<typeof readConcept>;
/**
 * Also the base of `readTopic`, so a field added here appears on topics as well. `window` has to
 * stay optional: 0 means today, and a missing value read as 0 would announce courses for today.
 */
const readConcept = (json: UnknownRecord) => ({
  uid: readText(json.uid),
  name: readText(json.name),
  title: readText(json.title),
  color: readText(json.color),
  /** When the next courses start: 0 today, 1 tomorrow. */
  window: readOptionalNumber(json.window),
  window_count: readNumber(json.window_count),
  enrolled_count: readNumber(json.enrolled_count),
  upcoming_count: readNumber(json.upcoming_count),
  upcoming_this_month: readNumber(json.upcoming_this_month),
  /** In percent. */
  progress: readNumber(json.progress),
  dataKey: readText(json.dataKey),
});

export type SyllabusTopic = ReturnType<typeof readTopic>;
/**
 * Concepts listed directly under a group (flag 1) are read with this too. They get a `children`
 * array like topics, so `selectPlaceName` can search both levels without looking at the flag.
 */
const readTopic = (json: UnknownRecord) => ({
  ...readConcept(json),
  children: readRecords(json.children).map(readConcept),
});

/** The flag says what the children are: 1 concepts, 2 topics with their concepts. */
export type TopicGroupChildren = ReturnType<typeof readTopicGroupChildren>;
export function readTopicGroupChildren(body: unknown) {
  const json = readRecord(body);
  return {
    name: readText(json.name),
    children_level_flag: readNumber(json.children_level_flag),
    children: readRecords(json.children).map(readTopic),
  };
}

export type SyllabusCourseItem = ReturnType<typeof readSyllabusCourse>;
export type SyllabusCourse = SyllabusCourseItem['programme'];
/**
 * The row wraps the course: `uid` and `dataKey` come from the row, the other fields from its
 * `programme`. The uid is copied into the programme and the enrolment flag is lifted out of it.
 * The cover photo falls back with `||` because an empty `cover_photo_v1` must give way to
 * `cover_photo`; `??` would keep the empty string.
 */
function readSyllabusCourse(json: UnknownRecord) {
  const course = readRecord(json.programme);
  const author = readRecord(course.author);
  const uid = readText(json.uid);
  return {
    uid,
    dataKey: readText(json.dataKey),
    isEnrolled: readFlag(course.is_enrolled),
    programme: {
      uid,
      name: readText(course.name),
      author: { first_name: readText(author.first_name), last_name: readText(author.last_name) },
      /** 7 upcoming, 10 ongoing, 20 completed. */
      state: readOptionalNumber(course.state),
      starts_at: readText(course.starts_at),
      ends_at: readText(course.ends_at),
      next_session: readSession(course.next_session),
      item_count: readNumber(course.item_count),
      lessons_completed: readNumber(course.lessons_completed),
      language_display: readText(course.language_display),
      cover_photo: readText(course.cover_photo_v1) || readText(course.cover_photo),
    },
  };
}

/**
 * Wrapped once for the module, so that calls of `syllabusCoursesOf` share one cache.
 */
const syllabusCourseOf = cachedByRecord(readSyllabusCourse);

/** Reads the rows as courses, skipping those that can't be identified or opened. */
export const syllabusCoursesOf = (rows: readonly unknown[]): readonly SyllabusCourseItem[] =>
  rows.map(syllabusCourseOf).filter(({ uid, programme }) => uid !== '' && programme.name !== '');

export type TopicNote = ReturnType<typeof readNote>;
export const readNote = ({ name, url }: UnknownRecord) => ({ name: readText(name), url: readText(url) });

export type CourseFilters = ReturnType<typeof readCourseFilters>;
export const readCourseFilters = (body: unknown) => ({
  languages: readRecords(readRecord(body).languages).map(({ code, display_name }) => ({
    code: readText(code),
    display_name: readText(display_name),
  })),
});

// Recorded lessons

export type BannerEntry = ReturnType<typeof readBannerEntry>;
export const readBannerEntry = ({ uid, name }: UnknownRecord) => ({
  uid: readText(uid),
  name: readText(name),
});

export type RecordedSection = ReturnType<typeof readRecordedSection>;
/**
 * A topic's `batch_uid` is the key its chapters are later requested with and stored under in
 * `recordedConcepts`.
 */
export const readRecordedSection = (json: UnknownRecord) => ({
  name: readText(json.name),
  color_code: readText(json.color_code),
  children: readRecords(json.children).map((topic) => ({
    name: readText(topic.name),
    lessons_completed: readNumber(topic.lessons_completed),
    item_count: readNumber(topic.item_count),
    batch_uid: readText(topic.batch_uid),
  })),
});

export type RecordedChapter = ReturnType<typeof readChapter>;
export const readChapter = (json: UnknownRecord) => ({
  name: readText(json.name),
  /** In seconds; 0 if the server omits it. */
  total_time: readNumber(json.total_time),
  items: readRecords(json.items).map(readLesson),
});
