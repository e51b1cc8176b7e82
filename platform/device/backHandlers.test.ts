import { expect, it } from 'vitest';
import { pressBack, pushHandler, setRootHandler } from './backHandlers';

it('asks the newest handler first, the root last, until one takes the press', () => {
  const asked: string[] = [];
  const handler = (name: string, takes: boolean) => () => {
    asked.push(name);
    return takes;
  };
  setRootHandler(handler('root', true));
  const page = pushHandler(handler('page', false));
  const sheet = pushHandler(handler('sheet', true));
  expect(pressBack()).toBe(true);
  sheet.remove();
  expect(pressBack()).toBe(true);
  page.remove();
  setRootHandler(undefined);
  expect(pressBack()).toBe(false);
  expect(asked).toEqual(['sheet', 'page', 'root']);
});
