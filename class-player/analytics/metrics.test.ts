/*
 * Tests the class's metrics, the shared stopwatches and the watch reports to the host app. Fake
 * timers drive both the clock and the intervals, so elapsed times can be compared exactly. Metrics
 * are read from the bodies given to a stubbed `fetch`, and watch events from the calls that the
 * sample host records.
 */
import { startSampleHost } from '@kovani/sample/host';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { EventSender } from './EventSender';
import { WatchEventController } from './WatchEventController';

const metrics = {
  userId: 'LRN1',
  classId: 'ROOM1',
  isEducator: false,
  playerVersion: -1,
  deviceType: 'Native',
  classType: 'Recorded',
};

let posted: { readonly label: unknown; readonly [field: string]: unknown }[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  posted = [];
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    // Collects the entries of all requests in one list, so the tests don't depend on how events
    // are batched.
    posted.push(...JSON.parse(String(body)).data);
    return new Response('{}');
  });
});
afterEach(() => {
  // The client and the profiles belong to the module and would otherwise carry over into the next
  // test.
  EventSender.dispose();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('buffers the last fifty events until the class is known, and drops those from before it', async () => {
  EventSender.sendData('EARLY');
  EventSender.init();
  await vi.advanceTimersByTimeAsync(500);
  for (let label = 1; label <= 60; label++) EventSender.sendData('WAITING', label, { measure1: 7 });
  expect(await EventSender.initialize(metrics)).toBe(true);
  EventSender.sendData('KNOWN', { authToken: 'secret', note: 'Bearer secret' });
  EventSender.setToken('class-token');
  await vi.advanceTimersByTimeAsync(10_000);

  // Of the 60 waiting events, the last 50 remain, labelled 11 to 60, and `KNOWN` makes 51. `EARLY`
  // was sent before `init` and is missing.
  expect(posted).toHaveLength(51);
  expect(posted[0]).toMatchObject({
    name: 'WAITING',
    label: 11,
    classId: 'ROOM1',
    measure1: 7,
    measure3: 500,
  });
  expect(JSON.stringify(posted)).not.toContain('secret');
});

it('excludes pauses from timings, which all parts of the player share', async () => {
  const profile = EventSender.getOrCreateProfile('WATCH_TIME');
  const reached = vi.fn();
  profile.start();
  profile.ttl(1000).then(reached);
  // The limit of 1,000 ms is reached by 600 ms before the pause and 400 ms after it; the 5,000 ms
  // between them don't count.
  await vi.advanceTimersByTimeAsync(600);
  profile.pause();
  await vi.advanceTimersByTimeAsync(5000);
  expect(reached).not.toHaveBeenCalled();
  EventSender.getOrCreateProfile('WATCH_TIME').resume();
  await vi.advanceTimersByTimeAsync(400);
  expect(reached).toHaveBeenCalledOnce();
  expect(profile.end()).toEqual({ dts: 1000 });
});

it('reports each played second of a lesson to the host app once', async () => {
  startSampleHost();
  const events = () =>
    hostCalls.filter(({ name }) => name === 'LiveClass.sendWatchEvent').map(({ args: [event] }) => event);
  const replay = new WatchEventController('CLS1', true, 'GOAL1');
  await vi.advanceTimersByTimeAsync(5000);
  expect(events()).toEqual([]);

  replay.updatePlayedTillTime(90_000);
  replay.startSendingWatchEvent();
  // The second call must neither restart the clock nor add another interval.
  replay.startSendingWatchEvent();
  // The ticks at 1,200 and 2,000 ms are the first to find a new full second, which gives two
  // `watched` events.
  await vi.advanceTimersByTimeAsync(2100);
  replay.onPause();
  await vi.advanceTimersByTimeAsync(5000);
  replay.onPlay();
  // The clock goes on from 2,100 ms and passes its third second, which gives the last `watched`.
  // `destroy` adds no `pause`, because the position hasn't changed since that report.
  await vi.advanceTimersByTimeAsync(1000);
  replay.destroy();
  await vi.advanceTimersByTimeAsync(5000);
  const lesson = { lesson_uid: 'CLS1', goal_uid: 'GOAL1', played_till: 90_000 };
  expect(events()).toMatchObject(
    ['watched', 'watched', 'pause', 'play', 'watched'].map((type) => ({ type, ...lesson })),
  );
});

it('reports how far a live class has come by the class’s clock', () => {
  startSampleHost();
  // Three hours ahead of the device. Measured by `Date.now` instead, the class would start in the
  // future and `played_till` would be negative.
  const classNow = () => Date.now() + 3 * 3_600_000;
  const live = new WatchEventController('CLS1', false, 'GOAL1', classNow);
  live.updateStartTime(classNow() - 60_000);
  live.onConnected();
  expect(hostCalls.at(-1)?.args).toMatchObject([{ type: 'connected', played_till: 60_000 }]);
});
