import { readRecord } from '@kovani/platform/read';
import { clockTime, type DateTimeValue, fullMonth, readDate, twoDigits, WEEKDAYS } from './calendar';
import { DateTimeUtils } from './DateTimeUtils';
import { ordinalSuffixOf } from './ordinalSuffixOf';
import { serverNow } from './serverTime';

/** The date formatters of `Utils`; `DateTimeUtils` has similar ones with different output. */

const SHORT_MONTHS = [
  'Jan',
  'Feb',
  'March',
  'April',
  'May',
  'June',
  'July',
  'Aug',
  'Sept',
  'Oct',
  'Nov',
  'Dec',
];

const MS_PER_WEEK = 604_800_000;

/** "5 Sept", where `DateTimeUtils.formatDateString` gives "5 Sep". */
export function formatDateString(value: DateTimeValue): string {
  const date = readDate(value);
  return date ? `${date.getDate()} ${SHORT_MONTHS[date.getMonth()]}` : '';
}

/** "03:07 pm" */
export function formatTimeString(value: DateTimeValue): string {
  const date = readDate(value);
  if (!date) return '';
  const { hours, minutes, half } = clockTime(date);
  return `${twoDigits(hours)}:${minutes} ${half}`;
}

export const { formatYearString, formatMonthString } = DateTimeUtils;

/** "1st January" */
export function formatDateMonthOnlyString(value: DateTimeValue): string {
  const date = readDate(value);
  return date ? `${ordinalSuffixOf(date.getDate())} ${fullMonth(date)}` : '';
}

/** "22nd Sept" */
export function formatDateMonthOnlyShortString(value: DateTimeValue): string {
  const date = readDate(value);
  return date ? `${ordinalSuffixOf(date.getDate())} ${SHORT_MONTHS[date.getMonth()]}` : '';
}

/** A learner's streak of consecutive days. */
export interface Streak {
  readonly days: number;
  /** Today is already counted. */
  readonly is_completed: boolean;
  /** Today, such as "Mon". */
  readonly weekday: string;
}

/** Today's index within the streak. */
export function getWeekIndex({ days, is_completed }: Pick<Streak, 'days' | 'is_completed'>): number {
  return is_completed ? days - 1 : days;
}

/** The weekdays, starting with the streak's first day. */
export function weekArrSetup(streak: Streak): readonly string[] {
  const first = (WEEKDAYS.indexOf(streak.weekday) - getWeekIndex(streak)) % WEEKDAYS.length;
  return [...WEEKDAYS.slice(first), ...WEEKDAYS.slice(0, first)];
}

/** Activated within the last seven days; the item is a server record or a course. */
export function isNew(item: unknown): boolean {
  const { activated_at, activatedAt } = readRecord(item);
  const age = serverNow() - DateTimeUtils.getMillisFromIso(activated_at ?? activatedAt);
  return age >= 0 && age < MS_PER_WEEK;
}
