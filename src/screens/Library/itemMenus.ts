import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import { TEXTS } from '@kovani/app/theme/tokens/codes';

const { ADD_TO_LIST, MANAGE_DOWNLOAD, SHARE, DELETE_DOWNLOAD } = TEXTS;

/** A downloaded subscription course can't be shared or added to a list. */
export function courseMenu({ lessonsDownloaded }: Course, isOfPlan = false): readonly string[] {
  const isDownloaded = lessonsDownloaded > 0;
  return [
    ...(isOfPlan ? [] : [ADD_TO_LIST]),
    ...(isDownloaded ? [MANAGE_DOWNLOAD] : []),
    ...(isOfPlan ? [] : [SHARE]),
    ...(isDownloaded ? [DELETE_DOWNLOAD] : []),
  ];
}

export const lessonMenu = ({ downloadTimeStamp }: Lesson): readonly string[] =>
  downloadTimeStamp ? [MANAGE_DOWNLOAD, SHARE, DELETE_DOWNLOAD] : [SHARE];
