/*
 * Drives the search screens inside a test app and checks what the learner sees, what was requested
 * from the test service and what was asked of the host. Apart from the last test, which renders a
 * single row, each test starts with `openSearch`, acts by typing and tapping, and then checks the
 * outcome. Results arrive asynchronously, so tests wait for a heading or poll before they rely on
 * them. Faults are limited to one request, so that the same test can also see the following
 * attempt succeed.
 */
import { back } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, eventBus } from '@kovani/app/services/eventBus';
import { getSearchResults } from '@kovani/app/store/slices/search';
import { selectUser } from '@kovani/app/store/slices/user';
import { sendHostEvent } from '@kovani/platform/host';
import { parseJson, readText } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { EducatorResult } from './EducatorResult';
import { searchRoutes } from './routes';

/**
 * A test passes its own `app` when the learner or a fault must be set before the first search is
 * sent. `Profile` is an empty page, since tests only need to see that it was opened.
 */
async function openSearch(params: RouteParams = {}, app = createTestStore()) {
  const opened = await openTestApp({ ...searchRoutes, Profile: emptyPage }, app);
  await opened.open('Search', params);
  // Recomputed from the recorded requests at each call, so it can be polled. Requests to other
  // paths, such as bookmarks, are left out, which lets tests count searches exactly.
  const searches = () =>
    opened.service.requests
      .map(({ url }) => new URL(url))
      .filter(({ pathname }) => pathname.endsWith('/search_v3/search/'))
      .map(({ searchParams }) => ({
        query: searchParams.get('q'),
        filters: parseJson(searchParams.get('filters_applied') ?? ''),
      }));
  return { ...opened, searches };
}

/**
 * Looked up anew at each use, so a test that moves between screens doesn't hold on to a removed
 * field.
 */
const bar = () => screen.getByRole<HTMLInputElement>('textbox', { name: 'Search' });
const type = (text: string) => fireEvent.change(bar(), { target: { value: text } });
const heading = () => screen.findByText('All courses and lessons');
const saveButton = () => screen.findByRole('button', { name: 'Save' });
/**
 * Gives the raw attribute rather than a boolean. Tests compare it with an earlier reading, so they
 * don't depend on whether the sample course starts out saved.
 */
const isSaved = async () => (await saveButton()).getAttribute('aria-selected');

it('opens the results of a suggestion, and returns to them from other suggestions', async () => {
  const { searches } = await openSearch();
  await screen.findByText('Rotational Motion');
  type('gravitation');
  await tapText(/for Your Exam/);
  await heading();
  expect(bar().value).toBe('Gravitation for Your Exam');
  await tapText('All languages');
  await tapText('English');
  // The list must match completely: typing 'gravitation' adds no search of its own, the suggestion
  // adds one without filters, and the language adds the second.
  await expect.poll(searches).toEqual([
    { query: 'Gravitation for Your Exam', filters: {} },
    {
      query: 'Gravitation for Your Exam',
      filters: { language: expect.objectContaining({ name: 'English' }) },
    },
  ]);
  await screen.findByText(/No results found/);

  // Typing without choosing a suggestion is abandoned by Back, which must restore the submitted
  // query and remove the suggestions instead of leaving the screen.
  fireEvent.focus(bar());
  type('opt');
  await screen.findByText('Optics');
  fireEvent.click(screen.getByRole('button', { name: 'Back' }));
  expect(bar().value).toBe('Gravitation for Your Exam');
  expect(screen.queryByText('Optics')).toBeNull();
});

it('shows a course as saved at once, undoes that if the server refuses, and opens it', async () => {
  const { service } = await openSearch({ query: 'Gravitation for Your Exam' });
  // Answers the event's callback at once. The subscription has to be in place before the course is
  // tapped, and is removed right after that tap.
  const asked = eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (answer) => answer(''));
  const before = await isSaved();
  // Reads the text of the whole link around the title, so that a change to anything shown in the
  // row is noticed, not just one to the title.
  const counted = () => screen.getByText(/for Your Exam/).closest('a, [role=link]')?.textContent;
  const text = counted();
  // The delay leaves time to see the button change before the refusal arrives, and `times: 1` lets
  // the second save through.
  service.faults.add({ path: 'bookmark', response: 500, times: 1, delay: 30 });
  fireEvent.click(await saveButton());
  // Checked before the refusal is in: the button must already have changed. The poll that follows
  // then waits for it to change back.
  expect(await isSaved()).not.toBe(before);
  await expect.poll(isSaved).toBe(before);
  expect(counted()).toBe(text);
  fireEvent.click(await saveButton());
  // Waiting for the successful answer makes the next check cover the confirmed state, not just the
  // one shown in advance.
  await expect.poll(() => service.requests.at(-1)?.status).toBe(200);
  expect(await isSaved()).not.toBe(before);

  await tapText(/for Your Exam/);
  asked.remove();
  expect(hostCalls).toContainEqual({
    name: 'Activity.gotoCourse',
    args: [expect.stringMatching(/^FRE/), { search_version: 5 }],
  });
});

it('shows a course as saved after it was saved on the host’s page', async () => {
  await openSearch({ query: 'Gravitation for Your Exam' });
  const asked = eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (answer) => answer(''));
  const before = await isSaved();
  await tapText(/for Your Exam/);
  asked.remove();
  // The most recent opening is the one caused by the tap above, so the event below names the same
  // course. Without such a call, `uid` would be undefined.
  const [uid] = hostCalls.findLast(({ name }) => name === 'Activity.gotoCourse')?.args ?? [];
  act(() => sendHostEvent('onCourseSave', { courseSavedUID: readText(uid) }));
  expect(await isSaved()).not.toBe(before);
});

