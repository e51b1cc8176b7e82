/*
 * Sends the course events, with every typed sender built by one shared factory that fixes the
 * event name first and takes goal, course and source at call time. Viewed events use a variant
 * that rebuilds the course's author before the factory reads the educator from it; the others pass
 * the course through unchanged.
 */
import { readRecord } from '@kovani/platform/read';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';
import { type Content, contentSender } from './contentSender';

export const COURSE_VIEWED = 'Course Viewed';
export const COURSE_ENROLLED = 'Course Enrolled';
export const COURSE_UNENROLLED = 'Course Unenrolled';
export const COURSE_ABOUT = 'Course About';
export const COURSE_UPDATES = 'Course Updates';
export const COURSE_UPDATES_FILE_DOWNLOAD = 'Course Updates File Download';

interface CourseContent extends Content {
  readonly educatorId?: unknown;
  readonly educatorName?: unknown;
}

const keys = { uid: KEYS.COURSE_UID, title: KEYS.COURSE_TITLE };

const sender = contentSender<CourseContent>(keys);

/** In feeds and search results, the course may be the only source of educator data. */
const viewedSender = contentSender<CourseContent>(keys, (course) => {
  const { uid, username } = readRecord(course?.author);
  // The uid gives way on any falsy value, the username only on null or undefined: an author with
  // uid 0 and username 'ann' next to educatorId 'e1' and educatorName 'Bo' becomes uid 'e1',
  // username 'ann'.
  const author = { uid: uid || course?.educatorId, username: username ?? course?.educatorName };
  // The author must follow the spread, or the course's own author would replace the rebuilt one.
  return { ...course, author };
});

export const courseAnalytics = {
  sendEvent: sendSegmentEvent,
  sendCourseViewed: viewedSender(COURSE_VIEWED),
  sendCourseEnrolled: sender(COURSE_ENROLLED),
  sendCourseUnenrolled: sender(COURSE_UNENROLLED),
  sendCourseAbout: sender(COURSE_ABOUT),
  sendCourseUpdates: sender(COURSE_UPDATES),
  sendCourseUpdatesFileDownload: sender(COURSE_UPDATES_FILE_DOWNLOAD),
} as const;
