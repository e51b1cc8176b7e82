/*
 * Drives the goal and topic pages in a test app with a simulated service, and checks what the
 * learner sees, what is requested and what the host is told. Each test starts from a new store,
 * opens routes by name through openGoals and reads the page with helpers that skip hidden screens,
 * because earlier pages can remain in the document. service.requests is a running log, so tests
 * remember its length or slice it to look at one step. Faults added to the service make chosen
 * requests fail.
 */
import { EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { back } from '@kovani/app/router/actions';
import { selectMarked } from '@kovani/app/store/marks';
import { selectDownloaded } from '@kovani/app/store/slices/downloads';
import { getAppRouter } from '@kovani/app/store/slices/nav';
import { topologyNodeCourses } from '@kovani/app/store/slices/topology';
import { setupExperiment } from '@kovani/app/store/slices/user';
import { DOWNLOAD_STATES } from '@kovani/app/theme/tokens/codes';
import { sendHostEvent } from '@kovani/platform/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { goalRoutes } from './routes';

const { goal, topicGroup, enrolledTopic } = fixtures;
/** Has more topics than the page shows at first. */
const LARGE_GOAL = 'YOTUH';

/**
 * The default argument is evaluated on each call, so tests that pass no store don't share one. The
 * empty pages stand in for the list routes that the goal pages can link to.
 */
const openGoals = (app = createTestStore()) =>
  openTestApp({ ...goalRoutes, List: emptyPage, Lists: emptyPage }, app);

type TestApp = ReturnType<typeof createTestStore>;

/**
 * The service must know the variation before setupExperiment is dispatched, since that is how it
 * gets into the store. Await this before opening a page that should use it.
 */
async function choose({ store, service }: TestApp, experiment: string, variation: string) {
  service.world.experiments.set(experiment, variation);
  await store.dispatch(setupExperiment(experiment));
}

/**
 * closest also tests the element itself, so an element counts as hidden if it or an ancestor has
 * an inline display of none.
 */
const onScreen = (element: Element) => !element.closest('[style*="display: none"]');
const buttons = (name: string | RegExp) => screen.queryAllByRole('button', { name }).filter(onScreen);
/**
 * The wait ends when the text exists on some page, hidden or not, and only then are hidden matches
 * dropped. The text should therefore be on the visible page by that time.
 */
const tapVisible = async (text: string) => {
  const found = (await screen.findAllByText(text)).filter(onScreen);
  tap(found[0]);
};
/** The page's sections, from the top down. */
const sections = () =>
  ['Recommended', 'Trending', 'Lists', 'Topics', 'Subtopics', 'Concepts']
    .flatMap((title) => screen.queryAllByText(title).filter(onScreen))
    .sort((one, other) => (one.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_PRECEDING ? 1 : -1))
    .map(({ textContent }) => textContent);
/**
 * Gives one boolean per visible Save button, in document order, so results from before and after a
 * tap can be compared by index.
 */
const saveMarks = () => buttons('Save').map((button) => button.getAttribute('aria-selected') === 'true');

it('opens a goal’s topics and all of its recommended courses', async () => {
  const app = createTestStore();
  const { open, openRoutes, service } = await openGoals(app);
  await open('RevampedNewGoal', { goalId: LARGE_GOAL });
  await waitFor(() => expect(sections()).toEqual(['Recommended', 'Topics']));
  // The page is already open, so the new variation must neither move its sections nor make it
  // request lists.
  await act(() => choose(app, EXPERIMENT_KEYS.LISTS_IN_TOPOLOGY, 'Test3'));
  expect(sections()).toEqual(['Recommended', 'Topics']);
  expect(service.requests.some(({ url }) => url.includes('/lists/'))).toBe(false);
  const urls = service.requests.map(({ url }) => url);
  // A Set drops duplicates, so equal sizes mean that no URL was requested twice.
  expect(new Set(urls).size).toBe(urls.length);

  // This topic lies beyond the first four, so it appears only once the list is expanded.
  expect(screen.queryByText('Current Affairs')).toBeNull();
  await tapVisible('VIEW ALL');
  await screen.findByText('Current Affairs');
  await tapVisible('Polity');
  await waitFor(() => expect(openRoutes().at(-1)).toBe('NewTopic'));
  // This page was created after the variation became Test3, so it does show lists, below the
  // courses. Test3 puts topics between them, but no such heading appears when a node has fewer
  // than four.
  await waitFor(() => expect(sections()).toEqual(['Trending', 'Lists']));
  tap(buttons('See all: Trending')[0]);
  await screen.findByText('Trending in Polity');
});

it.each([
  ['Test1', ['Lists', 'Topics']],
  ['Test2', ['Lists', 'Topics', 'Recommended']],
  ['Test3', ['Recommended', 'Topics', 'Lists']],
])('shows a goal in the variation %s', async (variation, order) => {
  const app = createTestStore({ learner: 'guest' });
  await choose(app, EXPERIMENT_KEYS.LISTS_IN_TOPOLOGY, variation);
  const { open, service } = await openGoals(app);
  await open('RevampedNewGoal', { goalId: LARGE_GOAL });
  await waitFor(() => expect(sections()).toEqual(order));
  // A guest who taps Save is asked to log in. The unchanged number of requests shows that nothing
  // was sent on the guest's behalf.
  const sent = service.requests.length;
  tap(buttons('Save')[0]);
  await screen.findByText('Login / Signup');
  expect(service.requests).toHaveLength(sent);
});

it('shows top courses only for a topic directly below a goal', async () => {
  const app = createTestStore();
  await choose(app, EXPERIMENT_KEYS.TOP_COURSES_IN_TOPOLOGY, 'Test1');
  const { open, service } = await openGoals(app);
  await open('NewTopic', { topicId: topicGroup.uid });
  expect(await screen.findAllByText('created by')).toHaveLength(5);
  // The carousel has none of the headings that sections looks for, so the five "created by" texts
  // are what shows its presence.
  expect(sections()).toEqual(['Subtopics']);
  const sent = service.requests.length;
  await open('NewTopic', { topicId: enrolledTopic.uid });
  await waitFor(() => expect(sections()).toEqual(['Trending', 'Concepts']));
  // The slice leaves only the second page's requests. That topic isn't directly below a goal, so
  // neither lists nor top courses may be asked for, even with the variation still on.
  expect(service.requests.slice(sent).map(({ url }) => url)).not.toContainEqual(
    expect.stringMatching(/lists|highest-svs/),
  );
});

it('marks a saved course everywhere it is shown, and undoes that if the server refuses', async () => {
  const { open, service } = await openGoals();
  await open('RevampedNewGoal', { goalId: goal.uid });
  await waitFor(() => expect(saveMarks().length).toBeGreaterThan(3));
  const before = saveMarks();
  // A card is recognised by the text of the link around its button. The test needs the first
  // course to appear at least twice, which the next check ensures.
  const [first, ...others] = buttons('Save').map((button) => button.closest('[role="link"]')?.textContent);
  expect(others).toContain(first);
  // Comparing two booleans with !== flips the mark where the card is the first course and keeps it
  // elsewhere: a saved first course goes from true to false, another saved one stays true.
  const turned = [first, ...others].map((card, index) => before[index] !== (card === first));

  // The delay leaves time to see the new mark before the refusal arrives, so the check after the
  // tap doesn't wait. As the fault applies once, the second tap succeeds.
  service.faults.add({ path: 'bookmark', response: 500, times: 1, delay: 30 });
  tap(buttons('Save')[0]);
  expect(saveMarks()).toEqual(turned);
  await waitFor(() => expect(saveMarks()).toEqual(before));

  tap(buttons('Save')[0]);
  await waitFor(() => expect(service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 }));
  expect(saveMarks()).toEqual(turned);
});

