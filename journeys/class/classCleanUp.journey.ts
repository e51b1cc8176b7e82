/*
 * Opens and leaves one class after another in the same page, then checks that nothing a class
 * started is still running. A recorder placed in the page wraps the timer functions, the
 * connection constructors and the microphone request, and keeps what they hand out until
 * openResources lists what is still active. The journey cycles through four kinds of class, leaves
 * the last one in mid-call, and polls until each list is empty. The recorder and its maps live in
 * the page, so the journey must never reload it.
 */
import { expect, it } from 'vitest';
import { fixtures } from '../../sample/service/fixtures';
import { LOW_LATENCY_RECORDING } from '../../sample/service/records/schedule';
import { openLiveClass } from '../openLiveClass';
import { classLink } from '../openReplay';
import { raiseHand, startSpeaking } from '../raiseHand';

declare global {
  interface Window {
    openResources(): Record<string, readonly string[]>;
  }
}

/** Runs in the page: remembers who started each timer, and each connection and microphone. */
function trackResources() {
  const timers = new Map<unknown, string>();
  const connections = new Set<WebSocket | RTCPeerConnection>();
  const microphones: MediaStreamTrack[] = [];
  for (const [set, clear] of [
    ['setTimeout', 'clearTimeout'],
    ['setInterval', 'clearInterval'],
    ['requestAnimationFrame', 'cancelAnimationFrame'],
  ] as const) {
    const [start, stop] = [window[set].bind(window), window[clear].bind(window)];
    // Timeouts and intervals share one pool of ids in a browser, and either clear function accepts
    // both, so their ids are used as they are. Animation frames count separately: without the
    // prefix, frame 7 and timeout 7 would overwrite each other.
    const key = (id: unknown) => (set === 'requestAnimationFrame' ? `frame ${id}` : id);
    Object.assign(window, {
      [set](run: (...args: unknown[]) => void, ...rest: unknown[]) {
        const fire = (...args: unknown[]) => {
          // A timeout or frame is over once it fires, but an interval goes on until it is cleared,
          // so its entry stays.
          if (set !== 'setInterval') timers.delete(key(id));
          run(...args);
        };
        const id: unknown = Reflect.apply(start, window, [fire, ...rest]);
        // The value says what to look for when the check fails: the function, the delay and three
        // callers. The first two lines of the stack are skipped, as they are the error's heading
        // and this wrapper.
        timers.set(key(id), `${set} ${rest[0]} ${new Error().stack?.split('\n').slice(2, 5).join('')}`);
        return id;
      },
      [clear](id: unknown) {
        timers.delete(key(id));
        Reflect.apply(stop, window, [id]);
      },
    });
  }
  for (const name of ['WebSocket', 'RTCPeerConnection'] as const) {
    const construct = (target: typeof WebSocket | typeof RTCPeerConnection, args: unknown[]) => {
      const connection: WebSocket | RTCPeerConnection = Reflect.construct(target, args);
      connections.add(connection);
      return connection;
    };
    // Only construction is intercepted, so constants such as WebSocket.CLOSING still read through
    // the proxy.
    Object.assign(window, { [name]: new Proxy(window[name], { construct }) });
  }
  const getUserMedia = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
  navigator.mediaDevices.getUserMedia = async (constraints) => {
    const stream = await getUserMedia(constraints);
    microphones.push(...stream.getTracks());
    return stream;
  };
  window.openResources = () => ({
    // The rows of the home, which is in front again, follow the clock.
    timers: [...timers.values()].filter((origin) => !origin.includes('listenToTimer')),
    sockets: [...connections].flatMap((one) =>
      'url' in one && one.readyState < WebSocket.CLOSING ? [one.url] : [],
    ),
    peers: [...connections].flatMap((one) =>
      'url' in one || one.signalingState === 'closed' ? [] : [one.signalingState],
    ),
    microphones: microphones.filter(({ readyState }) => readyState === 'live').map(({ label }) => label),
    players: [...document.querySelectorAll('video, audio')].map(({ tagName }) => tagName),
  });
}

const { liveClass, watchedClass, liveSpecialClass } = fixtures;
const KINDS = [liveClass.uid, watchedClass.uid, liveSpecialClass.uid, LOW_LATENCY_RECORDING];

it('leaves no timer, socket, peer connection or microphone behind after twenty classes', async () => {
  const { learner, hostSends, command, seeMovingVideo } = await openLiveClass({
    streamData: { is_rah_context_enabled: false },
  });
  const { page } = learner;
  const resources = () => page.evaluate(() => window.openResources());
  const classArea = page.getByTestId('class-area');
  async function leave() {
    await learner.back();
    await classArea.waitFor({ state: 'detached' });
  }
  await seeMovingVideo();
  await leave();
  // The function is sent to the page as text, so it can use nothing from this module. It is
  // installed after the first class, so timers started before then are not counted.
  await page.evaluate(trackResources);
  // The review prompt after a special class would cover the app.
  await page.evaluate(() => localStorage.setItem('IS_INAPP_REVIEW_REQUESTED', 'yes'));

  // These 19 visits and the one left in mid-call make twenty. Visits 0 to 3 play one class of each
  // kind; visit 4 then waits 0 ms before leaving, visit 5 waits 60 ms, and visit 18 waits 840 ms.
  for (let visit = 0; visit < 19; visit++) {
    await hostSends('onUrlChange', { url: classLink(KINDS[visit % KINDS.length] ?? '') });
    await classArea.waitFor({ state: 'attached' });
    // The first of each kind plays; the others are left at ever later moments of their start.
    if (visit < KINDS.length) await seeMovingVideo();
    else await page.waitForTimeout((visit - KINDS.length) * 60);
    await leave();
  }

  // The last one is left in mid-call.
  await hostSends('onUrlChange', { url: classLink(liveClass.uid) });
  await seeMovingVideo();
  await raiseHand(learner);
  await startSpeaking(learner, command);
  const during = await resources();
  // Each kind must have an entry during the call. Otherwise the empty lists expected at the end
  // could also come from a recorder that sees nothing.
  expect(Object.keys(during).filter((kind) => during[kind]?.length === 0)).toEqual([]);
  await learner.back();
  await learner.tap('Leave class');

  // Some clean-up takes a moment, and the app's analytics send their last batch.
  await expect
    .poll(resources, { timeout: 15_000 })
    .toEqual({ timers: [], sockets: [], peers: [], microphones: [], players: [] });
  expect(command('audience')).toMatchObject({ listeners: [], microphones: [] });
}, 150_000);
