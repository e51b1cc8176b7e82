import { listCourses } from '@kovani/app/store/slices/lists';
import { createdLists } from '@kovani/app/store/slices/profile';
import { changeSavedContent, ENTITY_TYPE_LESSON } from '@kovani/app/store/slices/save';
import { toggleBookmarkItem } from '@kovani/app/store/slices/userFeed';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { sendHostEvent } from '@kovani/platform/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tap, tapButton } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { listRoutes } from './routes';

const UID = 'LST0000001';
const OWN_UID = `LST${fixtures.learners.subscribed.uid.slice(3)}1`;

async function openList(uid = UID, app = createTestStore()) {
  const opened = await openTestApp(listRoutes, app);
  await opened.open('List', { uid });
  return opened;
}

const savedMarks = async () =>
  (await screen.findAllByRole('button', { name: 'Save' })).map((button) =>
    button.getAttribute('aria-selected'),
  );

it('shows a list with its courses, and saves and shares it', async () => {
  const { service } = await openList();
  await screen.findByText('One week of Inorganic Chemistry');
  await tapButton('Saved');
  await screen.findByRole('button', { name: 'Save List' });
  await expect.poll(() => service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 });
  await tapButton('Share');
  const url = expect.stringMatching(/\/list\/one-week-of-inorganic-chemistry\/LST0000001$/);
  expect(hostCalls.at(-1)).toMatchObject({
    name: 'Activity.share',
    args: ['List', UID, 'List', url, 'One week of Inorganic Chemistry', expect.any(String)],
  });
});

it('updates a course that was changed on another screen or in the host app', async () => {
  const { store } = await openList();
  const [first, ...others] = await savedMarks();
  const [course] = listCourses.select(store.getState(), UID).results;
  if (!course) throw new Error('The list is empty');
  await act(async () => void store.dispatch(toggleBookmarkItem(course, STORY_TYPES.STORY_TYPE_COURSE)));
  expect(await savedMarks()).toEqual([String(!course.isSaved), ...others]);
  await act(async () => sendHostEvent('onCourseSave', { courseSavedUID: course.uid }));
  expect(await savedMarks()).toEqual([first, ...others]);
});

it('undoes a save that the server refuses', async () => {
  const { service } = await openList();
  const [first, ...others] = await savedMarks();
  service.faults.add({ path: 'bookmark', response: 400, times: 1, delay: 30 });
  await tapButton('Save');
  expect((await savedMarks())[0]).not.toBe(first);
  await expect.poll(savedMarks).toEqual([first, ...others]);
});

it('lets the owner remove courses from a list, and shows no save button for it', async () => {
  await openList(OWN_UID);
  await screen.findByText('Revise before Sunday');
  const before = (await savedMarks()).length;
  expect(screen.queryByRole('button', { name: /Save(d| List)/ })).toBeNull();
  const [menu] = await screen.findAllByLabelText('More options');
  tap(menu);
  fireEvent.click(await screen.findByText('Remove from list'));
  expect(await savedMarks()).toHaveLength(before - 1);
});

it('updates the number of courses on the list’s card in "My Lists"', async () => {
  const { open, store } = await openTestApp(listRoutes);
  const count = () =>
    createdLists.select(store.getState()).results.find(({ uid }) => uid === OWN_UID)?.courseCount;
  await store.dispatch(createdLists.load());
  const before = count() ?? 0;
  await open('List', { uid: OWN_UID });
  tap((await screen.findAllByLabelText('More options'))[0]);
  tap(await screen.findByText('Remove from list'));
  await expect.poll(count).toBe(before - 1);
});

it('offers a retry when the list fails to load', async () => {
  const app = createTestStore();
  app.service.faults.add({ path: UID, response: 404, times: 2 });
  await openList(UID, app);
  await tapButton('Try Again');
  await screen.findByText('One week of Inorganic Chemistry');
});

it('keeps its courses when a link opens the same list again', async () => {
  const { open, openRoutes, service } = await openList();
  const before = (await savedMarks()).length;
  service.faults.add({ path: UID, delay: 50 });
  await open('List', { uid: UID, slug: 'shared' });
  expect(openRoutes()).toEqual(['Main', 'List']);
  expect(await savedMarks()).toHaveLength(before);
});

it('saves lists of a goal for learners, and asks guests to sign up', async () => {
  const { open, service } = await openTestApp(listRoutes);
  await open('Lists', { topicId: fixtures.goal.uid, title: 'Lists', isTopology: true });
  const [first] = await screen.findAllByLabelText('Save');
  const isMarked = () => first?.getAttribute('aria-selected') === 'true';
  const before = isMarked();
  tap(first);
  expect(isMarked()).toBe(!before);
  await expect.poll(() => service.requests.find(({ method }) => method === 'POST')?.status).toBe(200);
  cleanup();

  const guest = await openTestApp(listRoutes, createTestStore({ learner: 'guest' }));
  await guest.open('Lists', { topicId: fixtures.goal.uid, title: 'Lists', isTopology: true });
  const [save] = await screen.findAllByLabelText('Save');
  tap(save);
  await screen.findByText('Sign up or Login to continue actions');
});

it('says that saving has failed, also if the page that was opened meanwhile fails for the same reason', async () => {
  const app = createTestStore();
  const message = () => app.store.getState().error.api_error?.message;
  app.service.faults.add({ path: 'add_to_saved', delay: 500, response: 'lost' });
  app.service.faults.add({ path: 'list', response: 'lost' });
  const content = { uid: 'LSN1', entityType: ENTITY_TYPE_LESSON, title: 'Mitosis' };
  const saving = app.store.dispatch(changeSavedContent(content, true, null));
  await openList(UID, app);
  await screen.findByText("We couldn't load this page");
  expect(message()).toBeUndefined();
  await act(() => saving);
  expect(message()).toBe('Check your internet and try again');
});
