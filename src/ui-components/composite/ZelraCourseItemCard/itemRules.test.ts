/*
 * Tests the item rules on raw lesson records passed through readCourseItem, so reading the fields
 * is covered along with the rules. The builders lesson and quiz make the records, and shared
 * property sets such as recorded and closed are spread into them with single fields overridden.
 * Times are computed from a fake clock that stands at noon on 14 March, local time. Three tables
 * cover the status line, the icon and the press outcome, and two tests at the end cover watch
 * progress and the test layout.
 */
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { beforeEach, expect, it, vi } from 'vitest';
import { readCourseItem } from './courseItem';
import { type ItemViewer, pressOutcome, stateIcon, statusText, testText, watchedPercent } from './itemRules';

// The cases below are relative to this date.
const setClock = () => void vi.useFakeTimers({ now: new Date(2026, 2, 14, 12), toFake: ['Date'] });
// Needed at load time as well, because the tables below call at() while the module is evaluated,
// before beforeEach has run.
setClock();
// Restores the same instant for each test, so the rules read the clock that the records were built
// with.
beforeEach(setClock);

/**
 * In seconds, like the argument of at() and the duration fields.
 */
const HOUR = 3600;
/** ISO timestamp `seconds` from now. */
const at = (seconds: number) => new Date(Date.now() + seconds * 1000).toISOString();

/**
 * The type 'post' is what readCourseItem treats as a class; it treats other types as quizzes.
 */
const lesson = (properties: object): CourseLesson => ({ type: 'post', properties: { ...properties } });
const quiz = (properties: object): CourseLesson => ({ type: 'quiz', properties: { ...properties } });

/**
 * A negative argument means a class that has already started, whose remaining count stays at 0:
 * -60 gives a start at 11:59 am and 0 seconds left.
 */
const startsIn = (seconds: number, state = 0) =>
  lesson({ live_at: at(seconds), state, seconds_before_live: Math.max(0, seconds) });
/**
 * 25 hours before noon is 11:00 am on 13 March, the source of both texts in the tables.
 */
const over = { live_at: at(-25 * HOUR), state: 20, seconds_before_live: 0 };
const recorded = { ...over, video_url: 'video', video_duration: 5400 };
/**
 * A quiz is over once quiz_over_in, in milliseconds, is at most the age of the record, so -9 is
 * over at any age from 0. Overriding it with 60 makes the quiz live.
 */
const closed = {
  start_time: at(-25 * HOUR),
  seconds_before_live: 0,
  time_remaining: 0,
  quiz_over_in: -9,
  duration: HOUR,
};
const done = { ...closed, latest_session: { uid: 'S', score: 7 }, total_score: 10 };

const enrolled = { isEnrolled: true, isSubscribed: true };
const inSeries = { ...enrolled, isTestSeries: true };

// Columns are the expected text, the record and the viewer, which defaults to an empty one.
// Several cases pin the order of the rules: a total score of 0 gives the day instead of marks, and
// a class in state 10 is still live after 3.5 hours, while one in state 0 is cancelled after three
// hours and a second.
it.each<[string, CourseLesson, ItemViewer?]>([
  ['1 hr 30 mins', lesson(recorded), { ...enrolled, rcMode: true }],
  ['1 hr 30 mins', lesson({ ...recorded, class_type: 2 }), { ...enrolled, isRecordedContent: true }],
  [
    '13 Mar  •  1 hr 30 mins',
    lesson({ ...recorded, class_type: 1 }),
    { ...enrolled, isRecordedContent: true },
  ],
  ['12:10 pm', startsIn(600), enrolled],
  ['Started at 11:59 am', startsIn(-60), enrolled],
  ['Started at 8:30 am', startsIn(-3.5 * HOUR, 10), enrolled],
  ['Recording will be available shortly', lesson(over), enrolled],
  ['13 Mar, 11:00 am', lesson(over), { isEnrolled: true }],
  ['Class was cancelled by the educator', startsIn(-3 * HOUR - 1), enrolled],
  ['7/10 marks', quiz(done), inSeries],
  ['7/10 correct', quiz(done), enrolled],
  ['13 Mar  •  1 hr', quiz({ ...done, total_score: 0 }), enrolled],
  ['Missed  •  1 hr', quiz(closed), enrolled],
  ['Started at 11:00 am', quiz({ ...closed, quiz_over_in: 60 }), enrolled],
  ['11:00 am', quiz({ ...closed, quiz_over_in: undefined }), enrolled],
  ['13 Mar  •  1 hr 30 mins', lesson(recorded), enrolled],
  ['11:00 am', lesson({ ...recorded, state: 10 }), enrolled],
  ['13 Mar  •  1 hr 30 mins', lesson(recorded)],
  ['11:00 am', quiz(closed)],
  ['', lesson({})],
  ['1 hr 30 mins', lesson({ ...recorded, live_at: null })],
  ['Missed', quiz({ ...closed, start_time: null, duration: null }), enrolled],
])('says %j', (text, item, viewer = {}) => {
  expect(statusText(readCourseItem(item), viewer)).toBe(text);
});

