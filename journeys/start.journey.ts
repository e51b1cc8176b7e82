import { expect, it } from 'vitest';
import { openApp } from './openApp';

it('starts the open house without the rest of the app', async () => {
  const { learner } = await openApp({ flowtype: 'openhouse', dark: true });
  await learner.see("This open house can't be opened yet");
  expect(await learner.page.title()).toBe('Kovani');
});
