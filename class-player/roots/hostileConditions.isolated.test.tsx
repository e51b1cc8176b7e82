/*
 * Plays each kind of session against a sample service whose requests and sockets can be made to
 * fail, and checks that the session keeps running or offers a retry. `enter` puts the first fault
 * in place, renders the session and waits until it runs, offers a retry or stays stuck. Tests then
 * change the network through `setNetwork` or `resume` and settle again. Time is faked, so minutes
 * of a session pass step by step. `settle` also fails a test on logged errors or broken texts.
 */
import { OPEN_HOUSE } from '@kovani/class-player/open-house/texts';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassProps } from '@kovani/class-player/session/classProps';
import type { VideoPlayerProps } from '@kovani/platform/media/videoProps';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { resetSampleHost, startSampleHost } from '@kovani/sample/host';
import { passTime } from '@kovani/sample/passTime';
import { sampleWebSocket } from '@kovani/sample/sampleWebSocket';
import { CLIPS } from '@kovani/sample/service/classroom/lesson/clips';
import { OPEN_HOUSES } from '@kovani/sample/service/classroom/open-house/openHouses';
import type { OpenSocket, Peer } from '@kovani/sample/service/sockets';
import { stubWebRtc } from '@kovani/sample/stubWebRtc';
import { tap } from '@kovani/sample/tap';
import { openClass, startSampleClass } from '@kovani/sample/testClass';
import { act, cleanup, render } from '@testing-library/react';
import { useEffect } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import MainOpenHouse from './MainOpenHouse';

// Each test goes through minutes of a class.
vi.setConfig({ testTimeout: 60_000 });

vi.mock('@kovani/platform/media/VideoPlayer', () => ({
  /** A video that always loads, and plays unless it is paused. */
  VideoPlayer({ paused, onLoad, onProgress }: VideoPlayerProps) {
    // Reads the latest `paused` and callbacks, so the interval below can be set up once and
    // survive every render.
    const report = useEffectEvent((second: number) => {
      // Second 0 stands for the load, and progress starts at 1. The count goes on during a pause,
      // so playback resumes further along.
      if (second === 0) onLoad({ duration: 600, width: 480, height: 270 });
      else if (!paused) onProgress({ currentTime: second, seekableDuration: 600 });
    });
    useEffect(() => {
      let second = 0;
      const timer = setInterval(() => report(second++), 1000);
      return () => clearInterval(timer);
    }, []);
    return null;
  },
}));

/**
 * Filled by the `console.error` spy and read by `problems`.
 */
const errors: string[] = [];

beforeEach(() => {
  // Promises stay real, and animation frames are replaced separately below.
  const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const;
  vi.useFakeTimers({ now: new Date(2026, 2, 11, 11, 30), toFake: [...toFake] });
  // The splash has to fade out, but four frames a second will do.
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 250));
  // Frames are timeouts here, so cancelling one means clearing a timeout. This has to follow
  // `useFakeTimers`, or it would pick up the real `clearTimeout`.
  vi.stubGlobal('cancelAnimationFrame', clearTimeout);
  // Random delays and choices then come out the same in every run.
  vi.spyOn(Math, 'random').mockImplementation(counting());
  vi.spyOn(navigator.permissions, 'query').mockResolvedValue({ state: 'granted' } as PermissionStatus);
  errors.length = 0;
  vi.spyOn(console, 'error').mockImplementation((...parts) => void errors.push(parts.join(' ')));
});

afterEach(() => {
  resetSampleHost();
  BaseUrlUtil.reset();
});

/** Evenly spread fractions, the same in every run. */
function counting() {
  let count = 0;
  // Gives about 0.414, 0.828 and 0.243 for the first three calls.
  return () => (++count * Math.SQRT2) % 1;
}

/** Renders follow each step, and effects start the next timers. */
async function advanceTime(seconds: number, step = 2) {
  // Goes in whole steps, so 3 seconds with a step of 2 pass 4. A smaller step lets renders and
  // effects keep up with the timers, and a larger one is quicker.
  for (let left = seconds; left > 0; left -= step) await passTime(step * 1000);
}

const RETRY = /^(Try again|Retry|Refresh)$/i;
/**
 * Signs that a missing value reached the screen. A text that starts with a comma has lost its
 * first part.
 */
