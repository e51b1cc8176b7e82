import { DOWNLOAD_STATES } from '../../../theme/tokens/codes';
import { readNumber, type UnknownRecord } from '../../../utils/read';

const { DOWNLOADING, DOWNLOADED, QUEUED, NOT_DOWNLOADED } = DOWNLOAD_STATES;

type Counter = 'downloadedCount' | 'lessons_downloaded' | 'lessons_downloading' | 'lessons_queued';

/** What one lesson's step from one download state to the next changes in its course's counters. */
const steps: readonly {
  readonly from: number;
  readonly to: number;
  readonly changes: Readonly<Partial<Record<Counter, 1 | -1>>>;
}[] = [
  { from: NOT_DOWNLOADED, to: QUEUED, changes: { lessons_queued: 1, downloadedCount: 1 } },
  { from: QUEUED, to: DOWNLOADING, changes: { lessons_queued: -1, lessons_downloading: 1 } },
  { from: DOWNLOADING, to: DOWNLOADED, changes: { lessons_downloaded: 1, lessons_downloading: -1 } },
  { from: DOWNLOADING, to: NOT_DOWNLOADED, changes: { downloadedCount: -1, lessons_downloading: -1 } },
  { from: QUEUED, to: NOT_DOWNLOADED, changes: { downloadedCount: -1, lessons_queued: -1 } },
  { from: DOWNLOADED, to: NOT_DOWNLOADED, changes: { lessons_downloaded: -1, downloadedCount: -1 } },
];

/** The course's new counters after one of its lessons changed its state; nothing when none change. */
export function countDownloadStep(
  course: UnknownRecord,
  previousState: unknown,
  currentState: unknown,
): Readonly<Partial<Record<Counter, number>>> | undefined {
  const step = steps.find(({ from, to }) => from === previousState && to === currentState);
  if (!step) return undefined;
  return Object.fromEntries(
    Object.entries(step.changes).map(([counter, change]) => [
      counter,
      Math.max(0, readNumber(course[counter]) + change),
    ]),
  );
}
