import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act } from '@testing-library/react';
import { expect, it } from 'vitest';
import type { ClassState } from './classState';
import { applySoon } from './playerStore';
import { setContextIdInDoubt, upVoteQuestion } from './slices/doubts';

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

it('keeps the order of what others do and what follows at once', async () => {
  const { dispatch, getState } = (await enterRoom()).getStore();
  const [doubt] = getState().doubts.questions;
  if (!doubt) throw new Error('The sample has no doubt');
  // A vote brings the room's copy of the doubt, which can't know of a hand that is raised for it later.
  for (let vote = 0; vote < 2; vote++) dispatch(applySoon(upVoteQuestion(doubt, false)));
  dispatch(setContextIdInDoubt(doubt.intId, 1));
  await advanceTime(1000);
  expect(getState().doubts.questions[0]?.contextId).toBe(1);
});
