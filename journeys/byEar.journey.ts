import { expect, it, vi } from 'vitest';
import { createService, fixtures } from '../sample/service';
import { byEar } from './byEar';
import { quizControls } from './liveQuizControls';
import { openApp } from './openApp';

vi.setConfig({ testTimeout: 120_000 });

const MINUTE = 60_000;

it.each([
  ['a profile', '/user/meeraraghavan', 'Meera Raghavan', 'Batches'],
  ['the plans', `/goal/medical/${fixtures.goal.uid}/subscribe`, 'Medical Entrance', /^Continue with/],
])('says once what %s is called, which draws its own title', async (_, url, title, last) => {
  const { learner } = await openApp({ url: '/library' });
  const { hear } = await byEar(learner.page);
  await learner.page.goto(learner.page.url().replace(/url=.*/, `url=${url}`));
  await learner.see(last);
  await hear(title);
});

it('goes through a timed test by ear', async () => {
  let later = 0;
  const service = createService(() => Date.now() + later);
  const { learner } = await openApp({ url: `/test/mock/${fixtures.tests.timed}` }, service);
  const { page } = learner;
  await page.clock.install();
  await page.reload();
  const { enter, hear, tabTo, focusedName } = await byEar(page);
  const wait = async (minutes: number) => {
    later += minutes * MINUTE;
    await page.clock.runFor(minutes * MINUTE);
  };

  await enter(/test instructions/);
  await enter(/^Start (test|quiz)$/);
  await enter('Start');
  await hear('Physics, question 1 of 18');
  await page.keyboard.press('Tab');
  await enter('Save & Next');
  await hear('Physics, question 2 of 18');

  await enter('Finish');
  await enter('Finish section');
  await hear(/^Finish this section\? /);
  // The focus is on the question, so a second press confirms nothing.
  for (const key of ['Enter', 'Escape', 'Escape']) await page.keyboard.press(key);

  // The learner dwells on an option until the section ends.
  await tabTo(/^(?!Save|Previous|Mark|Report|Physics).{1,12}$/);
  await wait(19);
  await hear('One minute left');
  await wait(1);
  await hear('Chemistry, question 7 of 18');
  // A habitual press answers nothing.
  await page.keyboard.press('Space');
  expect(await page.getByRole('radio', { checked: true }).count()).toBe(0);
  expect(await focusedName()).toBe('Chemistry, question 7 of 18');
});

it('goes through a live quiz by ear', async () => {
  const { run, skipTo, joinByLink } = quizControls();
  const learner = await joinByLink();
  const { hear, tabTo } = await byEar(learner.page);
  await learner.see('2 joined');
  run('skip', { to: 'QUESTION' });
  await hear('Question 1 of 2');
  await tabTo(/^A/);
  await learner.page.keyboard.press('Space');
  await tabTo('Submit');
  await learner.page.keyboard.press('Enter');
  await hear('Answer submitted');
  await skipTo('ANSWER', learner);
  await hear(/^(Good|Awesome|Yayy|Oops|Okay|Sorry|C'mon)/);
  await skipTo('QUESTION', learner);
  await hear('Question 2 of 2');
  await skipTo('SUMMARY', learner);
  await hear(/^Awesome! Your rank is \d of \d$/);
});
