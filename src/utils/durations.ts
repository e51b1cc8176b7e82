import { twoDigits } from './calendar';
import { formatUtils } from './formatUtils';

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;

/** Splits the absolute value of a duration in seconds into whole hours, minutes and seconds. */
function splitSeconds(duration: number) {
  const total = Math.floor(Math.abs(duration)) || 0;
  return {
    hours: Math.floor(total / HOUR),
    minutes: Math.floor((total % HOUR) / MINUTE),
    seconds: total % MINUTE,
  };
}

/** Singular and plural labels for hours, minutes and seconds. */
type UnitNames = readonly (readonly [string, string])[];

const LETTERS: UnitNames = [
  ['h', 'h'],
  ['m', 'm'],
  ['s', 's'],
];
const SHORT_WORDS: UnitNames = [
  [' hr', ' hrs'],
  [' min', ' mins'],
  [' sec', ' secs'],
];
const FULL_WORDS: UnitNames = [
  [' hour', ' hours'],
  [' minute', ' minutes'],
  [' second', ' seconds'],
];

/** Hours and minutes, or seconds if under a minute. Empty without a duration. */
function hoursAndMinutes(duration: number | null | undefined, names: UnitNames): string {
  const { hours, minutes, seconds } = splitSeconds(duration ?? 0);
  return join([hours, minutes, hours || minutes ? 0 : seconds], names);
}

function join(counts: readonly number[], names: UnitNames): string {
  return counts
    .map((count, index) => (count > 0 ? `${count}${names[index]?.[count === 1 ? 0 : 1]}` : ''))
    .filter(Boolean)
    .join(' ');
}

export const getHoursFromSeconds = (duration: number | null | undefined) =>
  hoursAndMinutes(duration, SHORT_WORDS);
export const getHoursFromSecondsShortSuffix = (duration: number | null | undefined) =>
  hoursAndMinutes(duration, LETTERS);
export const getHoursFromSecondsFullSuffix = (duration: number | null | undefined) =>
  hoursAndMinutes(duration, FULL_WORDS);

function exactDuration(duration: number): string {
  const { hours, minutes, seconds } = splitSeconds(duration);
  return join([hours, minutes, seconds], LETTERS) || '0s';
}

/** Starts with a space, because some labels are prepended directly. Negative durations lose their sign. */
export function getHoursMinutesSeconds(duration: number): string {
  return ` ${exactDuration(duration)}`;
}

export function getHoursMinutesSecondsFromMillis(milliseconds: number): string {
  return exactDuration(milliseconds / 1000);
}

export function getMinutesSecondsFromSeconds(duration: number): string {
  const total = Math.floor(Math.abs(duration)) || 0;
  return join([0, Math.floor(total / MINUTE), total % MINUTE], LETTERS) || '0s';
}

export function getMinutesValueFromSeconds(duration: number): string {
  const minutes = duration > 0 ? Math.max(1, Math.round(duration / MINUTE)) : 0;
  return `${minutes} ${minutes === 1 ? 'min' : 'mins'}`;
}

/** The countdown of live classes and quizzes. */
export function getTimerTextFromSeconds(duration: number): string {
  const left = Math.round(duration);
  if (!(left >= 0)) return '';
  if (left < MINUTE) return `${twoDigits(left)}s`;
  if (left < HOUR) return `${twoDigits(Math.floor(left / MINUTE))}m : ${twoDigits(left % MINUTE)}s`;
  if (left < DAY) return formatUtils.pluralize(Math.round(left / HOUR), 'hour');
  return formatUtils.pluralize(Math.round(left / DAY), 'day');
}

/** A clock string such as 01:02:05 or 04:30; empty without a duration. */
export function getTimeFormat(duration: number | null | undefined, spaced = false): string {
  if (!duration || duration <= 0) return '';
  const { hours, minutes, seconds } = splitSeconds(duration);
  const parts = hours > 0 ? [hours, minutes, seconds] : [minutes, seconds];
  return parts.map(twoDigits).join(spaced ? ' : ' : ':');
}

export function getTimeFormatInShortForm(duration: number | null | undefined, separator = ''): string {
  if (duration === null || duration === undefined) return '';
  if (duration <= 0) return '0s';
  const { hours, minutes, seconds } = splitSeconds(duration);
  const part = (count: number, letter: string) => (count > 0 ? `${count}${letter} ${separator}` : '');
  return `${part(hours, 'h')}${part(minutes, 'm')}${seconds || '00'}s `;
}

/** Minutes as "1 hour 30 mins"; whole hours keep a trailing space. */
export function getHour(minutes: number | null | undefined): string {
  if (!minutes || minutes <= 0) return '';
  const hours = Math.floor(minutes / 60);
  const rest = Math.floor(minutes % 60);
  const hoursText = hours > 0 ? `${hours} ${hours === 1 ? 'hour' : 'hours'} ` : '';
  return `${hoursText}${rest > 0 ? `${rest} mins` : ''}`;
}

/** The whole minutes of a time that was spent: rounded up, a goal would seem reached before its last second. */
export function minutesDone(seconds: number): number;
export function minutesDone(seconds: number | undefined): number | undefined;
export function minutesDone(seconds: number | undefined) {
  return seconds === undefined ? undefined : Math.floor(seconds / 60);
}
