/*
 * Builds the menus of courses and lessons as lists of labels, in the order in which they are
 * shown. The functions only read the download state.
 */
import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import { DOWNLOAD_STATES, TEXTS } from '@kovani/app/theme/tokens/codes';

const { ADD_TO_LIST, MANAGE_DOWNLOAD, RETRY_DOWNLOAD, SHARE, DELETE_DOWNLOAD } = TEXTS;
const { DOWNLOADED, DOWNLOAD_FAILED } = DOWNLOAD_STATES;

/** A downloaded subscription course can't be shared or added to a list. */
export function courseMenu(course: Course, isOfPlan = false): readonly string[] {
  // One downloaded lesson is enough. A course outside a plan with 3 lessons downloaded and 1
  // failed gets all five entries, Manage and Retry together.
  const isDownloaded = course.lessonsDownloaded > 0;
  return [
    ...(isOfPlan ? [] : [ADD_TO_LIST]),
    ...(isDownloaded ? [MANAGE_DOWNLOAD] : []),
    ...(course.lessonsFailedDownloading > 0 ? [RETRY_DOWNLOAD] : []),
    ...(isOfPlan ? [] : [SHARE]),
    ...(isDownloaded ? [DELETE_DOWNLOAD] : []),
  ];
}

/**
 * Unlike a course, a lesson whose download failed can also be deleted. In the remaining states,
 * such as while downloading, it can only be shared.
 */
export function lessonMenu({ downloadState }: Lesson): readonly string[] {
  if (downloadState === DOWNLOADED) return [MANAGE_DOWNLOAD, SHARE, DELETE_DOWNLOAD];
  return downloadState === DOWNLOAD_FAILED ? [RETRY_DOWNLOAD, SHARE, DELETE_DOWNLOAD] : [SHARE];
}
