/*
 * Checks which overlays pictureMarks chooses for a course image. Each table row builds a card,
 * flattens the resulting marks into one comma-separated string and compares the whole string, so
 * an unexpected extra mark fails a row as surely as a missing one. The start-time rows depend on
 * the clock and time zone that are fixed before each test.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import Programme from '@kovani/app/models/course/Programme';
import { beforeEach, expect, it, vi } from 'vitest';
import { type ProgrammeCardLook, pictureMarks } from './pictureMarks';

beforeEach(() => {
  // Start times are formatted in local time, so 18:30Z reads "6:30 pm" only in UTC.
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: new Date('2024-03-10T12:00:00Z') });
});

const next = (live_at: string, attendance?: number) => ({
  next_session: { type: 'post', properties: { live_at, attendance } },
});
/**
 * Began ten minutes before the frozen noon. The models are built when the module loads, but the
 * clock matters only once pictureMarks runs.
 */
const live = new Programme({ is_live_now: true, ...next('2024-03-10T11:50:00Z', 1240) });
const later = new Programme(next('2024-03-10T18:30:00Z'));
const enrolled = new Programme({ is_enrolled: true });
const subscriber = { isSubscribed: true };

// Without a subscription the enrol icon is a lock, so the rows about times set hideLockButton to
// leave it out of the expected text.
it.each<[string, ProgrammeCardLook, string]>([
  ['a live course', { course: live }, 'live, lock'],
  ['a live course, to a subscriber', { course: live, ...subscriber }, 'live, add'],
  ['a live course where nobody wants to know', { course: live, showLiveTag: false }, 'lock'],
  [
    'a class being taught',
    { course: live, isEducatorLiveClass: true, hideLockButton: true },
    'live, 1240 watching',
  ],
  [
    'a class that nobody watches',
    { course: new Programme({ is_live_now: true, is_special: true }), isEducatorLiveClass: true },
    'live, 0 watching',
  ],
  ['a class later today', { course: later, hideLockButton: true }, '6:30 pm'],
  ['a class that began', { course: new Programme(next('2024-03-10T11:00:00Z')), hideLockButton: true }, ''],
  ['a class tomorrow', { course: new Programme(next('2024-03-11T11:00:00Z')), hideLockButton: true }, ''],
  ['an enrolled course', { course: enrolled, ...subscriber }, 'check'],
  ['an enrolled course, once the plan is over', { course: enrolled }, 'lock'],
  ['a course in a feed', { course: live, isFeedCard: true, showPlayIcon: true }, 'play'],
  [
    'a live course in the newer look',
    { course: live, isNewCourseCardDesign: true, showPlayIcon: true },
    'Live now',
  ],
  [
    'a popular course in the newer look',
    { course: live, isNewCourseCardDesign: true, typeText: 'popular_courses' },
    '',
  ],
  ['a batch', { course: new BatchModel({ name: 'Evergreen' }), ...subscriber }, 'add'],
])('marks %s', (_name, card, expected) => {
  const { strip, isLive, watching, startTime, enrolIcon, hasPlayButton } = pictureMarks(card, true);
  // The expected strings list their marks in this order; false, undefined and empty marks are
  // dropped.
  const marks = [strip, isLive && 'live', watching, startTime, enrolIcon, hasPlayButton && 'play'];
  expect(marks.filter(Boolean).join(', ')).toBe(expected);
});

it('shows no enrol button without a handler', () => {
  // Needs the subscriber: without a plan the result is "lock", whatever the second argument says.
  expect(pictureMarks({ course: later, ...subscriber }, false).enrolIcon).toBeUndefined();
});
