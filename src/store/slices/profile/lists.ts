/*
 * Defines the paged lists of educator and learner profiles and of the minutes leaderboard. Each
 * definition pairs an address, built from the caller's arguments, with a reader that turns a raw
 * row into a model, and leaves loading and storing to `pagedList`. The educator's filtered courses
 * need more: their groups are flattened into rows, and the filters are read from the same page.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import Course from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import { WatchTimeLeaderboardUser } from '@kovani/app/models/leaders';
import User from '@kovani/app/models/User';
import * as at from '@kovani/app/services/endpoints/profiles';
import {
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { pagedList } from '../../lists/pagedList';

export interface FilterValue {
  readonly id: string;
  readonly name?: string;
}

/**
 * By the filter's key, with one chosen value for each.
 */
export type AppliedFilters = Readonly<Record<string, FilterValue | undefined>>;

export interface CourseFilter {
  readonly key: string;
  readonly name: string;
  readonly values: readonly FilterValue[];
  readonly dataKey: string;
}

const readFilterValue = ({ id, name }: UnknownRecord): FilterValue => ({
  id: readText(id),
  name: readOptionalText(name),
});

export const readAppliedFilters = (value: unknown): AppliedFilters =>
  Object.fromEntries(
    Object.entries(readRecord(value)).map(([key, chosen]) => [key, readFilterValue(readRecord(chosen))]),
  );

/**
 * Picks the model by the row's type and keeps that type beside it, so that callers can narrow
 * `course` by checking `type`. A type it doesn't know gives undefined.
 */
function readCourseItem({ type, value }: UnknownRecord) {
  const dataKey = readText(readRecord(value).dataKey);
  if (type === 'collection') return { type: 'collection', dataKey, course: new Course(value) } as const;
  if (type === 'batches') return { type: 'batches', dataKey, course: new BatchModel(value) } as const;
  // Past this check the compiler knows that `type` is one of these two strings, which keeps the
  // union exact.
  if (type !== 'zelra_course' && type !== 'specialclass') return undefined;
  return { type, dataKey, course: new Programme(value) } as const;
}

/**
 * Follows the reader: a case added there widens this type as well.
 */
export type EducatorCourseItem = NonNullable<ReturnType<typeof readCourseItem>>;

/** The profile's free classes and the page of all courses are filtered independently. */
type CoursesOwner = 'profile' | 'allCourses';

export const educatorCoursesAndFilters = pagedList({
  name: 'educatorCoursesAndFilters',
  request: 'profile/LOAD_EDUCATOR_COURSES_FILTERS',
  // The owner isn't sent; it is an argument because the key needs it.
  address: (username: string, _owner: CoursesOwner, filters?: AppliedFilters, isFilteredByTopic?: boolean) =>
    at.educatorCoursesPath(username, filters ?? {}, {}, isFilteredByTopic ?? false),
  // Filters are left out, so a list keeps its key when they change: `profile anna` and `allCourses
  // anna` are two lists, however each is filtered.
  key: (...[username, owner]) => `${owner} ${username}`,
  // The server groups the courses. Two groups with 3 and 1 courses become 4 rows, while the spread
  // keeps the page's other fields.
  unwrap: (page) => ({
    ...page,
    results: readRecords(page.results).flatMap(({ courses }) => readRecords(courses)),
  }),
  readRow: readCourseItem,
  // Holds both the choices on offer and those that the server says it applied.
  readExtra: (page) => ({
    filters: readRecords(page.filters).map(
      (filter): CourseFilter => ({
        key: readText(filter.key),
        name: readText(filter.name),
        values: readRecords(filter.values).map(readFilterValue),
        dataKey: readText(filter.dataKey),
      }),
    ),
    filtersApplied: readAppliedFilters(page.filters_applied),
  }),
});

export const educatorRecentCourses = pagedList({
  name: 'educatorCourses',
  request: 'profile/LOAD_EDUCATOR_RECENT_COURSES',
  address: at.educatorRecentCoursesPath,
  // The key stays beside the course, as in the rows of the filtered list.
  readRow: (row) => ({ course: new Course(row), dataKey: readText(row.dataKey) }),
  quiet: true,
});

/** What learners wrote when they dedicated a hat to the educator. */
export const educatorTestimonials = pagedList({
  name: 'educatorTestimonials',
  request: 'profile/LOAD_EDUCATOR_TESTIMONIALS',
  address: at.testimonialsPath,
  readRow: (row) => ({
    commenter: new User(row.commenter),
    createdAt: readText(row.created_at),
    text: readText(row.text),
  }),
});

export const learnerCourses = pagedList({
  name: 'learnerCourses',
  request: 'profile/LOAD_LEARNER_COURSES',
  address: at.learnerCoursesPath,
  readRow: (row) => new Course(row),
});

export const learnerZelraCourses = pagedList({
  name: 'learnerZelraCourses',
  request: 'profile/LOAD_LEARNER_ZELRA_COURSES',
  address: at.learnerSubscriptionCoursesPath,
  readRow: (row) => new Programme(row),
});

/**
 * These names stand for a refresh, not for a plain `load`.
 */
export const getLearnerCourses = learnerCourses.refresh;
export const getLearnerZelraCourses = learnerZelraCourses.refresh;

/** A goal's learners by their learning minutes of today (0 days), or of the last 7 or 30 days. */
export const minutesLeaderboard = pagedList({
  name: 'minutesLeaderboard',
  request: 'profile/LOAD_LEADERBOARD_DATA',
  address: at.leaderboardPath,
  // The learner's own row uses the same model, so both can be shown alike.
  readRow: (row) => new WatchTimeLeaderboardUser(row),
});
