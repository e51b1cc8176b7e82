/*
 * Measures frame time while messages pour into a class's chat, against the same slowed-down page
 * before they start.
 */
import { expect, it } from 'vitest';
import { openLiveClass } from '../../journeys/openLiveClass';
import { printRatio } from '../compare';
import { frameTime } from './frameTime';
import { slowDown } from './slowDown';

it('keeps up with a busy chat', async () => {
  const { learner, command } = await openLiveClass({ isPaused: true });
  const { page } = learner;
  await page.getByText('Neurons stay in G0').waitFor({ timeout: 60_000 });
  await page.waitForTimeout(4000);
  await slowDown(page);
  const baseline = await frameTime(page);
  let count = 0;
  // The text is built first and raises the count, so message 7 comes from classmate 7.
  const chatting = setInterval(() => command('say', { text: `Message ${++count}`, classmate: count }), 50);
  const run = await frameTime(page).finally(() => clearInterval(chatting));
  // Polls because the last messages may still be on their way. No earlier message contains the
  // highest number, so exactly one must match.
  await expect.poll(() => page.getByText(`Message ${count}`).count(), { timeout: 10_000 }).toBe(1);
  printRatio('a frame during 20 chat messages a second on a slow phone, against a silent chat', [
    { run, baseline },
  ]);
});
