/*
 * Checks, against a store with a hand-driven fetch, which topic response the profile keeps when
 * answers arrive out of order.
 */
import { createAppStore } from '@kovani/app/store/store';
import { expect, it } from 'vitest';
import { fetchEducatorTopicCourses } from './educatorCourses';

it('stores topic courses per educator, and drops the late response for an earlier topic', async () => {
  const responders: (() => void)[] = [];
  const store = createAppStore({
    fetch: (url) =>
      new Promise((resolve) => {
        // The reply echoes the request's query, so the state shows which request filled it.
        responders.push(() => resolve(Response.json({ query: new URL(String(url)).search })));
      }),
  });
  const path = 'v1/courses/';
  const requests = [
    { path, username: 'meera', uid: 'OPTICS' },
    { path, username: 'vikram', uid: 'OPTICS' },
    { path, username: 'meera', uid: 'KSCGY', isGoal: true },
  ].map((request) => store.dispatch(fetchEducatorTopicCourses(request)));
  await expect.poll(() => responders).toHaveLength(3);
  // Answers in reverse, so the first educator's newer goal request is settled before the older
  // topic request gets its reply.
  for (const index of [2, 1, 0]) {
    responders[index]?.();
    await requests[index];
  }
  expect(store.getState().profile.courses).toMatchObject({
    meera: { query: '?username=meera&goal_uid=KSCGY' },
    vikram: { query: '?username=vikram&topic_uid=OPTICS' },
  });
});
