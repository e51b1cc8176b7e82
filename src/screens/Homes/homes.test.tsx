import ClassItem from '@kovani/app/models/course/ClassItem';
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { readHomeBlock } from '@kovani/app/models/feed/homeBlocks';
import { fetchTalkStatus, updateSchedulePage } from '@kovani/app/store/slices/user';
import { landmarks } from '@kovani/sample/service';
import { learners } from '@kovani/sample/service/world/learners';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { homeRoutes } from './routes';
import { scheduleRows, secondsToNextClass } from './scheduleRows';
import { bookingState } from './special/bookingState';

const { bookableClass, goalWithoutPlan, liveClass, runningCourse } = landmarks;

const openApp = (learner: keyof typeof landmarks.learners = 'subscribed') =>
  openTestApp({ ...homeRoutes, ZelraCourseLandingScreen: emptyPage }, createTestStore({ learner }));

it("puts the goal's classes under their days, once each", () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 0, 10) });
  const at = (uid: string, day: number, more = {}) => {
    const live_at = new Date(2026, 2, day, 23, 30).toISOString();
    const seconds_before_live = Math.max(0, day - 9) * 100;
    const record = { uid, live_at, seconds_before_live, goal: { uid: 'G' }, ...more };
    return { item: new ProgrammeItem(record), properties: new ClassItem(record).properties };
  };
  const classes = [
    at('overnight', 9, { is_live: true }),
    at('elsewhere', 10, { goal: { uid: 'H' }, seconds_before_live: 5 }),
    at('a', 10),
    at('b', 10),
    at('b', 10),
    at('c', 11),
  ];
  const rows = scheduleRows(classes, 'G');
  expect(rows.map(({ uid, heading }) => [uid, heading])).toEqual([
    ['overnight', 'Live now'],
    ['a', 'Today'],
    ['b', undefined],
    ['c', 'Tomorrow'],
  ]);
  expect(secondsToNextClass(rows)).toBe(100);
});

it('reloads the schedule after a failure and when it has changed', async () => {
  const { open, service, store } = await openApp();
  service.faults.add({ path: 'enrolled_classes', answer: 400, times: 1 });
  await open('ZelraDrawer');
  await tapButton('Try Again');
  await screen.findByText(liveClass.name);

  for (const learner of learners) service.world.stateOf(learner).enrolled.clear();
  act(() => void store.dispatch(updateSchedulePage()));
  await screen.findByText('No classes coming up');
});

it.each([
  ['live_now', [false]],
  ['batches', [true]],
  ['educator_cards', undefined],
])('reads a home block of the type %s', (type, areBatches) => {
  const block = readHomeBlock({ type, data: [{ uid: 'A' }] });
  expect(block?.cards.map(({ isBatch }) => isBatch)).toEqual(areBatches);
});

it('opens a course from the browse tab', async () => {
  const { open, openRoutes } = await openApp('expired');
  await open('ZelraMain');
  tap((await screen.findAllByText(runningCourse.name))[0]);
  expect(openRoutes().at(-1)).toBe('ZelraCourseLandingScreen');
});

it.each([
  [false, 60, 'Book'],
  [true, 60, 'Booked'],
  [false, Infinity, 'Book'],
  [false, 0, 'Watch'],
  [true, 0, 'Watch'],
])('labels the button of a class, booked: %s, in %s seconds: %s', (isBooked, seconds, label) => {
  expect(bookingState(isBooked, seconds)).toBe(label);
});

const bookable = { courseUid: bookableClass.uid, uid: goalWithoutPlan.uid };

it('books a class once, and offers it again after a failure', async () => {
  const { open, service, store } = await openApp();
  const bookings = () =>
    service.requests.filter(
      ({ method, address }) => method === 'POST' && address.includes(bookableClass.uid),
    );
  await open('BookClassDetailScreen', bookable);
  const button = await screen.findByRole('button', { name: 'Book' });
  service.faults.add({ path: bookableClass.uid, answer: 400, times: 1 });
  tap(button);
  tap(button);
  await screen.findByText('Book');
  expect(bookings().map(({ status }) => status)).toEqual([400]);
  expect(store.getState().error.api_error?.message).toBe('This failure was asked for');
  await tapText('Book');
  await screen.findByText('Come back here when the class begins.');
});

it('offers a call on a special class only while the server offers one', async () => {
  const { open, store } = await openApp('new');
  await open('BookClassDetailScreen', bookable);
  await screen.findByText('Book');
  expect(screen.queryByText('Talk to our expert')).toBeNull();
  await act(() => store.dispatch(fetchTalkStatus(store.getState().user.currentGoal?.uid ?? '')));
  await tapText('Talk to our expert');
  await screen.findByText('Contact me');
});

it('asks a new learner for an invite code before booking', async () => {
  const { open, service } = await openApp('new');
  await open('BookClassDetailScreen', bookable);
  await tapText('Book');
  fireEvent.change(await screen.findByLabelText('Invite code'), { target: { value: landmarks.inviteCode } });
  await tapText('Unlock');
  await waitFor(() =>
    expect(service.requests.map(({ body }) => body)).toContainEqual(
      expect.objectContaining({ object_uid: bookableClass.uid, unlock_book_item: true }),
    ),
  );
});
