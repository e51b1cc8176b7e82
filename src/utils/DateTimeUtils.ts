import {
  clockTime,
  type DateTimeValue,
  daysBetween,
  fullMonth,
  readDate,
  shortMonth,
  twoDigits,
  WEEKDAYS,
} from './calendar';
import {
  getHoursFromSeconds,
  getHoursFromSecondsFullSuffix,
  getHoursFromSecondsShortSuffix,
  getHoursMinutesSeconds,
  getHoursMinutesSecondsFromMillis,
  getMinutesSecondsFromSeconds,
  getMinutesValueFromSeconds,
  getTimerTextFromSeconds,
} from './durations';
import { ordinalSuffixOf } from './ordinalSuffixOf';
import { roundedDistance } from './relativeTime';
import { serverNow } from './serverTime';

/** "full" or true uses the full month name. */
type MonthStyle = 'full' | boolean | null;

/** Wraps a date formatter so that an invalid date gives an empty string. */
const dateText =
  (write: (date: Date) => string) =>
  (value: DateTimeValue): string => {
    const date = readDate(value);
    return date ? write(date) : '';
  };

const formatTime = dateText((date) => {
  const { hours, minutes, half } = clockTime(date);
  return `${hours}:${minutes} ${half}`;
});
const formatYearString = dateText((date) => String(date.getFullYear()));
const formatMonthString = dateText(fullMonth);
const formatMonthShort = dateText(shortMonth);
const formatDateShort = dateText((date) => String(date.getDate()));
const formatMonthDateString = dateText((date) => `${shortMonth(date)} ${date.getDate()}`);
const formatDDMMYY = dateText((date) =>
  [date.getDate(), date.getMonth() + 1, date.getFullYear() % 100].map(twoDigits).join('/'),
);
const formatDateWeek = dateText(
  (date) => `${WEEKDAYS[date.getDay()]}, ${date.getDate()} ${shortMonth(date)}`,
);

function getMonth(value: DateTimeValue, style: MonthStyle = false): string {
  return style ? formatMonthString(value) : formatMonthShort(value);
}

/** "5 Mar" or "5 March". */
function formatDateMonth(value: DateTimeValue, style: MonthStyle = false): string {
  const date = readDate(value);
  return date ? `${date.getDate()} ${getMonth(date, style)}` : '';
}

/** "5 Mar, 2026" or "5 March, 2026". */
function formatDateMonthYear(value: DateTimeValue, style: MonthStyle = false): string {
  const date = readDate(value);
  return date ? `${formatDateMonth(date, style)}, ${date.getFullYear()}` : '';
}

/** "5 Mar, 2026", or "5-Mar-2026" with a separator. */
function formatDate(value: DateTimeValue, separator = ''): string {
  const text = formatDateMonthYear(value);
  return separator ? text.replaceAll(/,? /g, separator) : text;
}

function formatDateTimeString(value: DateTimeValue): string {
  return readDate(value) ? `${formatDateMonth(value)}, ${formatTime(value)}` : '';
}

/** Milliseconds since the epoch; NaN for an invalid date. */
function getMillisFromIso(value: DateTimeValue): number {
  return readDate(value)?.getTime() ?? Number.NaN;
}

/** Whole seconds until the time, negative once it has passed; 0 for an invalid date. */
function getTimeLeft(value: DateTimeValue): number {
  return Math.trunc((getMillisFromIso(value) - serverNow()) / 1000) || 0;
}

function checkPastTime(value: DateTimeValue): boolean {
  return getMillisFromIso(value) < serverNow();
}

/** Calendar days from that day to today: 0 today, 1 yesterday, -1 tomorrow; NaN for an invalid date. */
function checkSameDateStringFormat(value: DateTimeValue): number {
  const date = readDate(value);
  return date ? daysBetween(date, new Date(serverNow())) : Number.NaN;
}

/** 0 when both times, in epoch seconds, fall on the same day. */
function checkSameDate(first: number, second: number): number {
  return daysBetween(new Date(first * 1000), new Date(second * 1000));
}

