import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { setOpenHouseDetails } from '@kovani/class-player/store/slices/openHouse';
import type { UnknownRecord } from '@kovani/platform/read';
import { expect, it, vi } from 'vitest';
import { getOwnHandState } from '../selectors';
import { OpenHouseRaiseHandController } from './OpenHouseRaiseHandController';
import type { RoomLinks } from './roomLinks';

function enterRoom() {
  const store = configureOpenHouseStore();
  store.dispatch(setOpenHouseDetails({ uid: 'me' }));
  const socket = {
    sendGetRaisedHands: vi.fn(),
    sendRaiseHandRequest: vi.fn(),
    sendLowerHandRequest: vi.fn(),
    sendCompleteRaisedHand: vi.fn(),
  };
  const hands = new OpenHouseRaiseHandController({ store, socket } as unknown as RoomLinks);
  const receive = (action: string, payload: unknown, fields: UnknownRecord = {}) => {
    hands.onMessage({ type: 'RAISE_A_HAND', action, payload, sender: {}, fields });
    return getOwnHandState(store.getState());
  };
  return { hands, socket, receive };
}

it('takes up a hand from before, and completes one that the user has ended since', () => {
  const { hands, socket, receive } = enterRoom();
  const list = () => receive('GET_RAISED_HANDS', [{ uid: 'me', id: 7, state: 2 }]);
  expect(list()).toBe('APPROVED');
  hands.lower();
  expect([list(), socket.sendCompleteRaisedHand.mock.calls]).toEqual([undefined, [[7, 4]]]);
});

it('keeps down what the user lowers while the list of hands is on its way', () => {
  const { hands, socket, receive } = enterRoom();
  const confirm = (id: number) => receive('RAISE_HAND_REQUEST', undefined, { uid: 'me', id });
  hands.raise();
  confirm(7);
  hands.onSubscribed();
  hands.lower();
  expect(receive('GET_RAISED_HANDS', [])).toBeUndefined();

  hands.onSubscribed();
  hands.raise();
  hands.lower();
  receive('GET_RAISED_HANDS', []);
  expect(confirm(8)).toBeUndefined();
  expect(socket.sendRaiseHandRequest).toHaveBeenCalledTimes(2);
  expect(socket.sendLowerHandRequest.mock.calls).toEqual([[7], [8]]);
});
