import { expect, it } from 'vitest';
import { createService, landmarks } from '../sample/service';
import { drawQuestions } from '../sample/service/world/questions';
import { openApp } from './openApp';

const { code, name } = landmarks.contest;

async function openWith(launch: Parameters<typeof openApp>[0]) {
  const service = createService();
  const command = (body: object) =>
    service.handle(
      new Request('http://127.0.0.1/__quiz', { method: 'POST', body: JSON.stringify({ code, ...body }) }),
    );
  await command({ command: 'startIn', seconds: 3600 });
  return { ...(await openApp(launch, service)), command };
}

const home = `/vantor/${landmarks.goal.uid}`;

it('leads from the Tests tab to the contest home, and enrols with credits', async () => {
  const { learner, service } = await openWith({
    uid: landmarks.learners.lightEdition.uid,
    user_default_goal_id: landmarks.goal.uid,
  });
  await learner.tap('Tests');
  await learner.tap('Kovani Vantor');
  await learner.tap('Class 12');
  await learner.see('All Vantors');
  await learner.page.getByText('Enroll now').filter({ visible: true }).last().click();
  await learner.see('Enroll using');
  await learner.page.getByText('Enroll now').last().click();
  await learner.see(/Awesome, You’re in!/);
  expect(
    service.requests.filter(({ address }) => address.includes(`${landmarks.contest.uid}/save/`)),
  ).toHaveLength(1);
});

it('plays a contest from its lobby to its solutions, with a failed poll and a server five minutes ahead', async () => {
  const { learner, service, command } = await openWith({ url: home });
  /** Ends sections on the server, and lets the app find its way there as it does after being in the background. */
  async function skipTo(to: string) {
    await command({ command: 'skip', to });
    await learner.page.evaluate(() => {
      for (const value of ['hidden', 'visible']) {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true });
        document.dispatchEvent(new Event('visibilitychange'));
      }
    });
  }
  async function answer(subject: 'Physics' | 'Chemistry') {
    const [question] = drawQuestions(code + subject, 1, [1], subject);
    const right = question?.answers.findIndex(({ uid }) => question.correct.includes(uid)) ?? -1;
    await learner.page.getByRole('radio').nth(right).click({ timeout: 20_000 });
    await learner.tap('Submit');
    await learner.see('Submitted');
  }

  await command({ command: 'shift', seconds: 300 });
  await command({ command: 'startIn', seconds: 29 });
  await learner.page.reload();
  await learner.tap('Class 12');
  await learner.tap('Start');
  await learner.tap('English');
  await learner.see('3 live');
  await learner.see(/^Starts in/);
  service.faults.add({ path: '/screen/', answer: 500, times: 1 });
  await command({ command: 'startIn', seconds: 3 });

  await answer('Physics');
  await skipTo('ROUND_SUMMARY');
  await learner.see('Your score from Round 1');
  await learner.see(/^([6-9]\d|1[0-2]\d)$/);
  await learner.see(/^Round 2 starts in/);
  await answer('Chemistry');
  await skipTo('ROUND_SUMMARY');
  await learner.see(/^Contest results in/);
  await learner.find('Your rating').click({ timeout: 20_000 });
  await learner.tap('You unlocked a badge!');

  await learner.see('Asha, you performed better than 100% learners');
  await learner.see('Badges unlocked');
  await learner.see(/^Weekend Warriors/);
  await learner.tap('View solutions');
  await learner.see('YOU GOT IT RIGHT');
  await learner.tap('Save');
  await learner.see('Saved');
  const calls = await learner.page.evaluate(() => window.sampleHost.calls);
  expect(calls.findLast((call) => call.name.endsWith('keepScreenActive'))).toMatchObject({ args: [false] });

  await learner.back();
  await learner.seeNo('YOU GOT IT RIGHT');
  await learner.back();
  await learner.seeNo('Badges unlocked');
  await learner.tap(name);
  await learner.see('Asha, you performed better than 100% learners');
  expect(service.requests.some(({ address }) => address.includes('ended_quiz_details'))).toBe(true);
}, 120_000);