it('applies each host event once, however many pages are open', async () => {
  const { open, store, service } = await openGoals();
  await open('RevampedNewGoal', { goalId: goal.uid });
  await open('NewTopic', { topicId: topicGroup.uid });
  await waitFor(() => expect(sections()).toContain('Trending'));
  // A list that arrives later would replace the counts.
  await waitFor(() => expect(service.requests.filter(({ status }) => !status)).toEqual([]));
  // A request can have its status before its result is in the store. One turn of the timer queue
  // lets the pending promise callbacks run first.
  await act(() => new Promise<void>((resolve) => setTimeout(resolve)));
  const courses = (uid: string) => topologyNodeCourses.select(store.getState(), uid).results;
  // A course that is in both lists is needed: if each open page handled the event, its queued
  // count would rise by 2 instead of 1.
  const shared = courses(topicGroup.uid).find(({ uid }) =>
    courses(goal.uid).some((course) => course.uid === uid),
  );
  const marks = () =>
    [goal, topicGroup].map((place) => {
      const state = store.getState();
      const course = courses(place.uid).find(({ uid }) => uid === shared?.uid);
      const shown = selectMarked(state, selectDownloaded(state, course));
      return [shown?.lessonsQueued, shown?.isSaved];
    });
  const [[queued, isSaved] = []] = marks();
  const courseUid = String(shared?.uid);
  await act(async () => {
    sendHostEvent('onCourseSave', { courseSavedUID: courseUid });
    sendHostEvent('onLessonDownloadStateChange', {
      courseUid,
      lessonUid: 'L',
      previousDownloadState: DOWNLOAD_STATES.NOT_DOWNLOADED,
      currentDownloadState: DOWNLOAD_STATES.QUEUED,
    });
  });
  // With 2 lessons queued before, both places must now show 3. If no shared course was found,
  // Number(undefined) gives NaN, which doesn't equal the undefined marks, so the test fails
  // instead of passing on nothing.
  const after = [Number(queued) + 1, !isSaved];
  expect(marks()).toEqual([after, after]);
});

