import { postSpecialClassPath } from '@kovani/app/services/endpoints/payments';
import * as at from '@kovani/app/services/endpoints/zelra';
import { parseJson, readRecord, readText } from '@kovani/platform/read';
import { batchRecord } from '../records/batches';
import { courseRecord } from '../records/courses';
import { personRecord } from '../records/people';
import { classRecord, itemRecord, testRecord } from '../records/schedule';
import { batches } from '../world/batches';
import { iso } from '../world/clock';
import {
  type Course,
  courses,
  PROGRAMME_TYPES,
  programmes,
  specialClasses,
  testSeries,
} from '../world/courses';
import { findGoal, type Goal } from '../world/goals';
import { ENGLISH, languages } from '../world/languages';
import { secondsWatched } from '../world/learnerState';
import { educatorsOf } from '../world/people';
import {
  type CourseTimes,
  courseTimes,
  findScheduleItem,
  phaseOf,
  type ScheduleItem,
  scheduleOf,
} from '../world/schedule';
import { type Ask, type Endpoint, found, get, page, Refusal } from './endpoint';
import { goalIn } from './goals';

/** The filters' codes for the phases of a course. Any other value means all phases. */
const PHASES: Readonly<Record<string, CourseTimes['phase']>> = {
  '1': 'ongoing',
  '2': 'upcoming',
  '3': 'completed',
  ongoing: 'ongoing',
  upcoming: 'upcoming',
  completed: 'completed',
};

const inPhase = ({ world }: Ask, list: readonly Course[], phase: string) =>
  phase in PHASES ? list.filter((course) => courseTimes(course, world.clock).phase === PHASES[phase]) : list;

const runningFirst = (ask: Ask, list: readonly Course[]) =>
  ['ongoing', 'upcoming', 'completed'].flatMap((phase) => inPhase(ask, list, phase));

const ofGoal = (list: readonly Course[], goal: Goal) => list.filter((course) => course.goal === goal);

const enrolled = (ask: Ask, list: readonly Course[]) => list.filter(({ uid }) => ask.state.enrolled.has(uid));

const pageOfCourses = (ask: Ask, list: readonly Course[], size?: number) =>
  page(ask, list, (course) => courseRecord(ask, course), size);

/** Filters by the query's `goal`; an empty one means all goals. */
function inGoalFilter(ask: Ask, list: readonly Course[]) {
  const uid = ask.query('goal');
  if (uid === '') return list;
  const goal = findGoal(uid);
  if (!goal) throw new Refusal(404, `There is no goal "${uid}"`);
  return ofGoal(list, goal);
}

const startedWatching = (ask: Ask, course: Course) =>
  scheduleOf(course).some(
    (item) => phaseOf(item, ask.world.clock) === 'over' && secondsWatched(ask.state, item) > 0,
  );

/** The home of a goal for its subscribers: blocks of courses, each with its own kind. */
function homeBlocks(ask: Ask) {
  const goal = goalIn(ask);
  const ofThis = ofGoal(courses, goal);
  const records = (list: readonly Course[]) => list.slice(0, 10).map((course) => courseRecord(ask, course));
  const live = ofThis.filter((course) => courseTimes(course, ask.world.clock).live);
  const ongoing = inPhase(ask, ofThis, 'ongoing');
  const blocks = [
    { type: 'live_now', title: 'Live now', data: records(live) },
    {
      type: 'continue_watching',
      title: 'Continue watching',
      data: records(enrolled(ask, ongoing).filter((course) => startedWatching(ask, course))),
    },
    { type: 'upcoming', title: 'Starting soon', data: records(inPhase(ask, ofThis, 'upcoming')) },
    { type: 'recently_started', title: 'Recently started', data: records(ongoing.toReversed()) },
    { type: 'popular_courses', title: 'Popular courses', data: records(ofThis) },
    { type: 'test_series', title: 'Test series', data: records(ofGoal(testSeries, goal)) },
    {
      type: 'batches',
      title: 'Batches',
      data: batches.filter((batch) => batch.goal === goal).map((batch) => batchRecord(ask, batch)),
    },
    ...goal.children.map((group) => ({
      type: 'topic_group',
      title: group.name,
      data: records(ofThis.filter(({ topic_group }) => topic_group === group)),
      extra_block_info: { uid: group.uid, name: group.name },
    })),
  ];
  return blocks.filter(({ data }) => data.length > 0);
}

/** What the learner watched and attempted, latest first. */
function watched(ask: Ask): ScheduleItem[] {
  const { clock } = ask.world;
  return enrolled(ask, programmes)
    .flatMap(scheduleOf)
    .filter((item) => phaseOf(item, clock) === 'over')
    .filter((item) => secondsWatched(ask.state, item) > 0 || testRecord(ask, item).has_attempted)
    .toSorted((one, other) => clock.at(other.begins) - clock.at(one.begins));
}

/** What a plan has for a learner who has just left a special class. */
function coursesAfter(ask: Ask, { course: { topic_group, authors } }: ScheduleItem) {
  const goal = goalIn(ask);
  const group = (fits: (course: Course) => boolean) => ({
    batch_courses: batches
      .filter((batch) => batch.goal === goal && batch.courses.some(fits))
      .map((batch) => batchRecord(ask, batch)),
    regular_courses: runningFirst(ask, ofGoal(courses, goal).filter(fits))
      .slice(0, 10)
      .map((course) => courseRecord(ask, course)),
  });
  const isByEducator = (course: Course) => course.authors.some((author) => authors.includes(author));
  const hasOwn = ofGoal(courses, goal).some(isByEducator);
  return {
    topic_group: { uid: topic_group.uid, title: topic_group.name },
    topic_group_zelra_courses: group((course) => course.topic_group === topic_group),
    educator_zelra_courses: {
      ...group(hasOwn ? isByEducator : () => true),
      top_educator_courses_flag: !hasOwn,
    },
  };
}

