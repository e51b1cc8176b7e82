import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { landmarks } from '../../sample/service';
import { printRatio } from '../compare';
import { againstPlainRows } from './measure';
import { slowDown } from './slowDown';
import { createSpeedProbe } from './speedProbe';

const ROUNDS = 7;

it('starts on the schedule', async () => {
  const { learner } = await openApp();
  const { page } = learner;
  await learner.see(landmarks.liveClass.name);
  await page.addInitScript(createSpeedProbe, landmarks.liveClass.name);
  await slowDown(page);
  const rounds = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.reload();
    const run = await page.evaluate(() => window.speedProbe.start);
    await page.waitForTimeout(1000);
    rounds.push(await againstPlainRows(page, run, 5000));
  }
  printRatio(
    "start to the schedule's first class on a slow phone (aim: 1,500 ms), against 5,000 plain rows",
    rounds,
  );
});
