import { expect, it } from 'vitest';
import { RaiseHandMapUtil, RaiseHandUtil, UserType } from './raiseHand';

it.each([
  [
    { id: 4, sender: { uid: 'ME', name: 'Asha K Rao' } },
    { requestId: 4, firstName: 'Asha', isSelf: true },
  ],
  [
    { id: 4, uid: 'ME', text: '{"request_id":9,"uid":"B","state":2}' },
    { requestId: 9, isSelf: false, state: 'APPROVED' },
  ],
  [
    { state: '2', user_type: 0, config: '{"feedId":7}' },
    { state: 'PENDING', userType: 0, feedId: 7 },
  ],
])('reads %j', (message, hand) => {
  expect(RaiseHandMapUtil.getRaiseHandObject(message, 'ME')).toMatchObject(hand);
});

it.each([{ text: '{' }, { config: 'feed' }])('drops %j', (message) => {
  expect(RaiseHandMapUtil.getRaiseHandObject(message)).toBeUndefined();
});

it('orders hands by arrival, or premium learners first', () => {
  const payloads = ['4', '3', '2', '1'].map((uid, at) => ({
    uid,
    user_type: at % 2 ? UserType.SORVEX : UserType.FREE,
  }));
  const hands = RaiseHandMapUtil.getRaisedHandsArray(payloads);
  const plain = RaiseHandMapUtil.addRaiseHand(new Map(), hands);
  expect([...RaiseHandMapUtil.addRaiseHand(plain, hands.slice(0, 1)).keys()]).toEqual(['4', '3', '2', '1']);
  expect([...RaiseHandMapUtil.addRaiseHandPrioritizingSorvex(plain, []).keys()]).toEqual([
    '3',
    '1',
    '4',
    '2',
  ]);
});

it('puts an approved hand first in a list, and moves only that one into the call', () => {
  const hands = RaiseHandUtil.getRaisedHandsArray([{ uid: 'A' }, { uid: 'B' }, { uid: 'B', state: 2 }]);
  const approved = RaiseHandUtil.getApprovedRaisedHand(hands);
  const list = approved ? RaiseHandUtil.approveRaiseHand(hands, approved) : [];
  expect(RaiseHandUtil.setLearnerInCall(list)).toMatchObject([
    { uid: 'B', state: 'IN_CALL' },
    { uid: 'A', state: 'PENDING' },
  ]);
});

it.each([
  ['the first hand', undefined, 'A'],
  ['the last of the given learners', ['B', 'C', 'X'], 'C'],
  ['nothing of other learners', ['X'], undefined],
])('finds %s with a request', (_, uids, uid) => {
  const hands = RaiseHandMapUtil.getRaisedHandsMap(['A', 'B', 'C'].map((own) => ({ uid: own, id: 7 })));
  expect(RaiseHandMapUtil.getRaiseHandObjectFromRequestId(hands, 7, uids)?.uid).toBe(uid);
});
