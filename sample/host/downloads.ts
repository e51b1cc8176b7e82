/*
 * Keeps the phone's downloads in memory and answers the app's questions about them. A map from
 * lesson uid to course, state and time is the shared record: keep writes an entry, move changes
 * one and tells the app through an event, and download drives move with timers. The queries filter
 * the map and join what they find with records of the sample service. A lesson that isn't
 * downloaded has no entry.
 */
import { type DownloadHelperModule, sendHostEvent } from '@kovani/platform/host';
import { courseRecord } from '../service/records/courses';
import { freeCourseRecord, freeLessonRecord } from '../service/records/freeContent';
import { classRecord } from '../service/records/schedule';
import type { Viewer } from '../service/records/viewer';
import { DAY } from '../service/world/clock';
import { findCourse } from '../service/world/courses';
import { findFreeCourse, findFreeLesson, freeCourses } from '../service/world/freeContent';
import { ofOwnGoals } from '../service/world/learnerState';
import { findScheduleItem, scheduleOf } from '../service/world/schedule';

const DOWNLOADING = 1;
const DOWNLOADED = 2;
const QUEUED = 3;
const NOT_DOWNLOADED = 6;

const COURSE = 4;
const LESSON = 5;

interface Download {
  readonly lessonUid: string;
  readonly courseUid: string;
  readonly state: number;
  /** In seconds since 1970. */
  readonly time: number;
}

