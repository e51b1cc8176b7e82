/*
 * Checks the rules behind the profile screens by calling them directly, without rendering: kinds
 * of profile, tabs, goal blocks, filters, streaks, practice sets and the community to open. Most
 * tests are tables whose rows hold the input and the expected result, so a row often pins down
 * which of two rules wins. Tests that depend on today freeze the clock before they call the rule.
 */
import { setProgressText } from '@kovani/app/components/practice/practiceTexts';
import { StreakStatus } from '@kovani/app/models/rewards/StreakStatus';
import { numberSlots } from '@kovani/app/models/rewards/streakWeek';
import { profileKind, readUserProfile } from '@kovani/app/models/UserProfile';
import { expect, it, vi } from 'vitest';
import { insights, topicsText } from './educator/aboutTexts';
import { communityToOpen } from './educator/communities';
import { filterToOpen, readLinkFilters } from './educator/courseFilters';
import { dppButton } from './educator/dppSets';
import { initialTab, splitGoalBlocks, visibleTabs } from './educator/profileTabs';
import { minutesToday } from './learner/LearnerStreakBlock';
import { markDays, streakWeeks, weekLabel } from './learner/streakDays';

// The rows fix the precedence: `is_ex_educator` outranks `is_educator`, and `is_platform_educator`
// outranks `is_ex_educator` but on its own still leaves a learner.
it.each([
  [{}, 'learner'],
  [{ is_educator: true }, 'educator'],
  [{ is_educator: true, is_ex_educator: true }, 'exEducator'],
  [{ is_ex_educator: true, is_platform_educator: true }, 'platformEducator'],
  [{ is_platform_educator: true }, 'learner'],
])('the kind of %o is %s', (record, kind) => expect(profileKind(record)).toBe(kind));

// 1775 s are 29.58 minutes and show as 29, so a minute counts only when it is full. An unknown
// duration gives no text at all.
it.each([
  [1775, '29 / 30 minutes today'],
  [1800, '30 / 30 minutes today'],
  [undefined, undefined],
])('counts %s seconds of a goal of 1800 as %s', (duration, text) => {
  expect(minutesToday(new StreakStatus({ duration, threshold: 1800 }))).toBe(text);
});

/**
 * No expected row contains the `workshops` entry: `visibleTabs` has to drop such a type without
 * failing.
 */
const ORDER = [
  { type: 'batches_and_courses', header: 'Courses' },
  { type: 'free_classes', header: 'Free' },
  { type: 'topics', header: 'Topics', isDefault: true },
  { type: 'about', header: 'About' },
  { type: 'workshops', header: 'Of a newer version' },
];

// The default tab, Topics, opens first only in the first row; without courses, Free opens although
// Topics is still there. An ex-educator has no About tab, and a platform educator keeps "Demo
// classes" even when `hasFreeClasses` is false.
it.each([
  ['educator', {}, 'Courses Free Topics About', 'Topics'],
  ['educator', { hasCourses: false }, 'Free Topics About', 'Free'],
  ['exEducator', { hasTopics: false }, 'Courses Free', 'Courses'],
  ['platformEducator', { hasFreeClasses: false }, 'Batches Demo classes About', 'Batches'],
] as const)('tabs of an %s with %o', (kind, lacking, heads, first) => {
  const contents = { hasCourses: true, hasFreeClasses: true, hasTopics: true, ...lacking };
  const tabs = visibleTabs(kind, ORDER, contents);
  expect([tabs.map(({ header }) => header).join(' '), initialTab(tabs, contents)?.header]).toEqual([
    heads,
    first,
  ]);
});

it('puts subscribed goals first, and hides goalless blocks from subscribers only', () => {
  const blocks = [{ goalUid: 'A' }, { goalUid: 'B' }, {}];
  // For a subscriber to B, the block without a goal is in neither list; with no subscriptions all
  // three blocks stay in `others`, in their order.
  expect(splitGoalBlocks(blocks, ['B'])).toEqual({ subscribed: [blocks[1]], others: [blocks[0]] });
  expect(splitGoalBlocks(blocks, []).others).toEqual(blocks);
});

it('merges a link’s filters into those from the host', () => {
  // `filters` arrives as JSON text, the other two as plain parameters. `type` replaces the id
  // "free" with "special", `courses` turns into `show_only`, and the goal passes through
  // untouched.
  const filters = JSON.stringify({ filter_by: { id: 'free' }, goal: { id: 'G' } });
  expect(readLinkFilters({ filters, type: 'special', courses: 'upcoming' })).toEqual({
    filter_by: { id: 'special' },
    goal: { id: 'G' },
    show_only: { id: 'upcoming' },
  });
});

// The subject filter opens only if the topic has a single value and the subject is "ALL" in either
// case. A second value, or a chosen subject such as "PHY", opens the topic filter itself.
it.each([
  [1, 'ALL', 'subject'],
  [1, 'all', 'subject'],
  [2, 'ALL', 'topic'],
  [1, 'PHY', 'topic'],
])('a topic chip with %i values under the subject %s opens %s', (length, id, key) => {
  const filter = (key: string) => ({
    key,
    name: key,
    dataKey: '',
    values: Array.from({ length }, () => ({ id: 'x' })),
  });
  expect(filterToOpen(filter('topic'), [filter('subject')], { subject: { id } }).key).toBe(key);
});

