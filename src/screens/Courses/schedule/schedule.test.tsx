/*
 * Tests the schedule through `CourseSchedule`, and the week texts by calling their functions
 * directly. The rendering tests read the visible row labels in document order, so they check which
 * rows appear and in what sequence. The helpers build minimal lessons and quizzes that carry just
 * the properties a case depends on.
 */
import type { CourseLesson } from '@kovani/app/store/slices/zelra/lessons';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { sample } from '@kovani/sample/kit/sampleModels';
import { fixtures } from '@kovani/sample/service/fixtures';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { CourseSchedule } from '../CourseSchedule';
import { getProgress, getWeekTitleText, lessonsCountText } from './weekTexts';

const { all = [], weekWise } = sample.schedule(fixtures.courseWith300Items.uid);
const enrolled = { isEnrolled: true, isSubscribed: true, zelraUser: true };

/** The labels of the rendered rows, such as "Lesson 121". */
const rows = () =>
  screen.getAllByText(/^(Lesson|Quiz) \d+ /).map((row) => /^\w+ \d+/.exec(row.innerHTML)?.[0]);

// A row reads its item's `dataKey` when it renders, so counting those reads counts the renders.
it('renders only a few of 300 items, and re-renders only the row whose download progresses', () => {
  const drawn: unknown[] = [];
  /** Records each read of the item's key, which only rendering the row does. */
  const noted = (item: CourseLesson): CourseLesson =>
    Object.defineProperty({ ...item }, 'dataKey', { get: () => void drawn.push(item.rank) });
  const lessons = all.map(noted);
  const { rerender } = render(<CourseSchedule {...enrolled} lessons={{ all: lessons }} />);
  // As many reads as visible rows means that each row was rendered once.
  expect(drawn).toHaveLength(rows().length);
  expect(drawn.length).toBeLessThan(30);

  // Empties the array in place, because the getters made above go on pushing to this same one.
  drawn.length = 0;
  // The second item alone becomes a new object, wrapped again so that its render is recorded. The
  // others keep their identity, without which their rows would count as changed too.
  const changed = all.map((item, index) =>
    index === 1 ? noted({ ...item, download_state: DOWNLOAD_STATES.DOWNLOADING }) : (lessons[index] ?? item),
  );
  rerender(<CourseSchedule {...enrolled} lessons={{ all: changed }} />);
  // Index 1 holds the item of rank 2, so a single 2 means one render of that row and none of the
  // others.
  expect(drawn).toEqual([2]);
});

// Cutting the list to begin at week 20 puts a collapsed week above the expanded one. Opening it
// moves the first visible item from Lesson 101 back to Lesson 96, and a second press hides those
// items again.
it('expands the current week, and others on a press', () => {
  render(<CourseSchedule {...enrolled} lessons={{ all, weekWise: weekWise?.slice(19) }} />);
  expect(rows()[0]).toBe('Lesson 101');
  fireEvent.click(screen.getByText(/^Week 20:/));
  expect(rows()[0]).toBe('Lesson 96');
  fireEvent.click(screen.getByText(/^Week 20:/));
  expect(rows()[0]).toBe('Lesson 101');
});

const lesson = (properties: object = {}): CourseLesson => ({ type: 'post', properties: { ...properties } });
const quiz = (properties: object = {}): CourseLesson => ({ type: 'quiz', properties: { ...properties } });
const over = lesson({ state: 20 });
const watched = lesson({ state: 20, has_watched: true });
/**
 * An empty session object is enough, since `isDone` tests whether there is one and not what it
 * contains.
 */
const done = quiz({ seconds_before_live: 0, latest_session: {} });

// Each case gives the count text, the percentage, the items and whether the course is a test
// series. One watched class among four gives 25, and one attempted test of two gives 50. A class
// that is still live leaves the percentage undefined, whereas an ended but unwatched one gives 0.
it.each<[string, number | undefined, readonly CourseLesson[], boolean?]>([
  ['3 lessons, 1 quiz', undefined, [lesson(), lesson(), lesson({ state: 10 }), quiz()]],
  ['2 quizzes', 100, [done, done]],
  ['2 tests', 50, [done, quiz({ seconds_before_live: 0 })], true],
  ['1 lesson', 0, [over]],
  ['4 lessons', 25, [watched, over, over, over]],
  ['1 lesson', undefined, [lesson({ state: 20, is_live: true })]],
  ['', undefined, []],
])('summarises a week as %j, %s %% completed', (text, progress, lessons, isTestSeries) => {
  const week = { week: 3, lessons };
  expect([lessonsCountText(week, isTestSeries), getProgress(week)]).toEqual([text, progress]);
});

it('names a week by its number and the day of its first item', () => {
  const first = quiz({ start_time: '2026-03-14T10:00:00' });
  expect(getWeekTitleText({ week: 3, lessons: [first] })).toBe('Week 3:  Sat, 14 Mar');
  // A lesson without a start time has no day to show, so the colon goes as well.
  expect(getWeekTitleText({ week: 3, lessons: [lesson()] })).toBe('Week 3');
});

// Both items have number 1 within their own type. The subscription expires on 14 March, between
// the lesson on the 10th and the quiz on the 20th, so the card belongs between them.
it('shows the extend card only above the late item when a lesson and a quiz share a number', () => {
  const items = [
    { ...lesson({ uid: 'L1', live_at: '2026-03-10T10:00:00' }), rank: 1, content_type_item_rank: 1 },
    { ...quiz({ uid: 'Q1', start_time: '2026-03-20T10:00:00' }), rank: 2, content_type_item_rank: 1 },
  ];
  render(
    <CourseSchedule {...enrolled} lessons={{ all: items }} currentGoalExpiryDate="2026-03-14T10:00:00" />,
  );
  // The global match returns the texts in document order, which checks the card's position and
  // that it appears once.
  expect(document.body.textContent?.match(/Lesson 1|Quiz 1|Extend Subscription/g)).toEqual([
    'Lesson 1',
    'Extend Subscription',
    'Quiz 1',
  ]);
});
