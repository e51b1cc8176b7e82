/*
 * Loads the courses shown for an educator: a filterable paged list, a paged list of recent
 * courses, and the courses of one topic or goal. The paged lists turn server rows into course
 * models and keep each row's `dataKey` beside its model. The topic request stores its response as
 * a plain record per educator, through `educatorCoursesFields`, which the profile reducer
 * includes.
 */
import BatchModel from '@kovani/app/models/course/BatchModel';
import Course from '@kovani/app/models/course/Course';
import Programme from '@kovani/app/models/course/Programme';
import { isIdentified } from '@kovani/app/models/isIdentified';
import * as api from '@kovani/app/services/endpoints/profiles';
import {
  readOptionalText,
  readRecord,
  readRecords,
  readText,
  requireRecords,
  type UnknownRecord,
} from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import { pagedList } from '../../lists/pagedList';
import { responsesOf } from '../../responsesOf';

export interface FilterValue {
  readonly id: string;
  readonly name?: string;
}

/**
 * Holds one value at most per filter key.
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
 * The row's `type` picks the model class, and `as const` keeps it a literal, so that checking
 * `type` narrows `course`. Any other type gives undefined, which `readRow` passes on.
 */
function readCourseItem({ type, value }: UnknownRecord) {
  const dataKey = readText(readRecord(value).dataKey);
  if (type === 'collection') return { type: 'collection', dataKey, course: new Course(value) } as const;
  if (type === 'batches') return { type: 'batches', dataKey, course: new BatchModel(value) } as const;
  if (type !== 'zelra_course' && type !== 'specialclass') return undefined;
  return { type, dataKey, course: new Programme(value) } as const;
}

export type EducatorCourseItem = NonNullable<ReturnType<typeof readCourseItem>>;

/** The profile's free classes and the page of all courses are filtered independently. */
type CoursesOwner = 'profile' | 'allCourses';

export const educatorCoursesAndFilters = pagedList({
  name: 'educatorCoursesAndFilters',
  request: 'profile/LOAD_EDUCATOR_COURSES_FILTERS',
  // `_owner` doesn't reach the URL, but it has to be a parameter because `key` builds on it.
  url: (username: string, _owner: CoursesOwner, filters?: AppliedFilters, isFilteredByTopic?: boolean) =>
    api.educatorCoursesPath(username, filters ?? {}, {}, isFilteredByTopic ?? false),
  // Gives 'profile meera' and 'allCourses meera' for the same educator, so filtering one owner's
  // list leaves the other's rows alone.
  key: (...[username, owner]) => `${owner} ${username}`,
  // The server groups the courses: two results with 2 and 3 courses become 5 rows.
  unwrap: (page) => ({
    ...page,
    results: requireRecords(page.results).flatMap(({ courses }) => readRecords(courses)),
  }),
  readRow(row) {
    const item = readCourseItem(row);
    return item && isIdentified(item.course) ? item : undefined;
  },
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
  url: api.educatorRecentCoursesPath,
  readRow: (row) => ({ course: new Course(row), dataKey: readText(row.dataKey) }),
  quiet: true,
});

interface TopicCourses {
  /** The endpoint, without a query. */
  readonly path: string;
  readonly username: string;
  readonly uid: string;
  /** `uid` names a goal rather than a topic. */
  readonly isGoal?: boolean;
}

export const fetchEducatorTopicCourses = defineRequest('profile/LOAD_EDUCATOR_TOPIC_COURSES', {
  url: ({ path, username, uid, isGoal }: TopicCourses) =>
    path + api.educatorTopicCoursesQuery(username, isGoal ? 'goal_uid' : 'topic_uid', uid),
  // Only the latest request per educator counts: a late reply for an earlier topic is dropped,
  // while requests for other educators go on.
  latest: ({ username }) => username,
  read: readRecord,
});

export const educatorCoursesFields = {
  /** An educator's courses in the topic or goal that was requested last. */
  courses: responsesOf(fetchEducatorTopicCourses, ({ username }) => username),
};
