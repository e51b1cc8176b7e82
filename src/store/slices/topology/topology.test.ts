import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { readRecords } from '@kovani/platform/read';
import { landmarks } from '@kovani/sample/service/landmarks';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { type ListName, selectList } from '../../lists/paginatorState';
import * as topology from '.';

const { goal, topicGroup } = landmarks;

function open() {
  const { store, service } = createTestStore();
  const rows = (name: ListName, key = goal.uid) =>
    readRecords(selectList(store.getState(), name, key).results);
  return { ...store, service, rows };
}

it('keeps every node that was loaded, also while another one fails', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(topology.getTopologyNodeSelf(goal.uid));
  const first = topology.selectTopologyNode(getState(), goal.uid);
  expect(first).toMatchObject({ name: goal.name, isSorvexAvailable: true, isContestFeatureEnabled: true });

  service.faults.add({ times: 1, answer: 404 });
  const failing = dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(topology.selectIsTopologyLoading(getState())).toBe(true);
  expect(await failing).toBeUndefined();
  expect(topology.selectIsTopologyLoading(getState())).toBe(false);

  await dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(topology.selectTopologyNode(getState(), topicGroup.uid)?.parent?.uid).toBe(goal.uid);
  expect(topology.selectTopologyNode(getState(), goal.uid)).toBe(first);
});

it('asks once for a list that is on its way, and shows each child once', async () => {
  const { dispatch, service, rows } = open();
  const first = dispatch(topology.getTopologyNodeChildren(topicGroup.uid));
  expect(dispatch(topology.getTopologyNodeChildren(topicGroup.uid))).toBeNull();
  await first;
  expect(service.requests).toHaveLength(1);
  const uids = rows('topologyNodeChildren', topicGroup.uid).map(({ uid }) => uid);
  expect(new Set(uids).size).toBe(5);
  expect(uids).toHaveLength(5);
});

it('asks for courses in an order, with every filter encoded', async () => {
  const { dispatch, service } = open();
  await dispatch(topology.getTopologyNodeCourses(goal.uid, false, false, 'highest-svs', ['a', 'b&c'], true));
  expect(service.requests[0]?.address).toMatch(
    /\/courses\/\?sort=highest-svs&version=2&limit=10&filters=a&filters=b%26c$/,
  );
});

it('shows the phone’s downloads of a course, and follows them', async () => {
  const { dispatch, rows } = open();
  await dispatch(topology.getTopologyNodeCourses(goal.uid));
  const key = topology.nodeCoursesKey(goal.uid);
  const uid = String(rows('topologyNodeCourses', key)[2]?.uid);
  const downloads = { [uid]: { uid, name: 'Old name', downloadedCount: 1, lessons_downloaded: 1 } };
  await dispatch(topology.getTopologyNodeCourses(goal.uid, true, true, undefined, [], true, downloads));
  const course = () => rows('topologyNodeCourses', key)[2];
  expect(course()).toMatchObject({ downloadedCount: 1 });
  expect(course()?.name).not.toBe('Old name');

  const others = rows('topologyNodeCourses', key).filter((row) => row !== course());
  const { QUEUED, NOT_DOWNLOADED } = DOWNLOAD_STATES;
  dispatch(topology.updateLessonDownloadStatusInTopologyNodeCourses(uid, 'L', QUEUED, NOT_DOWNLOADED, key));
  expect(course()).toMatchObject({ downloadedCount: 2, lessons_queued: 1, lessons_downloaded: 1 });
  expect(rows('topologyNodeCourses', key).filter((row) => row !== course())).toEqual(others);
});