/** One day for each letter from 29 March 2026, a Sunday; "x" is completed. */
const tasksOf = (days: string) =>
  [...days].map((mark, index) => ({
    date: new Date(2026, 2, 29 + index, 12).toISOString(),
    isCompleted: mark === 'x',
    percentage: 0,
  }));

it.each([
  ['xx.xx..', 'pp.oo..'],
  ['xxx.xx.', 'ppp.oo.'],
  ['.xxx...', '.ppp...'],
])('on Friday, %s has the previous and ongoing streaks %s', (days, marks) => {
  // Friday 3 April is index 5. In "xx.xx.." it isn't done yet, but the run up to Thursday still
  // counts as ongoing; in ".xxx..." Thursday was missed, so the run is a previous one.
  vi.useFakeTimers({ now: new Date(2026, 3, 3, 18) });
  expect(
    markDays(tasksOf(days))
      .map((day) => (day.isOngoing ? 'o' : day.isCompleted ? 'p' : '.'))
      .join(''),
  ).toBe(marks);
});

it('groups a history of any length by calendar week, and starts with the week of joining', () => {
  vi.useFakeTimers({ now: new Date(2026, 3, 13, 18) });
  // Sixteen days reach from 29 March to 13 April; without the first two they begin on Tuesday 31
  // March, yet the first label still starts from that week's Sunday.
  const tasks = tasksOf('x'.repeat(16)).slice(2);
  expect(streakWeeks(tasks).map(({ sunday }) => weekLabel(sunday))).toEqual([
    'Mar 29 - Apr 4',
    'Apr 5 - 11',
    'This week',
  ]);
  // Joining on Sunday 12 April leaves out both earlier weeks, although their days are completed.
  expect(streakWeeks(tasks, new Date(2026, 3, 12, 8))).toHaveLength(1);
});

it.each([
  [31, 2],
  [32, 3],
])('with three days done, on day %i of March slot %i is current', (today, slot) => {
  vi.useFakeTimers({ now: new Date(2026, 2, today, 18) });
  // Slots 0 to 2 hold 29 to 31 March and the last two are empty. On the 31st today is slot 2; day
  // 32 rolls over to 1 April, which falls to the first empty slot, 3.
  const slots = [
    ...tasksOf('xxx').map(({ date }, index) => ({ date, day: index + 8 })),
    undefined,
    undefined,
  ];
  expect(numberSlots(slots).flatMap(({ isCurrent }, index) => (isCurrent ? [index] : []))).toEqual([slot]);
});

// In the last row 0 of 0 is solved, which must not count as completed: the text is empty and the
// label stays "Resume". A true second argument to `dppButton` overrides the label in each row.
it.each([
  [true, 10, 10, '10 questions completed', 'View'],
  [true, 4, 10, '4 of 10 questions attempted', 'Resume'],
  [true, 0, 10, '10 questions', 'Resume'],
  [false, 0, 10, '10 questions', 'Start'],
  [true, 0, 0, '', 'Resume'],
])('a practice set (begun: %s) with %i of %i solved', (hasSession, solved, questions, text, label) => {
  const set = { hasSession, solved, questions, status: 0 };
  expect([setProgressText(set), dppButton(set, false).label, dppButton(set, true).label]).toEqual([
    text,
    label,
    'View plans',
  ]);
});

it('rounds an educator’s figures and shortens their topics', () => {
  const profile = readUserProfile({
    educator_type: 1,
    overall_rating: 3.96,
    statistics: { TOTAL_WATCH_TIME_MINUTES: 74_040 },
  });
  // 74,040 minutes make 1,234 hours, and 3.96 rounds to 4.
  expect(insights(profile).map(({ value }) => value)).toEqual(['1,234', '4/5']);
  expect(profile.name).toBe('Anonymous');
  // A text of 90 characters comes back unchanged, 95 grow to 107 and 150 shrink to 112, so what is
  // added to a longer text counts in its length.
  expect([90, 95, 150].map((length) => topicsText(['a'.repeat(length)], false).length)).toEqual([
    90, 107, 112,
  ]);
});

it.each([
  [[], 'level', undefined],
  [[], '', 'first'],
  [['other'], 'level', 'other'],
  [['level', 'current'], 'level', 'current'],
  [['other', 'level'], 'level', 'level'],
  [['other', 'another'], 'level', 'first'],
])(
  'opens, for the shared goals %j and the level goal "%s", the community %s',
  (shared, levelGoal, opened) => {
    // "first" heads the list without being shared. The current goal wins, then a shared level
    // goal, then a sole shared community, and otherwise the first. With nothing shared, a level
    // goal opens none.
    const communities = ['first', ...shared];
    expect(communityToOpen({ communities, shared, currentGoal: 'current', levelGoal })).toBe(opened);
  },
);