const LEAK = /\b(undefined|NaN|Invalid Date)\b|\[object |^,|could not be shown/;

const all = (selector: string) => [...document.querySelectorAll(selector)];
const texts = () => all('[dir="auto"]').map(({ textContent }) => textContent.trim());
/**
 * Where several buttons match, the last in document order counts.
 */
const retryButton = () => all('[role="button"]').findLast(({ textContent }) => RETRY.test(textContent));

/** Rows that have lost their ids share a key. */
const problems = () => [
  ...errors.filter((error) => !error.includes('two children with the same key')),
  ...texts().filter((text) => LEAK.test(text)),
];

/**
 * `offline` is turned into lost requests and closed sockets by `setNetwork`; the others go to the
 * sample service as they are.
 */
type Fault = 500 | 'silent' | 'html' | 'offline' | 'half' | 'otherHalf' | 'nulls';
type Kind = ClassProps | 'open house';

/**
 * Milliseconds in each direction, so a round trip takes 8 seconds longer.
 */
const LATE = 4000;

/** What can be wrong with the chat's socket alone, while requests and media work. */
const CHAT_FAULTS: Readonly<Record<string, (open: OpenSocket) => OpenSocket>> = {
  // No handler means that the connection is not accepted, as in `openSocket` below.
  refused: () => () => undefined,
  // The connection opens, but whatever the client sends is dropped and nothing comes back.
  silent: () => () => ({ onText() {}, onClose() {} }),
  'cut every 20 s': (open) => (url, peer) => {
    const timer = setTimeout(() => peer.close(), 20_000);
    const handler = open(url, peer);
    // Without this, a socket that closes early would have its peer closed again when the 20
    // seconds run out.
    function onClose() {
      clearTimeout(timer);
      handler?.onClose();
    }
    return handler && { ...handler, onClose };
  },
  'held back': (open) => (url, peer) => {
    // Both directions get the same fixed delay, so frames keep their order.
    const handler = open(url, { ...peer, send: (text) => void setTimeout(() => peer.send(text), LATE) });
    return handler && { ...handler, onText: (text) => void setTimeout(() => handler.onText(text), LATE) };
  },
};

interface Network {
  /** Of all requests, or of those to `path`. */
  readonly fault?: Fault;
  readonly path?: string;
  /**
   * Concerns only sockets to `/janus`, just as `chat` concerns only the others.
   */
  readonly refusesGateway?: boolean;
  readonly chat?: keyof typeof CHAT_FAULTS;
  /** Rewrites what the sockets receive. */
  readonly garble?: (frame: string) => string;
}

/**
 * Starts a session under the network `first`. `outcome` is what the first `settle` found, while
 * the returned functions go on acting on the same session.
 */
async function enter(kind: Kind, first: Network = {}) {
  const service = startSampleClass();
  stubWebRtc();
  const onLine = vi.spyOn(navigator, 'onLine', 'get');
  const peers: Peer[] = [];
  // Read again for each new socket and each frame received. A chat fault is chosen when a socket
  // opens, so one that is already open keeps its fault after the network changes.
  let network = first;
  const openSocket: OpenSocket = (url, { send, close }) => {
    if (network.fault === 'offline' || (network.refusesGateway && url.pathname === '/janus'))
      return undefined;
    // Kept so that going offline can close every connection at once.
    peers.push({ send, close });
    const faulty = url.pathname === '/janus' ? undefined : CHAT_FAULTS[network.chat ?? ''];
    const open = faulty?.(service.openSocket) ?? service.openSocket;
    return open(url, { close, send: (frame) => send(network.garble?.(frame) ?? frame) });
  };
  // Has to be in place before anything renders, since a session opens its sockets by itself.
  vi.stubGlobal('WebSocket', sampleWebSocket({ openSocket }));

  function setNetwork(next: Network = {}) {
    const { fault, path } = next;
    // Set before the peers are closed, so that an immediate reconnect already meets the new
    // network.
    network = next;
    // Faults would otherwise add up from one network to the next.
    service.faults.clear();
    if (fault) service.faults.add({ path, response: fault === 'offline' ? 'lost' : fault });
    // `splice(0)` empties the list as well, so a later outage doesn't close the same peers again.
    if (fault === 'offline') for (const peer of peers.splice(0)) peer.close();
    onLine.mockReturnValue(fault !== 'offline');
    // Sent after `onLine` has changed, so that listeners who read it find a value that fits the
    // event.
    act(() => void window.dispatchEvent(new Event(navigator.onLine ? 'online' : 'offline')));
  }
  // Applied before the render, so that the very first requests meet the fault.
  setNetwork(first);

  // An open house is judged by what it shows. A class replaces both functions with ones that read
  // its store.
  let hasChat = () => texts().includes(OPEN_HOUSE.RAISE_HAND) && !texts().includes(OPEN_HOUSE.RECONNECTING);
  let isRunning = () => texts().includes('Educator') && all('[role="progressbar"]').length === 0;
  if (kind === 'open house') {
    render(<MainOpenHouse {...startSampleHost({ flowtype: 'openhouse', room: OPEN_HOUSES.scripted })} />);
  } else {
    const { getStore } = await openClass(kind, service);
    // Asks for the store on each call, because a retry plays the class on a new one.
    hasChat = () => getStore().getState().sidebar.isSocketSubscribed;
    isRunning = () => {
      const { screen, video } = getStore().getState();
      // A video can play on underneath a splash, a retry or an error, and that doesn't count as
      // running.
      const isCovered = screen.isSplashScreenActive || screen.showRetry || screen.errorStatus !== null;
      return screen.hasClassLoaded && video.isVideoPlaying && !video.isVideoBuffering && !isCovered;
    };
  }

  /** Waits out up to two minutes of time limits. */
  async function settle() {
    // Small steps for the start, then at most 12 rounds of 10 seconds, which makes 128 seconds in
    // all. The wait ends early once the session runs or offers a retry.
    await advanceTime(8);
    for (let round = 0; round < 12 && !isRunning() && !retryButton(); round += 1) await advanceTime(10, 10);
    expect(problems()).toEqual([]);
    // A retry button outranks a running session, and `stuck` means that neither came in time.
    if (retryButton()) return 'retry';
    return isRunning() ? 'running' : 'stuck';
  }

  /** Changes the network, and takes the retry if one is offered. */
  async function resume(next?: Network) {
    setNetwork(next);
    // Leaves the screen a moment to react to the new network before looking for the button.
    await advanceTime(2);
    if (retryButton()) tap(retryButton());
    return settle();
  }

  async function timersAfterLeaving() {
    cleanup();
    // One-off timers run out within this minute. What is still counted afterwards is an interval
    // or a timer that keeps renewing itself.
    await advanceTime(60, 60);
    return vi.getTimerCount();
  }

  return {
    outcome: await settle(),
    setNetwork,
    settle,
    resume,
    hasChat: () => hasChat(),
    timersAfterLeaving,
  };
}

const [clip] = CLIPS;
const lowLatency = { lessonData: { isLlHLSEnabled: true } };
const doubtClips = { replay: true, isDoubtMode: true, isDoubtBrowse: true, lessonId: clip.uid };

/** Each kind with a request that it can't start without. */
const KINDS: readonly (readonly [name: string, kind: Kind, path: string | undefined])[] = [
  ['a live class', {}, '/stream-data/'],
  ['a low-latency class', lowLatency, '/stream-data/'],
  ['a replay', { replay: true }, '/data'],
  ['a low-latency replay', { replay: true, ...lowLatency }, 'meta.json'],
  ['a download', { replay: true, isDownloaded: true, basePath: '/class' }, undefined],
  ['a mentoring session', { isLiveMentoring: true, objectUid: 'SESSION', verticalType: 0 }, '/room-event/'],
  ['a doubt clip', { ...doubtClips, lessonData: { solutionId: `SOL-${clip.uid}` } }, 'data.json'],
  ['an open house', 'open house', '/token/'],
];

describe.each(KINDS)('%s', (_, kind, path) => {
  it('offers a retry after each kind of failure, and recovers', async () => {
    // The download has no request that it depends on, so it must run through every fault without
    // offering a retry.
    const expected = path ? 'retry' : 'running';
    const { outcome, resume, timersAfterLeaving } = await enter(kind, { fault: 'offline' });
    expect(outcome).toBe(expected);
    // `html` hits all requests, the other two only the one that the session needs. Each fault
    // follows the last without a healthy spell between them.
    for (const next of [{ fault: 'html' }, { fault: 500, path }, { fault: 'silent', path }] as const)
      expect(await resume(next), String(next.fault)).toBe(expected);
    expect(await resume()).toBe('running');
    expect(await timersAfterLeaving()).toBe(0);
  });

  it('recovers after a lost network', async () => {
    const { outcome, setNetwork, resume } = await enter(kind);
    expect(outcome).toBe('running');
    setNetwork({ fault: 'offline' });
    await advanceTime(20);
    expect(await resume()).toBe('running');
  });

  it.each(['otherHalf', 'nulls'] as const)('copes with %s of each record', async (fault) => {
    const { outcome, resume } = await enter(kind, { fault });
    // Incomplete records may lead to a retry, which must then work on a healthy network. Being
    // stuck is never accepted.
    expect(outcome === 'retry' ? await resume() : outcome).toBe('running');
  });
});

describe.each<[string, Kind]>([
  ['a live class', {}],
  ['an open house', 'open house'],
])('%s', (_, kind) => {
  it.each(Object.keys(CHAT_FAULTS))(
    'goes on while its chat is %s, and gets it back by itself',
    async (chat) => {
      const { outcome, settle, setNetwork, hasChat, timersAfterLeaving } = await enter(kind, { chat });
      expect(outcome).toBe('running');
      // Long enough for a connection that is cut after 20 seconds to be lost more than once.
      await advanceTime(60, 10);
      expect(await settle()).toBe('running');
      // Lifts the fault for new sockets only, so the chat has to reconnect by itself to get
      // better.
      setNetwork();
      // The longest reconnect delay
      await advanceTime(170, 10);
      expect([await settle(), hasChat()]).toEqual(['running', true]);
      expect(await timersAfterLeaving()).toBe(0);
    },
  );

  it.each([500, 'html', 'silent'] as const)('goes on while requests fail with %s', async (fault) => {
    const { setNetwork, settle, hasChat } = await enter(kind);
    setNetwork({ fault });
    await advanceTime(60, 10);
    // These faults touch requests and leave the sockets alone, so the chat must still be
    // subscribed.
    expect([await settle(), hasChat()]).toEqual(['running', true]);
  });
});

// The payload is JSON inside a JSON string, so its quotes follow one or more backslashes. With two
// groups in the pattern, `$11e99` means group 1 followed by `1e99`, a number far beyond what a
// `Date` can hold. The last pattern keeps 40 characters after `"DATA"` and drops the rest, which
// leaves broken JSON.
it.each([
  ['without names', /(\\+"name\\+":\\+")[^\\]+/g, '$1'],
  ['with impossible times', /(\\+"updated_at\\+":)(\d+|\\+"[^\\]+\\+")/g, '$11e99'],
  ['cut off', /(?<="DATA".{40}).*/g, ''],
])('shows a live class whose chat frames arrive %s', async (_, pattern, replacement) => {
  const { outcome } = await enter({}, { garble: (frame) => frame.replace(pattern, replacement) });
  await advanceTime(60, 20);
  // Looks for problems again, because more garbled frames arrive in the minute after `enter` has
  // settled.
  expect([outcome, problems()]).toEqual(['running', []]);
});

it.each<[string, Kind]>([
  ['a low-latency class', lowLatency],
  ['a mentoring session', { isLiveMentoring: true, objectUid: 'SESSION', verticalType: 0 }],
])('plays %s on while requests fail and its sockets work', async (_, kind) => {
  const { setNetwork, settle } = await enter(kind);
  for (const fault of [500, 'html', 'silent'] as const) {
    setNetwork({ fault });
    await advanceTime(60, 10);
    // The fault is part of both arrays so that a failure names it.
    expect([fault, await settle()]).toEqual([fault, 'running']);
  }
});

// The history is not needed to play, so its failure must not bring up the retry.
it('plays a live class whose history is refused, and goes on once it is back', async () => {
  const { outcome, setNetwork, settle } = await enter({}, { fault: 500, path: '/history' });
  expect(outcome).toBe('running');
  setNetwork();
  await advanceTime(80, 10);
  expect(await settle()).toBe('running');
});

it('stops restarting an open house whose gateway keeps refusing', async () => {
  const { outcome, resume } = await enter('open house', { refusesGateway: true });
  // A first `retry` shows that the restarts end within the time that `settle` waits, instead of
  // going on as `stuck`.
  expect([outcome, await resume()]).toEqual(['retry', 'running']);
});
