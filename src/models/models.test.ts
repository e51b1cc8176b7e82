/*
 * Checks how the models read server records: well-formed ones, ones with missing fields and ones
 * with values of the wrong kind. The clock and the time zone are fixed before each test, because
 * many expected texts, such as "Starts today", depend on them. Most tests build a model from a
 * small literal record and compare derived values, often through a table of cases.
 */
import { settings } from '@kovani/platform/settings';
import { beforeEach, expect, it, vi } from 'vitest';
import BatchModel from './course/BatchModel';
import ClassItem from './course/ClassItem';
import Course from './course/Course';
import CourseList from './course/CourseList';
import Lesson from './course/Lesson';
import Programme from './course/Programme';
import ProgrammeItem from './course/ProgrammeItem';
import FeedStory from './feed/FeedStory';
import { readHomeBlock } from './feed/homeBlocks';
import { readPracticeSuggestions } from './practice/suggestions';
import { Quiz } from './quiz/Quiz';
import { QuizQuestion, SINGLE_CHOICE } from './quiz/QuizQuestion';
import Milestone from './rewards/Milestone';
import NamedRef from './topology/NamedRef';
import Topic from './topology/Topic';
import TopologyNode from './topology/TopologyNode';
import TopologyNodeDetails from './topology/TopologyNodeDetails';
import TopologyPath from './topology/TopologyPath';
import User from './User';
import { withChanges } from './withChanges';

/**
 * Expected dates in the tables are worked out from this moment, so changing it means changing them
 * too.
 */
const NOW = new Date('2024-03-10T12:00:00Z');
/**
 * Takes fractions and negative hours: 48 gives noon on 12 March, -48 noon on 8 March and 0.1 six
 * minutes past noon today.
 */
const hoursFromNow = (hours: number) => new Date(NOW.getTime() + hours * 3_600_000).toISOString();

beforeEach(() => {
  // Formatted times such as "12:00 pm" would shift with the time zone of the machine.
  vi.stubEnv('TZ', 'UTC');
  vi.useFakeTimers({ now: NOW });
});

it('reads what is usable of an odd test', () => {
  // "running" comes first but is also the active session, so the latest session is expected to be
  // the one after it.
  const previous_sessions = [{ uid: 'running' }, { uid: 'newest' }, { uid: 'first' }];
  const quiz = new Quiz({ previous_sessions, latest_session: null, user_active_session: 'running' });
  expect(quiz.latestSession?.uid).toBe('newest');
  expect(new QuizQuestion({ type: 9, answers: [{ uid: 'a' }] }).type).toBe(SINGLE_CHOICE);
});

it('leaves records without a uid out of lists', () => {
  expect(Programme.listFrom([{ name: 'Waves' }, { uid: 'C1' }]).map(({ uid }) => uid)).toEqual(['C1']);
  // A block whose entries are all dropped disappears as a whole, so that no empty block is shown.
  expect(readHomeBlock({ type: 'live_now', data: [{ name: 'Waves' }] })).toBeUndefined();
  // Neither entry has a uid, yet one of them stays, so here a missing uid alone isn't enough to
  // leave an entry out.
  expect(readPracticeSuggestions([{ name: 'Waves' }, { type: 'Banner' }])).toHaveLength(1);
});

/** A record that has every field, all with the same value. */
const allFields = (value: unknown) => new Proxy({}, { get: () => value });

// Each case aims at a different way to fail. Undefined triggers a default parameter, but null
// doesn't. An object whose `toString` is 7 throws when it is turned into a string, and 1e300 is
// beyond the range of `Date`, whose `toISOString` then throws.
it.each([
  ['nothing', undefined],
  ['null', null],
  ['a text', 'text'],
  ['a list', []],
  ['fields of the wrong kinds', allFields({ toString: 7 })],
  ['lists of wrong records', allFields([null, { toString: 7, level: { toString: 7 } }])],
  ['numbers beyond all time', allFields(1e300)],
])('builds every model without throwing from %s', (_name, wrong) => {
  for (const Model of [
    BatchModel,
    Course,
    CourseList,
    FeedStory,
    Lesson,
    Milestone,
    NamedRef,
    Programme,
    ProgrammeItem,
    Topic,
    TopologyNode,
    TopologyNodeDetails,
    TopologyPath,
    User,
  ]) {
    // Turning the model into JSON also reads its enumerable fields, including nested ones, so a
    // getter among them that throws would be noticed too.
    expect(() => JSON.stringify(new Model(wrong))).not.toThrow();
  }
  for (const Model of [Course, CourseList, Lesson, Programme]) {
    expect(() => new Model(wrong).getGenericAnalyticsData()).not.toThrow();
  }
  // Calls the method as well, since building the item wouldn't show a failure in the calculation
  // of its state.
  expect(() => new ClassItem(wrong).checkIsLive()).not.toThrow();
});

