/*
 * Plays a learner who takes tests in the app's page, against a sample service that can be told to
 * fail. A journey opens the app with openApp, acts through learner by the texts on the screen, and
 * then checks what the learner sees, the requests the service received or the calls made to the
 * host. The first two share start, which begins at a test's introduction and ends once question 1
 * is on the screen.
 */
import { settings } from '@kovani/platform/settings';
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service';
import { findCourse } from '../sample/service/world/courses';
import type { Learner } from './learner';
import { openApp } from './openApp';

const intro = `/test/warm-up/${fixtures.tests.short}`;

async function start(learner: Learner) {
  await learner.tap('test instructions');
  await learner.tap(/^Start (test|quiz)$/);
  await learner.tap('Start');
  await learner.see('Question 1');
}

it('takes a test from the Tests tab to its marks, although the network fails once', async () => {
  const { learner, service } = await openApp();
  await learner.tap('Tests');
  await learner.page
    .getByRole('link')
    .filter({ hasText: findCourse('TSR0000001')?.name })
    .first()
    .click();
  await learner.tap('Warm-up: Physics and Chemistry');
  await learner.see('5 questions • 20 marks');
  await start(learner);

  await learner.tap('60 m');
  await learner.tapNext('Save & Next');
  await learner.tap('Mark for review');
  await learner.see('Unmark question');
  await learner.tap('Momentum');
  await learner.tap('Torque');
  // Added just before the save it is meant for: the answer to question 2 gets the 500 and is kept
  // on the phone. With times at 1, the fault is then used up.
  service.faults.add({ path: 'question_response', response: 500, times: 1 });
  await learner.tapNext('Save & Next');
  await learner.see(/^1 answer saved on this phone/);
  await learner.tap('−12 cm');
  await learner.tapNext('Save & Next');
  await learner.tapNext('Save & Next');
  await learner.type('Type in your answer', '11');
  await learner.tap('Finish');
  await learner.see('Question 5, answered, current question');
  await learner.tap('Finish Test');
  // Questions 1, 2, 3 and 5 have answers by now. The second save after '−12 cm' passed question 4
  // without one, so exactly one is open.
  await learner.see(/^1 question is still open/);
  await learner.tap('Finish anyway');

  await learner.see('11 / 20');
  // The answer that failed has to go out again in a bulk request, which the marks alone wouldn't
  // show.
  expect(service.requests.some(({ url }) => url.includes('bulk_question_response'))).toBe(true);
  const calls = await learner.page.evaluate(() => window.sampleHost.calls.map(({ name }) => name));
  expect(calls).toContain('Activity.gotoTestResultScreen');

  await learner.back();
  await learner.tap('Your attempts');
  await learner.see('11/20 marks');
  await learner.see('See full leaderboard');
});

it('restores the unsent answer and the remaining time after the app was killed', async () => {
  const { learner, service } = await openApp({ url: intro });
  await start(learner);
  // Has no times, so it lasts until clear and the answer is still unsent when the page reloads.
  service.faults.add({ path: 'question_response', response: 'lost' });
  await learner.tap('60 m');
  await learner.tapNext('Save & Next');
  await learner.see(/^1 answer saved on this phone/);

  // 86_400_000 ms is a whole day. The timer must still show 28 or 29 minutes afterwards, so the
  // time away doesn't count against the test.
  await learner.page.clock.setFixedTime(Date.now() + 86_400_000);
  await learner.page.reload();
  await learner.see('Question 1');
  await learner.see(/^2[89]:\d\d$/);
  expect(await learner.page.getByRole('radio', { checked: true }).innerText()).toContain('60 m');
  // Has to come before the test is finished: the 4 marks need the restored answer to reach the
  // service.
  service.faults.clear();
  await learner.back();
  await learner.tap('Finish Test');
  await learner.tap('Finish anyway');
  await learner.see('4 / 20');
});

it('shows a new learner where the tests are', async () => {
  const { learner } = await openApp({ url: '/tests?isD7Flow=true' });
  await learner.see('Tests are here');
});

it('marks the first-week test on the phone, and shows its solutions', async () => {
  const { learner, hostSends } = await openApp();
  await learner.see('Tests');
  await hostSends('onUrlChange', {
    url: `${settings.webSite}/test/first?meta=${encodeURIComponent('Feature Activation - D7')}`,
  });
  await learner.see('Select all correct answers');
  // Submitted without a choice, which is why the solutions say that it wasn't attempted.
  await learner.tap('Submit');
  await learner.see('2 of 5');
  await learner.back();
  await learner.tap('Finish Test');
  await learner.tap('Finish anyway');
  await learner.see(/^You were ranked 25 in this test/);
  await learner.tap('View solutions');
  await learner.see("YOU DIDN'T ATTEMPT");
  await learner.tap('View solution');
  await learner.see('Solution');
});

it('opens a scholarship test from a host link, and offers another attempt to a learner who fails it', async () => {
  const { learner, service } = await openApp({
    url: `/test/${fixtures.tests.scholarship}?meta=1&isScholarship=true`,
  });
  await learner.page.getByRole('radio').first().click();
  await learner.tap('Finish');
  await learner.tap('Finish Test');
  await learner.tap('Finish anyway');
  await learner.see('SCHOLAR10');
  await learner.see('Reattempt test');
  // The result and its offer have to appear without a finish_quiz request.
  expect(service.requests.some(({ url }) => url.includes('finish_quiz'))).toBe(false);
});