it("shows a concept's courses in the order that the learner chooses", async () => {
  const { open, service } = await openGoals();
  await open('NewTopic', { topicId: `${enrolledTopic.uid}C1` });
  await tapVisible('TRENDING');
  fireEvent.click(await screen.findByRole('radio', { name: 'New courses' }));
  await screen.findByText('NEW');
  // The request shows that the order comes from the service and isn't made by sorting the rows
  // already loaded.
  await waitFor(() => expect(service.requests.at(-1)?.url).toContain('sort=latest'));
  tap((await screen.findAllByRole('button', { name: 'Download' }))[0]);
  expect(hostCalls.at(-1)).toMatchObject({
    name: 'DownloadHelper.downloadCourse',
    args: [expect.stringMatching(/^FRE/)],
  });
});

it('shows the stored page at once, reloads it, and stays silent if that fails', async () => {
  // Only Date is faked. Timers keep running, which the polling and the simulated service's delays
  // depend on.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { open, service, store } = await openGoals();
  await open('RevampedNewGoal', { goalId: LARGE_GOAL });
  await waitFor(() => expect(sections()).toEqual(['Recommended', 'Topics']));
  const first = service.requests.map(({ url }) => url);
  service.faults.add({ response: 400 });
  // An hour, 3,600,000 ms, is enough for the stored lists to count as old, so opening the page
  // again requests them all.
  vi.setSystemTime(Date.now() + 3_600_000);
  await open('RevampedNewGoal', { goalId: LARGE_GOAL, title: 'again' });
  // Checked without waiting, because the stored sections must be there before a response arrives.
  expect(sections()).toEqual(['Recommended', 'Topics']);
  const again = service.requests.slice(first.length);
  // Both lists are sorted since only the set of requests matters, not the order in which they
  // leave.
  expect(again.map(({ url }) => url).sort()).toEqual(first.sort());
  await expect.poll(() => again.every(({ status }) => status === 400)).toBe(true);
  expect(screen.queryByText("Couldn't load everything")).toBeNull();
  expect(store.getState().error.api_error).toBeNull();
});

it('offers a retry when everything fails to load', async () => {
  const app = createTestStore();
  // The limit of 4 lets the first load use up the failures, so that the requests made by Try Again
  // can succeed.
  app.service.faults.add({ response: 404, times: 4 });
  const { open } = await openGoals(app);
  await open('RevampedNewGoal', { goalId: LARGE_GOAL });
  await tapVisible('Try Again');
  await waitFor(() => expect(sections()).toEqual(['Recommended', 'Topics']));
});

it.each([
  ['goal/KSCGY', 'RevampedNewGoal', { goalId: 'KSCGY' }],
  ['topic/physics/KSCGY1', 'NewTopic', { slug: 'physics', topicId: 'KSCGY1' }],
])('routes the URL %s', async (url, routeName, params) => {
  await openGoals();
  expect(getAppRouter().getActionForPathAndParams(url)).toMatchObject({ routeName, params });
});

it('asks for the preferences one by one, and saves changes to them', async () => {
  const { open, store, service } = await openGoals();
  await open('RevampedNewGoal', { goalId: goal.uid });
  await tapVisible('Your preferences');
  await tapVisible('Class 12');
  await screen.findByText('3 hours');
  // Leaving after one of the answers must keep it: the goal then reads Incomplete, and reopening
  // goes straight to the question that is still open.
  act(() => void store.dispatch(back()));
  await screen.findByText('Incomplete');
  await tapVisible('Your preferences');
  await screen.findByText('3 hours');
  service.faults.add({ path: 'onboarding/preference/', response: 500, times: 1 });
  await tapVisible('3 hours');
  // An empty fault list shows that the failing request has been made. Only then does the second
  // tap try to save the same answer again.
  await expect.poll(() => service.faults.list()).toEqual([]);
  await tapVisible('3 hours');
  await tapVisible('Repeater');
  await screen.findByRole('radio', { name: /Repeater/, checked: true });
  // Changing one answer must leave the other selected.
  expect(screen.getByRole('radio', { name: /3 hours/, checked: true })).toBeTruthy();
  act(() => void store.dispatch(back()));
  await screen.findByText('Completed');
});
