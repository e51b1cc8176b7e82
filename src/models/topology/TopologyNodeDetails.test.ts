/*
 * Checks how nested records become nodes, which ancestor counts as the goal and how level and
 * status codes map to names. The fixtures are raw records that go through the constructor, so the
 * ancestor search runs on real nodes.
 */
import { expect, it } from 'vitest';
import TopologyNodeDetails from './TopologyNodeDetails';
import { getLevelName, getOnboardingStatus, getParentGoal } from './topologyHelpers';

const goal = { uid: 'GOAL', level: 10, parent: { uid: 'CATEGORY', level: 5 } };
/**
 * The search from here passes levels 20 and 15 before it stops at 10.
 */
const group = { level: 30, parent: { level: 20, parent: { level: 15, parent: goal } } };

it.each([
  ['a group below a concept', group, 'GOAL'],
  ['a goal in its category', goal, undefined],
  ['a place without a parent', { level: 15 }, undefined],
])('finds the goal of %s', (_, json, uid) => {
  // Optional chaining turns a null goal into the undefined that the last two rows expect.
  expect(getParentGoal(new TopologyNodeDetails(json))?.uid).toBe(uid);
});

it('reads a node with alternative field names, an image URL and children', () => {
  const children = [{ uid: 'T1', courses_count: 3 }];
  const node = new TopologyNodeDetails({ name: 'Medical', icon_url: 'm.png', children });
  expect(node).toMatchObject({ short_name: '', displayName: 'Medical', icon: 'm.png', isNonTestPrep: false });
  expect(node.children).toMatchObject([{ id: 'T1', courseCount: 3, childrenNames: null }]);
  // `toBe` compares identity: without `children_names`, the raw array itself is kept.
  expect(node.childrenNames).toBe(children);
  expect(new TopologyNodeDetails({ name: 'Medical', short_name: 'Med' }).displayName).toBe('Med');
});

it('returns the known levels and onboarding states', () => {
  expect([10, 30, 23, undefined].map(getLevelName)).toEqual(['objective', 'group', null, null]);
  expect([1, 5, 10, undefined].map(getOnboardingStatus)).toEqual(['New', 'Incomplete', 'Completed', 'New']);
});
