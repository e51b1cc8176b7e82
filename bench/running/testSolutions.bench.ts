/*
 * Measures how long the solutions of a long test take to show their first question after the host
 * sends their URL. The app stays loaded throughout: a round opens the screen, goes back and then
 * takes its plain-row baseline.
 */
import { settings } from '@kovani/platform/settings';
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows } from './measure';
import { slowDown } from './slowDown';
import { createSpeedProbe } from './speedProbe';

const ROUNDS = 5;

it('opens the solutions of a test of 100 questions', async () => {
  const url = `/test-solutions/${fixtures.tests.inviteOnly}`;
  const { learner, hostSends } = await openApp();
  const { page } = learner;
  await learner.see('Tests');
  await page.evaluate(createSpeedProbe, '');
  const rounds = [];
  // Runs six times for five results, since round 0 is a warm-up that isn't recorded.
  for (let round = 0; round <= ROUNDS; round++) {
    const since = performance.now();
    await hostSends('onUrlChange', { url: settings.webSite + url });
    await page.waitForFunction(() => document.body.textContent?.includes('Question 1'));
    const run = performance.now() - since;
    await learner.back();
    // Without this wait, the next round could find the old screen's text and stop its clock at
    // once.
    await learner.seeNo('Question 1');
    // The first round loads the screen's code.
    if (round === 0) await slowDown(page);
    else rounds.push(await comparePlainRows(page, run));
  }
  printRatio('the first of 100 solutions on a slow phone (aim: 500 ms), against 200 plain rows', rounds);
});
