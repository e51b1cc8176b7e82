import { postSpecialClassPath } from '@kovani/app/services/endpoints/payments';
import * as api from '@kovani/app/services/endpoints/zelra';
import { parseJson, readRecord, readText } from '@kovani/platform/read';
import { batchRecord } from '../records/batches';
import { courseRecord } from '../records/courses';
import { personRecord } from '../records/people';
import { classRecord, itemRecord } from '../records/schedule';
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
import { watchedClasses } from '../world/watching';
import { type ApiRequest, type Endpoint, found, get, page, Refusal } from './endpoint';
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

const inPhase = ({ world }: ApiRequest, list: readonly Course[], phase: string) =>
  phase in PHASES ? list.filter((course) => courseTimes(course, world.clock).phase === PHASES[phase]) : list;

const runningFirst = (request: ApiRequest, list: readonly Course[]) =>
  ['ongoing', 'upcoming', 'completed'].flatMap((phase) => inPhase(request, list, phase));

const ofGoal = (list: readonly Course[], goal: Goal) => list.filter((course) => course.goal === goal);

/** The latest first. */
const recentlyStarted = (request: ApiRequest, goal: Goal) =>
  inPhase(request, ofGoal(courses, goal), 'ongoing').toSorted(
    (one, other) => other.first_day - one.first_day,
  );

const enrolled = (request: ApiRequest, list: readonly Course[]) =>
  list.filter(({ uid }) => request.state.enrolled.has(uid));

const pageOfCourses = (request: ApiRequest, list: readonly Course[], size?: number) =>
  page(request, list, (course) => courseRecord(request, course), size);

/** Filters by the query's `goal`; an empty one means all goals. */
function inGoalFilter(request: ApiRequest, list: readonly Course[]) {
  const uid = request.query('goal');
  if (uid === '') return list;
  const goal = findGoal(uid);
  if (!goal) throw new Refusal(404, `There is no goal "${uid}"`);
  return ofGoal(list, goal);
}

const startedWatching = (request: ApiRequest, course: Course) =>
  scheduleOf(course).some(
    (item) => phaseOf(item, request.world.clock) === 'over' && secondsWatched(request.state, item) > 0,
  );

