import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { OPEN_HOUSES } from '../../sample/service/classroom/open-house/openHouses';
import { printRatio } from '../compare';
import { slowDown } from './slowDown';

/** Covers two member polls. */
const WATCH_MS = 15_000;

async function longestFrame(room: string): Promise<number> {
  const { learner } = await openApp({ flowtype: 'openhouse', room });
  const { page } = learner;
  await page.getByText('Got it').click({ timeout: 60_000 });
  await page.waitForTimeout(8000);
  await slowDown(page);
  const longest = await page.evaluate(async (milliseconds) => {
    let longest = 0;
    for (let last = performance.now(), end = last + milliseconds; last < end; ) {
      const now = await new Promise<number>(requestAnimationFrame);
      longest = Math.max(longest, now - last);
      last = now;
    }
    return longest;
  }, WATCH_MS);
  await page.close();
  return longest;
}

it('keeps up with a crowded open house', async () => {
  const baseline = await longestFrame(OPEN_HOUSES.scripted);
  const run = await longestFrame(OPEN_HOUSES.crowded);
  printRatio('the longest frame in an open house of 5,000 on a slow phone, against one of 130', [
    { run, baseline },
  ]);
}, 180_000);
