/*
 * Tests that text typed into a form outlives both a killed app and a failed sending, and is
 * dropped once a sending succeeds. In the table's cases, cleanup() stands for the kill and a new
 * test app for the restart, so the text can only come back from what was stored outside the
 * components. Faults in the sample service make the first sending fail.
 */
import type { RouteName } from '@kovani/app/navigation/routeNames';
import type { RouteParams } from '@kovani/app/router/types';
import { faqRoutes } from '@kovani/app/screens/Faq/routes';
import { milestoneRoutes } from '@kovani/app/screens/Milestones/routes';
import { reportRoutes } from '@kovani/app/screens/Report/routes';
import { storyRoutes } from '@kovani/app/screens/Stories/routes';
import { testResultsRoutes } from '@kovani/app/screens/TestResults/routes';
import { loadDraft } from '@kovani/app/services/drafts';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';

const { educator, learners, runningCourse } = fixtures;
const routes = { ...faqRoutes, ...milestoneRoutes, ...reportRoutes, ...storyRoutes };
const storyId = `UPD${runningCourse.uid}-4`;
const comment = { uid: `${storyId}C1`, text: 'Great', author: { uid: 'A', first_name: 'Asha' } };
const hat = { username: educator.username, id: 40, hatName: 'Explorer Hat' };

/**
 * The report's text field comes after these two steps, so they are repeated each time the form is
 * opened.
 */
async function chooseReason() {
  await tapText('It is spam');
  await tapText('Next');
}

/** Without a button, the row ends after the restart. */
type Row = [
  route: RouteName,
  params: RouteParams,
  label: string | RegExp,
  button?: string,
  path?: string,
  prepare?: () => Promise<void>,
];

it.each<Row>([
  ['StoryComments', { storyId }, 'Add a comment', 'Send', '/comments/'],
  ['Replies', { commentId: comment.uid, comment }, 'Add a reply', 'Send', '/replies/'],
  ['WriteToUsScreen', {}, 'Write your question here', 'Submit', 'trial_support'],
  ['WriteDedication', hat, 'Write a dedication', 'Send', '/dedicate/'],
  ['Report', { type: '12', uid: 'STORY1' }, /^Kindly explain/, 'Submit', 'report', chooseReason],
  ['CreatePost', { channelId: learners.atCentre.uid }, 'Share something with your learners'],
])('keeps what was written on the page %s', async (route, params, label, button, path, prepare) => {
  const text = 'See you in the library at six';
  const field = async () => {
    await prepare?.();
    return screen.findByPlaceholderText(label);
  };
  // Each start creates a new store, so nothing survives in memory through the old one. isBusy
  // reads the flag of the topmost route, and counts as false if there is no route.
  const start = async () => {
    const app = await openTestApp(routes, createTestStore({ learner: 'atCentre' }));
    await app.open(route, params);
    return { ...app, isBusy: () => app.store.getState().nav.routes.at(-1)?.isBusy ?? false };
  };

  // The app is killed in the middle of the text.
  const first = await start();
  fireEvent.change(await field(), { target: { value: text } });
  // The flag is polled because it may follow the typing with a delay. The app is torn down only
  // after it is set.
  await expect.poll(first.isBusy).toBe(true);
  cleanup();
  const { open, openRoutes, service, isBusy } = await start();
  await field();
  await screen.findByDisplayValue(text);
  // The restored text marks the page as busy again, without any new typing.
  expect(isBusy()).toBe(true);
  if (!button) return;

  // The learner leaves while the text is being sent, and that fails.
  service.faults.add({ path, response: 400, delay: 50, times: 1 });
  await tapButton(button);
  // The dedication's row stays on its page and waits for the failure there. The others go back to
  // Main and open the page anew once the request has failed.
  if (route !== 'WriteDedication') {
    await tapButton('Back');
    expect(openRoutes()).toEqual(['Main']);
    await expect.poll(() => service.requests.some(({ status }) => status === 400)).toBe(true);
    await open(route, params);
    await field();
  }
  await screen.findByDisplayValue(text);
  // The first sending has to be over before the button is tapped again, or the tap could fall into
  // it.
  await expect.poll(() => screen.queryByRole('progressbar')).toBeNull();
  await tapButton(button);
  await expect.poll(() => screen.queryByDisplayValue(text)).toBeNull();
  // An empty field could still leave a stored draft behind, so another restart checks that nothing
  // comes back.
  cleanup();
  await start();
  await field();
  expect(screen.queryByDisplayValue(text)).toBeNull();
});

it('keeps the text of a rating that fails after the learner left', async () => {
  const { open, service } = await openTestApp(testResultsRoutes);
  const openForm = () => open('TestExperienceFeedbackScreen', { quizId: fixtures.tests.short, rating: 4 });
  await openForm();
  fireEvent.change(await screen.findByPlaceholderText('Write your feedback'), {
    target: { value: 'The clock was hard to read' },
  });
  service.faults.add({ path: 'feedback', response: 400, delay: 50, times: 1 });
  await tapButton('Submit Feedback');
  await tapButton('Back');
  // The form is opened again only after the failure, so the text found there has outlived it.
  await expect.poll(() => service.requests.some(({ status }) => status === 400)).toBe(true);
  await openForm();
  await screen.findByDisplayValue('The clock was hard to read');
  await tapButton('Submit Feedback');
  await screen.findByText('Feedback submitted');
  // The draft is looked up directly, under a key that contains the test's uid. It is polled, as it
  // may be removed slightly after the message shows.
  await expect.poll(() => loadDraft(`feedback on test ${fixtures.tests.short}`)).toBeUndefined();
});
