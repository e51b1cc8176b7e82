/*
 * Checks that a save or its removal reaches every one of six kinds of paged lists that already
 * hold the item. Each case loads items A and B, saves B with one request type and removes the save
 * with the other, reading the marks back from the store after each step. A list that follows only
 * one of the two request types therefore fails.
 */
import { isSavedRecord } from '@kovani/app/models/marks';
import { readRecords } from '@kovani/platform/read';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import { selectList } from '../../lists/paginatorState';
import { getEducatorLists } from '../profile';
import {
  getTopologyNodeChildrenCourses,
  getTopologyNodeCourses,
  getTopologyNodeLists,
  nodeCoursesKey,
} from '../topology';
import { getCompletedCourses, getWatchHistory } from '../user';
import { bookmarkItem, deleteBookmarkItemWithoutGoal } from '.';

const ITEMS = [{ uid: 'A' }, { uid: 'B' }];

it.each([
  ['watchHistory', getWatchHistory('key')],
  ['completedCourses', getCompletedCourses('key')],
  ['educatorLists', getEducatorLists('E1', 'key')],
  ['topologyNodeCourses', getTopologyNodeCourses('key')],
  ['topologyNodeLists', getTopologyNodeLists('key')],
  ['topologyNodeChildrenCourses', getTopologyNodeChildrenCourses('key')],
] as const)('shows a save made elsewhere in %s', async (name, load) => {
  const { store, service } = createTestStore();
  const { dispatch, getState } = store;
  // This list's rows hold their courses one level down, so A and B are nested in a single row T.
  const results = name === 'topologyNodeChildrenCourses' ? [{ uid: 'T', courses: ITEMS }] : ITEMS;
  vi.spyOn(service, 'handle').mockImplementation(async () => Response.json({ results }));
  const key = name === 'topologyNodeCourses' ? nodeCoursesKey('key') : 'key';
  // Flattens nested courses, so both shapes give the marks of A and B in that order and one
  // expectation fits every case.
  const marks = () =>
    readRecords(selectList(getState(), name, key).results)
      .flatMap((row) => (row.courses ? readRecords(row.courses) : row))
      .map(isSavedRecord);
  await dispatch(load);
  await dispatch(bookmarkItem('B', 1, 'GOAL'));
  expect(marks()).toEqual([false, true]);
  await dispatch(deleteBookmarkItemWithoutGoal('B', 1));
  expect(marks()).toEqual([false, false]);
});
