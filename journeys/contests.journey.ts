/*
 * Plays contests in the app against a sample service whose sections are moved on by commands.
 * `openWith` sets the service's clock and the contest's start before it opens the app, and hands
 * back the controls of both. The tests then alternate between `skipTo`, which moves on to a
 * section, and `answerRight`, which submits an answer there. They cover enrolment, a whole contest
 * and a missed round.
 */
import { expect, it } from 'vitest';
import { createService, fixtures, type SampleService } from '../sample/service';
import type { Learner } from './learner';
import { chooseRight, quizControls } from './liveQuizControls';
import { openApp } from './openApp';

const { code, name } = fixtures.contest;

/** The contest's sections end only when a journey skips them. */
async function openWith(launch: Parameters<typeof openApp>[0], startsIn: number, serverAhead = 0) {
  const controls = quizControls(createService(), code);
  // Both commands run before the app opens, so its first requests already meet the shifted clock
  // and the new start.
  controls.run('shift', { seconds: serverAhead });
  controls.run('startIn', { seconds: startsIn });
  return { ...controls, ...(await openApp(launch, controls.service)) };
}

const home = `/vantor/${fixtures.goal.uid}`;

/** What one right answer can earn. */
const ROUND_SCORE = /^([6-9]\d|1[0-2]\d)$/;

async function answerRight(learner: Learner, service: SampleService) {
  await chooseRight(learner, service, code);
  await learner.tap('Submit');
  // Waiting for this text keeps a later skip from ending the question before the answer has been
  // taken.
  await learner.see('Submitted');
}

it('opens the contest home from the Tests tab, and enrols with credits', async () => {
  const { learner, service } = await openWith(
    {
      uid: fixtures.learners.lightEdition.uid,
      user_default_goal_id: fixtures.goal.uid,
    },
    3600,
  );
  await learner.tap('Tests');
  await learner.tap('Kovani Vantor');
  await learner.tap('Class 12');
  await learner.see('All Vantors');
  await learner.page.getByText('Enroll now').filter({ visible: true }).last().click();
  await learner.see('Enroll using');
  await learner.page.getByText('Enroll now').last().click();
  await learner.see(/Awesome, You’re in!/);
  // Exactly one request may save the enrolment, so a doubled one fails here too.
  expect(service.requests.filter(({ url }) => url.includes(`${fixtures.contest.uid}/save/`))).toHaveLength(1);
});

it('plays a contest from its lobby to its solutions, with a failed poll and a server five minutes ahead', async () => {
  const { learner, service, run, skipTo } = await openWith({ url: home }, 29, 300);
  await learner.tap('Class 12');
  await learner.see('Start');
  // Ten minutes leave time to go through the lobby, where 29 seconds could run out before the
  // language is chosen.
  run('startIn', { seconds: 600 });
  await learner.tap('Start');
  await learner.tap('English');
  await learner.see('42 live');
  await learner.see(/^Starts in/);
  // One request for the screen fails just before the start moves to 3 seconds away, so the app can
  // show the new start only if it goes on polling.
  service.faults.add({ path: '/screen/', response: 500, times: 1 });
  run('startIn', { seconds: 3 });
  await learner.see('Starting in...');

  await skipTo('QUESTION', learner);
  await answerRight(learner, service);
  await skipTo('ROUND_SUMMARY', learner);
  await learner.see('Your score from Round 1');
  // The pattern takes 60 to 129 as a whole text, so neither 59 nor 130 passes.
  await learner.see(ROUND_SCORE);
  await learner.see(/^Round 2 starts in/);
  await skipTo('QUESTION', learner);
  await answerRight(learner, service);
  // The wait begins before the skip, since the response could otherwise arrive before anyone
  // listens for it.
  const badges = learner.page.waitForResponse(
    (response) => response.request().method() === 'GET' && response.url().includes('badgesAndRating'),
    { timeout: 30_000 },
  );
  await skipTo('ROUND_SUMMARY', learner);
  await learner.see(/^Contest results in/);
  // `finished` also waits for the body, so the badges have arrived before the contest goes on to
  // its summary.
  await (await badges).finished();
  await skipTo('SUMMARY', learner);
  await learner.tap('Your rating');
  await learner.tap('You unlocked a badge!');

  await learner.see('Asha, you performed better than 100% learners');
  await learner.see('Badges unlocked');
  await learner.see(/^Weekend Warriors/);
  await learner.tap('View solutions');
  await learner.see('YOU GOT IT RIGHT');
  await learner.tap('Save');
  await learner.see('Saved');
  const calls = await learner.page.evaluate(() => window.sampleHost.calls);
  // The last such call counts, as earlier ones may have asked for the screen to stay on.
  expect(calls.findLast((call) => call.name.endsWith('keepScreenActive'))).toMatchObject({ args: [false] });

  await learner.back();
  await learner.seeNo('YOU GOT IT RIGHT');
  await learner.back();
  await learner.seeNo('Badges unlocked');
  await learner.tap(name);
  await learner.see('Asha, you performed better than 100% learners');
  expect(service.requests.some(({ url }) => url.includes('ended_quiz_details'))).toBe(true);
}, 120_000);

it('reveals a contest’s answer, and shows no old score for a round that the learner missed', async () => {
  const { learner, service, run, skipTo } = await openWith({ url: home }, 29);
  await learner.tap('Class 12');
  await learner.tap('Start');
  // The service moves on to the question while the learner still has to choose a language.
  run('skip', { to: 'QUESTION' });
  await learner.tap('English');
  await answerRight(learner, service);
  await skipTo('ANSWER', learner);
  await learner.see('Score gained for 1st question');
  await skipTo('ROUND_SUMMARY', learner);
  await learner.see('Your score from Round 1');
  await learner.see(ROUND_SCORE);
  await skipTo('QUESTION', learner);
  await learner.see('Round 2');
  await skipTo('ROUND_SUMMARY', learner);
  // The 0 must stand in the same parent as the label of Round 2, since a 0 elsewhere on the page
  // proves nothing.
  await learner.page
    .getByText('Your score from Round 2')
    .locator('..')
    .getByText('0', { exact: true })
    .waitFor();
});
