/*
 * Starts a class download or opens a lesson's slides by handing over to the host app, with one
 * shared set of analytics properties built from the lesson and its course. The two paths differ in
 * where those properties go: for a class into an event sent just before the download, for slides
 * to the host along with the file's details.
 */
import { lessonDownloadAnalytics } from '@kovani/app/analytics/catalogues/coursePageAnalytics';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type Programme from '@kovani/app/models/course/Programme';
import { openInHost, showPageUnavailable } from '@kovani/app/navigation/operations/opens';
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { downloadHelper } from '@kovani/platform/host';
import { readFlag, readPath, readText } from '@kovani/platform/read';
import type { DownloadOption } from '../schedule/downloadChoices';
import type { PdfOption } from '../schedule/LessonActionsSheet';

/** The analytics properties of a download. */
function downloadProperties(
  { properties, is_saved }: CourseLesson,
  course: Programme | undefined,
  type: string,
) {
  // Also excludes the lesson from the IS_ZELRA_SG flag: with for_zelra and is_special both true,
  // that flag is false and IS_SPECIAL_SG is true, so the two are never true together.
  const isSpecial = readFlag(properties.is_special);
  return {
    [KEYS.GOAL_ID_SEG]: course?.goal.uid ?? '',
    [KEYS.GOAL_NAME_SEG]: course?.goal.name ?? '',
    [KEYS.LESSON_UID_SG]: readText(properties.uid),
    [KEYS.LESSON_TITLE_SG]: readText(properties.title),
    [KEYS.EDUCATOR_USERNAME_SEG]: readText(readPath(properties, 'author.username')),
    [KEYS.EDUCATOR_UID_SEG]: readText(readPath(properties, 'author.uid')),
    [KEYS.DOWNLOAD_TYPE_SG]: type,
    [KEYS.IS_SAVED_SG]: readFlag(is_saved),
    [KEYS.IS_ZELRA_SG]: readFlag(properties.for_zelra) && !isSpecial,
    [KEYS.IS_SPECIAL_SG]: isSpecial,
    [KEYS.IS_ENROLLED_SG]: true,
  };
}

/** Passes the class to the host's downloader, which reports progress through events. */
export function downloadClass(
  item: CourseLesson,
  course: Programme | undefined,
  { file, resolution }: DownloadOption,
  metaData: unknown,
): void {
  // The host may not offer this function. Checking before the event is sent means that no start is
  // reported for a download that can't begin.
  if (!downloadHelper.downloadZelraSubscriptionLesson) {
    showPageUnavailable();
    return;
  }
  lessonDownloadAnalytics.sendLessonDownloadStartedEvent(downloadProperties(item, course, resolution));
  downloadHelper.downloadZelraSubscriptionLesson(readText(item.properties.uid), file, metaData, () => {});
}

/**
 * The course may be undefined; the slides still open, and the goal's uid and name are then
 * reported as empty strings.
 */
export function openSlides(
  item: CourseLesson,
  course: Programme | undefined,
  { url, lesson_title, type }: PdfOption,
): void {
  openInHost('openPDFViewActivity', url, lesson_title, type, downloadProperties(item, course, type));
}
