import { fixtures } from '@kovani/sample/service/fixtures';
import { learners } from '@kovani/sample/service/world/learners';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import * as notifications from './notifications';
import * as updates from './updates';

function open(free: boolean) {
  const { store, service } = createTestStore();
  const bucket = () => updates.selectUpdates(store.getState(), free);
  const load = (token = bucket().next_page_token) => store.dispatch(updates.fetchUpdates(token, free));
  return { ...store, service, bucket, load, ids: () => bucket().notifications.map(({ nid }) => nid) };
}

it.each([true, false])('loads each page of notifications once, up to the last (free: %s)', async (free) => {
  const { getState, bucket, load, ids } = open(free);
  while (!bucket().isEndReached) await load();
  expect(new Set(ids()).size).toBe(ids().length);
  // The plan's notifications fill more than one page.
  expect(ids().length).toBeGreaterThan(free ? 1 : 10);
  expect(updates.selectUpdates(getState(), !free).notifications).toEqual([]);
});

it('replaces the list on refresh, also while a later page is loading', async () => {
  const { service, bucket, load, ids } = open(false);
  await load();
  const firstPage = ids();
  service.faults.add({ path: 'page_token', delay: 30 });
  const late = load();
  await load(null);
  await late;
  expect(ids()).toEqual(firstPage);
  expect(bucket()).toMatchObject({ isFetching: false, isEndReached: false });

  service.faults.clear();
  service.faults.add({ response: 404 });
  await load();
  expect(ids()).toEqual(firstPage);
  expect(bucket().isFetching).toBe(false);
});

it('takes a response without notifications for a failure', async () => {
  const { service, bucket, load } = open(true);
  vi.spyOn(service, 'handle').mockResolvedValue(Response.json({ next_page_token: null }));
  await load();
  expect(bucket().failed).toBe('first');
});

it('marks a notification as read after the server’s response', async () => {
  const { dispatch, service, bucket, load, ids } = open(false);
  await load();
  const [first = ''] = ids();
  service.faults.add({ path: '/read', response: 400, times: 1 });
  await dispatch(updates.markNotificationRead(first));
  expect(bucket().notifications[0]?.rat).toBeFalsy();
  await dispatch(updates.markNotificationRead(first));
  expect(
    bucket()
      .notifications.map(({ rat }) => Boolean(rat))
      .indexOf(false),
  ).toBe(1);
  expect(Date.now() - Number(bucket().notifications[0]?.rat)).toBeLessThan(5000);
});

it('keeps a notification read that was opened while the list was refreshed', async () => {
  const { dispatch, service, bucket, load, ids } = open(false);
  await load();
  const [first = ''] = ids();
  service.faults.add({ path: 'notifications', delay: 30, times: 1 });
  const late = dispatch(updates.updateFirstPage());
  await dispatch(updates.markNotificationRead(first));
  // The response was on its way before the notification was read.
  const learner = learners.find(({ uid }) => uid === fixtures.learners.subscribed.uid);
  if (learner) service.world.stateOf(learner).readNotifications.clear();
  await late;
  expect(bucket().notifications[0]).toMatchObject({ nid: first, rat: expect.any(Number) });
});

it('marks the bell until the notifications are opened', async () => {
  const { dispatch, getState } = open(true);
  const hasNew = () => notifications.selectHasNewNotifications(getState());
  const rows = () => notifications.notificationList.select(getState()).results;
  dispatch(notifications.resetUnseenCount());
  await dispatch(notifications.notificationList.load());
  expect(hasNew()).toBe(true);
  dispatch(notifications.resetUnseenCount());
  expect(hasNew()).toBe(false);
  const id = rows()[1]?.activityId ?? '';
  const marking = dispatch(notifications.markNotificationsAsRead(true, id));
  expect(
    rows()
      .map(({ isRead }) => isRead)
      .indexOf(true),
  ).toBe(1);
  await marking;
  await dispatch(notifications.notificationList.refresh());
  expect(hasNew()).toBe(false);
});
