/*
 * Checks the author line, the one-line summary and the detail rows of a course against exact
 * strings. The time zone and clock are fixed before each test because the expected texts contain
 * formatted times and "Starts on". Course records are built from shared fixtures and go through
 * `Programme`, so its reading of raw fields is exercised too.
 */
import Programme from '@kovani/app/models/course/Programme';
import { beforeEach, expect, it, vi } from 'vitest';
import { authorsText } from './authorsText';
import { courseDetails, summaryText } from './courseSummary';

beforeEach(() => {
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: new Date('2024-03-10T12:00:00Z') });
});

// In the last row the second name would make 18 + 19 = 37 characters, over the limit of 32, so it
// is skipped; the third makes 18 + 6 = 24 and is named, which leaves 1 more.
it.each([
  [['Asha'], 'Asha'],
  [['Asha', 'Ravi'], 'Asha and Ravi'],
  [['Asha', 'Ravi', 'Meera'], 'Asha, Ravi, Meera'],
  [['Asha', 'Ravi', 'Meera', 'Om', 'Isha'], 'Asha, Ravi, Meera and 2 more'],
  [['Arjun Bhattacharya', 'Meera Krishnamurthy', 'Om Rao'], 'Arjun Bhattacharya, Om Rao and 1 more'],
])('describes %j', (names, text) => {
  expect(authorsText(names)).toBe(text);
});

const times = { starts_at: '2024-04-02T15:00:00Z', ends_at: '2024-05-28T15:00:00Z' };
/**
 * Spread after `times`, this keeps the dates in the record, so the tests show that they are
 * withheld and not merely absent.
 */
const recorded = { programme_type: 11, class_count: [{ class_type: 2, total: 1 }], items_count: 1 };

it.each([
  ['a course', { ...times, items_count: 12 }, '12 lessons  •  Starts on 2 Apr'],
  ['a course of unknown length', times, 'Starts on 2 Apr'],
  ['a course without times', { items_count: 12 }, '12 lessons'],
  ['recorded lessons', { ...times, ...recorded }, '1 lesson'],
  [
    'recorded lessons with live classes',
    { ...times, ...recorded, is_live_class_present: true },
    '1 lesson  •  Starts on 2 Apr',
  ],
  ['nothing known', {}, ''],
])('sums up %s', (_name, record, text) => {
  expect(summaryText(new Programme(record))).toBe(text);
});

it('lists dates, lessons and practice before joining', () => {
  const course = new Programme({ ...times, items_count: 12, practice_dpp_count: 1 });
  expect(courseDetails(course, 8).map(({ title, text }) => [title, text])).toEqual([
    ['Starts on 2 Apr, 3:00 pm', '2 Apr - 28 May  •  8 weeks'],
    ['12 lessons', undefined],
    ['1 practice', 'Curated by educator'],
  ]);
  const details = courseDetails(new Programme({ ...times, ...recorded }));
  expect(details.map(({ title, text }) => [title, text])).toEqual([['1', 'Lesson']]);
});
