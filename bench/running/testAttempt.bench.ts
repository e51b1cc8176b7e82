/*
 * Measures two moves in a long test, to the next question and to the overview, and then how much
 * of the page the running clock touches. `timeTap` pairs a tap's time with a plain-row baseline
 * taken right after it, and `printRatio` gets seven such pairs for either move.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows, startMeasuring, timeToPaint } from './measure';

const ROUNDS = 7;

it('moves through a test of 200 questions', async () => {
  const { learner } = await openApp({ url: `/test/${fixtures.tests.long}` });
  const { page } = learner;
  await learner.see('Question 1');
  await startMeasuring(page);

  /** From a tap until the next frame has been painted. */
  async function timeTap(text: string) {
    const run = await timeToPaint(learner.find(text));
    // Gives work that the tap set off time to finish, so that it doesn't slow the baseline.
    await page.waitForTimeout(600);
    return comparePlainRows(page, run);
  }

  const moves = [];
  const overviews = [];
  for (let round = 0; round < ROUNDS; round++) {
    moves.push(await timeTap('Save & Next'));
    overviews.push(await timeTap('Physics'));
    await learner.see('Instructions');
    await learner.back();
    // The overview has to be gone before the next round taps on the question's screen.
    await learner.seeNo('Instructions');
  }
  printRatio('the next question on a slow phone (aim: 100 ms), against 200 plain rows', moves);
  printRatio(
    'the overview of 200 questions on a slow phone (aim: 150 ms), against 200 plain rows',
    overviews,
  );

  const touched = await page.evaluate(async () => {
    // A set counts a node once however often it changes. For added or removed children, the node
    // counted is their parent.
    const nodes = new Set<Node>();
    const observer = new MutationObserver((changes) => {
      for (const { target } of changes) nodes.add(target);
    });
    observer.observe(document.body, {
      subtree: true,
      childList: true,
      characterData: true,
      attributes: true,
    });
    await new Promise((resolve) => setTimeout(resolve, 3000));
    return nodes.size;
  });
  process.stdout.write(`Nodes that three ticks of the clock change: ${touched}\n`);
});
