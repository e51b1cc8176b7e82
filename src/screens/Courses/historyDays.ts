import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readOptionalNumber, readPath, readRecord } from '@kovani/platform/read';

/** A class that was opened and left at once is no part of the history. */
export const isWatched = (entry: unknown) =>
  (readOptionalNumber(readPath(entry, 'data.watch_time')) ?? 1) > 0;

const dateOf = (entry: unknown) => readRecord(entry).date;

/** The day's name above an entry that begins a new day. */
export function dayHeading(entry: unknown, previous: unknown): string | undefined {
  const date = dateOf(entry);
  if (previous && DateTimeUtils.formatDate(dateOf(previous)) === DateTimeUtils.formatDate(date))
    return undefined;
  return (
    NEAR_DAYS.get(DateTimeUtils.checkSameDateStringFormat(date)) ??
    DateTimeUtils.formatDateMonth(date, 'full')
  );
}

/** By the days that lie between them and today. */
const NEAR_DAYS = new Map([
  [0, 'Today'],
  [1, 'Yesterday'],
  [-1, 'Tomorrow'],
]);