it('links courses and lessons by slug and uid when the server sent no links', () => {
  expect(new Lesson({ slug: 'sets', uid: 'L1' }).permaLink).toBe(`${settings.webSite}/lesson/sets/L1`);
  const course = new Course({ slug: 'algebra-basics', uid: 'C1' });
  expect(course.permalink).toBe(`${settings.webSite}/course/algebra-basics/C1`);
  expect(course.relativeLink).toBe('/course/algebra-basics/C1');
  // A link from the server wins over the one built from slug and uid. `permalink` and `permaLink`
  // are both checked in this test, as a course offers either spelling.
  expect(new Course({ slug: 'a', uid: 'C1', permalink: 'https://kovani.example/c' }).permaLink).toBe(
    'https://kovani.example/c',
  );
});

it('lists the star counts from five stars down, without the label of the answer', () => {
  // JavaScript lists integer keys in ascending order however they are written, so the counts would
  // come out as 10 to 50 if the model didn't reverse them. `dataKey` must not become a sixth
  // count.
  const course = new Course({ rating_counts: { 5: 50, 4: 40, 3: 30, 2: 20, 1: 10, dataKey: 'a.b' } });
  expect(course.ratingCounts).toEqual([50, 40, 30, 20, 10]);
});

it.each([
  [{ avg_rating: 4 }, '4.0'],
  [{ avg_rating: '4.26' }, '4.3'],
  [{ avg_rating: null }, 0],
  [{}, undefined],
])('rates %j as %s', (json, expected) => {
  // `toBe` also compares the kind of value: a rating is text with one decimal, null becomes the
  // number 0, and a missing rating stays undefined.
  expect(new Course(json).avgRating).toBe(expected);
});

it.each([
  ['under way', { progress: { percentage: 40, next_lesson_relative_link: '/lesson/2' } }, '/lesson/2'],
  ['completed', { progress: { percentage: 100, next_lesson_relative_link: '/lesson/2' } }, '/c'],
  ['not begun', {}, '/c'],
  ['of the subscription', { for_zelra: true, progress: { next_lesson_relative_link: '/lesson/2' } }, '/c'],
])('chooses the next step for a course that is %s', (_name, json, expected) => {
  // `json` is spread over the course's own link. The next lesson is expected only at 40 percent;
  // the other cases lead to the course, even where a next lesson is given.
  expect(new Course({ relative_link: '/c', ...json }).getNextLessonUrl()).toBe(expected);
});

it("shows a subscription course's programme under the course's name and educator", () => {
  // The nested programme supplies the uid, while title and educator come from the course around
  // it. Without `for_zelra`, the programme keeps its own name, "Old".
  const json = { name: 'Algebra', author: { first_name: 'asha' }, programme: { uid: 'P1', name: 'Old' } };
  const { programme } = new Course({ ...json, for_zelra: true });
  expect([programme?.uid, programme?.title, programme?.user.firstName]).toEqual(['P1', 'Algebra', 'Asha']);
  expect(programme?.getItemsText()).toBe('');
  expect(new Course(json).programme?.title).toBe('Old');
});

it('has no progress for an empty list', () => {
  // Dividing 0 completed courses by 0 would give NaN, which would then reach the screen.
  expect(new CourseList({ courses_count: 0 }).completedPercentage).toBe(0);
  const half = new CourseList({ courses_count: 4, progress: { total_completed_courses: 2 } });
  expect(half.completedPercentage).toBe(50);
});

it.each([
  [true, '/topic/physics', '/topic/physics/all'],
  [true, '/topic/physics/all', '/topic/physics/all'],
  [false, '/topic/physics', '/topic/physics'],
])('links a topic (primary: %s) at %s to %s', (is_primary, relative_link, expected) => {
  // The second case makes sure that "/all" isn't added twice to a primary topic's link.
  expect(new Topic({ is_primary, relative_link }).relativeLink).toBe(expected);
});

it('omits groups from a node’s path', () => {
  // Nested from the concept (20) through a group (30) up to the objective (10). The path runs the
  // other way, from the top down, and skips the group.
  const node = { level: 20, name: 'c', parent: { level: 30, name: 'g', parent: { level: 10, name: 'o' } } };
  expect(new TopologyPath(node).topics.map(({ levelName }) => levelName)).toEqual(['objective', 'concept']);
});

