/*
 * Tests the syllabus slice from dispatched request to selector, against the sample service and its
 * fixtures. `open` creates a store with its service for a test, so loaded data and injected faults
 * don't carry over to the next. The tests cover storage by key, batched first requests, filtered
 * and paged courses, and recorded lessons.
 */
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { resolveFirstRequests } from '../../firstRequests';
import * as syllabus from '.';

const { goal, goalWithoutPlan, topicGroup, flatTopicGroup, enrolledTopic, newTopic } = fixtures;

/**
 * Puts the service beside the store's own methods, so a test can take `dispatch`, `getState` and
 * `service` in one step.
 */
function open(...preset: Parameters<typeof createTestStore>) {
  const { store, service } = createTestStore(...preset);
  return { ...store, service };
}

it('stores topic groups by goal, and topics by group', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(syllabus.fetchSyllabusTopicGroups(goal.uid));
  // A second goal is loaded before the first is read, to show that its response doesn't replace
  // the first one's.
  await dispatch(syllabus.fetchSyllabusTopicGroups(goalWithoutPlan.uid));
  const groups = syllabus.selectTopicGroups(getState(), goal.uid) ?? [];
  expect(groups.find(({ uid }) => uid === topicGroup.uid)).toMatchObject({ name: topicGroup.name });

  await dispatch(syllabus.fetchSyllabusTopics(topicGroup.uid));
  await dispatch(syllabus.fetchSyllabusTopics(flatTopicGroup.uid));
  const topics = syllabus.selectSyllabusTopics(getState(), topicGroup.uid);
  expect(topics).toMatchObject({ children_level_flag: 2 });
  const topic = topics?.children.find(({ uid }) => uid === enrolledTopic.uid);
  expect(topic).toMatchObject({ window: 1, window_count: 1 });
  expect(topic?.children[0]?.progress).toBeGreaterThan(0);
  expect(syllabus.selectSyllabusTopics(getState(), flatTopicGroup.uid)?.children_level_flag).toBe(1);

  // A failed reload must leave the stored topics alone. `toBe` checks for the same object, so even
  // an equal copy would fail.
  service.faults.add({ response: 404 });
  await dispatch(syllabus.fetchSyllabusTopics(topicGroup.uid));
  expect(syllabus.selectSyllabusTopics(getState(), topicGroup.uid)).toBe(topics);
});

/**
 * Five requests, which batches of three split into 3 + 2. That is where the 2 in the expected
 * counts comes from.
 */
const firstRequests = (uid: string) => [
  syllabus.fetchSyllabusEnrolledCourses(uid),
  syllabus.fetchSyllabusCoursesForYou(uid),
  syllabus.fetchSyllabusNotes(uid),
  syllabus.topicCompletedCourses.refresh(uid),
  syllabus.moreCourses.refresh(uid, null, null, null),
];

// The second learner's requests are sent in batches of three.
it.each([
  ['on their own', 'subscribed', undefined, 5],
  ['in batches', 'premiumEdition', undefined, 2 + 5],
  ['on their own after a batch has failed', 'premiumEdition', 1, 2 + 2 + 3],
] as const)('loads a topic with requests that are sent %s', async (_, learner, times, count) => {
  const { dispatch, getState, service } = open({ learner });
  // With `times` undefined no fault is added. With 1, one batch request fails and its requests
  // have to be sent on their own.
  if (times) service.faults.add({ path: '/process', times, response: 500 });
  await dispatch(resolveFirstRequests(firstRequests(newTopic.uid)));
  // The last two cases both come to 7: two batches and five requests, or two batches, the two
  // requests of the one that worked and the three sent again.
  expect(service.requests).toHaveLength(count);
  const state = getState();
  // An empty array, not undefined, shows that the response was stored although the topic has no
  // enrolled courses.
  expect(syllabus.selectTopicEnrolledCourses(state, newTopic.uid)).toEqual([]);
  expect(syllabus.selectTopicCoursesForYou(state, newTopic.uid)?.length).toBeGreaterThan(0);
  expect(syllabus.selectTopicNotes(state, newTopic.uid)).toHaveLength(3);
  expect(syllabus.selectTopicCompletedCourses(state, newTopic.uid).pageCount).toBe(1);
  expect(syllabus.selectMoreCourses(state, newTopic.uid).pageCount).toBe(1);
  // The failed batch must not surface as an error, since its requests succeeded afterwards.
  expect(state.error.api_error).toBeNull();
});

it('stores further courses by filter, and loads them page by page', async () => {
  const { dispatch, getState, service } = open();
  // Skips the first status and takes the second; the default of null covers a list without one.
  const [, upcoming = null] = syllabus.courseStatusList;
  await dispatch(syllabus.moreCourses.load(topicGroup.uid, null, null, null));
  await dispatch(syllabus.moreCourses.loadMore(topicGroup.uid, null, null, null));
  // A function, because the state and the selected filters change between its calls.
  const more = () => syllabus.selectMoreCourses(getState(), topicGroup.uid);
  expect(more()).toMatchObject({ pageCount: 2 });

  await dispatch(syllabus.moreCourses.refresh(topicGroup.uid, 3, null, null));
  // The pattern ends right after the status, so it also shows that filters of null are left out of
  // the url.
  expect(service.requests.at(-1)?.url).toMatch(/more_courses\/\?topology_uid=\w+&status=3$/);
  dispatch(
    syllabus.updateFilterOptions(
      {
        selectedCourseStatus: upcoming,
        selectedCourseType: null,
        selectedCourseLanguage: null,
      },
      topicGroup.uid,
    ),
  );
  // Changing the filters makes the selector read the list loaded with status 3. The set must be
  // exactly 7 (upcoming), so an empty list would fail too.
  const states = more().results.map(({ programme }) => programme.state);
  expect(new Set(states)).toEqual(new Set([7]));
});

it('converts a topic’s recorded lessons to classes that can be opened', async () => {
  const { dispatch, getState } = open();
  await dispatch(syllabus.listAllTopics(flatTopicGroup.uid));
  const [section] = syllabus.selectRecordedTopics(getState(), flatTopicGroup.uid) ?? [];
  const topic = section?.children[0];
  await dispatch(syllabus.listAllConcepts(String(topic?.batch_uid)));
  const chapters = syllabus.selectRecordedConcepts(getState(), String(topic?.batch_uid)) ?? [];
  // The lessons of the chapters together must match the count that the topic gave beforehand.
  expect(chapters.flatMap(({ items }) => items)).toHaveLength(Number(topic?.item_count));
  expect(chapters[0]?.items[0]?.properties).toMatchObject({ state: 20, video_url: expect.any(String) });
});
