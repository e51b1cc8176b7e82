import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';

type DownloadCounts = Readonly<
  Partial<Record<'downloadedCount' | 'lessons_downloaded' | 'lessons_downloading' | 'lessons_queued', number>>
>;

/** The counter of a course that a lesson in this state belongs to; in any other state it belongs to none. */
const counters = new Map<unknown, keyof DownloadCounts>([
  [DOWNLOAD_STATES.QUEUED, 'lessons_queued'],
  [DOWNLOAD_STATES.DOWNLOADING, 'lessons_downloading'],
  [DOWNLOAD_STATES.DOWNLOADED, 'lessons_downloaded'],
]);

/** The course's new counters after one of its lessons changed its state; nothing when none change. */
export function countDownloadStep(
  course: object,
  previousState: unknown,
  currentState: unknown,
): DownloadCounts | undefined {
  const left = counters.get(previousState);
  const entered = counters.get(currentState);
  if (left === entered) return undefined;
  const changed = (counter: keyof DownloadCounts, change: 1 | -1) => ({
    [counter]: Math.max(0, readNumber(readRecord(course)[counter]) + change),
  });
  return {
    ...(left && changed(left, -1)),
    ...(entered && changed(entered, 1)),
    // Every lesson counts here once, on its way to the phone or on it.
    ...(!left && changed('downloadedCount', 1)),
    ...(!entered && changed('downloadedCount', -1)),
  };
}

/** The course after one of its lessons changed its state; the same course when it was none of its own. */
export function updateCourseDownloadCounters(
  course: UnknownRecord,
  { courseUid, previousDownloadState, currentDownloadState }: UnknownRecord,
): UnknownRecord {
  if (course.uid !== courseUid) return course;
  const counts = countDownloadStep(course, previousDownloadState, currentDownloadState);
  return counts ? { ...course, ...counts } : course;
}
