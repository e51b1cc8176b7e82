/*
 * Times two steps of practising on a slowed page: opening the tab and moving to the next question.
 * `slowed` must come before `timeTap`, because it installs the probe that draws the plain rows,
 * and it lets the first screen load at full speed.
 */
import { it } from 'vitest';
import type { Learner } from '../../journeys/learner';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows, startMeasuring, timeToPaint } from './measure';

const ROUNDS = 3;

/** From a tap until the frame that shows `text`. */
async function timeTap(learner: Learner, label: string, text: string) {
  // `text` must not be on the page before the tap, or the first frame would already end the
  // timing.
  const run = await timeToPaint(learner.find(label), text);
  return comparePlainRows(learner.page, run);
}

async function slowed(learner: Learner, ready: string) {
  await learner.see(ready);
  await startMeasuring(learner.page);
}

it('opens the practice tab', async () => {
  const { learner } = await openApp();
  await slowed(learner, 'Syllabus');
  const opening = await timeTap(learner, 'Practice', 'questions today');
  printRatio("the practice tab's first content on a slow phone (aim: 500 ms), against 200 plain rows", [
    opening,
  ]);
});

it('moves to the next practice question', async () => {
  const { learner } = await openApp({ uid: fixtures.learners.nursing.uid, url: '/practice' });
  await learner.tap('Medicine');
  await learner.tap('Resume');
  await slowed(learner, 'Question 5');
  const input = learner.page.getByPlaceholder('Type your answer here...');
  const rounds = [];
  for (let round = 0; round < ROUNDS; round++) {
    // A question takes either a typed answer or a choice, of which the first is picked.
    if (await input.isVisible()) await input.fill('1');
    else await learner.page.getByRole('radio').or(learner.page.getByRole('checkbox')).first().click();
    // Stays outside the timing, which covers only the step to the next question.
    await learner.tap('Submit');
    // The session resumes at question 5, so the first round waits for question 6 and the third for
    // question 8.
    rounds.push(await timeTap(learner, 'Next question', `Question ${6 + round}`));
  }
  printRatio('the next practice question on a slow phone (aim: 100 ms), against 200 plain rows', rounds);
});
