import type Course from '@kovani/app/models/course/Course';
import { withChanges } from '@kovani/app/models/withChanges';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';

export type DownloadCounts = Readonly<
  Partial<
    Record<
      | 'downloadedCount'
      | 'lessons_downloaded'
      | 'lessons_downloading'
      | 'lessons_queued'
      | 'lessons_failed_downloading',
      number
    >
  >
>;

/** Maps a lesson's download state to the course counter it counts towards. Other states have none. */
const counters = new Map<unknown, keyof DownloadCounts>([
  [DOWNLOAD_STATES.QUEUED, 'lessons_queued'],
  [DOWNLOAD_STATES.DOWNLOADING, 'lessons_downloading'],
  [DOWNLOAD_STATES.DOWNLOADED, 'lessons_downloaded'],
  [DOWNLOAD_STATES.DOWNLOAD_FAILED, 'lessons_failed_downloading'],
]);

/** The course's counters after a lesson's state change; undefined if they are unchanged. */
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
    // Counts each lesson once, whatever its state.
    ...(!left && changed('downloadedCount', 1)),
    ...(!entered && changed('downloadedCount', -1)),
  };
}

/** Applies a lesson's state change to its course; returns other courses unchanged. */
export function updateCourseDownloadCounters(
  course: UnknownRecord,
  { courseUid, previousDownloadState, currentDownloadState }: UnknownRecord,
): UnknownRecord {
  if (course.uid !== courseUid) return course;
  const counts = countDownloadStep(course, previousDownloadState, currentDownloadState);
  return counts ? { ...course, ...counts } : course;
}

export interface DownloadStep {
  readonly courseUid: string;
  readonly lessonUid: string;
  readonly previousDownloadState: number;
  readonly currentDownloadState: number;
}

/** A record's counters under the names that `Course` gives them. */
const readDownloadCounts = (record: UnknownRecord) => ({
  downloadedCount: readNumber(record.downloadedCount),
  lessonsDownloaded: readNumber(record.lessons_downloaded),
  lessonsDownloading: readNumber(record.lessons_downloading),
  lessonsFailedDownloading: readNumber(record.lessons_failed_downloading),
  lessonsQueued: readNumber(record.lessons_queued),
});

/** Applies a lesson's state change to its course; returns other courses unchanged. */
export function withDownloadStep(course: Course, step: DownloadStep): Course {
  if (course.uid !== step.courseUid) return course;
  const counts = {
    downloadedCount: course.downloadedCount,
    lessons_downloaded: course.lessonsDownloaded,
    lessons_downloading: course.lessonsDownloading,
    lessons_failed_downloading: course.lessonsFailedDownloading,
    lessons_queued: course.lessonsQueued,
  };
  const changes = countDownloadStep(counts, step.previousDownloadState, step.currentDownloadState);
  return changes ? withChanges(course, readDownloadCounts({ ...counts, ...changes })) : course;
}
