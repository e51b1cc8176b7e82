/*
 * Tests event delivery with a stubbed `fetch` and fake timers, so that delays of minutes pass at
 * once and posts can be counted at exact times. A new manager holds its events until
 * `resumeEventLoop` or `flushAll`; the tests then follow them through retries, refused tokens,
 * batches and a restart of the app.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { EventManager } from './EventManager';

const options = {
  isNestedStructure: true,
  keyOfNesting: 'data',
  defaultNest: { name: 'Class events', version: 1 },
  isUnixTime: true,
};
const server = vi.fn<typeof fetch>();

/**
 * Queues one answer. Posts use them up in order, and then get the default 200 from `beforeEach`.
 */
const answer = (status: number) => server.mockResolvedValueOnce(new Response('', { status }));

/** The labels of the events in each post so far. */
function posts(): unknown[] {
  return server.mock.calls.map(([, request]) =>
    JSON.parse(String(request?.body)).data.map(({ label }: { label: string }) => label),
  );
}

beforeEach(() => {
  // The extra 500 ms show that `isUnixTime` rounds down to whole seconds: 1_700_000_000_500
  // becomes 1_700_000_000.
  vi.useFakeTimers({ now: 1_700_000_000_500 });
  vi.stubGlobal('fetch', server);
  // The reset also drops queued answers that a test left over. Each call gets a new `Response`,
  // since a body can be read only once.
  server.mockReset().mockImplementation(async () => new Response(''));
});

it('collects events until it may send, then posts them nested with the token', async () => {
  const manager = new EventManager('https://events.example/bulk', options, { userId: 'L1' });
  manager.sendData('OPEN', 'first', { card: 1 });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(server).not.toHaveBeenCalled();

  manager.updateMeta({ headers: { Authorization: 'Bearer a' } });
  manager.resumeEventLoop();
  // Moves no time, but lets timers that are already due and their promises run.
  await vi.advanceTimersByTimeAsync(0);
  const [url, request] = server.mock.lastCall ?? [];
  expect(url).toBe('https://events.example/bulk');
  expect(request?.headers).toMatchObject({ Authorization: 'Bearer a' });
  expect(JSON.parse(String(request?.body))).toEqual({
    name: 'Class events',
    version: 1,
    data: [{ userId: 'L1', name: 'OPEN', label: 'first', card: 1, time: 1_700_000_000 }],
  });
});

it('retries a failed post with growing delays, and drops events that the server rejects', async () => {
  const manager = new EventManager('https://events.example/bulk', options, {});
  manager.resumeEventLoop();
  answer(503);
  server.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  answer(400);
  manager.sendData('OPEN', 'first', {});
  // Covers the 503 and the network error. The third post follows exactly 20 s after the first
  // event: not yet after 10,000 + 9,999 ms, but 1 ms later.
  await vi.advanceTimersByTimeAsync(5000 + 5000);
  expect(posts()).toEqual([['first'], ['first']]);
  manager.sendData('OPEN', 'second', {});
  await vi.advanceTimersByTimeAsync(9999);
  expect(posts()).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1);
  // An event that arrives during the wait joins the retry. This post gets the 400, so both events
  // are dropped and `third` later goes out alone.
  expect(posts()[2]).toEqual(['first', 'second']);
  manager.sendData('OPEN', 'third', {});
  await vi.advanceTimersByTimeAsync(60_000);
  expect(posts().slice(3)).toEqual([['third']]);
});

it('waits for a new token when the old one is refused', async () => {
  const manager = new EventManager('https://events.example/bulk', options, {});
  manager.resumeEventLoop();
  answer(401);
  manager.sendData('OPEN', 'first', {});
  // Ten minutes without another post: unlike a 503, a 401 isn't retried on a timer, but the event
  // is kept for the next `resumeEventLoop`.
  await vi.advanceTimersByTimeAsync(600_000);
  expect(posts()).toEqual([['first']]);
  manager.resumeEventLoop();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(posts()).toEqual([['first'], ['first']]);
});

it('flushes everything at once, in batches', async () => {
  const manager = new EventManager('https://events.example/bulk', options, {});
  for (let label = 0; label < 120; label++) manager.sendData('OPEN', label, {});
  // Works although the loop was never resumed. The 120 events go out as 50, 50 and 20.
  await manager.flushAll();
  expect(posts()).toMatchObject([{ length: 50 }, { length: 50 }, { length: 20 }]);
});

it.each([
  ['what the last one could not', Infinity, 'L1', ['yesterday', 'today'], 0],
  ['only its own events if those of the last one are half-written', 20, 'L1', ['today'], 0],
  ['not what the last one has for another learner', Infinity, 'L2', ['today'], 1],
])('sends in the next app start %s', async (_, written, userId, sent, left) => {
  // Each row gives the number of characters of the stored text that survive, the learner of the
  // second start, the labels sent, and the number of storage keys left at the end.
  const cached = { ...options, shouldEnableLocalCachingByDefault: true };
  const startRun = async (args = { userId: 'L1' }) => {
    // A fresh import drops the module's state as a restart would, while `localStorage` stays.
    vi.resetModules();
    const run = await import('./EventManager');
    return new run.EventManager('https://events.example/bulk', cached, args);
  };
  const before = await startRun();
  before.sendData('OPEN', 'yesterday', {});
  // Gives the manager time to store the event. It is never resumed or flushed, so it posts nothing
  // itself.
  await vi.advanceTimersByTimeAsync(2000);
  const key = localStorage.key(0) ?? '';
  // `Infinity` keeps the whole text; 20 cuts it off in the middle, like an interrupted write.
  localStorage.setItem(key, localStorage.getItem(key)?.slice(0, written) ?? '');

  const after = await startRun({ userId });
  after.sendData('OPEN', 'today', {});
  await after.flushAll();
  expect(posts()).toEqual([sent]);
  // Storage is updated with a delay too, so wait before counting. The events of L1 must remain
  // when L2 has started the app.
  await vi.advanceTimersByTimeAsync(2000);
  expect(localStorage).toHaveLength(left);
});
