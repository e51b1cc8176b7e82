/*
 * Checks the status text and the button state that are derived from a course's download counters.
 * Both tables use a ten-lesson course and vary only how many lessons are in each state.
 */
import { expect, it } from 'vitest';
import { downloadButton, downloadStatus } from './downloads';

/** How many of ten lessons are downloaded, downloading, queued and failed. */
function course(
  loaded: number,
  loading = 0,
  queued = 0,
  failed = 0,
  downloadedCount = loaded + loading + queued + failed,
) {
  // Unless given, the download set is the sum of the four states: course(3, 1, 0, 1) has 5, hence
  // "3/5 Downloaded". The rows that pass 12 or 0 break that sum on purpose.
  return {
    itemCount: 10,
    lessonsDownloaded: loaded,
    lessonsDownloading: loading,
    lessonsQueued: queued,
    lessonsFailedDownloading: failed,
    downloadedCount,
  };
}

it.each([
  ['nothing', course(0), undefined],
  ['one failure', course(4, 0, 0, 1), '1 Download failed'],
  ['two failures', course(0, 0, 0, 2), '2 Downloads failed'],
  ['a failure while others are on their way', course(3, 1, 0, 1), '3/5 Downloaded'],
  ['more downloads than lessons', course(3, 2, 0, 0, 12), '3/10 Downloaded'],
  ['a download set of unknown size', course(3, 2, 0, 0, 0), '3/3 Downloaded'],
  ['only waiting lessons', course(0, 0, 7), '7 queued'],
  ['only lessons on the phone', course(10), '10 Downloaded'],
])('describes %s', (_name, counters, text) => {
  // With nothing to report the expected text is undefined, not an empty string.
  expect(downloadStatus(counters)?.text).toBe(text);
});

// A partly requested course can't start again while lessons are on their way, yet it is busy only
// when all ten are accounted for: 2 + 1 + 7.
it.each([
  ['nothing', course(0), 'can start'],
  ['a part that has come', course(4), 'can start'],
  ['a part that failed', course(2, 0, 0, 2), 'can start'],
  ['a part on its way', course(2, 1, 1, 1), ''],
  ['everything on its way', course(2, 1, 7), 'busy'],
  ['everything', course(10), 'complete'],
])('offers the download with %s on the phone', (_name, counters, expected) => {
  const { canStart, isBusy, isComplete } = downloadButton(counters);
  // Joining the flags also proves that they exclude each other, since two at once would give
  // "busy,complete".
  const answers = [canStart && 'can start', isBusy && 'busy', isComplete && 'complete'];
  expect(answers.filter(Boolean).join()).toBe(expected);
});
