/*
 * Checks that each retry in `Main` mounts the class screen anew, with a fresh store and a fresh
 * `preprocessorKey`. A small screen registered as the live class prints its store's state, sets a
 * goal and asks for a retry.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Text } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { afterEach, expect, it } from 'vitest';
import { type ClassDataRoot, setGoalId } from '../store/slices/classData';
import type { ClassScreenProps } from './classProps';
import { classScreens } from './classScreens';
import Main from './Main';

afterEach(cleanup);

let tries = 0;

function Class({ preprocessorKey, onRetry }: ClassScreenProps) {
  // The initialiser runs once per mount, so the number counts tries and not renders.
  const [number] = useState(() => ++tries);
  const dispatch = useDispatch();
  const { userId, goalId, isAsyncStorageDataFetched } = useSelector(
    ({ classData }: ClassDataRoot) => classData,
  );
  const state = { number, userId, goalId, isAsyncStorageDataFetched };
  keys.add(preprocessorKey);
  return (
    <>
      <Text onPress={() => dispatch(setGoalId('G1'))}>{JSON.stringify(state)}</Text>
      <Text onPress={onRetry}>Retry</Text>
    </>
  );
}

const keys = new Set<number>();

it('begins each try on a new store, which learns of the stored flags too', async () => {
  Object.assign(classScreens, { LiveClassScreen: Class });
  render(<Main userId="U1" />);
  for (const number of [1, 2, 3]) {
    // `JSON.stringify` leaves out an undefined `goalId`, so a goal left over from the last try
    // would break the match.
    const begun = JSON.stringify({ number, userId: 'U1', isAsyncStorageDataFetched: true });
    fireEvent.click(await screen.findByText(begun));
    await screen.findByText(/"goalId":"G1"/);
    fireEvent.click(screen.getByText('Retry'));
  }
  // The first try and three retries make four keys.
  await waitFor(() => expect(keys.size).toBe(4));
});
