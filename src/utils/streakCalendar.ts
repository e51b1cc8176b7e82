import { type DateTimeValue, daysBetween, readDate, shortMonth, twoDigits } from './calendar';
import { serverNow } from './serverTime';

// Streaks count India's days, wherever the learner is.

const INDIA_OFFSET = 5.5 * 3_600_000;

const FULL_WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

function dateInIndia(time: number): Date {
  const there = new Date(time + INDIA_OFFSET);
  return new Date(there.getUTCFullYear(), there.getUTCMonth(), there.getUTCDate());
}

export const streakToday = () => dateInIndia(serverNow());

/** The day of a record, which names a date or a time. Without a zone, both are India's. */
export function readStreakDay(day: DateTimeValue): Date | undefined {
  const date = readDate(day);
  const isOfIndia = typeof day === 'string' && !/:.*(Z|[+-][\d:]+)$/i.test(day);
  return date && !isOfIndia ? dateInIndia(date.getTime()) : date;
}

/** 0 for today, 1 for yesterday; undefined for an invalid date. */
function streakDaysAgo(day: DateTimeValue): number | undefined {
  const date = readStreakDay(day);
  return date && daysBetween(date, streakToday());
}

export const isStreakToday = (day: DateTimeValue) => streakDaysAgo(day) === 0;

/** "Today", "Yesterday" or "Monday, Jan 05"; empty for an invalid date. */
export function streakDayName(day: DateTimeValue): string {
  const date = readStreakDay(day);
  if (!date) return '';
  const recent = ['Today', 'Yesterday'][streakDaysAgo(day) ?? -1];
  return recent ?? `${FULL_WEEKDAYS[date.getDay()]}, ${shortMonth(date)} ${twoDigits(date.getDate())}`;
}