/** The phone's downloads. Each lesson passes through the states of a short download. */
export function createDownloads(viewer: Viewer): DownloadHelperModule {
  const downloads = new Map<string, Download>();

  // Writes an entry without sending an event, which is why the downloads that exist from the start
  // use it directly. The clock's milliseconds are rounded down to whole seconds, so 5999 becomes
  // 5.
  function keep(lessonUid: string, courseUid: string, state: number, daysAgo = 0): void {
    const time = Math.floor((viewer.world.clock.now() - daysAgo * DAY) / 1000);
    downloads.set(lessonUid, { lessonUid, courseUid, state, time });
  }

  function move(lessonUid: string, state: number, downloadProgress?: number): void {
    // The course comes from the lesson's own record. A lesson that has none gets neither an entry
    // nor an event.
    const courseUid = courseOf(lessonUid);
    if (courseUid === undefined) return;
    // Has to be read before the map changes, or the event would give the new state as the previous
    // one.
    const previousDownloadState = downloads.get(lessonUid)?.state ?? NOT_DOWNLOADED;
    if (state === NOT_DOWNLOADED) downloads.delete(lessonUid);
    else keep(lessonUid, courseUid, state);
    sendHostEvent('onLessonDownloadStateChange', {
      courseUid,
      lessonUid,
      previousDownloadState,
      currentDownloadState: state,
      ...(downloadProgress !== undefined && { downloadProgress }),
    });
  }

  function download(lessonUid: string): void {
    // An entry in any state means there is nothing to start, so a repeated request adds no second
    // set of timers.
    if (downloads.has(lessonUid)) return;
    move(lessonUid, QUEUED);
    // A step runs only if the lesson is still in the state it expects. If the lesson is deleted at
    // 700 ms and not asked for again, the steps at 1000, 1500 and 2000 ms find no entry and do
    // nothing.
    const moveOn = (from: number, to: number, progress?: number) => {
      if (downloads.get(lessonUid)?.state === from) move(lessonUid, to, progress);
    };
    // After state 3 at once, the app is told 1 at half a second, 1 again with progress 35 and then
    // 70, and 2 at two seconds.
    setTimeout(() => moveOn(QUEUED, DOWNLOADING), 500);
    setTimeout(() => moveOn(DOWNLOADING, DOWNLOADING, 35), 1000);
    setTimeout(() => moveOn(DOWNLOADING, DOWNLOADING, 70), 1500);
    setTimeout(() => moveOn(DOWNLOADING, DOWNLOADED), 2000);
  }

  const all = (subscriptionOnly: boolean) =>
    [...downloads.values()].filter(({ courseUid }) => !subscriptionOnly || !findFreeCourse(courseUid));

  // Progress is 0 here until the lesson is complete: 35 and 70 travel only in the events, as the
  // map doesn't keep them.
  const lessonEntries = (found: readonly Download[]) =>
    found.map(({ lessonUid, state, time }) => ({
      target_type: LESSON,
      object: {
        ...lessonRecordOf(viewer, lessonUid),
        download_state: state,
        downloadProgress: state === DOWNLOADED ? 100 : 0,
        downloadTimeStamp: time,
      },
    }));

  function countsOf(lessons: readonly Download[]) {
    const count = (wanted: number) => lessons.filter(({ state }) => state === wanted).length;
    return {
      lessons_downloaded: count(DOWNLOADED),
      lessons_downloading: count(DOWNLOADING),
      lessons_queued: count(QUEUED),
      lessons_failed_downloading: 0,
      downloadedCount: lessons.length,
    };
  }

  const courseEntries = (found: readonly Download[]) =>
    [...new Set(found.map(({ courseUid }) => courseUid))].map((uid) => {
      // The uid was taken from found, so at least one lesson matches and Math.max below doesn't
      // get an empty list, for which it returns -Infinity.
      const lessons = found.filter(({ courseUid }) => courseUid === uid);
      return {
        target_type: COURSE,
        object: {
          ...courseRecordOf(viewer, uid),
          ...countsOf(lessons),
          item_count: lessonsOf(uid).length,
          latestDownloadTimeStamp: Math.max(...lessons.map(({ time }) => time)),
        },
      };
    });

  const ofCourse = (uid: string) => all(false).filter(({ courseUid }) => courseUid === uid);

  // For one course, the download's fields are beside the object.
  function specificCourse(uid: string) {
    const lessons = ofCourse(uid);
    return lessons.length > 0 ? { ...countsOf(lessons), object: courseRecordOf(viewer, uid) } : undefined;
  }
  const lessonsForCourse = (uid: string) =>
    ofCourse(uid).map(({ lessonUid, state }) => ({
      download_state: state,
      downloadProgress: state === DOWNLOADED ? 100 : 0,
      object: lessonRecordOf(viewer, lessonUid),
    }));

  if (!viewer.state.learner.is_anonymous) {
    // The first 16 courses are cut off before ofOwnGoals chooses among them, so fewer may remain.
    // The age follows the place in the whole list: the course at index 3 gets 15 days.
    for (const course of ofOwnGoals(viewer.state.learner, freeCourses.slice(0, 16))) {
      const daysAgo = 5 * freeCourses.indexOf(course);
      for (const { uid } of course.lessons.slice(0, 3)) keep(uid, course.uid, DOWNLOADED, daysAgo);
    }
  }

  return {
    getDownloadCourses: (subscriptionOnly, callback) => callback(courseEntries(all(subscriptionOnly))),
    getDownloadSpecialCourses: (callback) =>
      callback(courseEntries(all(true).filter(({ courseUid }) => findCourse(courseUid)?.is_special))),
    getDownloadedLessons: (subscriptionOnly, callback) => callback(lessonEntries(all(subscriptionOnly))),
    getDownloadedLessonsForCourse: (uid, callback) => callback(lessonsForCourse(uid)),
    getCombinedDownloadLessonsAndCourses: (subscriptionOnly, callback) =>
      callback(courseEntries(all(subscriptionOnly)), lessonEntries(all(subscriptionOnly))),
    getSpecificDownloadCourse: (uid, callback) => callback(specificCourse(uid)),
    updateCourseInDB() {},
    updateLessonInDB() {},
    downloadCourse(uid, done) {
      for (const lessonUid of lessonsOf(uid)) download(lessonUid);
      // Reports that the request was taken, not that the lessons are on the phone: the timers
      // still have to run, and their steps arrive as events.
      done(true);
    },
    downloadLesson(uid, done) {
      download(uid);
      done(true);
    },
    downloadZelraSubscriptionLesson(uid, _file, _metaData, done) {
      download(uid);
      done(true);
    },
    deleteDownloadedCourse(uid, done) {
      for (const { lessonUid } of ofCourse(uid)) move(lessonUid, NOT_DOWNLOADED);
      done(true);
    },
    deleteDownloadedLesson(uid, done) {
      move(uid, NOT_DOWNLOADED);
      done(true);
    },
    getDownloadOptionsForVideo(uid, callback) {
      const options = [
        { resolution: 'high', size: 210_000_000, file: `${uid}-high.mp4`, isSupported: true },
        { resolution: 'low', size: 64_000_000, file: `${uid}-low.mp4`, isSupported: true },
      ];
      callback({ options, metaData: {} });
    },
  };
}

function courseOf(lessonUid: string): string | undefined {
  return findFreeLesson(lessonUid)?.course_uid ?? findScheduleItem(lessonUid)?.course.uid;
}

function lessonsOf(courseUid: string): readonly string[] {
  const course = findCourse(courseUid);
  // Only items of type post count as lessons of a scheduled course. A uid that belongs to no
  // course gives an empty list, and downloadCourse then starts nothing.
  const items = course ? scheduleOf(course).filter(({ type }) => type === 'post') : [];
  return (findFreeCourse(courseUid)?.lessons ?? items).map(({ uid }) => uid);
}

function lessonRecordOf(viewer: Viewer, uid: string): object {
  const lesson = findFreeLesson(uid);
  const item = findScheduleItem(uid);
  return lesson ? freeLessonRecord(viewer, lesson) : item ? classRecord(viewer, item) : { uid };
}

function courseRecordOf(viewer: Viewer, uid: string): object {
  const free = findFreeCourse(uid);
  const course = findCourse(uid);
  return free ? freeCourseRecord(viewer, free) : course ? courseRecord(viewer, course) : { uid };
}
