import { expect, it } from 'vitest';
import { StreakStatus } from '../rewards/StreakStatus';
import { type PracticeRequest, practiceLaunch } from './practiceLaunch';
import { isSelectionCorrect, PracticeQuestion } from './session';
import {
  generatePracticeStreak,
  getFullWeekStreaksArray,
  getTodayStreakDetails,
  readPracticeDay,
} from './streaks';

it.each([
  ['9.75', true],
  ['9.9', true],
  ['10', false],
  ['', false],
])('checks "%s" against a range', (typed, verdict) => {
  const limits = { lower_limit: { 1: '9.7' }, upper_limit: { 1: '9.9' } };
  const question = new PracticeQuestion({ type: 3, correct_answer: 9.8, ...limits });
  expect(isSelectionCorrect(question, typed ? [typed] : [])).toBe(verdict);
});

it.each([
  [1, 'A', ['A'], true],
  [1, 'A', ['B'], false],
  [2, ['A', 'C'], ['C', 'A'], true],
  [2, ['A', 'C'], ['A'], false],
  [2, 'A', ['A', 'B'], false],
  [3, 5, ['5.0'], true],
  [3, '0', [' 0 '], true],
  [3, 0, ['-'], false],
  [3, 5, [], false],
])(
  'marks a question of type %i with the answer %j, given %j, as %s',
  (type, correct_answer, selection, verdict) => {
    expect(isSelectionCorrect(new PracticeQuestion({ type, correct_answer }), selection)).toBe(verdict);
  },
);

const topics: PracticeRequest = { kind: 'topics', attempt: { UIDs: 'A,B' } };
const resume: PracticeRequest = {
  kind: 'resume',
  sessionUid: 'NA',
  topic: { uid: 'T', name: 'Optics' },
  topologyLevel: 'Topic',
};
const set = (status: number): PracticeRequest => ({ kind: 'set', quizUid: 'Q', status, sessionUid: 'S' });

it.each<[boolean, boolean, PracticeRequest, object]>([
  [true, true, topics, { opens: 'session' }],
  [true, false, topics, { opens: 'freeQuestions' }],
  [false, false, topics, { opens: 'hostAttempt', attempt: { UIDs: 'A,B' } }],
  [true, false, { kind: 'topics', attempt: {} }, { opens: 'goalHome' }],
  [true, true, resume, { opens: 'session' }],
  [
    false,
    true,
    resume,
    {
      opens: 'hostAttempt',
      attempt: { isResumeFlow: true, topologyUid: 'T', topologyName: 'Optics', topologyLevel: 'Topic' },
    },
  ],
  [true, false, set(0), { opens: 'session' }],
  [true, true, set(1), { opens: 'report' }],
  [
    false,
    true,
    set(0),
    { opens: 'hostAttempt', attempt: { isDPPFlow: true, quizUID: 'Q', sessionUID: 'S' } },
  ],
  [false, true, set(2), { opens: 'hostResult', quizUID: 'Q', sessionUID: 'S' }],
  [true, false, { kind: 'quick' }, { opens: 'freeQuestions' }],
  [false, false, { kind: 'quick' }, { opens: 'hostAttempt', attempt: { noOfQuestions: 3, isD7Flow: true } }],
])('launches for special: %s, subscribed: %s, %j', (isGtpGoal, isSubscribed, request, launch) => {
  expect(practiceLaunch({ isGtpGoal }, isSubscribed, request)).toEqual(launch);
});

/** Days back from Monday, 9 March 2026, each with the length of the streak that ends on it. */
const history = (...lengths: number[]) =>
  lengths.map((days, ago) =>
    readPracticeDay({ start_date: `2026-03-0${9 - ago}`, days, is_completed: days > 0, attempted: 4 + ago }),
  );

it.each([
  [[], []],
  [[1], [[1, 1]]],
  [
    [0, 2, 1, 0, 3, 2, 1],
    [
      [3, 2],
      [3, 3],
    ],
  ],
  [
    [1, 0, 2, 1],
    [
      [1, 1],
      [2, 2],
    ],
  ],
  [[0, 5, 4], [[3, 5]]],
])('groups %j into streaks of [days shown, length] %j', (lengths, runs) => {
  expect(
    generatePracticeStreak(history(...lengths)).map((run) => [run.daily_tasks.length, run.days]),
  ).toEqual(runs);
});

it.each([
  ['over the end of a week', history(0, 9, 8), new Date(2026, 2, 9, 23, 59), 4, 9, 0],
  ['just after midnight', history(3, 2, 1), new Date(2026, 2, 10, 0, 1), 0, 3, 1],
  ['after a missed day', history(0, 2, 1), new Date(2026, 2, 10, 0, 1), 0, 0, 1],
])('counts the streak %s', (_, records, now, questionsAttemptedToday, streak, todayIndex) => {
  expect(getTodayStreakDetails(records, now)).toEqual({ questionsAttemptedToday, streak });
  const week = getFullWeekStreaksArray(records, now);
  expect(week.findIndex(({ isToday }) => isToday)).toBe(todayIndex);
  expect(week.flatMap(({ record }) => record?.start_date ?? [])).toEqual(['2026-03-09']);
});

it.each([
  [3, true, 'Mon'],
  [3, false, 'Sun'],
  [17, true, 'Mon'],
])(
  'starts the week of a %i-day credit streak (today done: %s) on %s, seen on a Wednesday',
  (days, is_completed, first) => {
    const { streakDayArray } = new StreakStatus({ days, is_completed, weekday: 'Wed' });
    expect([streakDayArray[0], streakDayArray.length]).toEqual([first, 7]);
  },
);
