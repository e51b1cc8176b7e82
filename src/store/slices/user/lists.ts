import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import CreditLog from '@kovani/app/models/rewards/CreditLog';
import { withChanges } from '@kovani/app/models/withChanges';
import { completedCoursesPath, creditLogsPath, watchHistoryPath } from '@kovani/app/services/endpoints/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { defineAction } from '../../defineRequest';
import { mapRows, pagedList } from '../../lists/pagedList';
import { type ByKey, entryOf } from '../../sliceTools';
import { type DownloadStep, readDownloadCounts, withDownloadStep } from './downloadCounters';
import { addCreditsInLocal } from './profileActions';

/** The phone's records of downloaded lessons or courses, by uid. */
type Downloads = ByKey<UnknownRecord>;

const markLessons = defineAction<Downloads>('user/UPDATE_WATCH_HISTORY_DOWNLOADS');
const markCourses = defineAction<Downloads>('user/UPDATE_COMPLETED_COURSES_DOWNLOADS');
/** A lesson moved from one download state to another; every list that shows it or its course follows. */
export const changeDownload = defineAction<DownloadStep>('user/UPDATE_LESSON_DOWNLOAD_STATUS');

export const creditLogs = pagedList({
  name: 'creditLogs',
  request: 'user/LOAD_CREDIT_LOGS',
  address: (username: string) => creditLogsPath(username),
  key: (username) => username,
  readRow: (row) => new CreditLog(row),
  /** What credits can be redeemed for. */
  readExtra: ({ heading, sub_heading }) => ({ title: readText(heading), description: readText(sub_heading) }),
}).updateOn(
  // A changed balance means a new transaction, so the first page is due again.
  addCreditsInLocal.on((list) => ({ ...list, pageCount: 0, next: undefined })),
);

export const watchHistory = pagedList({
  name: 'watchHistory',
  request: 'user/LOAD_WATCH_HISTORY',
  address: (username: string) => watchHistoryPath(username),
  key: (username) => username,
  readRow: (row) => new Lesson(row),
  resetType: 'user/RESET_WATCH_HISTORY',
}).updateOn({
  ...markLessons.on((list, downloads) =>
    mapRows(list, (lesson) => {
      const download = entryOf(downloads, lesson.uid ?? '');
      const downloadState = readNumber(download?.download_state, DOWNLOAD_STATES.DOWNLOADED);
      return download ? withChanges(lesson, { downloadState }) : lesson;
    }),
  ),
  ...changeDownload.on((list, { lessonUid, currentDownloadState: downloadState }) =>
    mapRows(list, (lesson) => (lesson.uid === lessonUid ? withChanges(lesson, { downloadState }) : lesson)),
  ),
});

export const completedCourses = pagedList({
  name: 'completedCourses',
  request: 'user/LOAD_COMPLETED_COURSES',
  address: (username: string) => completedCoursesPath(username),
  key: (username) => username,
  readRow: (row) => new Course(row),
  resetType: 'user/RESET_COMPLETED_COURSES',
}).updateOn({
  ...markCourses.on((list, downloads) =>
    mapRows(list, (course) => {
      const download = entryOf(downloads, course.uid);
      if (!download) return course;
      const itemCount = readNumber(download.item_count);
      return withChanges(course, { ...readDownloadCounts(download), itemCount });
    }),
  ),
  ...changeDownload.on((list, step) => mapRows(list, (course) => withDownloadStep(course, step))),
});

export const getCreditLogs = (username: string, loadMore = false) => creditLogs.get({ loadMore }, username);
export const getWatchHistory = (username: string, loadMore = false, reset = false) =>
  watchHistory.get({ loadMore, reset }, username);
export const getCompletedCourses = (username: string, loadMore = false, reset = false) =>
  completedCourses.get({ loadMore, reset }, username);

export const resetWatchHistory = watchHistory.reset;
export const resetCompletedCourses = completedCourses.reset;

// Download changes apply to whichever lists hold the lesson or course.

/** Marks the downloaded lessons. */
export const updateWatchHistoryDownloadStatus = (lessons: Downloads, _username: string) =>
  markLessons(lessons);
/** Copies in each course's local download counters. */
export const updateCompletedCoursesDownloadStatus = (courses: Downloads, _username: string) =>
  markCourses(courses);
export const updateLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  _list?: string | number,
) => changeDownload({ courseUid, lessonUid, currentDownloadState, previousDownloadState });
