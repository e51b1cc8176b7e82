import { expect, it } from 'vitest';
import { createAppStore } from './store';
import { custombindActionCreators } from './storeHelpers';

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
