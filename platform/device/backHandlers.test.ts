/*
 * Traces four back presses through a page, a sheet above it and the root.
 */
import { expect, it } from 'vitest';
import { pressBack, pushHandler, setRootHandler } from './backHandlers';

it('calls the newest handler of the screen in front first and the root’s last, until one handles the press', () => {
  const asked: string[] = [];
  const handler = (name: string, takes: boolean) => () => {
    asked.push(name);
    return takes;
  };
  setRootHandler(handler('root', true));
  let isCovered = false;
  const screen = { isFocused: () => !isCovered };
  const page = pushHandler(screen, handler('page', false));
  const sheet = pushHandler(screen, handler('sheet', true));
  expect(pressBack()).toBe(true);
  sheet.remove();
  expect(pressBack()).toBe(true);
  isCovered = true;
  expect(pressBack()).toBe(true);
  page.remove();
  setRootHandler(undefined);
  expect(pressBack()).toBe(false);
  // The sheet takes the first press. The page declines the second, so the root gets it. The third
  // skips the covered page, and the fourth finds no handlers.
  expect(asked).toEqual(['sheet', 'page', 'root', 'root']);
});
