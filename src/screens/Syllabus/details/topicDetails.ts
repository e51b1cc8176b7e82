/*
 * Ties a topic's page to the store: the requests made when it opens, the actions it can dispatch
 * and the state it reads. The topic's uid links these parts: mapTopicState takes it from the route
 * parameters and hands it to the per-topic selectors, while firstRequests puts it into every
 * request it builds. The props type is derived from the mapping and the action table, so a field
 * or action added to either reaches the page's props without a second declaration.
 */
import { resumePractice } from '@kovani/app/components/practice/launchPractice';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { resolveFirstRequests } from '@kovani/app/store/firstRequests';
import {
  fetchPracticeTopologies,
  fetchPracticeTopologyData,
  selectPracticeTopicData,
  selectPracticeTopics,
  setcurrentPracticeSessionGoalId,
  updateTopologySource,
} from '@kovani/app/store/slices/practiceSet';
import * as syllabus from '@kovani/app/store/slices/syllabus';
import { getTopologyNodeSelf, selectTopologyNode } from '@kovani/app/store/slices/topology';
import { enrollZelraCourseInSubscription } from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { type BoundActionCreators, quietly } from '@kovani/app/store/storeHelpers';
import { readText } from '@kovani/platform/read';
import { type SyllabusScreenProps, selectSyllabusLearner, syllabusActions } from '../SyllabusScreen';

const readParams = paramsReader('SyllabusTopicDetails', { uid: required(readText) });

export const SCREEN = 'SyllabusTopicDetails';

/** The requests that a topic's page makes when it opens. */
export const firstRequests = (uid: string, hasPractice: boolean) => [
  syllabus.fetchSyllabusEnrolledCourses(uid),
  syllabus.fetchSyllabusCoursesForYou(uid),
  syllabus.fetchSyllabusNotes(uid),
  syllabus.topicCompletedCourses.refresh(uid),
  syllabus.moreCourses.refresh(uid, null, null, null),
  ...(hasPractice ? [fetchPracticeTopologies(uid), quietly(fetchPracticeTopologyData(uid))] : []),
];

/**
 * The shared syllabus actions are spread first, so an entry below with the same name would replace
 * the shared one.
 */
export const topicActions = {
  ...syllabusActions,
  resolveFirstRequests,
  // Wrapped in quietly, as the topology data request is in firstRequests; the
  // fetchPracticeTopologyData entry below is passed unwrapped.
  loadNode: (uid: string) => quietly(getTopologyNodeSelf(uid)),
  fetchCourseFilters: syllabus.fetchCourseFilters,
  fetchSyllabusEnrolledCourses: syllabus.fetchSyllabusEnrolledCourses,
  loadMoreCourses: syllabus.moreCourses.loadMore,
  reloadMoreCourses: syllabus.moreCourses.refresh,
  updateFilterOptions: syllabus.updateFilterOptions,
  enrollZelraCourseInSubscription,
  fetchPracticeTopologyData,
  setcurrentPracticeSessionGoalId,
  updateTopologySource,
  resumePractice,
};

/**
 * The title comes from the topology node and falls back to selectPlaceName while the store has no
 * node or name for this uid. Course filters are looked up by goal instead of by topic, with an
 * empty uid when the learner has no current goal. Keys written after the learner spread win over
 * learner fields of the same name.
 */
export function mapTopicState(state: RootState, { navigation }: ScreenProps) {
  const learner = selectSyllabusLearner(state);
  const uid = readParams(navigation).uid;
  const node = selectTopologyNode(state, uid);
  return {
    ...learner,
    uid,
    node,
    title: node?.name ?? syllabus.selectPlaceName(state, uid),
    enrolledCourses: syllabus.selectTopicEnrolledCourses(state, uid),
    coursesForYou: syllabus.selectTopicCoursesForYou(state, uid),
    notes: syllabus.selectTopicNotes(state, uid),
    practiceData: selectPracticeTopicData(state, uid),
    practiceTopologies: selectPracticeTopics(state, uid),
    completedCourses: syllabus.selectTopicCompletedCourses(state, uid),
    moreCourses: syllabus.selectMoreCourses(state, uid),
    filterOptions: syllabus.selectFilterOptions(state, uid),
    courseFilters: syllabus.selectCourseFilters(state, learner.currentGoal?.uid ?? ''),
  };
}

export type TopicProps = SyllabusScreenProps &
  ReturnType<typeof mapTopicState> &
  BoundActionCreators<typeof topicActions>;
