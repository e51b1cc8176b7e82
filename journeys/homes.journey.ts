/*
 * Opens the app at its home screens and carries out what a learner starts from there: joining a
 * class, booking one, posting, and opening a document. Each test opens the app anew. Where time
 * must pass or the network must fail, the test steers the sample service directly, through its
 * clock and its faults.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../sample/service/fixtures';
import { openApp } from './openApp';

const { liveClass, bookableClass, goalWithoutPlan, learners, runningCourse } = fixtures;

it("opens today's class from the schedule, and returns", async () => {
  const { learner } = await openApp();
  await learner.see('Live now');
  await learner.tap(liveClass.name);
  await learner.page.getByTestId('class-area').waitFor({ state: 'attached' });
  await learner.back();
  await learner.tap('My courses');
  await learner.see(runningCourse.name);
});

// The first column only names the test. The last is a text expected on that home.
it.each([
  ['an exam goal without a plan', { uid: learners.expired.uid }, 'Live now'],
  ['a non-exam goal', { url: '/goal/x/SPEAK' }, 'Recently started'],
  ['a goal that has no plans', { url: '/goal/x/OLYMP' }, 'Library'],
  ['the special classes', { url: `/special-classes/x/${fixtures.goal.uid}` }, fixtures.liveSpecialClass.name],
])('opens the home of %s', async (_name, launch, text) => {
  const { learner } = await openApp(launch);
  await learner.see(text);
});

it('books a special class, and joins it once it has started', async () => {
  const { learner, service } = await openApp({ url: `/special-classes?goalId=${goalWithoutPlan.uid}` });
  await learner.tap(bookableClass.name);
  await learner.tap('Book');
  await learner.see('Booked');
  await learner.back();

  // The service's clock goes on running, but 95 minutes ahead, which brings it past the start of
  // the class. The learner went back first, so the class is opened anew.
  service.world.clock.now = () => Date.now() + 95 * 60_000;
  await learner.tap(bookableClass.name);
  await learner.tap('Watch');
  await learner.page.getByTestId('class-area').waitFor({ state: 'attached' });
});

it('publishes a post and comments on it, keeping the comment when sending fails', async () => {
  const { learner, service } = await openApp({ url: '/feed', uid: learners.atCentre.uid });
  await learner.tap(/^got it$/i);
  await learner.tap('Create a post');
  await learner.type('Your post', 'Who joins the revision group on Sunday?');
  await learner.tap('Publish');
  await learner.tap('Tap to refresh');
  await learner.see('Who joins the revision group on Sunday?');

  await learner.tap('Comments, 0');
  await learner.type('Add a comment', 'We meet at ten.');
  // The fault is in force until `clear`, so the first sending fails and the second gets through.
  service.faults.add({ path: 'comments', response: 'lost' });
  await learner.tap('Send');
  await learner.see('Check your internet and try again');
  // A field emptied as soon as Send is tapped would lose the text, so it must still hold it after
  // the error.
  expect(await learner.find('Add a comment').inputValue()).toBe('We meet at ten.');
  service.faults.clear();
  await learner.tap('Send');
  await learner.seeNo('No comments yet. Be the first to write one.');
  await learner.back();
  // The count went from 0 to 1, so the failed sending left no second comment.
  await learner.see('Comments, 1');
});

it("opens a document from a course's updates", async () => {
  const { learner } = await openApp({ url: `/course/${runningCourse.uid}` });
  await learner.tap('Updates');
  await learner.tap(/: class notes$/);
  // The calls are turned into text, so a name is found at whatever depth it stands.
  const calls = await learner.page.evaluate(() => JSON.stringify(window.sampleHost.calls));
  expect(calls).toContain('Activity.openPDFViewActivityWithoutEvent');
  expect(calls).toContain('Course Updates File Download');
});
