import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { setOpenHouseDetails } from '@kovani/class-player/store/slices/openHouse';
import { expect, it, vi } from 'vitest';
import { getOwnHandState } from '../selectors';
import { OpenHouseRaiseHandController } from './OpenHouseRaiseHandController';
import type { RoomLinks } from './roomLinks';

it.each([
  [true, 'APPROVED', []],
  [false, undefined, [[7, 4]]],
])(
  'restores an earlier raised hand if that is allowed, otherwise completes it: %s',
  (allowed, state, closed) => {
    const store = configureOpenHouseStore();
    store.dispatch(setOpenHouseDetails({ uid: 'me' }));
    const socket = { sendCompleteRaisedHand: vi.fn() };
    const room = { store, socket } as unknown as RoomLinks;
    const hands = new OpenHouseRaiseHandController(room, { allowPreviouslyRaisedHand: allowed });
    const payload = [{ uid: 'me', id: 7, state: 2 }];
    hands.onMessage({ type: 'RAISE_A_HAND', action: 'GET_RAISED_HANDS', payload, sender: {}, fields: {} });
    expect([getOwnHandState(store.getState()), socket.sendCompleteRaisedHand.mock.calls]).toEqual([
      state,
      closed,
    ]);
  },
);
