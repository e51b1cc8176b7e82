import { sendHostEvent } from '@kovani/platform/host';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { hostCalls } from '../../../sample/host/hostCalls';
import { landmarks } from '../../../sample/service/landmarks';
import { openTestApp } from '../../../sample/testApp';
import { createTestStore } from '../../../sample/testStore';
import { back } from '../../router/actions';
import { selectListCourses } from '../../store/slices/lists';
import { readPath, readText } from '../../utils/read';
import { listRoutes } from './routes';

afterEach(cleanup);

const UID = 'LST0000001';
const OWN_UID = `LST${landmarks.learners.subscribed.uid.slice(3)}1`;

async function openList(uid = UID, app = createTestStore()) {
  const opened = await openTestApp(listRoutes, app);
  await opened.open('List', { uid });
  return opened;
}

const savedMarks = async () =>
  (await screen.findAllByRole('button', { name: 'Save' })).map((button) =>
    button.getAttribute('aria-selected'),
  );
const tapFirst = async (name: string) => {
  const [button] = await screen.findAllByRole('button', { name });
  if (button) fireEvent.click(button);
};

it('shows a list with its courses, and saves and shares it', async () => {
  const { service } = await openList();
  await screen.findByText('One week of Inorganic Chemistry');
  await tapFirst('Saved');
  await screen.findByRole('button', { name: 'Save List' });
  await expect.poll(() => service.requests.at(-1)).toMatchObject({ method: 'POST', status: 200 });
  await tapFirst('Share');
  const address = expect.stringMatching(/\/list\/one-week-of-inorganic-chemistry\/LST0000001$/);
  expect(hostCalls.at(-1)).toMatchObject({
    name: 'Activity.share',
    args: ['List', UID, 'List', address, 'One week of Inorganic Chemistry', expect.any(String)],
  });
});

it('follows what becomes of a course elsewhere, and takes back a mark that the server refuses', async () => {
  const { service, store } = await openList();
  const [first, ...others] = await savedMarks();
  service.faults.add({ path: 'bookmark', answer: 500, times: 1, delay: 30 });
  await tapFirst('Save');
  expect((await savedMarks())[0]).not.toBe(first);
  await expect.poll(savedMarks).toEqual([first, ...others]);

  const uid = readPath(selectListCourses(store.getState(), UID).results[0], 'course.uid');
  await act(async () => sendHostEvent('onCourseSave', { courseSavedUID: readText(uid) }));
  expect((await savedMarks())[0]).not.toBe(first);
});

it("offers to take courses out of one's own list, which has no button to save it", async () => {
  await openList(OWN_UID);
  await screen.findByText('Revise before Sunday');
  const before = (await savedMarks()).length;
  expect(screen.queryByRole('button', { name: /Save(d| List)/ })).toBeNull();
  const [menu] = await screen.findAllByLabelText('More options');
  if (menu) fireEvent.click(menu);
  fireEvent.click(await screen.findByText('Remove from list'));
  expect(await savedMarks()).toHaveLength(before - 1);
});

it('tries again when the list could not be loaded', async () => {
  const app = createTestStore();
  app.service.faults.add({ path: UID, answer: 404, times: 2 });
  await openList(UID, app);
  await tapFirst('Try Again');
  await screen.findByText('One week of Inorganic Chemistry');
});

it('still has its courses when the same list was opened above it and left at once', async () => {
  const { open, service, store } = await openList();
  const before = (await savedMarks()).length;
  service.faults.add({ path: UID, delay: 50 });
  await open('List', { uid: UID, slug: 'shared' });
  await act(async () => void store.dispatch(back()));
  expect(await savedMarks()).toHaveLength(before);
});