it.each([
  ['upcoming', hoursFromNow(48), hoursFromNow(96), 'Starts on 12 Mar, 12:00 pm', 'Starts on 12 Mar'],
  ['today', hoursFromNow(2), '', 'Starts on 10 Mar, 2:00 pm', 'Starts today'],
  ['running', hoursFromNow(-48), hoursFromNow(48), 'Started on 8 Mar, 12:00 pm', 'Ends on 12 Mar'],
  ['running without an end', hoursFromNow(-48), '', 'Started on 8 Mar, 12:00 pm', 'Started on 8 Mar'],
  ['over', hoursFromNow(-96), hoursFromNow(-48), '2 days ago', 'Ended on 8 Mar'],
  ['without times', '', '', '', ''],
])('recognises when a course is %s', (_name, starts_at, ends_at, status, short) => {
  // `status` is the long text and `short` the brief one. They differ most for a running course,
  // where one tells the start and the other the end, if there is one.
  const programme = new Programme({ starts_at, ends_at });
  expect(programme.courseStatusText()).toBe(status);
  expect(programme.getTimeDisplayText()).toBe(short);
});

it('reads a programme nested in a course record', () => {
  // Where both records have a value, the outer one wins, as with uid and picture. The outer goal
  // is null, so the nested one has to fill in.
  const programme = new Programme({
    uid: 'C1',
    thumbnail: 'course.png',
    programme: {
      uid: 'P1',
      cover_photo: 'old.png',
      goal: { uid: 'G1' },
    },
    goal: null,
  });
  expect([programme.uid, programme.thumbnail, programme.goalUid]).toEqual(['C1', 'course.png', 'G1']);
});

it.each([
  ['a class', { type: 'post', value: { live_at: '2024-03-10' } }],
  ['a test', { type: 'quiz', properties: { start_time: '2024-03-10', live_at: '2023-01-01' } }],
  ['a bare class record', { live_at: '2024-03-10' }],
])('finds the start of the next session: %s', (_name, next_session) => {
  // For a test, `start_time` is expected to win over `live_at`, which is why the two dates differ
  // in that case.
  expect(new Programme({ next_session }).getNextSessionStartTime()).toBe('2024-03-10');
});

it.each([
  ['about to start', { live_at: hoursFromNow(0.1), state: 0, seconds_before_live: 360 }, 'live'],
  ['running', { live_at: hoursFromNow(-4), state: 10, seconds_before_live: 0 }, 'live'],
  ['far ahead', { live_at: hoursFromNow(1), state: 0, seconds_before_live: 3600 }, 'upcoming'],
  ['never started', { live_at: hoursFromNow(-4), state: 0, seconds_before_live: 0 }, 'cancelled'],
  ['recorded', { live_at: hoursFromNow(-1), state: 10, seconds_before_live: 0, video_url: 'x' }, ''],
  ['a test', { type: 'quiz', state: 0, seconds_before_live: 0 }, ''],
  ['at a centre', { state: 10, seconds_before_live: 0, is_offline: true }, 'live at centre'],
  [
    'streamed too',
    { state: 10, seconds_before_live: 0, is_offline: true, is_live_streaming_enabled: true },
    'live',
  ],
])('determines the state of a class that is %s', (_name, json, expected) => {
  const item = new ClassItem(json);
  // The states are meant to exclude each other: if two applied, the joined text would be something
  // like "cancelled,live" and match no expectation. Live at a centre is asked first, so it takes
  // precedence over plain live.
  const answers = [
    item.checkIfClassDidNotHappen() && 'cancelled',
    item.isUpcoming() && 'upcoming',
    item.isLiveAtCentre() ? 'live at centre' : item.checkIsLive() && 'live',
  ];
  expect(answers.filter(Boolean).join()).toBe(expected);
});

it('changes a copy of a model and keeps its methods', () => {
  // Writing to a frozen object throws in a module, so this fails if `withChanges` alters the
  // original instead of a copy.
  const programme = Object.freeze(new Programme({ is_enrolled: false, items_count: 1 }));
  const enrolled = withChanges(programme, { isEnrolled: true });
  // Calling `getItemsText` on the copy shows that it is still a `Programme`; a plain object spread
  // would have lost the method.
  expect([programme.isEnrolled, enrolled.isEnrolled, enrolled.getItemsText()]).toEqual([
    false,
    true,
    '1 lesson',
  ]);
});
