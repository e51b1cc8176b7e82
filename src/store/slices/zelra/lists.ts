import ClassItem from '@kovani/app/models/course/ClassItem';
import Programme from '@kovani/app/models/course/Programme';
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import User from '@kovani/app/models/User';
import { withChanges } from '@kovani/app/models/withChanges';
import * as api from '@kovani/app/services/endpoints/zelra';
import { readOptionalNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction } from '../../defineRequest';
import { type ListFlags, mapRows, pagedList } from '../../lists/pagedList';
import { updateSchedulePage } from '../user/sessionActions';
import { changeEnrolment, type Enrolment } from './enrolment';
import { readLesson } from './lessons';

const readCourse = (row: UnknownRecord) => new Programme(row);

/** The list without a course that the learner has left. One that they have joined comes with the next request. */
const withoutLeft = <List extends { readonly results: readonly Programme[] }>(
  list: List,
  { courseId, enroll }: Enrolment,
): List => (enroll ? list : mapRows(list, (course) => (course.uid === courseId ? undefined : course)));

// Courses of a goal or a topic, keyed by its uid

const courseList = (name: string, request: string, url: (uid: string, recommendations?: boolean) => string) =>
  pagedList({ name, request: `zelra/${request}`, url, key: (uid) => uid, readRow: readCourse });

const goalContinueWatching = courseList(
  'goalContinueWatchingZelraCourses',
  'LOAD_GOAL_CONTINUE_WATCHING_COURSES',
  api.continueWatchingPath,
);
const goalRecentlyStarted = courseList(
  'goalRecentlyStartedCourses',
  'LOAD_GOAL_RECENTLY_STARTED_COURSES',
  api.recentlyStartedPath,
);
const goalSpecialClasses = courseList(
  'goalSpecialClassZelraCourses',
  'LOAD_GOAL_SPECIAL_COURSES',
  api.goalSpecialClassesPath,
);
export const zelraPreviouslyPurchased = courseList(
  'zelraPreviouslyPurchased',
  'LOAD_PREVIOUSLY_PURCHASED_COURSES',
  api.previouslyPurchasedPath,
).updateOn(changeEnrolment.on({ success: withoutLeft }));

const topicList = (name: string, request: string, state?: Parameters<typeof api.topicCoursesPath>[1]) =>
  courseList(name, request, (uid, recommendations) => api.topicCoursesPath(uid, state, recommendations));

/** A topic's courses, by their state. */
export const topicCourses = {
  ongoing: topicList('topicOngoingZelraCourses', 'LOAD_TOPIC_ONGOING_COURSES', 'ongoing'),
  upcoming: topicList('topicUpcomingZelraCourses', 'LOAD_TOPIC_UPCOMING_COURSES', 'upcoming'),
  completed: topicList('topicCompletedZelraCourses', 'LOAD_TOPIC_COMPLETED_COURSES', 'completed'),
  all: topicList('topicAllZelraCourses', 'LOAD_TOPIC_ALL_COURSES'),
};

export const specialClassesData = pagedList({
  name: 'specialClassesData',
  request: 'zelra/FETCH_SPECIAL_CLASS_DATA',
  url: (goalUid: string, trendingClasses?: boolean) => api.goalSpecialClassHomePath(goalUid, trendingClasses),
  key: (goalUid) => goalUid,
  readRow: readCourse,
});

/** The filter is a `value` of `courseFilters`. */
export const testSeriesList = pagedList({
  name: 'testSeriesList',
  request: 'zelra/LOAD_TEST_SERIES_LIST',
  url: (goalUid: string, filter: number) => api.testSeriesPath(goalUid, filter),
  key: (goalUid, filter) => `${goalUid}_${filter}`,
  readRow: readCourse,
});

export const zelraEnrolledCourses = pagedList({
  name: 'zelraEnrolledCourses',
  request: 'zelra/LOAD_ZELRA_ENROLLED_COURSES',
  url: (goalUid: string, firstPage?: string) => firstPage ?? api.enrolledCoursesPath(goalUid, 'all'),
  key: (goalUid) => goalUid,
  readRow: readCourse,
});

// Courses of all goals

/** The first page of each list, by the start of its key. The rest of the key is "all" or a goal's uid. */
const firstPages = {
  '': api.liveProgrammesPath,
  specialClasses_: api.specialClassesPath,
  closing_soon_: api.closingSoonCoursesPath,
  recently_launched_: api.recentlyLaunchedCoursesPath,
  recently_viewed_: api.recentlyVisitedCoursesPath,
  enrolledProgrammes: api.enrolledProgrammesPath,
};

export const zelraCourses = pagedList({
  name: 'zelraCourses',
  request: 'zelra/FETCH_LIVE_PROGRAMMES',
  url: (list: keyof typeof firstPages, goalFilter?: string) => firstPages[list](goalFilter ?? ''),
  key: (list, goalFilter = '') => list + goalFilter,
  readRow: readCourse,
}).updateOn(
  changeEnrolment.on({
    success: (list, change) => (list.args[0] === 'enrolledProgrammes' ? withoutLeft(list, change) : list),
  }),
);

// Classes and educators

export const removeLessonLocal = defineAction<string>('zelra/REMOVE_LESSON');
export const markLessonWatchedLocal = defineAction<string>('zelra/MARK_LESSON_WATCHED');