// An undefined icon means that the date stays. The same class ten minutes ahead has no icon
// normally but a play icon in rcMode.
it.each<[string | undefined, CourseLesson, ItemViewer?]>([
  ['check-big', lesson({ ...recorded, has_watched: true }), enrolled],
  ['play-circle-big', lesson(recorded), enrolled],
  ['play-circle-big', lesson({ ...recorded, has_watched: true })],
  [undefined, lesson(over), enrolled],
  [undefined, startsIn(-60), enrolled],
  [undefined, startsIn(600), enrolled],
  ['play-circle-big', startsIn(600), { rcMode: true }],
  ['check-big', quiz(done), enrolled],
  [undefined, quiz(done)],
  [undefined, quiz(closed), enrolled],
])('shows %s in place of the date', (icon, item, viewer = {}) => {
  expect(stateIcon(readCourseItem(item), viewer)).toBe(icon);
});

// The last column is isTeskUser. The pair 600 and 601 pins the boundary: a class opens from
// exactly ten minutes before its start, and one second earlier gives a message. A quiz an hour
// ahead opens, since the message is for classes.
it.each<[ReturnType<typeof pressOutcome>, CourseLesson, ItemViewer?, boolean?]>([
  ['nothing', startsIn(-60, 10), enrolled, true],
  ['open', startsIn(-60, 10), inSeries, true],
  ['open', lesson(recorded), enrolled, true],
  ['centreSheet', { ...startsIn(-60, 10), value: { is_offline: true } }, enrolled],
  ['open', { ...startsIn(-60, 10), value: { is_offline: true, is_live_streaming_enabled: true } }, enrolled],
  ['open', startsIn(600), enrolled],
  [{ message: 'This class will be live on 14 Mar, 12:10 pm' }, startsIn(601), enrolled],
  [{ message: 'This class was cancelled by the educator' }, startsIn(-3 * HOUR - 1), enrolled],
  ['open', quiz({ start_time: at(HOUR), seconds_before_live: HOUR, time_remaining: HOUR }), enrolled],
])('handles a press with %j', (outcome, item, viewer = {}, isTeskUser = false) => {
  // Message outcomes are new objects, which toBe would reject, so they are compared by content.
  expect(pressOutcome(readCourseItem(item), viewer, isTeskUser)).toEqual(outcome);
});

// Of 5400 seconds, 2700 are 50 percent. A watch time of 9000 exceeds the video's length and gives
// 0, as does a class already watched.
it('shows watch progress until it counts as watched', () => {
  const percent = (changes: object) => watchedPercent(readCourseItem(lesson({ ...recorded, ...changes })));
  expect(
    [{ watch_time: 2700 }, { watch_time: 9000 }, { watch_time: 2700, has_watched: true }].map(percent),
  ).toEqual([50, 0, 0]);
});

it('shows the details of a test before and after the attempt', () => {
  const item = readCourseItem(quiz({ ...done, num_questions: 1 }));
  expect([testText(item, false), testText(item, true)]).toEqual(['60 mins  •  1 Q', 'Completed  •  13 Mar']);
});
