/*
 * Tests the topology slice against the sample service: single nodes stored by uid, a paged list of
 * children, and the url built for a node's courses. `open` gives a test a store and service of its
 * own.
 */
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import * as topology from './topology';

const { goal, topicGroup } = fixtures;

function open() {
  const { store, service } = createTestStore();
  return { ...store, service };
}

it('keeps every loaded node, also when another one fails', async () => {
  const { dispatch, getState, service } = open();
  await dispatch(topology.getTopologyNodeSelf(goal.uid));
  const first = topology.selectTopologyNode(getState(), goal.uid);
  expect(first).toMatchObject({ name: goal.name, isSorvexAvailable: true, isContestFeatureEnabled: true });

  // One 404, so the same node can be loaded successfully further down.
  service.faults.add({ times: 1, response: 404 });
  const failing = dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(getState().topology.selfLoading).toBe(true);
  // A failed load resolves to undefined and doesn't throw.
  expect(await failing).toBeUndefined();
  expect(getState().topology.selfLoading).toBe(false);

  await dispatch(topology.getTopologyNodeSelf(topicGroup.uid));
  expect(topology.selectTopologyNode(getState(), topicGroup.uid)?.parent?.uid).toBe(goal.uid);
  // The first node must still be the same object after another one failed and was then loaded.
  expect(topology.selectTopologyNode(getState(), goal.uid)).toBe(first);
});

it('doesn’t request a loading list again, and shows each child once', async () => {
  const { dispatch, getState, service } = open();
  const first = dispatch(topology.topologyNodeChildren.load(topicGroup.uid));
  // While the first load runs, a second one for the same list gives null, and the count below
  // shows that it sent nothing.
  expect(dispatch(topology.topologyNodeChildren.load(topicGroup.uid))).toBeNull();
  expect(getState().topology.childrenLoading).toBe(true);
  await first;
  expect(getState().topology.childrenLoading).toBe(false);
  expect(service.requests).toHaveLength(1);
  const { results } = topology.topologyNodeChildren.select(getState(), topicGroup.uid);
  const uids = results.map(({ uid }) => uid);
  // Five different uids in a list of five: the two checks together rule out duplicates.
  expect(new Set(uids).size).toBe(5);
  expect(uids).toHaveLength(5);
});

it('requests courses with their order and encoded filters', async () => {
  const { dispatch, service } = open();
  // The arguments after the uid are `loadMore`, `useVersion3`, sort, filters and `reset`. False
  // for the second gives `version=2`, and the limit of 10 is the default. `b&c` must arrive as
  // `b%26c`, because a bare `&` would end the filter after `b`.
  await dispatch(topology.getTopologyNodeCourses(goal.uid, false, false, 'highest-svs', ['a', 'b&c'], true));
  expect(service.requests[0]?.url).toMatch(
    /\/courses\/\?sort=highest-svs&version=2&limit=10&filters=a&filters=b%26c$/,
  );
});