it('lets guests search, and asks them to sign up before they save or follow', async () => {
  const { service } = await openSearch({ query: 'vikram' }, createTestStore({ learner: 'guest' }));
  await heading();
  // Counted after the results have loaded, so an equal count at the end proves that the guest's
  // tap on Follow sent nothing.
  const sent = service.requests.length;
  await tapButton('Follow');
  await screen.findByText('Sign up or Login to continue actions');
  expect(service.requests).toHaveLength(sent);
});

it('shows related searches after the first three results, and opens one of them', async () => {
  const { store } = await openSearch({ query: 'mechanics' });
  await heading();
  expect(screen.queryByText('Related searches')).toBeNull();
  // The `void` drops the dispatch result, so `act` doesn't wait for the search itself;
  // `findByText` below does.
  await act(async () => void store.dispatch(getSearchResults('mechanics', true)));
  const related = await screen.findByText('Related searches');
  // `compareDocumentPosition` returns a bit mask, and the FOLLOWING bit is set when `element`
  // comes after the heading in the document.
  const follows = (element: Element) =>
    Boolean(related.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_FOLLOWING);
  const educators = screen.getAllByText('Vikram Rathore');
  // Splits the same educator's rows at the heading: exactly three before it and at least one after
  // it.
  expect(educators.filter((element) => !follows(element))).toHaveLength(3);
  expect(educators.filter(follows).length).toBeGreaterThan(0);
  await tapText('Kinematics');
  expect(bar().value).toBe('Kinematics');
});

it('does not say that nothing was found below a course', async () => {
  await openSearch({ query: 'Rank Booster' });
  // The pattern is anchored at the start and includes 'other', so the plain 'No results found'
  // wouldn't satisfy it.
  await screen.findByText(/^No other results found/);
  screen.getByText('Medical Entrance Rank Booster');
});

it('suggests another spelling when there are no results', async () => {
  await openSearch({ query: 'Mechanisc' });
  await screen.findByText('No results found');
  await tapText('Mechanics');
  await heading();
  expect(bar().value).toBe('Mechanics');
});

it('offers a retry when the server fails', async () => {
  const app = createTestStore();
  // Must be added before `openSearch`, because opening the screen with a query already sends the
  // search that should fail.
  app.service.faults.add({ path: 'search_v3/search', response: 404, times: 1 });
  const { searches } = await openSearch({ query: 'optics' }, app);
  await tapText('Try Again');
  await heading();
  // One failed search and one retry; a higher count would mean that something else repeated the
  // request.
  expect(searches()).toHaveLength(2);
});

it('opens a person’s profile directly, and keeps its results after another search is closed', async () => {
  const { open, openRoutes, store, searches } = await openSearch({ query: 'genetics' });
  await heading();
  fireEvent.focus(bar());
  type('vikram');
  await tapText('Vikram Rathore');
  expect(openRoutes().at(-1)).toBe('Profile');
  // Still one search: choosing a person among the suggestions opens the profile without searching
  // for the typed text.
  expect(searches()).toHaveLength(1);

  await open('Search', { query: 'optics' });
  await expect.poll(searches).toHaveLength(2);
  // The first back closes the 'optics' search and the second closes the profile, which brings the
  // 'genetics' search to the front again.
  await act(async () => void store.dispatch(back()));
  await act(async () => void store.dispatch(back()));
  // The last search was 'optics' until now, so this passes only if 'genetics' is requested again
  // on return.
  await expect.poll(() => searches().at(-1)).toMatchObject({ query: 'genetics' });
});

it('shows all educators, and undoes a follow that the server refuses', async () => {
  const { service, searches, open, store } = await openSearch({ query: 'physics' });
  await heading();
  await tapButton('See all');
  await screen.findByText('All educators');
  await expect
    .poll(() => searches().at(-1))
    .toEqual({
      query: 'physics',
      filters: { context: { context: 'generic' }, entity_type: { id: 'educators' }, language: { id: 'any' } },
    });
  // Uses `queryAll`, which gives an empty list instead of throwing, so that zero followed
  // educators can be counted.
  const followed = () => screen.queryAllByRole('button', { name: 'Following' }).length;
  // As with the refused save, the delay keeps the refusal back until the changed button has been
  // counted.
  service.faults.add({ path: '/follow', response: 400, delay: 30, times: 1 });
  await tapButton('Follow');
  expect(followed()).toBe(1);
  await expect.poll(followed).toBe(0);

  // A second list for another query replaces the shared results; going back must request 'physics'
  // again rather than show the 'optics' educators.
  await open('SearchResultsSeeAll', { query: 'optics', filterType: 'educators' });
  await expect.poll(() => searches().at(-1)).toMatchObject({ query: 'optics' });
  await act(async () => void store.dispatch(back()));
  await expect.poll(() => searches().at(-1)).toMatchObject({ query: 'physics' });
});

// Renders the row alone, with the signed-in educator as its subject, so no search is needed to
// find that person.
it('shows educators no follow button for themselves', () => {
  const { store } = createTestStore({ learner: 'educator' });
  const educator = selectUser(store.getState());
  // Narrows the type for the lines below and stops with a clear message if the sample learner is
  // missing.
  if (!educator) throw new Error('Nobody is signed in');
  render(
    <Provider store={store}>
      <EducatorResult educator={educator} onProfilePress={() => {}} onFollow={() => {}} />
    </Provider>,
  );
  screen.getByText(educator.name);
  expect(screen.queryByText('Follow')).toBeNull();
});
