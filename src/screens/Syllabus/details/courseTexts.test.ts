/*
 * Checks the texts on course and note cards against a fixed clock. Raw courses first go through
 * the store's own reader, so the cases cover the reading of the service's fields as well as the
 * wording built from them.
 */
import { readSyllabusCourse } from '@kovani/app/store/slices/syllabus';
import { beforeEach, expect, it, vi } from 'vitest';
import { type CourseListType, courseProgress, courseStatus, nextLessonLine, startLine } from './courseTexts';
import { notesCount } from './noteTexts';

/**
 * Takes months from 1 and builds a local time, so at(3, 5) is 5 March at 18:30 wherever the tests
 * run.
 */
const at = (month: number, day: number, hour = 18, minute = 30) =>
  new Date(2026, month - 1, day, hour, minute).toISOString();

// Date counts months from 0, so this is noon on 5 March. That puts at(3, 5) later today and at(3,
// 5, 9) earlier today.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 5, 12) }));

/**
 * The case is spread last and can override the defaults; an explicit undefined removes the number
 * of lessons.
 */
function course(programme: object) {
  const item = readSyllabusCourse({ uid: 'C', programme: { name: 'Optics', item_count: 12, ...programme } });
  if (!item) throw new Error('The course was left out');
  return item.programme;
}

const MORE: CourseListType = 'MORE_COURSES_POST_SUBSCRIPTION';
const PRE: CourseListType = 'MORE_COURSES_PRE_SUBSCRIPTION';

// State 10 appears with both a future and a past start, because the start decides between UPCOMING
// and ONGOING. State 5 has no label, and the completed list disregards the state.
it.each([
  [MORE, { state: 7, starts_at: at(3, 5) }, 'UPCOMING', '12 lessons  •  Starting today, 6:30 PM', undefined],
  [MORE, { state: 7, starts_at: at(3, 6) }, 'UPCOMING', '12 lessons  •  Starts tomorrow, 6:30 PM', undefined],
  [
    PRE,
    { state: 10, starts_at: at(4, 7) },
    'UPCOMING',
    '12 lessons  •  Starts on Apr 07, 6:30 PM',
    'upcoming',
  ],
  [PRE, { state: 10, starts_at: at(3, 1) }, 'ONGOING', '12 lessons  •  Started on Mar 01', undefined],
  [MORE, { state: 10, starts_at: at(3, 5, 9) }, 'ONGOING', '12 lessons  •  Started today', undefined],
  [MORE, { state: 20, ends_at: at(3, 5, 9) }, 'COMPLETED', '12 lessons  •  Ended today', undefined],
  [
    MORE,
    { state: 20, ends_at: at(3, 4, 9), item_count: 1500 },
    'COMPLETED',
    '1.5k lessons  •  1 day ago',
    undefined,
  ],
  [MORE, { state: 5 }, '', '', undefined],
  ['COMPLETED_COURSES', { state: 10, starts_at: at(3, 1) }, 'COMPLETED', 'Lessons 12/12', 'completed'],
  ['COMPLETED_COURSES', { item_count: 1 }, 'COMPLETED', 'Lesson 1/1', 'completed'],
] as const)('shows in %s the progress of %j', (listType, programme, label, dateLine, look) => {
  // toEqual treats an undefined look like a missing one, so both forms of the result match.
  expect(courseStatus(course(programme), listType)).toEqual({ label, dateLine, look });
});

it('shows when a course starts and which class is next', () => {
  expect([at(3, 4), at(3, 5), at(3, 6), at(3, 7)].map(startLine)).toEqual([
    'Started on 4 Mar',
    'Starting today, 6:30 pm',
    'Starting tomorrow, 6:30 pm',
    'Starts on 7 Mar',
  ]);
  // A lesson has its start in live_at and a quiz in start_time; both must lead to the same date.
  const next_session = { type: 'post', properties: { live_at: at(3, 9) } };
  const nextTest = { type: 'quiz', properties: { start_time: at(3, 9) } };
  expect(nextLessonLine(course({ next_session }))).toBe('Next lesson on 9 Mar, 6:30 pm');
  expect(nextLessonLine(course({ next_session: nextTest }))).toBe('Next quiz on 9 Mar, 6:30 pm');
  // In a test series, here programme_type 2, the quiz is called a test.
  expect(nextLessonLine(course({ next_session: nextTest, programme_type: 2 }))).toMatch(
    /^Next test on 9 Mar/,
  );
  expect(nextLessonLine(course({ next_session, is_live_now: true }))).toBe('Live now');
  expect(nextLessonLine(course({ next_session: null }))).toBe('Next lesson on -, -');
  // The end date takes precedence over a next session that is still to come.
  expect(nextLessonLine(course({ next_session, ends_at: at(3, 2) }))).toBe('3 days ago');
  // Fifteen minutes after the start, the session counts as live even without the is_live_now flag.
  vi.setSystemTime(new Date(2026, 2, 9, 18, 45));
  expect(nextLessonLine(course({ next_session }))).toBe('Live now');
});

// 3 of 12 is 25 percent. Zero completed and zero lessons both give the minimum, which also avoids
// dividing by zero.
it.each([
  [{ lessons_completed: 3 }, { text: '3/12 lessons completed', percent: 25 }],
  [{ lessons_completed: 0 }, { text: '0/12 lessons completed', percent: 1.5 }],
  [
    { lessons_completed: 0, item_count: 0 },
    { text: '0/0 lessons completed', percent: 1.5 },
  ],
  [{ lessons_completed: 3, item_count: undefined }, undefined],
  [{ lessons_completed: undefined }, undefined],
])('shows some progress of %j, unless a number is missing', (counts, progress) => {
  expect(courseProgress(course(counts))).toEqual(progress);
});

// A URL without an extension counts as a PDF, and a query after the extension is ignored. The
// mixed pair reads "2 PDFs" because the first note sets the type.
it('labels the number of notes by the type of the first', () => {
  const pdf = { name: 'Formulas', url: 'https://kovani.example/notes' };
  const docx = { name: 'Examples', url: 'https://kovani.example/notes.docx?version=2' };
  expect(notesCount([docx])).toBe('1 DOCX');
  expect(notesCount([pdf, docx])).toBe('2 PDFs');
});

it('omits courses without a name or a destination', () => {
  const rows = [{ uid: 'A' }, { programme: { name: 'Optics' } }, { uid: 'C', programme: { name: 'Waves' } }];
  expect(rows.map((row) => readSyllabusCourse(row)?.uid)).toEqual([undefined, undefined, 'C']);
});