export const courseListEndpoints: readonly Endpoint[] = [
  get(at.liveProgrammesPath('all'), (ask) => {
    const list = ask.query('strict_sc') === '1' ? specialClasses : courses;
    return pageOfCourses(ask, inPhase(ask, inGoalFilter(ask, list), 'upcoming'), 8);
  }),
  get(at.closingSoonCoursesPath(), (ask) => pageOfCourses(ask, inPhase(ask, courses, 'ongoing'))),
  get(at.recentlyLaunchedCoursesPath(), (ask) => pageOfCourses(ask, inPhase(ask, courses, 'upcoming'))),
  get(at.recentlyVisitedCoursesPath(), (ask) => pageOfCourses(ask, enrolled(ask, courses))),
  get(at.enrolledProgrammesPath(), (ask) => pageOfCourses(ask, enrolled(ask, programmes))),
  get(at.enrolledClassesPath(), (ask) => {
    const { clock } = ask.world;
    const classes = enrolled(ask, programmes)
      .flatMap(scheduleOf)
      .filter((item) => item.type === 'post' && ['live', 'toCome'].includes(phaseOf(item, clock)))
      .toSorted((one, other) => clock.at(one.begins) - clock.at(other.begins));
    return page(ask, classes, (item) => classRecord(ask, item));
  }),
  get(at.subscriptionWatchHistoryPath(), (ask) =>
    page(ask, watched(ask), (item) => ({
      type: item.type === 'quiz' ? 'Quiz' : 'LiveClass',
      quiz_secondary_type: item.type === 'quiz' ? 1 : null,
      date: iso(ask.world.clock.at(item.begins)).slice(0, 10),
      is_saved: ask.state.saved.has(item.uid),
      data: itemRecord(ask, item).value,
    })),
  ),

  get(at.goalHomeFeedPath(':goal'), (ask) => page(ask, homeBlocks(ask), (block) => block, 5)),
  get(at.goalSpecialClassHomePath(':goal', false), (ask) => {
    const begins = (course: Course) => courseTimes(course, ask.world.clock).begins;
    const all = ofGoal(specialClasses, goalIn(ask)).toSorted((one, other) => begins(one) - begins(other));
    return pageOfCourses(ask, runningFirst(ask, all));
  }),
  get(at.enrolledCoursesPath(':goal', 'all'), (ask) => {
    const filters = readRecord(parseJson(ask.query('filters') || '{}'));
    const phase = readText(filters.state) || ['ongoing', 'completed', 'upcoming'].find(ask.query) || '';
    return pageOfCourses(ask, inPhase(ask, enrolled(ask, ofGoal(programmes, goalIn(ask))), phase));
  }),
  get(at.continueWatchingPath(':goal'), (ask) => {
    const begun = enrolled(ask, ofGoal(courses, goalIn(ask))).filter((course) =>
      startedWatching(ask, course),
    );
    return pageOfCourses(ask, begun);
  }),
  get(at.recentlyStartedPath(':goal'), (ask) =>
    pageOfCourses(ask, inPhase(ask, ofGoal(courses, goalIn(ask)), 'ongoing')),
  ),
  get(at.goalSpecialClassesPath(':goal'), (ask) => pageOfCourses(ask, ofGoal(specialClasses, goalIn(ask)))),
  get(at.previouslyPurchasedPath(':goal'), (ask) =>
    pageOfCourses(ask, inPhase(ask, enrolled(ask, ofGoal(courses, goalIn(ask))), 'completed')),
  ),
  get(postSpecialClassPath(':goal', ':post'), (ask) =>
    coursesAfter(ask, found(findScheduleItem(ask.value('post')), ask.value('post'))),
  ),
  get(at.featuredEducatorsPath(':goal'), (ask) =>
    page(ask, [...new Set(goalIn(ask).subjects.flatMap(educatorsOf))], (educator) =>
      personRecord(ask, educator),
    ),
  ),
  get(at.testSeriesPath(':goal', ':filter?'), (ask) =>
    pageOfCourses(ask, inPhase(ask, ofGoal(testSeries, goalIn(ask)), ask.value('filter'))),
  ),
  get(at.topicCoursesPath(':topic'), (ask) => {
    const uid = ask.value('topic');
    const inside = courses.filter((course) => [course.topic_group.uid, course.topic.uid].includes(uid));
    const phase = { '1': 'upcoming', '2': 'ongoing', '3': 'completed' }[ask.query('course_state')] ?? '';
    return pageOfCourses(ask, inPhase(ask, inside, phase));
  }),
  get(at.onboardingCoursesPath(':goal', false), (ask) =>
    inPhase(ask, enrolled(ask, ofGoal(courses, goalIn(ask))), 'ongoing').map((course) =>
      courseRecord(ask, course),
    ),
  ),
  get(at.recommendedCoursesPath(':goal', ':source?'), (ask) => {
    const goal = goalIn(ask);
    const language = languages.find(({ code }) => code === ask.state.languages.get(goal.uid)) ?? ENGLISH;
    const list = ofGoal(courses, goal).filter(
      (course) => course.programme_type === PROGRAMME_TYPES.course && course.language === language,
    );
    return {
      goal_name: goal.name,
      language_code: language.code,
      language_name: language.name,
      data: runningFirst(ask, list)
        .slice(0, 8)
        .map((course) => courseRecord(ask, course)),
    };
  }),
];