function isSameDateV2(first: DateTimeValue, second: DateTimeValue): boolean {
  const [one, other] = [readDate(first), readDate(second)];
  return one !== undefined && other !== undefined && daysBetween(one, other) === 0;
}

function isCurrentDateWithinDateRange(
  date: DateTimeValue,
  start: DateTimeValue,
  end: DateTimeValue,
): boolean {
  const time = getMillisFromIso(date);
  return getMillisFromIso(start) <= time && time <= getMillisFromIso(end);
}

/** Returns an ISO string. */
function addTime(start: DateTimeValue, minutes: number): string {
  return readDate(new Date(getMillisFromIso(start) + minutes * 60_000))?.toISOString() ?? '';
}

const SINGLE_UNITS = {
  minute: 'A minute ago',
  hour: 'An hour ago',
  day: 'Yesterday',
  month: 'Last month',
  year: 'Last year',
} as const;

/** How long ago a server time was; a time without a zone is UTC. */
function timeAgoSinceDate(value: DateTimeValue, useNumbers = false): string {
  const date = readDate(value, 'utc');
  if (!date) return '';
  const { count, unit } = roundedDistance(serverNow() - date.getTime());
  if (unit === 'second') return 'Just now';
  if (count === 1 && !useNumbers) return SINGLE_UNITS[unit];
  return `${count} ${unit}${count === 1 ? '' : 's'} ago`;
}

/** "2 hours ago" or "in 2 hours". */
function fromNow(value: DateTimeValue): string {
  const date = readDate(value);
  if (!date) return '';
  const distance = date.getTime() - serverNow();
  const { count, unit } = roundedDistance(distance);
  const text = unit === 'second' ? 'a few seconds' : `${count} ${unit}${count === 1 ? '' : 's'}`;
  return distance > 0 ? `in ${text}` : `${text} ago`;
}

/**
 * Date comparison and formatting in the device's time zone. A date-time may be an ISO string, a Date, or
 * epoch seconds or milliseconds.
 */
export const DateTimeUtils = {
  SECONDS_PER_MINUTE: 60,
  SECONDS_PER_HOUR: 3600,
  SECONDS_PER_DAY: 86_400,
  MILLI_SECONDS_PER_DAY: 86_400_000,

  getMillisFromIso,
  getTimeLeft,
  getTimeLeftIST: getTimeLeft,
  checkPastTime,
  checkIfToday: (value: DateTimeValue) => checkSameDateStringFormat(value) === 0,
  checkIfTomorrow: (value: DateTimeValue) => checkSameDateStringFormat(value) === -1,
  checkIfYesterday: (value: DateTimeValue) => checkSameDateStringFormat(value) === 1,
  checkSameDate,
  checkSameDateStringFormat,
  isSameDateV2,
  isCurrentDateWithinDateRange,
  addTime,
  timeAgoSinceDate,
  fromNow,

  getDate: (value: DateTimeValue) => readDate(value)?.getDate(),
  getMonth,
  formatDate,
  formatDateMonth,
  formatDateMonthYear,
  /** "5 Sep", or "5 September" with "full". `dateTexts.formatDateString` gives "5 Sept". */
  formatDateString: (value: DateTimeValue, style: MonthStyle = false) => formatDateMonth(value, style),
  formatDateShort,
  formatMonthShort,
  formatMonthString,
  formatMonthDateString,
  formatYearString,
  formatDDMMYY,
  formatDateWeek,
  formatTime,
  formatTimeWithCorrection: formatTime,
  formatTimeString: formatTime,
  formatDateTimeString,
  getDatefromEpoch: (seconds: number) => formatDate(seconds),
  ordinalSuffixOf,

  getHour: (minutes: number) => getHoursFromSecondsShortSuffix(minutes * 60),
  getHoursFromSeconds,
  getHoursFromSecondsShortSuffix,
  getHoursFromSecondsFullSuffix,
  getHoursMinutesSeconds,
  getHoursMinutesSecondsFromMillis,
  getMinutesSecondsFromSeconds,
  getMinutesValueFromSeconds,
  getTimerTextFromSeconds,
} as const;
