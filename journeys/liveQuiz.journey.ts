/*
 * Plays live quizzes through the app while the test moves the quiz from section to section.
 * Joining is tried from the Tests tab, by link and by ID, and one quiz is hosted on one phone and
 * played on another. Phones meet in a quiz by sharing one service, which is passed to openApp. The
 * controls act on that same service, so a skip there has to reach the phones as an event.
 */
import { expect, it, vi } from 'vitest';
import { fixtures } from '../sample/service';
import type { Learner } from './learner';
import { chooseRight, isScreenAwake, quizControls, quizHome } from './liveQuizControls';
import { openApp } from './openApp';

vi.setConfig({ testTimeout: 120_000 });

/**
 * Copying the ID is what closes the sheet. The clipboard permission comes first, as the browser
 * may otherwise refuse the copy.
 */
async function closeIdSheet(learner: Learner) {
  await learner.page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await learner.page.getByRole('dialog').getByText('Copy', { exact: true }).click();
  await learner.page.getByRole('dialog').waitFor({ state: 'hidden' });
}

/**
 * Expects the quiz home to be open. The sheet has a "Join quiz" button of its own, so the second
 * click is limited to the dialog.
 */
async function joinById(learner: Learner, code: string, language: string) {
  await learner.see('Credits earned');
  await learner.page.getByRole('button', { name: 'Join quiz' }).last().click();
  await learner.type('Quiz ID', code);
  await learner.page.getByRole('dialog').getByRole('button', { name: 'Join quiz' }).click();
  await learner.see('What is your preferred language?');
  await learner.tap(language);
}

it('plays a quiz from the Tests tab to its solutions, with the phone’s clock five minutes slow', async () => {
  const { service, run, skipTo } = quizControls();
  quizControls(service, 'LQ7310');
  // Puts the server's clock 300 seconds ahead before the app opens. The countdown must then show 6
  // to 9 minutes; reckoned by the phone's clock it would be near 15 and wouldn't match.
  run('shift', { seconds: 300 });
  const { learner } = await openApp({}, service);
  await learner.tap('Tests');
  // Ten minutes on the server's clock are fifteen on the phone's.
  await learner.see(/^[6-9]m \d+s$/);
  await learner.tap('See all: Upcoming Live Quiz');
  await joinById(learner, 'ABC123', 'Hindi');
  await learner.see('2 joined');

  run('skip', { to: 'QUESTION' });
  await learner.see('Q1 of 2');
  // Three Devanagari letters in a row show that the question came in Hindi, the language chosen on
  // joining.
  await learner.see(/[\u0900-\u097f]{3}/);
  expect(await isScreenAwake(learner)).toBe(true);
  const letter = await chooseRight(learner, service);
  await learner.tap('Submit');
  await learner.see('Submitted');

  await skipTo('ANSWER', learner);
  await learner.see(`You chose option ${letter}`);
  await skipTo('LEADERBOARD', learner);
  await learner.see('You');
  // This is the second question, which was skipped without an answer, so the summary counts 1 of 2
  // as correct.
  await skipTo('ANSWER', learner);
  await learner.see('Oops, you missed this one!');

  await skipTo('SUMMARY', learner);
  await learner.see('100.00%');
  await learner.page.getByText('Correct Answers').locator('..').getByText('1 / 2').waitFor();
  await learner.tap('Solutions');
  await learner.see('You got it right 🎉');
  await learner.see('You missed this one! 😐');

  await learner.back();
  await learner.tap('Host quiz');
  await learner.see('Choose a topic');
  expect(await isScreenAwake(learner)).toBe(false);
});

it('survives a failed answer, a lost connection across a section’s end and a restart', async () => {
  const { service, run, joinByLink } = quizControls();
  const learner = await joinByLink();
  await learner.see('2 joined');
  run('start');
  await learner.see('Starting in...');

  await learner.page.context().setOffline(true);
  await learner.see('🚫 Internet connection is unstable');
  // The section changes while the phone is offline, so it has to catch up once it is connected
  // again.
  run('skip', { to: 'QUESTION' });
  await learner.page.context().setOffline(false);
  await learner.see('Q1 of 2');

  await chooseRight(learner, service);
  // Fails one answer only, so the second tap on Submit goes through.
  service.faults.add({ path: '/answer', response: 500, times: 1 });
  await learner.tap('Submit');
  await learner.see(/^Something went wrong/);
  await learner.tap('Submit');
  await learner.see('Submitted');

  run('skip', { to: 'QUESTION' });
  // Keeps the page's address but replaces its whole query, so the app loads anew at the quiz home
  // and not in the quiz.
  const restarted = new URL(learner.page.url());
  restarted.search = String(new URLSearchParams({ url: quizHome }));
  await learner.page.goto(restarted.href);
  await learner.tap('Host quiz');
  await learner.tap('Resume quiz');
  // The quiz had moved on before the restart, so resuming must lead to the second question.
  await learner.see('Q2 of 2');

  await learner.back();
  // Going back during a quiz asks first; the screen may sleep again once the learner has left.
  await learner.tap('Yes, exit');
  await learner.see('Credits earned');
  expect(await isScreenAwake(learner)).toBe(false);
});

it('hosts a quiz on one phone and plays it on another', async () => {
  const { learner: host, service } = await openApp({ url: quizHome });
  await host.tap('Host quiz');
  await host.tap('Physics');
  await host.page.getByRole('checkbox').first().click();
  await host.tap('Next');
  await host.type('Give a title for this quiz', 'Before the mock test');
  await host.tap('Create quiz');
  await host.see('Start quiz');
  // The service makes up the code, so it is read from the screen. The controls and the guest both
  // need it.
  const code = await host.find(/^HQ\d{4}$/).innerText();
  const { skipTo } = quizControls(service, code);
  await closeIdSheet(host);

  // The guest gets the host's service but another learner, so that the two count as different
  // players.
  const { learner: guest } = await openApp({ url: quizHome, uid: fixtures.learners.expired.uid }, service);
  await joinById(guest, code, 'English');
  await guest.see('Waiting for host to start the quiz');
  await host.see('7 joined');

  await host.tap('Start quiz');
  for (const learner of [host, guest]) await learner.see('Starting in...');
  // Both phones are passed, so neither is left behind in an earlier section.
  await skipTo('QUESTION', host, guest);
  for (const learner of [host, guest]) await learner.see('Q1 of 3');
  await skipTo('SUMMARY', host, guest);
  // Each phone must list the other's learner in the summary.
  await guest.see(fixtures.learners.subscribed.name);
  await host.see(fixtures.learners.expired.name);

  await host.back();
  await host.see('Upcoming Live Quiz');
});
