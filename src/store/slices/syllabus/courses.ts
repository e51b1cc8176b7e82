import { isTestSeriesType } from '@kovani/app/models/course/Programme';
import { readSession } from '@kovani/app/models/course/ProgrammeSession';
import * as api from '@kovani/app/services/endpoints/syllabus';
import {
  readFlag,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import type { StateFromReducersMapObject } from 'redux';
import { defineAction, defineRequest } from '../../defineRequest';
import { type ListFlags, type PagedListsRootState, pagedList } from '../../lists/pagedList';
import { responsesOf } from '../../responsesOf';
import { type ByKey, entryOf, reducerOf, requireRows, withEntry } from '../../sliceTools';

// The courses and notes of one topic or concept, by its uid. Most stay quiet: the page says if a part of it failed.

export type SyllabusCourseItem = NonNullable<ReturnType<typeof readSyllabusCourse>>;
export type SyllabusCourse = SyllabusCourseItem['programme'];
/** Undefined for a course that can't be identified or opened. */
export function readSyllabusCourse(json: UnknownRecord) {
  const course = readRecord(json.programme);
  const author = readRecord(course.author);
  const uid = readText(json.uid);
  const name = readText(course.name);
  if (!uid || !name) return undefined;
  return {
    uid,
    dataKey: readText(json.dataKey),
    isEnrolled: readFlag(course.is_enrolled),
    programme: {
      uid,
      name,
      author: { first_name: readText(author.first_name), last_name: readText(author.last_name) },
      /** 7 upcoming, 10 ongoing, 20 completed. */
      state: readOptionalNumber(course.state),
      starts_at: readText(course.starts_at),
      ends_at: readText(course.ends_at),
      is_live_now: readFlag(course.is_live_now),
      is_test_series: isTestSeriesType(course.programme_type),
      next_session: readSession(course.next_session),
      item_count: readOptionalNumber(course.item_count),
      lessons_completed: readOptionalNumber(course.lessons_completed),
      language_display: readText(course.language_display),
      cover_photo: readText(course.cover_photo_v1) || readText(course.cover_photo),
    },
  };
}

const readCourses = (response: unknown) => ({
  results: requireRows(response).flatMap((row) => readSyllabusCourse(row) ?? []),
});

export const fetchSyllabusEnrolledCourses = defineRequest('syllabus/FETCH_ENROLLED_COURSES', {
  url: (uid: string) => api.topicEnrolledCoursesPath(uid),
  read: readCourses,
  quiet: true,
});
export const fetchSyllabusCoursesForYou = defineRequest('syllabus/FETCH_COURSES_FOR_YOU', {
  url: (uid: string) => api.topicCoursesForYouPath(uid),
  read: readCourses,
  quiet: true,
});

export type TopicNote = ReturnType<typeof readNote>;
const readNote = ({ name, url }: UnknownRecord) => ({ name: readText(name), url: readText(url) });

export const fetchSyllabusNotes = defineRequest('syllabus/FETCH_NOTES', {
  url: (uid: string) => api.topicNotesPath(uid),
  read: (response) => requireRows(response).map(readNote),
  quiet: true,
});

export const topicCompletedCourses = pagedList({
  name: 'syllabusCompletedCourses',
  request: 'syllabus/FETCH_SYLLABUS_COMPLETED_COURSES',
  url: api.topicCompletedCoursesPath,
  key: (uid) => uid,
  readRow: readSyllabusCourse,
  quiet: true,
});
export const selectTopicCompletedCourses = topicCompletedCourses.select;

// Further courses and their filters

/** A filter option. The value 0 means all and is never stored. */
export interface FilterOption {
  readonly value: string | number;
  readonly label: string;
}

type FilterValue = FilterOption['value'] | null;

export const moreCourses = pagedList({
  name: 'moreCourses',
  request: 'syllabus/FETCH_MORE_COURSES',
  url: (uid: string, status: FilterValue, courseType: FilterValue, language: FilterValue) =>
    api.topicMoreCoursesPath(uid, status, courseType, language),
  key: (uid, ...filters) => [uid, ...filters.map((value) => value ?? 0)].join('_'),
  readRow: readSyllabusCourse,
});

const ALL_COURSES: FilterOption = { value: 0, label: 'All courses' };

export const courseStatusList: readonly FilterOption[] = [
  ALL_COURSES,
  { value: 3, label: 'Upcoming courses' },
  { value: 2, label: 'Ongoing courses' },
  { value: 1, label: 'Completed courses' },
];

export const courseTypeList: readonly FilterOption[] = [
  ALL_COURSES,
  { value: 2, label: 'Theory courses' },
  { value: 1, label: 'Crash courses' },
  { value: 3, label: 'Practice courses' },
];

/** The language options of a goal's courses; only "all" until its filters have loaded. */
export const courseLanguageList = (filters?: CourseFilters): readonly FilterOption[] => [
  { value: 0, label: 'All languages' },
  ...(filters?.languages ?? []).map(({ code, display_name }) => ({ value: code, label: display_name })),
];

export type CourseFilters = ReturnType<typeof readCourseFilters>;
const readCourseFilters = (response: unknown) => ({
  languages: readRecords(readRecord(response).languages).map(({ code, display_name }) => ({
    code: readText(code),
    display_name: readText(display_name),
  })),
});

/** Only adds languages to choose from, so a failure stays quiet. */
export const fetchCourseFilters = defineRequest('syllabus/FETCH_COURSE_FILTERS', {
  url: (goalUid: string) => api.courseFiltersPath(goalUid),
  read: readCourseFilters,
  quiet: true,
});

/** The selected filters; null means all. */
export interface FilterOptions {
  readonly selectedCourseStatus: FilterOption | null;
  readonly selectedCourseType: FilterOption | null;
  readonly selectedCourseLanguage: FilterOption | null;
}

export const NO_FILTERS: FilterOptions = {
  selectedCourseStatus: null,
  selectedCourseType: null,
  selectedCourseLanguage: null,
};

/** In the order in which `getMoreCourses` takes them. */
export const filterValuesOf = (options: FilterOptions) =>
  [
    options.selectedCourseStatus?.value ?? null,
    options.selectedCourseType?.value ?? null,
    options.selectedCourseLanguage?.value ?? null,
  ] as const;

const setFilters = defineAction<{ uid: string; options: FilterOptions }>('syllabus/UPDATE_FILTER_OPTIONS');
export const updateFilterOptions = (options: FilterOptions, uid: string) => setFilters({ uid, options });

export const courseReducers = {
  enrolledCourses: responsesOf(fetchSyllabusEnrolledCourses),
  coursesForYou: responsesOf(fetchSyllabusCoursesForYou),
  notes: responsesOf(fetchSyllabusNotes),
  /** By goal. */
  courseFilters: responsesOf(fetchCourseFilters),
  /** Several topic pages can be open at once. */
  filterOptions: reducerOf<ByKey<FilterOptions>>(
    {},
    setFilters.on((map, { uid, options }) => withEntry(map, uid, options)),
  ),
};

interface Root {
  readonly syllabus: StateFromReducersMapObject<typeof courseReducers>;
}

export const selectTopicEnrolledCourses = ({ syllabus }: Root, uid: string) =>
  entryOf(syllabus.enrolledCourses, uid)?.results;
export const selectTopicCoursesForYou = ({ syllabus }: Root, uid: string) =>
  entryOf(syllabus.coursesForYou, uid)?.results;
export const selectTopicNotes = ({ syllabus }: Root, uid: string) => entryOf(syllabus.notes, uid);
export const selectCourseFilters = ({ syllabus }: Root, goalUid: string) =>
  entryOf(syllabus.courseFilters, goalUid);
export const selectFilterOptions = ({ syllabus }: Root, uid: string) =>
  entryOf(syllabus.filterOptions, uid) ?? NO_FILTERS;
/** A topic's further courses for the current filters. */
export const selectMoreCourses = (state: Root & PagedListsRootState, uid: string) =>
  moreCourses.select(state, uid, ...filterValuesOf(selectFilterOptions(state, uid)));

// Agreed names (see `ListFlags`)
export const getCompletedCourses = (uid: string, ...flags: ListFlags) =>
  topicCompletedCourses.get(flags, uid);
export const getMoreCourses = (
  uid: string,
  status: FilterValue,
  courseType: FilterValue,
  language: FilterValue,
  ...flags: ListFlags
) => moreCourses.get(flags, uid, status, courseType, language);
