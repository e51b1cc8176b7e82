import { configureOpenHouseStore } from '@kovani/class-player/roots/configureOpenHouseStore';
import { addReactingUsers } from '@kovani/class-player/store/slices/openHouse';
import { pass } from '@kovani/sample/testRoom';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { ReactionsAnimation } from './ReactionsAnimation';

it('plays at once for the user, and after a moment of their own for others', async () => {
  vi.useFakeTimers();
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
  await pass(1100);
  expect(reacting()).toBe('me,other');
  await pass(500);
  expect(reacting()).toBe('other');
  await pass(500);
  expect(reacting()).toBe('');
});
