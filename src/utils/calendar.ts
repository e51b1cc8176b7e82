/** A date-time from a server, the host or the device clock: a string, a Date or a number. */
export type DateTimeValue = unknown;

/** Smaller timestamps are seconds (servers), larger ones milliseconds (devices); 1e11 ms is in 1973. */
const FIRST_MILLISECONDS = 1e11;

const MS_PER_DAY = 86_400_000;

const FULL_MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

export const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

const DATE_TIME =
  /^(\d{4})-(\d\d)-(\d\d)(?:[T ](\d\d):(\d\d)(?::(\d\d)(?:\.(\d+))?)?\s*(?:(Z)|([+-])(\d\d):?(\d\d)?)?)?$/i;

/**
 * Parses a date; undefined if invalid. A date-only string is that local calendar day; a string with a time
 * but no zone is read in `zone`.
 */
export function readDate(value: DateTimeValue, zone: 'local' | 'utc' = 'local'): Date | undefined {
  if (value instanceof Date) return validOrUndefined(value);
  if (typeof value === 'number')
    return validOrUndefined(new Date(value < FIRST_MILLISECONDS ? value * 1000 : value));
  if (typeof value !== 'string') return undefined;
  const text = value.trim();
  if (/^\d{9,}$/.test(text)) return readDate(Number(text));
  const match = DATE_TIME.exec(text);
  return match ? fromParts(match, zone) : validOrUndefined(new Date(text));
}

function fromParts(match: RegExpExecArray, zone: 'local' | 'utc'): Date | undefined {
  const [
    ,
    year,
    month,
    day,
    hours,
    minutes,
    seconds = 0,
    fraction = '',
    z,
    sign,
    zoneHours,
    zoneMinutes = 0,
  ] = match;
  const date = [Number(year), Number(month) - 1, Number(day)] as const;
  if (new Date(Date.UTC(...date)).getUTCDate() !== date[2]) return undefined;
  if (hours === undefined) return validOrUndefined(new Date(...date));
  const time = [
    Number(hours),
    Number(minutes),
    Number(seconds),
    Number(fraction.slice(0, 3).padEnd(3, '0')),
  ] as const;
  if (!z && !sign && zone === 'local') return validOrUndefined(new Date(...date, ...time));
  const offsetMinutes = sign ? Number(`${sign}1`) * (Number(zoneHours) * 60 + Number(zoneMinutes)) : 0;
  return validOrUndefined(new Date(Date.UTC(...date, ...time) - offsetMinutes * 60_000));
}

function validOrUndefined(date: Date): Date | undefined {
  return Number.isNaN(date.getTime()) ? undefined : date;
}

/** Local calendar days from the first date to the second. */
export function daysBetween(first: Date, second: Date): number {
  return dayNumber(second) - dayNumber(first);
}

function dayNumber(date: Date): number {
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / MS_PER_DAY;
}

export function fullMonth(date: Date): string {
  return FULL_MONTHS[date.getMonth()] ?? '';
}

export function shortMonth(date: Date): string {
  return fullMonth(date).slice(0, 3);
}

/** The parts of a 12-hour clock time. */
export function clockTime(date: Date) {
  return {
    hours: date.getHours() % 12 || 12,
    minutes: twoDigits(date.getMinutes()),
    half: date.getHours() < 12 ? 'am' : 'pm',
  };
}

export function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}
