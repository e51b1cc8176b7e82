import Course from '@kovani/app/models/course/Course';
import Lesson from '@kovani/app/models/course/Lesson';
import CreditLog from '@kovani/app/models/rewards/CreditLog';
import { completedCoursesPath, creditLogsPath, watchHistoryPath } from '@kovani/app/services/endpoints/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { type ListFlags, pagedList } from '../../lists/pagedList';
import type { ByKey } from '../../sliceTools';
import { noteDownloads } from '../downloads';
import { addCreditsInLocal } from './profileActions';

const { DOWNLOADED } = DOWNLOAD_STATES;

export const creditLogs = pagedList({
  name: 'creditLogs',
  request: 'user/LOAD_CREDIT_LOGS',
  url: (username: string) => creditLogsPath(username),
  key: (username) => username,
  readRow: (row) => new CreditLog(row),
  /** What credits can be redeemed for. */
  readExtra(response) {
    const { heading, sub_heading } = optional(response);
    return { title: readText(heading), description: readText(sub_heading) };
  },
}).updateOn(
  // A changed balance means a new transaction, so the first page is due again.
  addCreditsInLocal.on((list) => ({ ...list, requestedAt: undefined })),
);

export const watchHistory = pagedList({
  name: 'watchHistory',
  request: 'user/LOAD_WATCH_HISTORY',
  url: (username: string) => watchHistoryPath(username),
  key: (username) => username,
  readRow: (row) => new Lesson(row),
  // The uid names the lesson, which can be watched on several days.
  rowId: ({ uid, watchedAt }) => `${uid} ${watchedAt}`,
  resetType: 'user/RESET_WATCH_HISTORY',
});

export const completedCourses = pagedList({
  name: 'completedCourses',
  request: 'user/LOAD_COMPLETED_COURSES',
  url: (username: string) => completedCoursesPath(username),
  key: (username) => username,
  readRow: (row) => new Course(row),
  resetType: 'user/RESET_COMPLETED_COURSES',
});

// Downloads show in whichever lists hold the lesson or course.

export { updateLessonDownloadStatus } from '../downloads';

/** Takes the phone's records of downloaded lessons, by uid. */
export const updateWatchHistoryDownloadStatus = (lessons: ByKey<UnknownRecord>, _username: string) =>
  noteDownloads({
    items: Object.values(lessons).map((record) => new Lesson({ download_state: DOWNLOADED, ...record })),
  });
/** Takes the phone's records of downloaded courses, by uid. */
export const updateCompletedCoursesDownloadStatus = (courses: ByKey<UnknownRecord>, _username: string) =>
  noteDownloads({ items: Object.values(courses).map((record) => new Course(record)) });

// Agreed names (see `ListFlags`)
export const getCreditLogs = (username: string, ...flags: ListFlags) => creditLogs.get(flags, username);
export const getWatchHistory = (username: string, ...flags: ListFlags) => watchHistory.get(flags, username);
export const getCompletedCourses = (username: string, ...flags: ListFlags) =>
  completedCourses.get(flags, username);
export const resetWatchHistory = watchHistory.reset;
export const resetCompletedCourses = completedCourses.reset;