export const zelraWatchHistory = pagedList({
  name: 'zelraWatchHistory',
  request: 'zelra/GET_WATCH_HISTORY',
  url: api.subscriptionWatchHistoryPath,
  key: () => 'watchHistory',
  readRow(row) {
    // A class that was opened and closed at once isn't history.
    const wasWatched = readOptionalNumber(optional(readRecord(row.data)).watch_time) !== 0;
    return wasWatched ? new ProgrammeItem(row) : undefined;
  },
  // A class can be watched on several days. A test that is taken again moves up.
  rowId: ({ uid, type, date }) => (type === 'Lesson' ? `${uid} ${readText(date)}` : uid),
}).updateOn({
  ...removeLessonLocal.on((list, uid) => mapRows(list, (item) => (item.uid === uid ? undefined : item))),
  ...markLessonWatchedLocal.on((list, uid) =>
    mapRows(list, (item) => (item.uid === uid ? withChanges(item, { hasWatched: true }) : item)),
  ),
});

export interface ScheduledClass {
  readonly uid: string;
  readonly item: ProgrammeItem;
  /** For the player. */
  readonly properties: ClassItem['properties'];
}

const asOld = <List extends { readonly requestedAt?: number }>(list: List): List => ({
  ...list,
  requestedAt: undefined,
});

/** The live and coming classes of the enrolled courses. It is old once the learner has enrolled or planned a course. */
export const zelraLiveClasses = pagedList({
  name: 'zelraLiveClasses',
  request: 'zelra/FETCH_LIVE_CLASSES',
  url: api.enrolledClassesPath,
  key: () => 'enrolledClasses',
  // The schedule shows one goal's classes, which can come after those of others.
  updatesAllRows: true,
  readRow(row): ScheduledClass {
    const item = new ProgrammeItem(row);
    return { uid: item.uid, item, properties: new ClassItem(row).properties };
  },
}).updateOn({ ...changeEnrolment.on({ success: asOld }), ...updateSchedulePage.on(asOld) });

export const zelraCourseItems = pagedList({
  name: 'zelraCourseItems',
  request: 'zelra/LOAD_COURSE_ITEMS',
  url: api.courseItemsPath,
  readRow: readLesson,
  key: (courseUid) => courseUid,
});

export const featuredEducators = pagedList({
  name: 'featuredEducators',
  request: 'zelra/FEATURED_EDUCATORS_LIST',
  url: api.featuredEducatorsPath,
  key: (goalUid) => goalUid,
  readRow: (row) => new User(row),
});

// Agreed names (see `ListFlags`)

const coursesOf =
  (list: ReturnType<typeof courseList>) =>
  (uid: string, loadMore = false, reset = false, recommendations = false) =>
    list.get([loadMore, reset], uid, recommendations);

export const getGoalContinueWatchingZelraCourses = coursesOf(goalContinueWatching);
export const getGoalRecentlyStartedCourses = coursesOf(goalRecentlyStarted);
export const getGoalSpecialClassZelraCourses = coursesOf(goalSpecialClasses);
export const getPreviouslyPurchasedZelraCourses = coursesOf(zelraPreviouslyPurchased);
export const getTopicOngoingZelraCourses = coursesOf(topicCourses.ongoing);
export const getTopicUpcomingZelraCourses = coursesOf(topicCourses.upcoming);
export const getTopicCompletedZelraCourses = coursesOf(topicCourses.completed);
export const getTopicAllZelraCourses = coursesOf(topicCourses.all);

const coursesOfAllGoals =
  (list: keyof typeof firstPages) =>
  (goalFilter = 'all', ...flags: ListFlags) =>
    zelraCourses.get(flags, list, goalFilter);

export const fetchLiveProgrammes = coursesOfAllGoals('');
export const fetchSpecialClasses = coursesOfAllGoals('specialClasses_');
export const fetchClosingSoonCourses = coursesOfAllGoals('closing_soon_');
export const fetchRecentlyLaunchedCourses = coursesOfAllGoals('recently_launched_');
export const fetchRecentlyVisitedCourses = coursesOfAllGoals('recently_viewed_');
export const fetchEnrolledProgrammes = (...flags: ListFlags) => zelraCourses.get(flags, 'enrolledProgrammes');

export const fetchSpecialClassData = (
  goalUid: string,
  loadMore = false,
  reset = false,
  variation = 'Control',
) => specialClassesData.get([loadMore, reset], goalUid, variation === 'Test1');
export const getTestSeriesList = (goalUid: string, filter: number, ...flags: ListFlags) =>
  testSeriesList.get(flags, goalUid, filter);
export const getWatchHistory = (...flags: ListFlags) => zelraWatchHistory.get(flags);
export const fetchLiveClasses = (...flags: ListFlags) => zelraLiveClasses.get(flags);
export const getFeatredEducatorsList = (goalUid: string, ...flags: ListFlags) =>
  featuredEducators.get(flags, goalUid);

export const getEnrolledCourses = (
  goalUid: string,
  status: string,
  loadMore = false,
  reset = false,
  recommendations = false,
) => {
  const url = api.enrolledCoursesPath(goalUid, status, recommendations);
  return zelraEnrolledCourses.get([loadMore, reset], goalUid, url);
};

interface FilterOption {
  readonly id: string | number;
}

export const getEnrolledCoursesV2 = (
  goalUid: string,
  choices: Readonly<Record<string, FilterOption | null | undefined>>,
  loadMore = false,
  reset = false,
  recommendations = false,
) => {
  const filters = Object.entries(choices).map(([name, option]) => {
    if (!option || option.id === 'all') return [name, []];
    return [name, name === 'state' ? option.id : [option.id]];
  });
  const url = api.filteredEnrolledCoursesPath(goalUid, Object.fromEntries(filters), recommendations);
  return zelraEnrolledCourses.get([loadMore, reset], goalUid, url);
};
