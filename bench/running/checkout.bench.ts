/*
 * Times two taps on the way to a subscription, each until its text is on the page, with a delay on
 * the service. The delay is added once the first page is up, so it doesn't slow the opening.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows, startMeasuring } from './measure';

const ROUNDS = 5;
const ROUND_TRIP = 100;

it('opens the plans', async () => {
  const { learner, service } = await openApp({ url: `/goal/medical/${fixtures.goal.uid}/sorvex` });
  const { page } = learner;
  await learner.see('View SORVEX plans');
  await startMeasuring(page);
  service.faults.add({ delay: ROUND_TRIP });

  /** From a tap until a text is on the page. */
  async function timeTap(button: string, awaited: string) {
    // Timed inside the page, so that messages between test and browser aren't counted.
    const run = await learner.find(button).evaluate(async (element: HTMLElement, text) => {
      const since = performance.now();
      element.click();
      // Looks once a frame, so the time is accurate to about one frame.
      while (!document.body.textContent.includes(text)) await new Promise(requestAnimationFrame);
      return performance.now() - since;
    }, awaited);
    await page.waitForTimeout(900);
    return comparePlainRows(page, run);
  }

  const editions = [];
  const plans = [];
  for (let round = 0; round < ROUNDS; round++) {
    editions.push(await timeTap('View SORVEX plans', 'Choose a subscription'));
    plans.push(await timeTap('Continue with SORVEX', 'one-time payment'));
    // Both steps back wait for their page, so that each round starts where the last one did.
    await learner.back();
    await learner.see('Choose a subscription');
    await learner.back();
    await learner.see('View SORVEX plans');
  }
  const conditions = `on a slow phone with round trips of ${ROUND_TRIP} ms (aim: 1 s), against 200 plain rows`;
  printRatio(`the editions ${conditions}`, editions);
  printRatio(`the plans ${conditions}`, plans);
});
