import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { ClassState } from './classState';

const CROWD = 20;

it.each<[string, (state: ClassState) => number]>([
  ['say', ({ chat }) => chat.messages.length],
  ['react', ({ chat }) => chat.activeGroups.reduce((sum, { count }) => sum + count, 0)],
  ['raiseHand', ({ raiseHand }) => raiseHand.raisedHands.size],
  ['askDoubt', ({ doubts }) => doubts.questions.length],
])('changes the store seldom when the whole class is told to %s', async (command, countIn) => {
  const { room, getStore } = await enterRoom();
  const store = getStore();
  const before = countIn(store.getState());
  const states = new Set<ClassState>();
  store.subscribe(() => states.add(store.getState()));
  for (let classmate = 0; classmate < CROWD; classmate++)
    await act(async () => room.controls[command]?.({ classmate, text: `Number ${classmate}` }));
  await advanceTime(1500);
  expect(countIn(store.getState())).toBe(before + CROWD);
  expect(states.size).toBeLessThan(10);
});
