import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { setOpenHouseDetails } from '@kovani/class-player/store/slices/openHouse';
import { expect, it, vi } from 'vitest';
import { getOwnHandState } from '../selectors';
import { OpenHouseRaiseHandController } from './OpenHouseRaiseHandController';
import type { RoomLinks } from './roomLinks';

it('takes up a hand from before, and completes one that the user has ended since', () => {
  const store = configureOpenHouseStore();
  store.dispatch(setOpenHouseDetails({ uid: 'me' }));
  const socket = { sendCompleteRaisedHand: vi.fn(), sendLowerHandRequest: vi.fn() };
  const hands = new OpenHouseRaiseHandController({ store, socket } as unknown as RoomLinks);
  const list = () => {
    const payload = [{ uid: 'me', id: 7, state: 2 }];
    hands.onMessage({ type: 'RAISE_A_HAND', action: 'GET_RAISED_HANDS', payload, sender: {}, fields: {} });
    return getOwnHandState(store.getState());
  };
  expect(list()).toBe('APPROVED');
  hands.lower();
  expect([list(), socket.sendCompleteRaisedHand.mock.calls]).toEqual([undefined, [[7, 4]]]);
});
