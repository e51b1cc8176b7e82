/*
 * Goes through what follows a test: the attempts with their solutions and feedback, the filtered
 * list of solutions with its reports, and a short quiz up to its score. Two journeys make a
 * request fail and check that the app neither claims success too early nor loses the answer.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service';
import { openApp } from './openApp';

const { olderReports, short } = fixtures.tests;

it('opens two attempts, a section and the feedback', async () => {
  const { learner } = await openApp({ url: `/test/revision/${olderReports}` });
  await learner.tap('Your attempts');
  await learner.page.getByRole('button', { name: /^Attempt 2/ }).click();
  await learner.page.getByRole('radio', { name: /Attempt 1/ }).click();
  await learner.see("Topper's score");
  await learner.page.getByRole('button', { name: /^Biology.*accuracy/ }).click();
  await learner.tap('Solutions');
  await learner.see('Correct answer');
  // The first step back closes the solutions; the second leaves the report and brings up the
  // question about the experience.
  await learner.back();
  await learner.seeNo('Correct answer');
  await learner.back();
  await learner.see('How was your test experience?');
  await learner.tap(/^4 stars/);
  await learner.tap('Submit Feedback');
  await learner.see('Feedback submitted');
  await learner.see('Your attempts');
});

it('filters, saves and reports a solution, and confirms only a report that arrived', async () => {
  const { learner, service } = await openApp({ url: `/test-solutions/${olderReports}` });
  await learner.tap('All Solutions');
  await learner.tap('Incorrect');
  await learner.see('-1 MARK');
  await learner.tap('Save');
  await learner.see('Saved');
  await learner.tap('View solution');
  await learner.tap('REPORT AN ISSUE');
  await learner.tap('The answer is wrong');
  // The service's own message must appear in place of the confirmation. The fault is used up after
  // one request, so the second Report arrives.
  service.faults.add({ path: 'FBSOLUTION', response: 400, message: 'Please name a reason', times: 1 });
  await learner.tap('Report');
  await learner.see('Please name a reason');
  await learner.tap('Report');
  await learner.see('Question Reported');
  // Checks the query that was sent, since the list on the screen doesn't show which filter and
  // page size were requested.
  expect(service.requests.some(({ url }) => url.includes('attempt_type=2&limit=5'))).toBe(true);
});

it('delivers a quiz answer whose first save failed before it finishes', async () => {
  const { learner, service } = await openApp({ url: `/quiz-attempt/${short}` });
  await learner.tap('Start quiz');
  await learner.tap('60 m');
  // The save of the first answer fails, and the journey goes on without any visible retry.
  service.faults.add({ path: 'question_response', response: 500, times: 1 });
  await learner.tapNext('Continue');
  await learner.tapNext('Skip for now');
  // One answered, one skipped and three remaining make five questions.
  await learner.see('1 ANSWERED, 1 SKIPPED, 3 REMAINING');
  await learner.tap('Finish Quiz');
  await learner.tap('Finish quiz');
  // Only one question was answered, so a score above 0 shows that its answer reached the service
  // in spite of the failed save.
  await learner.see('You scored 4 out of 20');
});
