/*
 * Reads the syllabus state for the screens. Most of the data is looked up by the key the reducer
 * stored it under, while the paged course lists come from the paginator's state through
 * `selectList`. `selectMoreCourses` joins the two: it takes a topic's filters from the syllabus
 * and builds from them the key of the paged list.
 */
import { type PaginatorRootState, selectList } from '../../lists/paginatorState';
import { entryOf } from '../../sliceTools';
import { moreCoursesKey, NO_FILTERS } from './actions';
import type { SyllabusState } from './reducer';

/**
 * Names just the part of the state used here, so a root state with further slices fits as well.
 */
interface SyllabusRootState {
  readonly syllabus: SyllabusState;
}

// These return undefined until the response arrives

export const selectTopicGroups = ({ syllabus }: SyllabusRootState, goalUid: string) =>
  entryOf(syllabus.topicGroup, goalUid);
export const selectSyllabusTopics = ({ syllabus }: SyllabusRootState, topicGroupUid: string) =>
  entryOf(syllabus.topic, topicGroupUid);
/** The name of a topic or concept, taken from its parent pages' data. */
export const selectPlaceName = ({ syllabus }: SyllabusRootState, uid: string) =>
  Object.values(syllabus.topic)
    .flatMap((group) => group?.children ?? [])
    .flatMap((topic) => [topic, ...topic.children])
    .find((place) => place.uid === uid)?.name;
export const selectCourseFilters = ({ syllabus }: SyllabusRootState, goalUid: string) =>
  entryOf(syllabus.courseFilters, goalUid);

/**
 * An empty array means that the response came and had no usable courses; undefined means that
 * nothing is stored yet.
 */
export const selectTopicEnrolledCourses = ({ syllabus }: SyllabusRootState, uid: string) =>
  entryOf(syllabus.enrolledCourses, uid)?.results;
export const selectTopicCoursesForYou = ({ syllabus }: SyllabusRootState, uid: string) =>
  entryOf(syllabus.coursesForYou, uid)?.results;
export const selectTopicNotes = ({ syllabus }: SyllabusRootState, uid: string) =>
  entryOf(syllabus.notes, uid);

export const selectVideoLibraryBanner = ({ syllabus }: SyllabusRootState, goalUid: string) =>
  entryOf(syllabus.videoLibraryBanner, goalUid);
export const selectRecordedTopics = ({ syllabus }: SyllabusRootState, topicGroupUid: string) =>
  entryOf(syllabus.recordedTopicGroups, topicGroupUid);
export const selectRecordedConcepts = ({ syllabus }: SyllabusRootState, batchUid: string) =>
  entryOf(syllabus.recordedConcepts, batchUid);

/**
 * The fallback is a shared constant, so a topic without stored filters gives the same reference on
 * repeated calls. An object built here would look like a change each time.
 */
export const selectFilterOptions = ({ syllabus }: SyllabusRootState, uid: string) =>
  entryOf(syllabus.filterOptions, uid) ?? NO_FILTERS;
export const selectSyllabusRedirection = ({ syllabus }: SyllabusRootState) => syllabus.redirectionUrl;

// Paged lists, whose rows `syllabusCoursesOf` reads

export const selectTopicCompletedCourses = (state: PaginatorRootState, uid: string) =>
  selectList(state, 'syllabusCompletedCourses', uid);
/** A topic's `moreCourses` list for the current filters. */
export function selectMoreCourses(state: SyllabusRootState & PaginatorRootState, uid: string) {
  const { selectedCourseStatus, selectedCourseType, selectedCourseLanguage } = selectFilterOptions(
    state,
    uid,
  );
  // The order (status, type, language) is part of the key and must match the order in which
  // `moreCourses` takes its filters. A filter that isn't set gives undefined: with a status of
  // value 3 alone, the key is built from the uid, 3, undefined and undefined.
  const values = [selectedCourseStatus, selectedCourseType, selectedCourseLanguage];
  return selectList(state, 'moreCourses', moreCoursesKey(uid, ...values.map((option) => option?.value)));
}
