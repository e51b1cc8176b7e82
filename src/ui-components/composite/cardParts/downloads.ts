/*
 * Turns download counts of a course, or the numeric download state of one lesson, into what a card
 * shows: a glyph with coloured text, and the flags of a download button. The course functions
 * compare the counts with each other, and the first matching case decides the text. The lesson
 * functions need no counts, since one state code already settles both results. Nothing here keeps
 * state between calls, so each result depends on its argument alone.
 */
import type Course from '@kovani/app/models/course/Course';
import type { ThemeColorName } from '@kovani/app/theme/KvTheme';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { IconColor } from '../../icons/iconLook';

/** A course's lesson counts by download state; `downloadedCount` is the total. */
type Counters = Pick<
  Course,
  | 'itemCount'
  | 'lessonsDownloaded'
  | 'lessonsDownloading'
  | 'lessonsQueued'
  | 'lessonsFailedDownloading'
  | 'downloadedCount'
>;

interface DownloadStatus {
  readonly glyph: KvGlyph;
  readonly color: IconColor;
  readonly text: string;
  readonly textColor?: ThemeColorName;
}

export function downloadStatus(course: Counters): DownloadStatus | undefined {
  const { itemCount, lessonsDownloaded, lessonsQueued, downloadedCount } = course;
  const failed = course.lessonsFailedDownloading;
  // Failures are reported once no lesson is pending. With a `downloadedCount` of 10, 2 failed and
  // 8 downloaded match; 2 failed and 7 downloaded do not, and the later cases decide.
  if (failed > 0 && failed + lessonsDownloaded === downloadedCount) {
    const text = `${failed} Download${formatUtils.getPluralSuffix(failed)} failed`;
    return { glyph: 'close-circle', color: 'failed', text, textColor: 'error' };
  }
  if ((course.lessonsDownloading > 0 || lessonsQueued > 0) && lessonsDownloaded > 0) {
    // The total never exceeds the lessons of the course: a `downloadedCount` of 12 with an
    // `itemCount` of 10 and 4 downloaded gives "4/10 Downloaded". A `downloadedCount` of 0 falls
    // back to the downloaded lessons, so the text never divides by zero.
    const total = downloadedCount
      ? Math.min(downloadedCount, itemCount ?? downloadedCount)
      : lessonsDownloaded;
    const text = `${lessonsDownloaded}/${total} Downloaded`;
    return { glyph: 'downloading-circle-small', color: 'success', text };
  }
  // Nothing is downloaded yet at this point, because queued lessons beside downloaded ones were
  // handled above.
  if (lessonsQueued > 0) {
    const text = `${lessonsQueued} queued`;
    return { glyph: 'time-filled', color: 'highlight', text, textColor: 'orangeVariant' };
  }
  if (lessonsDownloaded === 0) return undefined;
  return { glyph: 'downloaded-circle-small', color: 'success', text: `${lessonsDownloaded} Downloaded` };
}

/** What the download button shows and whether a press begins a download. */
export interface DownloadButtonState {
  readonly isComplete: boolean;
  readonly isBusy: boolean;
  readonly canStart: boolean;
}

export function downloadButton(course: Counters): DownloadButtonState {
  const { itemCount, lessonsDownloaded, lessonsFailedDownloading, downloadedCount } = course;
  const isMoving = course.lessonsQueued > 0 || course.lessonsDownloading > 0;
  // With 10 items, a `downloadedCount` of 6, 4 downloaded and 2 queued, all three flags are false.
  // When the last two finish, 6 + 0 equals 6 and `canStart` becomes true for the rest.
  const isComplete = itemCount === lessonsDownloaded;
  return {
    isComplete,
    isBusy: isMoving && itemCount === downloadedCount,
    canStart: !isComplete && lessonsDownloaded + lessonsFailedDownloading === downloadedCount,
  };
}

const { QUEUED, DOWNLOADING, DOWNLOADED, DOWNLOAD_FAILED } = DOWNLOAD_STATES;

/**
 * A state without an entry yields undefined, so callers must cope with having no status.
 */
const LESSON_STATUS = new Map<number, DownloadStatus>([
  [QUEUED, { glyph: 'time-filled', color: 'highlight', text: 'Queued', textColor: 'orangeVariant' }],
  [
    DOWNLOADING,
    { glyph: 'downloading-circle-small', color: 'success', text: 'Downloading', textColor: 'success' },
  ],
  [DOWNLOADED, { glyph: 'downloaded-circle-small', color: 'success', text: 'Downloaded' }],
  [DOWNLOAD_FAILED, { glyph: 'close-circle', color: 'failed', text: 'Download Failed', textColor: 'error' }],
]);

/** Download status of a single lesson. */
export const lessonDownloadStatus = (state: number) => LESSON_STATUS.get(state);

/**
 * A failed download is neither complete nor busy, so it can be started again; so can a state that
 * is none of the known ones.
 */
export function lessonDownloadButton(state: number): DownloadButtonState {
  const isComplete = state === DOWNLOADED;
  const isBusy = state === QUEUED || state === DOWNLOADING;
  return { isComplete, isBusy, canStart: !isComplete && !isBusy };
}
