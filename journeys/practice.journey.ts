/*
 * Drives practice sessions in the built app from their different entry points: the Practice tab,
 * the Tests tab, a topic's page and a class of a course. Some sessions are handed to the host,
 * where the journeys check the arguments of the recorded call; others run inside the app, where
 * they answer questions. Faults added to the service make single requests fail, and a second tap
 * then has to succeed. Each journey opens its own app, so none depends on the progress of another.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service';
import type { Learner } from './learner';
import { openApp } from './openApp';

/**
 * The index counts from 0 among the buttons named exactly "Start"; without the exact match, "Start
 * practice" would be counted too.
 */
const start = (learner: Learner, index: number) =>
  learner.page.getByRole('button', { name: 'Start', exact: true }).nth(index).click();

/** Picks the last option, or types a number that is wrong. */
async function answer(learner: Learner) {
  const input = learner.page.getByPlaceholder('Type your answer here...');
  // isVisible answers at once without waiting, so Submit must be on the screen before the kind of
  // question is decided. Otherwise a number question that is still loading would be taken for one
  // with options.
  await learner.see('Submit');
  if (await input.isVisible()) await input.fill('-7');
  else await learner.page.getByRole('radio').or(learner.page.getByRole('checkbox')).last().click();
  await learner.tap('Submit');
}

/**
 * Polls the host's recorded calls for the latest attempt and yields its first argument, or
 * undefined as long as there is none. The poll is returned without a matcher, so the caller must
 * add one and await it.
 */
const expectLastAttempt = ({ page }: Learner) =>
  expect.poll(
    async () =>
      (await page.evaluate(() => window.sampleHost.calls)).findLast(
        ({ name }) => name === 'Activity.openPracticeAttemptScreen',
      )?.args[0],
    { timeout: 10_000 },
  );

it('practises in the host app, and shows the new level afterwards', async () => {
  const { learner } = await openApp();
  await learner.tap('Practice');
  await learner.see('1,292 XP');
  await learner.see('3 days streak');
  await learner.tap('Physics');
  await learner.see('Previous year questions');
  await start(learner, 3);
  await learner.tap('Start practice');
  await expectLastAttempt(learner).toMatchObject({
    UIDs: expect.stringContaining(fixtures.goal.uid),
    noOfQuestions: 10,
    language: 1,
  });
  await learner.tap('Finish');
  await learner.tap('Back');
  await learner.see('You reached a new level');
  await learner.tap('Continue');
  await learner.see('Level 4');
  // The streak was 3 days before the practice, so this label exists only if the finished session
  // was counted.
  await learner.tap('4 days streak');
  await learner.see('Yesterday');
  await learner.back();
  await learner.tap('Leaderboard');
  await learner.see(/^You have earned .* in the last 7 days/);
});

it('marks the free questions of a special goal in the app', async () => {
  const { learner } = await openApp({ user_default_goal_id: fixtures.specialGoal.uid, url: '/practice' });
  await learner.tap('Medicine');
  await start(learner, 0);
  await learner.see('Question 1');
  for (let number = 1; number <= 5; number += 1) {
    await answer(learner);
    // Accepts either verdict, since the last option may happen to be the right one. Looking for it
    // also confirms that the answer was handled before the next tap.
    await learner.see(/^(Inc|C)orrect answer$/);
    await learner.tap(number < 5 ? 'Next question' : 'Finish practice');
  }
  // A score of 5 out of 5 is not accepted: at least one of the five answers has to be wrong.
  await learner.see(/^[0-4] \/ 5$/);
  await learner.tap('Done');
  await learner.see('Topics');
}, 90_000);

it("resumes a subscriber's session, resends a failed answer, and asks for feedback", async () => {
  const { learner, service } = await openApp({ uid: fixtures.learners.nursing.uid, url: '/practice' });
  await learner.tap('Medicine');
  await learner.tap('Resume');
  await learner.see('Question 5');
  // Only one request fails, so the first Submit shows the error and the second tap sends the same
  // answer again.
  service.faults.add({ path: '/answer/', response: 500, times: 1 });
  await answer(learner);
  await learner.see(/^Something went wrong/);
  await learner.tap('Submit');
  await learner.tap('Next question');
  await learner.see('Question 6');
  await learner.back();
  // The session resumed at question 5, so four were done; the answer just given makes five.
  await learner.see(/^You have completed 5 out of 10 questions/);
  await learner.tap('Finish');
  await learner.tap('Dislike');
  await learner.tap('Translation');
  // The failed feedback must leave the form open, with "Can be better" still shown, so that the
  // second Submit feedback can work.
  service.faults.add({ path: 'FBPRACTICE', response: 500, times: 1 });
  await learner.tap('Submit feedback');
  await learner.see('Can be better');
  await learner.tap('Submit feedback');
  await learner.see('Thanks for your feedback');
  await learner.tap('Done');
  // Finishing the session must also remove the offer to resume it.
  await learner.seeNo('Resume');
}, 60_000);

it('resumes a suggested practice from the Tests tab, and then starts it again', async () => {
  const { learner } = await openApp();
  await learner.tap('Tests');
  // A locator is looked up again at each use. This one matches both labels, so it can follow the
  // button as its text changes from Resume to Start.
  const button = learner.page.getByText(/^(Start|Resume)$/).first();
  await learner.tap('Resume');
  await learner.see('Submit');
  await learner.back();
  await learner.tap('Finish');
  await learner.tap('Done');
  await expect.poll(() => button.textContent(), { timeout: 10_000 }).toBe('Start');
  await button.click();
  await expectLastAttempt(learner).toMatchObject({ UIDs: expect.stringContaining(fixtures.goal.uid) });
});

it("resumes and starts a practice from a topic's page", async () => {
  const { uid } = fixtures.specialGoal;
  const url = `/goal/nursing/${uid}/syllabus/topic/${uid}1T1`;
  const { learner } = await openApp({ uid: fixtures.learners.nursing.uid, url });
  await learner.tap('Resume');
  await learner.see('Question 5');
  await learner.back();
  await learner.tap('Finish');
  await learner.tap('Done');
  await learner.see('Practice Questions');
  // The finished session must not be offered again; the new one below starts from question 1
  // instead of 5.
  await learner.seeNo('Resume');
  await learner.tap('Practice Questions');
  await learner.tap('Start practice');
  await learner.see('Question 1');
});

it("starts the practice of a course's class, and shows it as completed", async () => {
  const { learner } = await openApp({ url: `/course/${fixtures.runningCourse.uid}` });
  await learner.tap(/^Week 1:/);
  await learner.tap('Start practice');
  await learner.see('Finish');
  await expectLastAttempt(learner).toMatchObject({
    isDPPFlow: true,
    quizUID: expect.stringMatching(/^DPP/),
  });
  await learner.tap('Finish');
  await learner.see(/^View .*practice$/);
});
