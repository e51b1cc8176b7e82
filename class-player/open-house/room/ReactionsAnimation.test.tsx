/*
 * Follows two reactions through the store with fake timers, and reads from reactingUsers when each
 * has ended.
 */
import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { addReactingUsers } from '@kovani/class-player/store/slices/openHouse';
import { advanceTime } from '@kovani/sample/testRoom';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { ReactionsAnimation } from './ReactionsAnimation';

it('plays the user’s reaction at once, and others’ after random delays', async () => {
  vi.useFakeTimers();
  // Fixes the random wait at 0.5 × 1500 = 750 ms. The user's own reaction then ends at 1200 ms and
  // the other one at 750 + 1200 = 1950 ms, so the checks at 1100, 1600 and 2100 ms fall on either
  // side of each end.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const store = configureOpenHouseStore();
  render(
    <Provider store={store}>
      <ReactionsAnimation uid="me" reactionType="AUDIENCE" isSelf />
      <ReactionsAnimation uid="other" reactionType="HANDS_RAISED" isSelf={false} />
    </Provider>,
  );
  const reacting = () => [...store.getState().openHouse.reactingUsers].join();
  act(() => void store.dispatch(addReactingUsers(['me', 'other'])));
  await advanceTime(1100);
  expect(reacting()).toBe('me,other');
  await advanceTime(500);
  expect(reacting()).toBe('other');
  await advanceTime(500);
  expect(reacting()).toBe('');
});
