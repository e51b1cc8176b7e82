/*
 * Checks how `ProgrammeItem` reads entries of different shapes, detects cancelled classes,
 * produces class properties and changes state with time. All tests run on a fake clock set to one
 * instant, so times relative to `NOW` are exact. The tables list only the fields that matter,
 * since `toMatchObject` ignores the others.
 */
import { settings } from '@kovani/platform/settings';
import { beforeEach, expect, it, vi } from 'vitest';
import ProgrammeItem from './ProgrammeItem';

const NOW = Date.parse('2024-03-10T12:00:00Z');
/**
 * Counts backwards, so a negative argument lies in the future: `before(-60)` is 12:01:00.
 */
const before = (seconds: number) => new Date(NOW - seconds * 1000).toISOString();

// Setting the clock anew for each test keeps one test's time advance from leaking into the next.
beforeEach(() => void vi.useFakeTimers({ now: NOW }));

/**
 * Starts in 60 seconds and lasts 600, hence the end at `before(-660)`. Having watched 300 of 600
 * seconds gives the expected progress of 50.
 */
const lesson = {
  uid: 'L',
  name: 'Sets',
  title: 'No',
  live_at: before(-60),
  video_duration: 600,
  watch_time: 300,
};

// Each row has a label, the raw entry and the expected fields. The quiz began 60 seconds ago and
// lasts 3600, so it ends 3540 seconds from now.
it.each<[string, object, object]>([
  [
    'a class under `data`',
    { type: 'LiveClass', date: '2024-03-10', data: lesson, value: { uid: 'no' } },
    { uid: 'L', type: 'Lesson', title: 'Sets', isUpcoming: true, progress: 50, endsAt: before(-660) },
  ],
  ['a class as its own record', lesson, { uid: 'L', author: { username: null }, programme: null }],
  ['a class of unknown length', { live_at: before(9), watch_time: 9 }, { endsAt: null, progress: 0 }],
  ['a class watched to its end', { ...lesson, watch_time: 600 }, { progress: 0 }],
  [
    'a quiz that calls itself a test',
    {
      type: 'Test',
      quiz_secondary_type: 1,
      value: { title: 'Quiz 1', start_time: before(60), has_attempted: true },
    },
    { type: 'Quiz', title: 'Quiz 1', classDuration: 3600, endsAt: before(-3540), hasWatched: true },
  ],
  [
    'a test without pictures',
    { quiz_secondary_type: 2, data: {} },
    { type: 'Test', thumbnail: `${settings.imageServer}/testseries-placeholder.png` },
  ],
  [
    'what only the programme knows',
    {
      data: {
        post_thumbnail_v1: 'post.png',
        programme: {
          cover_photo: 'old.png',
          is_special: true,
          goal: { uid: 'G' },
          author: { last_name: 'Rao' },
        },
      },
    },
    { isSpecial: true, goalUid: 'G', thumbnail: 'post.png', author: { name: 'Anonymous', lastName: 'Rao' } },
  ],
  ['the entry’s save flag first', { is_saved: false, data: { is_saved: true } }, { isSaved: false }],
  [
    'the item’s save flag',
    { data: { is_saved: true, content_type_item_rank: 0, rank: 4 } },
    { isSaved: true, rank: 4 },
  ],
])('reads %s', (_, entry, expected) => {
  expect(new ProgrammeItem(entry)).toMatchObject(expected);
});

// The limit of three hours is exclusive: 10,800 seconds after the start is not enough, 10,801 is.
// The other rows break one condition each.
it.each([
  [true, { live_at: before(10_801), state: 0 }],
  [false, { live_at: before(10_800), state: 0 }],
  [false, { live_at: before(10_801), state: 10 }],
  // Requested an hour after the start.
  [false, { live_at: before(10_801), state: 0, dataKey: `classes__${NOW - 2 * 3_600_000}__0` }],
  [false, { state: 0 }],
  [false, { type: 'Quiz', start_time: before(10_801), state: 0 }],
])('returns %s for whether a class was cancelled: %j', (expected, entry) => {
  expect(new ProgrammeItem(entry).checkIfClassDidNotHappen()).toBe(expected);
});

it('opens as the class from which it was created', () => {
  // `finished_at` isn't in the input; it follows from the start and the duration.
  expect(new ProgrammeItem({ ...lesson, state: 20 }).getLiveClassProps()).toMatchObject({
    uid: 'L',
    live_at: lesson.live_at,
    finished_at: before(-660),
    state: 20,
    video_url: null,
    slides_pdf: {},
  });
});

it('begins and ends with the clock, whatever its record said', () => {
  const dataKey = `classes__${NOW}__0`;
  const toCome = new ProgrammeItem({ ...lesson, video_duration: null, dataKey });
  const running = new ProgrammeItem({ live_at: before(60), is_live: true, dataKey });
  // Destructuring inside the callback reads the getters again on every call, so the results follow
  // the clock.
  const states = () =>
    [toCome, running].map(({ isLive, isUpcoming }) => (isLive ? 'live' : isUpcoming ? 'upcoming' : ''));
  expect(states()).toEqual(['upcoming', 'live']);
  // One second more than the 60 that `toCome` still had to wait.
  vi.advanceTimersByTime(61_000);
  expect(states()).toEqual(['live', 'live']);
  expect(toCome.secondsBeforeLive).toBe(0);
  // Neither item has a known length, yet both are over after four more hours, even the one
  // recorded as live.
  vi.advanceTimersByTime(4 * 3_600_000);
  expect(states()).toEqual(['', '']);
});
