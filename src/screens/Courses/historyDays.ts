import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { dayName } from '@kovani/app/utils/dayName';

interface Entry {
  readonly date: unknown;
}

/** The date heading, if this entry is the first of its day. */
export const dayHeading = ({ date }: Entry, previous?: Entry): string | undefined =>
  previous && DateTimeUtils.formatDate(previous.date) === DateTimeUtils.formatDate(date)
    ? undefined
    : dayName(date);
