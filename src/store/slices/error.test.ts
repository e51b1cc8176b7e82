import { fixtures } from '@kovani/sample/service/fixtures';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { loadStreakData } from './creditStreak';
import { clearError, errorReducer, raiseSuccess } from './error';
import { notificationList } from './notifications';
import { findTopologyNode } from './topology';
import { getExpTimeStamps } from './user';
import { fetchPendingPaymentStatus } from './zelra';

it('keeps the message until it is cleared', () => {
  const raised = errorReducer(undefined, raiseSuccess('Saved'));
  expect(raised.api_error).toEqual({ message: 'Saved', type: 'success' });
  expect(errorReducer(raised, { type: 'user/ME' })).toBe(raised);
  expect(errorReducer(raised, clearError()).api_error).toBeNull();
});

it('shows no message for background requests', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ response: 404 });
  const { uid } = fixtures.goal;
  await store.dispatch(getExpTimeStamps());
  await store.dispatch(loadStreakData());
  await store.dispatch(notificationList.refresh());
  await store.dispatch(fetchPendingPaymentStatus(uid));
  await store.dispatch(findTopologyNode(uid));
  expect(service.requests).toHaveLength(5);
  expect(store.getState().error.api_error).toBeNull();
});
