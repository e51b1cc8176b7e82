import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { inserted } from '@kovani/platform/text/direction';

const { formatTime, getHoursFromSeconds } = DateTimeUtils;

/** When the item is or was. */
export function timeText({ startsAt, endsAt, isLive, isUpcoming }: ProgrammeItem): string {
  const start = formatTime(startsAt);
  if (isLive) return `STARTED AT ${start}`;
  return isUpcoming ? [start, formatTime(endsAt)].filter(Boolean).join(' - ') : start;
}

/** The item's type, its number in the course and, unless it is upcoming, its duration. */
export function kindText({ typeText, rank, classDuration, isUpcoming }: ProgrammeItem): string {
  const length = isUpcoming ? '' : getHoursFromSeconds(classDuration);
  return [rank > 0 ? `${typeText} ${rank}` : typeText, length].filter(Boolean).join(' • ');
}

/** The item's number and its course. */
export function placeText({ typeText, rank, programme, isSpecial }: ProgrammeItem): string {
  if (isSpecial) return 'Special class';
  return [rank > 0 ? `${typeText} ${rank}` : typeText, inserted(programme?.name ?? '')]
    .filter(Boolean)
    .join(' • ');
}
