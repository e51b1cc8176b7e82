import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { loadUserInfo } from './slices/profile';
import { createAppStore } from './store';
import { custombindActionCreators, quietly, withReason } from './storeHelpers';

it('adds the screen’s key to everything that it dispatches', () => {
  const creators = {
    tell: (count: number) => ({ type: 'screen/TELL', count }),
    ask: () => (_dispatch: unknown, _getState: unknown, screenKey?: string) => screenKey,
  };
  const { dispatch } = createAppStore();
  const screen = custombindActionCreators(creators, dispatch, 'Course__old');
  const screenKey = screen.ask();
  expect(screenKey).toMatch(/^Course__\d{13}$/);
  expect(screen.tell(3)).toEqual({ type: 'screen/TELL', count: 3, screenKey, finiteListCall: true });
  expect(custombindActionCreators(creators, dispatch, 'Course').ask()).not.toBe(screenKey);
});

it('tells why the requests of one call failed, whatever else fails meanwhile', async () => {
  const { store, service } = createTestStore();
  service.faults.add({ path: 'asha', response: 400, message: 'This profile is private' });
  service.faults.add({ path: 'meera', response: 400, message: 'Another reason' });
  const creators = {
    load: loadUserInfo,
    loadLater: () => async (dispatch: typeof store.dispatch) => {
      await dispatch(quietly(loadUserInfo('meera')));
      return dispatch(loadUserInfo('asha'));
    },
  };
  const screen = custombindActionCreators(creators, store.dispatch, 'Profile');
  const calls = [
    withReason(() => screen.load('meera')),
    withReason(() => screen.loadLater()),
    withReason(() => screen.load('vikramrathore')),
  ];
  await Promise.all(calls.map(([sent]) => sent));
  expect(calls.map(([, getReason]) => getReason())).toEqual([
    'Another reason',
    'This profile is private',
    undefined,
  ]);
});
