/*
 * Keeps the loaded syllabus data, the chosen course filters and a pending deep link. When a
 * request succeeds, its handler takes the key from the action (a goal, topic group, topic or
 * batch), converts `result` with a reader from `records` and puts it into the matching map with
 * `withEntry`. Requests have handlers for success alone, so a failed one leaves earlier data as it
 * was. The selectors read the maps with the same keys, so a handler and its selector must agree on
 * them.
 */
import { readOptionalText, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { type ByKey, reducerOf, rowsOf, successOf, withEntry } from '../../sliceTools';
import type { FilterOptions } from './actions';
import * as types from './actionTypes';
import type { FilterOption } from './constants';
import * as records from './records';

const { requests } = types;

/**
 * The rows sit in an object under `results`, which the two course selectors unwrap.
 */
interface CourseItems {
  readonly results: readonly records.SyllabusCourseItem[];
}

export interface SyllabusState {
  // By goal
  readonly topicGroup: ByKey<readonly records.TopicGroup[]>;
  readonly courseFilters: ByKey<records.CourseFilters>;
  readonly videoLibraryBanner: ByKey<readonly records.BannerEntry[]>;
  // By topic group
  readonly topic: ByKey<records.TopicGroupChildren>;
  readonly recordedTopicGroups: ByKey<readonly records.RecordedSection[]>;
  // By topic or concept
  readonly enrolledCourses: ByKey<CourseItems>;
  readonly coursesForYou: ByKey<CourseItems>;
  readonly notes: ByKey<readonly records.TopicNote[]>;
  // By batch
  readonly recordedConcepts: ByKey<readonly records.RecordedChapter[]>;

  /** By topic, since several topic pages can be open at once. */
  readonly filterOptions: ByKey<FilterOptions>;
  /** A deep link kept until the syllabus tab opens it. */
  readonly redirectionUrl: string | null;
}

const initialState: SyllabusState = {
  topicGroup: {},
  courseFilters: {},
  videoLibraryBanner: {},
  topic: {},
  recordedTopicGroups: {},
  enrolledCourses: {},
  coursesForYou: {},
  notes: {},
  recordedConcepts: {},
  filterOptions: {},
  redirectionUrl: null,
};

/**
 * Used for both enrolled and suggested courses. The result can be shorter than the response, since
 * rows without a uid or name are dropped.
 */
const readCourses = (body: unknown): CourseItems => ({
  results: records.syllabusCoursesOf(rowsOf(body)),
});

/** The "all" option has the value 0 and isn't stored. */
const isOption = (value: unknown): value is FilterOption => Boolean(readRecord(value).value);

/**
 * Keeps the option object itself or gives null. An option with value 3 is stored as it is; one
 * with value 0, or something that isn't an option, becomes null, which stands for no filter.
 */
const readOption = (value: unknown) => (isOption(value) ? value : null);

/**
 * Rebuilds the three filters by name, so that other properties of the action's options don't reach
 * the state.
 */
const readFilterOptions = (options: UnknownRecord): FilterOptions => ({
  selectedCourseStatus: readOption(options.selectedCourseStatus),
  selectedCourseType: readOption(options.selectedCourseType),
  selectedCourseLanguage: readOption(options.selectedCourseLanguage),
});

export const syllabusReducer = reducerOf(initialState, {
  // The `uid` here is the goal's, although the other handlers for goals call it `goalUid`.
  [successOf(requests.FETCH_TOPIC_GROUP)]: (state, { uid, result }) => ({
    ...state,
    topicGroup: withEntry(state.topicGroup, uid, rowsOf(result).map(records.readTopicGroup)),
  }),
  [successOf(requests.FETCH_COURSE_FILTERS)]: (state, { goalUid, result }) => ({
    ...state,
    courseFilters: withEntry(state.courseFilters, goalUid, records.readCourseFilters(result)),
  }),
  [successOf(requests.VIDEO_LIBRARY_BANNER)]: (state, { goalUid, result }) => ({
    ...state,
    videoLibraryBanner: withEntry(
      state.videoLibraryBanner,
      goalUid,
      rowsOf(result).map(records.readBannerEntry),
    ),
  }),
  // The response is one object with a name, a flag and children, so it's read whole and not
  // through `rowsOf`.
  [successOf(requests.FETCH_TOPIC)]: (state, { topicGroupId, result }) => ({
    ...state,
    topic: withEntry(state.topic, topicGroupId, records.readTopicGroupChildren(result)),
  }),
  [successOf(requests.RECORDED_TOPICS)]: (state, { topicGroupUid, result }) => ({
    ...state,
    recordedTopicGroups: withEntry(
      state.recordedTopicGroups,
      topicGroupUid,
      rowsOf(result).map(records.readRecordedSection),
    ),
  }),
  // `topologyId` may be a topic or a concept; the three maps filled with it share this kind of
  // key.
  [successOf(requests.FETCH_ENROLLED_COURSES)]: (state, { topologyId, result }) => ({
    ...state,
    enrolledCourses: withEntry(state.enrolledCourses, topologyId, readCourses(result)),
  }),
  [successOf(requests.FETCH_COURSES_FOR_YOU)]: (state, { topologyId, result }) => ({
    ...state,
    coursesForYou: withEntry(state.coursesForYou, topologyId, readCourses(result)),
  }),
  [successOf(requests.FETCH_NOTES)]: (state, { topologyId, result }) => ({
    ...state,
    notes: withEntry(state.notes, topologyId, rowsOf(result).map(records.readNote)),
  }),
  [successOf(requests.RECORDED_CONCEPTS)]: (state, { batchUid, result }) => ({
    ...state,
    recordedConcepts: withEntry(state.recordedConcepts, batchUid, rowsOf(result).map(records.readChapter)),
  }),
  // Replaces the topic's three filters together. An option left out of the action becomes null and
  // doesn't keep its former value.
  [types.UPDATE_FILTER_OPTIONS]: (state, { topologyUid, options }) => ({
    ...state,
    filterOptions: withEntry(state.filterOptions, topologyUid, readFilterOptions(readRecord(options))),
  }),
  // A url that can't be read as text is stored as null, the same as having no redirection.
  [types.SET_SYLLABUS_DEEPLINK_REDIRECTION_URL]: (state, { url }) => ({
    ...state,
    redirectionUrl: readOptionalText(url) ?? null,
  }),
  [types.RESET_SYLLABUS_DEEPLINK_REDIRECTION_URL]: (state) => ({ ...state, redirectionUrl: null }),
});
