import {
  getAppContextDataForKey,
  getEventReponseForDataKey,
  getFullEventResponse,
  getScreenReponseForScreenKey,
} from '@kovani/app/services/appContext';
import { readRecord, readText } from '@kovani/platform/read';
import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import type { SuccessAction } from '../requestAction';
import { me, updateUserMeFromAndroid } from '../slices/user';
import { fetchProgrammeDetails } from '../slices/zelra';
import { custombindActionCreators } from '../storeHelpers';
import { addDataKeys } from './eventStore';

it('adds data keys to inner objects first, and skips rating counts', () => {
  const rows = [{ author: { uid: 'A' }, rating_counts: { 5: 3 } }, { author: { uid: 'B' } }];
  addDataKeys(rows, 'courses__');
  expect(rows).toEqual([
    { author: { uid: 'A', dataKey: 'courses__0' }, rating_counts: { 5: 3 }, dataKey: 'courses__1' },
    { author: { uid: 'B', dataKey: 'courses__2' }, dataKey: 'courses__3' },
  ]);
});

it('stores responses by data key and screen until another learner signs in', async () => {
  const { store } = createTestStore();
  const screen = custombindActionCreators({ fetchProgrammeDetails }, store.dispatch, 'Course');
  const { uid } = fixtures.runningCourse;
  const { result, screenKey } = (await screen.fetchProgrammeDetails(uid)) as SuccessAction;
  expect(screenKey).toMatch(/^Course__\d+$/);
  expect(getEventReponseForDataKey(readText(readRecord(result).dataKey))).toMatchObject({ uid });
  expect(getScreenReponseForScreenKey(readText(screenKey))).toEqual({ zelra_course_details: result });
  await store.dispatch(me());
  expect(getAppContextDataForKey('me.uid')).toBe(fixtures.learners.subscribed.uid);
  expect(getAppContextDataForKey('zelraGoalID')).toBe(fixtures.goal.uid);

  store.dispatch(updateUserMeFromAndroid({ uid: 'OTHER' }));
  expect(getAppContextDataForKey('me.uid')).toBe('OTHER');
  expect(getAppContextDataForKey('zelraGoalID')).toBeUndefined();
  expect(getFullEventResponse()).toEqual({});
});
