/*
 * Times reloads of the schedule on a slowed page, each against plain rows drawn by the same page.
 * The first load isn't timed: the probe is added after it, as an init script that runs anew in
 * each reload before the page's own scripts.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows } from './measure';
import { slowDown } from './slowDown';
import { createSpeedProbe } from './speedProbe';

const ROUNDS = 7;

it('starts on the schedule', async () => {
  const { learner } = await openApp();
  const { page } = learner;
  await learner.see(fixtures.liveClass.name);
  await page.addInitScript(createSpeedProbe, fixtures.liveClass.name);
  await slowDown(page);
  const rounds = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.reload();
    const run = await page.evaluate(() => window.speedProbe.start);
    // Lets the rest of the start finish, so that it doesn't slow the plain rows.
    await page.waitForTimeout(1000);
    rounds.push(await comparePlainRows(page, run, 5000));
  }
  printRatio(
    "start to the schedule's first class on a slow phone (aim: 1,500 ms), against 5,000 plain rows",
    rounds,
  );
});
