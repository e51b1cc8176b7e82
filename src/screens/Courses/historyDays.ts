import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { dayName } from '@kovani/app/utils/dayName';
import { readOptionalNumber, readPath, readRecord } from '@kovani/platform/read';

/** A class that was opened and closed at once is left out of the history. */
export const isWatched = (entry: unknown) =>
  (readOptionalNumber(readPath(entry, 'data.watch_time')) ?? 1) > 0;

const dateOf = (entry: unknown) => readRecord(entry).date;

/** The date heading, if this entry is the first of its day. */
export function dayHeading(entry: unknown, previous: unknown): string | undefined {
  const date = dateOf(entry);
  if (previous && DateTimeUtils.formatDate(dateOf(previous)) === DateTimeUtils.formatDate(date))
    return undefined;
  return dayName(date);
}
