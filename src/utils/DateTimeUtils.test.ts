import { beforeEach, expect, it, vi } from 'vitest';
import { DateTimeUtils } from './DateTimeUtils';
import * as durations from './durations';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Noon in India, where the day is 5.5 hours ahead of UTC. */
const NOW = new Date('2024-03-10T12:00:00+05:30');
const ago = (distance: number) => new Date(NOW.getTime() - distance).toISOString();

beforeEach(() => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
  vi.useFakeTimers({ now: NOW });
});

it.each([
  ['a time with a zone', '2024-03-03T20:00:00Z', '4 Mar', '1:30 am'],
  ['a zone without a colon', '2024-03-03T20:00:00.123456+0530', '3 Mar', '8:00 pm'],
  ['a time without a zone', '2024-03-03 20:00', '3 Mar', '8:00 pm'],
  ['a calendar day', '2024-03-03', '3 Mar', '12:00 am'],
  ['milliseconds', NOW.getTime(), '10 Mar', '12:00 pm'],
  ['seconds', NOW.getTime() / 1000, '10 Mar', '12:00 pm'],
  ['milliseconds as text', String(NOW.getTime()), '10 Mar', '12:00 pm'],
  ['a day that does not exist', '2024-02-30', '', ''],
  ['nothing', undefined, '', ''],
])('reads %s', (_name, value, day, time) => {
  expect(DateTimeUtils.formatDateMonth(value)).toBe(day);
  expect(DateTimeUtils.formatTime(value)).toBe(time);
});

it('formats a date as day, month, comma and year', () => {
  expect(DateTimeUtils.formatDate('2024-03-03')).toBe('3 Mar, 2024');
  expect(DateTimeUtils.formatDate('2024-03-03', '-')).toBe('3-Mar-2024');
  expect(DateTimeUtils.formatDate('')).toBe('');
});

it('compares days in the phone’s time zone', () => {
  const lateYesterday = '2024-03-09T18:29:00Z';
  const earlyToday = '2024-03-09T18:31:00Z';
  expect(DateTimeUtils.checkIfYesterday(lateYesterday)).toBe(true);
  expect(DateTimeUtils.checkIfToday(earlyToday)).toBe(true);
  expect(DateTimeUtils.checkIfTomorrow('2024-03-11')).toBe(true);
  expect(DateTimeUtils.isSameDateV2(lateYesterday, earlyToday)).toBe(false);
  expect(DateTimeUtils.checkSameDateStringFormat('2024-03-10')).toBe(0);
});

it('measures the time left in whole seconds', () => {
  expect(DateTimeUtils.getTimeLeft(ago(3 * HOUR))).toBe(-10_800);
  expect(DateTimeUtils.getTimeLeft(ago(-1500))).toBe(1);
  expect(DateTimeUtils.getTimeLeft(undefined)).toBe(0);
});

it('finds the end of a class by its start and length', () => {
  expect(DateTimeUtils.addTime('2024-03-10T00:00:00Z', 90)).toBe('2024-03-10T01:30:00.000Z');
  expect(DateTimeUtils.addTime('2024-03-10T00:00:00Z', 1e300)).toBe('');
});

it.each([
  [10_000, 'Just now', 'Just now', 'a few seconds ago'],
  [MINUTE, 'A minute ago', '1 minute ago', '1 minute ago'],
  [44 * MINUTE, '44 minutes ago', '44 minutes ago', '44 minutes ago'],
  [50 * MINUTE, 'An hour ago', '1 hour ago', '1 hour ago'],
  [23 * HOUR, 'Yesterday', '1 day ago', '1 day ago'],
  [25 * DAY, '25 days ago', '25 days ago', '25 days ago'],
  [30 * DAY, 'Last month', '1 month ago', '1 month ago'],
  [350 * DAY, 'Last year', '1 year ago', '1 year ago'],
  [-2 * HOUR, '2 hours ago', '2 hours ago', 'in 2 hours'],
])('formats %i ms as time ago', (distance, inWords, inNumbers, relative) => {
  expect(DateTimeUtils.timeAgoSinceDate(ago(distance))).toBe(inWords);
  expect(DateTimeUtils.timeAgoSinceDate(ago(distance), true)).toBe(inNumbers);
  expect(DateTimeUtils.fromNow(ago(distance))).toBe(relative);
});

it('takes a server time without a zone as UTC when formatting time ago', () => {
  expect(DateTimeUtils.timeAgoSinceDate('2024-03-10T04:30:00')).toBe('2 hours ago');
});

it.each([
  [durations.getTimerTextFromSeconds(-1), ''],
  [durations.getTimerTextFromSeconds(5), '05s'],
  [durations.getTimerTextFromSeconds(59.6), '01m : 00s'],
  [durations.getTimerTextFromSeconds(249), '04m : 09s'],
  [durations.getTimerTextFromSeconds(3600), '1 hour'],
  [durations.getTimerTextFromSeconds(5 * 86_400), '5 days'],
  [durations.getTimeFormat(0), ''],
  [durations.getTimeFormat(65), '01:05'],
  [durations.getTimeFormat(3725, true), '01 : 02 : 05'],
  [durations.getTimeFormatInShortForm(undefined), ''],
  [durations.getTimeFormatInShortForm(0), '0s'],
  [durations.getTimeFormatInShortForm(3725), '1h 2m 5s '],
  [durations.getTimeFormatInShortForm(3600), '1h 00s '],
  [durations.getHour(90), '1 hour 30 mins'],
  [durations.getHour(120), '2 hours '],
  [durations.getHoursFromSeconds(5400), '1 hr 30 mins'],
  [durations.getHoursFromSeconds(45), '45 secs'],
  [durations.getHoursFromSeconds(0), ''],
])('formats the duration "%s" as "%s"', (text, expected) => {
  expect(text).toBe(expected);
});
