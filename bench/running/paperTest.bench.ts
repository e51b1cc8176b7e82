/*
 * Times the tap that marks a question in a test on paper whose list has been filled up to 100. The
 * route must be in place before the test opens, as it changes the response that brings the
 * questions.
 */
import { it } from 'vitest';
import { openApp } from '../../journeys/openApp';
import { fixtures } from '../../sample/service';
import { printRatio } from '../compare';
import { comparePlainRows, startMeasuring, timeToPaint } from './measure';

const QUESTIONS = 100;
const ROUNDS = 6;

it('marks one of 100 questions of a test on paper', async () => {
  const { learner } = await openApp();
  const { page } = learner;
  await page.route(/sts-quiz\/.*\/enroll/, async (route) => {
    const response = await route.fetch();
    const session = await response.json();
    const written = session.question_with_user_choices;
    // Repeats the last question under uids of its own. With 10 written questions it adds 90, from
    // MORE0 to MORE89.
    const more = Array.from({ length: QUESTIONS - written.length }, (_, index) => ({
      ...written.at(-1),
      uid: `MORE${index}`,
    }));
    await route.fulfill({
      response,
      json: { ...session, question_with_user_choices: [...written, ...more] },
    });
  });
  await learner.see('Syllabus');
  await page.evaluate(
    (url) => window.sampleHost.openLayer({ url }),
    `/test/${fixtures.openTestOnPaper.uid}?meta=1`,
  );
  await learner.see('97 QUESTIONS');
  await startMeasuring(page);
  const rounds = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Either label matches, so a round can tap the button in whatever state the one before left
    // it.
    const run = await timeToPaint(learner.find(/^(Mark as attempted|Attempted)$/));
    // Lets the work that follows the tap finish, so that it doesn't slow the plain rows drawn
    // next.
    await page.waitForTimeout(600);
    rounds.push(await comparePlainRows(page, run));
  }
  printRatio('marking one of 100 written questions on a slow phone, against 200 plain rows', rounds);
});