/** The home of a goal for its subscribers: blocks of courses, each with its own kind. */
function homeBlocks(request: ApiRequest) {
  const goal = goalIn(request);
  const ofThis = ofGoal(courses, goal);
  const records = (list: readonly Course[]) =>
    list.slice(0, 10).map((course) => courseRecord(request, course));
  const live = ofThis.filter((course) => courseTimes(course, request.world.clock).live);
  const ongoing = inPhase(request, ofThis, 'ongoing');
  const startingSoon = inPhase(request, ofThis, 'upcoming').toSorted(
    (one, other) => one.first_day - other.first_day,
  );
  const blocks = [
    { type: 'live_now', title: 'Live now', data: records(live) },
    {
      type: 'continue_watching',
      title: 'Continue watching',
      data: records(enrolled(request, ongoing).filter((course) => startedWatching(request, course))),
    },
    { type: 'upcoming', title: 'Starting soon', data: records(startingSoon) },
    { type: 'recently_started', title: 'Recently started', data: records(recentlyStarted(request, goal)) },
    { type: 'popular_courses', title: 'Popular courses', data: records(runningFirst(request, ofThis)) },
    {
      type: 'test_series',
      title: 'Test series',
      data: records(runningFirst(request, ofGoal(testSeries, goal))),
    },
    {
      type: 'batches',
      title: 'Batches',
      data: batches.filter((batch) => batch.goal === goal).map((batch) => batchRecord(request, batch)),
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

/** The classes that the learner watched and the tests that the learner took, with the time, latest first. */
function watchedAndTaken({ state, world: { clock } }: ApiRequest) {
  const classes = watchedClasses(state).map(({ lesson, seconds, daysAgo }) => ({
    item: lesson,
    time: clock.at({ day: -daysAgo, hour: 12 }),
    marks: { watch_time: seconds },
  }));
  const latest = new Map([...state.sessions.values()].map((session) => [session.quiz_uid, session]));
  const tests = [...latest.values()].flatMap(({ quiz_uid, started, finished }) => {
    const item = finished && findScheduleItem(quiz_uid);
    return item ? [{ item, time: started, marks: {} }] : [];
  });
  return [...classes, ...tests].toSorted(
    (one, other) => other.time - one.time || clock.at(other.item.begins) - clock.at(one.item.begins),
  );
}

/** What a plan has for a learner who has just left a special class. */
function coursesAfter(request: ApiRequest, { course: { topic_group, authors } }: ScheduleItem) {
  const goal = goalIn(request);
  const group = (fits: (course: Course) => boolean) => ({
    batch_courses: batches
      .filter((batch) => batch.goal === goal && batch.courses.some(fits))
      .map((batch) => batchRecord(request, batch)),
    regular_courses: runningFirst(request, ofGoal(courses, goal).filter(fits))
      .slice(0, 10)
      .map((course) => courseRecord(request, course)),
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
  get(api.liveProgrammesPath('all'), (request) => {
    const list = request.query('strict_sc') === '1' ? specialClasses : courses;
    return pageOfCourses(request, inPhase(request, inGoalFilter(request, list), 'upcoming'), 8);
  }),
  get(api.closingSoonCoursesPath(), (request) =>
    pageOfCourses(request, inPhase(request, courses, 'ongoing')),
  ),
  get(api.recentlyLaunchedCoursesPath(), (request) =>
    pageOfCourses(request, inPhase(request, courses, 'upcoming')),
  ),
  get(api.recentlyVisitedCoursesPath(), (request) => pageOfCourses(request, enrolled(request, courses))),
  get(api.enrolledProgrammesPath(), (request) => pageOfCourses(request, enrolled(request, programmes))),
  get(api.enrolledClassesPath(), (request) => {
    const { clock } = request.world;
    const classes = enrolled(request, programmes)
      .flatMap(scheduleOf)
      .filter((item) => item.type === 'post' && ['live', 'toCome'].includes(phaseOf(item, clock)))
      .toSorted((one, other) => clock.at(one.begins) - clock.at(other.begins));
    return page(request, classes, (item) => classRecord(request, item));
  }),
  get(api.subscriptionWatchHistoryPath(), (request) =>
    page(request, watchedAndTaken(request), ({ item, time, marks }) => ({
      type: item.type === 'quiz' ? 'Quiz' : 'LiveClass',
      quiz_secondary_type: item.type === 'quiz' ? 1 : null,
      date: iso(time),
      is_saved: request.state.saved.has(item.uid),
      data: { ...itemRecord(request, item).value, ...marks },
    })),
  ),

  get(api.goalHomeFeedPath(':goal'), (request) => page(request, homeBlocks(request), (block) => block, 5)),
  get(api.goalSpecialClassHomePath(':goal', false), (request) => {
    const begins = (course: Course) => courseTimes(course, request.world.clock).begins;
    const all = ofGoal(specialClasses, goalIn(request)).toSorted((one, other) => begins(one) - begins(other));
    const [running = [], toCome = [], past = []] = ['ongoing', 'upcoming', 'completed'].map((phase) =>
      inPhase(request, all, phase),
    );
    return pageOfCourses(request, [...running, ...toCome, ...past.toReversed()]);
  }),
  get(api.enrolledCoursesPath(':goal', 'all'), (request) => {
    const filters = readRecord(parseJson(request.query('filters') || '{}'));
    const phase = readText(filters.state) || ['ongoing', 'completed', 'upcoming'].find(request.query) || '';
    return pageOfCourses(
      request,
      inPhase(request, enrolled(request, ofGoal(programmes, goalIn(request))), phase),
    );
  }),
  get(api.continueWatchingPath(':goal'), (request) => {
    const begun = enrolled(request, ofGoal(courses, goalIn(request))).filter((course) =>
      startedWatching(request, course),
    );
    return pageOfCourses(request, begun);
  }),
  get(api.recentlyStartedPath(':goal'), (request) =>
    pageOfCourses(request, recentlyStarted(request, goalIn(request))),
  ),
  get(api.goalSpecialClassesPath(':goal'), (request) =>
    pageOfCourses(request, ofGoal(specialClasses, goalIn(request))),
  ),
  get(api.previouslyPurchasedPath(':goal'), (request) =>
    pageOfCourses(
      request,
      inPhase(request, enrolled(request, ofGoal(courses, goalIn(request))), 'completed'),
    ),
  ),
  get(postSpecialClassPath(':goal', ':post'), (request) =>
    coursesAfter(request, found(findScheduleItem(request.value('post')), request.value('post'))),
  ),
  get(api.featuredEducatorsPath(':goal'), (request) =>
    page(request, [...new Set(goalIn(request).subjects.flatMap(educatorsOf))], (educator) =>
      personRecord(request, educator),
    ),
  ),
  get(api.testSeriesPath(':goal', ':filter?'), (request) =>
    pageOfCourses(request, inPhase(request, ofGoal(testSeries, goalIn(request)), request.value('filter'))),
  ),
  get(api.topicCoursesPath(':topic'), (request) => {
    const uid = request.value('topic');
    const inside = courses.filter((course) => [course.topic_group.uid, course.topic.uid].includes(uid));
    const phase = { '1': 'upcoming', '2': 'ongoing', '3': 'completed' }[request.query('course_state')] ?? '';
    return pageOfCourses(request, inPhase(request, inside, phase));
  }),
  get(api.onboardingCoursesPath(':goal', false), (request) =>
    inPhase(request, enrolled(request, ofGoal(courses, goalIn(request))), 'ongoing').map((course) =>
      courseRecord(request, course),
    ),
  ),
  get(api.recommendedCoursesPath(':goal', ':source?'), (request) => {
    const goal = goalIn(request);
    const language = languages.find(({ code }) => code === request.state.languages.get(goal.uid)) ?? ENGLISH;
    const list = ofGoal(courses, goal).filter(
      (course) => course.programme_type === PROGRAMME_TYPES.course && course.language === language,
    );
    return {
      goal_name: goal.name,
      language_code: language.code,
      language_name: language.name,
      data: runningFirst(request, list)
        .slice(0, 8)
        .map((course) => courseRecord(request, course)),
    };
  }),
];
