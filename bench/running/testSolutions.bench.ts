import { settings } from '@kovani/platform/settings';
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { landmarks } from '../../sample/service';
import { printRatio } from '../compare';
import { createSpeedProbe } from './speedProbe';

const ROUNDS = 5;
const SLOWDOWN = 6;

it('opens the solutions of a test of 100 questions', async () => {
  const url = `/test-solutions/${landmarks.tests.inviteOnly}`;
  const { learner, hostSends } = await openApp();
  const { page } = learner;
  await learner.see('Tests');
  await page.evaluate(createSpeedProbe, '');
  const devTools = await page.context().newCDPSession(page);
  const rounds = [];
  for (let round = 0; round <= ROUNDS; round++) {
    const since = performance.now();
    await hostSends('onUrlChange', { url: settings.webSite + url });
    await page.waitForFunction(() => document.body.textContent?.includes('Question 1'));
    const run = performance.now() - since;
    await learner.back();
    await learner.seeNo('Question 1');
    // The first round loads the screen's code.
    if (round === 0) await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    else rounds.push({ run, baseline: await page.evaluate(() => window.speedProbe.drawPlainRows(200)) });
  }
  printRatio('the first of 100 solutions on a slow phone (aim: 500 ms), against 200 plain rows', rounds);
});
