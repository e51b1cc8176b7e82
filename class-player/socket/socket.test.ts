/*
 * Drives the socket client, alone and behind its middleware, against a fake WebSocket on a fake
 * clock. The client makes its connections through the stubbed global, and each one lands in
 * `sockets`, where a test plays the server by calling the handlers that the client has set.
 * `nextSocket` moves the clock on until another connection appears, so a test must ask for it
 * before it can confirm a subscription or close it.
 */
import { createPlayerStore } from '@kovani/class-player/store/playerStore';
import { beforeEach, expect, it, vi } from 'vitest';
import { ClassSocketClient } from './ClassSocketClient';
import { listenToSocket } from './listenToSocket';
import { socketClose, socketGetHistory, socketSendMessage, socketSetup } from './socketActions';
import { createSocketMiddleware } from './socketMiddleware';

const OPTIONS = { jwt: 'JWT', classUid: 'C', chatRoomId: 'R', userUid: 'U' };

let sockets: FakeSocket[] = [];

class FakeSocket {
  /**
   * Read from the fake clock, so differences between sockets are the exact reconnect delays.
   */
  readonly openedAt = Date.now();
  readonly sent: string[] = [];
  isClosed = false;
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: (event: { code: number }) => void;

  constructor(readonly url: string) {
    sockets.push(this);
  }
  send(text: string) {
    this.sent.push(text);
  }
  /**
   * Doesn't call `onclose`: a client that closes a socket itself must carry on without that event.
   */
  close() {
    this.isClosed = true;
  }
  /**
   * Strings go through as they are, so that a test can also deliver text that isn't JSON.
   */
  receive(frame: unknown) {
    this.onmessage?.({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) });
  }
  /**
   * Two confirmations by default, one for each topic that the client subscribes to; after a single
   * one the client still counts as unsubscribed.
   */
  subscribe(confirmations = 2) {
    this.onopen?.();
    for (let count = 0; count < confirmations; count++)
      this.receive({ type: 'INFO', text: 'subscribed to x' });
    return this;
  }
  /**
   * The opening frame with the token has no `messages` and adds nothing here. A message's text is
   * itself JSON, hence the second parse.
   */
  get commands() {
    return this.sent
      .flatMap((text) => JSON.parse(text).messages ?? [])
      .map(({ text }) => JSON.parse(text).command);
  }
}

/**
 * Other timers may be due before the reconnect, so it runs up to three, stopping at the first new
 * socket. It throws if none appears, which makes a bare call an assertion.
 */
function nextSocket(): FakeSocket {
  const count = sockets.length;
  for (let timers = 0; timers < 3 && sockets.length === count; timers++) vi.advanceTimersToNextTimer();
  const socket = sockets[count];
  if (!socket) throw new Error('No connection was made');
  return socket;
}

beforeEach(() => {
  sockets = [];
  vi.useFakeTimers({ now: 0 });
  // Pins randomness, so that waits can be compared as exact seconds.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  vi.stubGlobal('WebSocket', FakeSocket);
});

it('reconnects with growing delays, which start over after a subscription, until the server says stop', () => {
  new ClassSocketClient(OPTIONS);
  // Eight failures use up the waits 2 to 128 and one repeat of 128. The ninth socket also waits
  // 128 but subscribes, so the tenth waits 2 again.
  for (let count = 0; count < 8; count++) nextSocket().onclose?.({ code: 1006 });
  nextSocket().subscribe().onclose?.({ code: 1006 });
  nextSocket().onclose?.({ code: 4001 });
  const waits = sockets.map(({ openedAt }, at) => (openedAt - (sockets[at - 1]?.openedAt ?? 0)) / 1000);
  expect(waits).toEqual([2, 4, 8, 16, 32, 64, 128, 128, 128, 2]);
  expect(vi.getTimerCount()).toBe(0);
});

it.each([
  ['a handshake that hangs', () => {}, 10_000],
  ['a single confirmation', (socket: FakeSocket) => socket.subscribe(1), 10_000],
  ['a ping without a pong', (socket: FakeSocket) => socket.subscribe(), 30_000],
  [
    'a second ping without a pong',
    (socket: FakeSocket) => {
      socket.subscribe();
      // The pong comes at 29 s and the limit counts from there, so the close is due 59 s after the
      // subscription.
      vi.advanceTimersByTime(29_000);
      socket.receive({ type: 'INFO', text: 'pong' });
    },
    30_000,
  ],
])('closes a connection after %s', (_, happen, limit) => {
  new ClassSocketClient(OPTIONS);
  const socket = nextSocket();
  happen(socket);
  vi.advanceTimersByTime(limit - 1);
  expect(socket.isClosed).toBe(false);
  vi.advanceTimersByTime(1);
  expect(socket.isClosed).toBe(true);
  nextSocket();
});

it('writes the frames that the chat service reads', () => {
  const client = new ClassSocketClient(OPTIONS);
  const { sent } = nextSocket().subscribe();
  client.getHistory();
  // The clock starts at 0 and the first connection comes after 2 s, hence the default time of
  // 2000.
  const args = '{"time":2000,"time_direction":"Before","limit":100,"direction":"DESC"}';
  expect(sent.map((text) => JSON.parse(text))).toEqual([
    { token: 'JWT', subscriptions: ['chat:liveclass:R', 'chat:liveclass:R:uid:U'] },
    {
      messages: [
        { topic: 'chat:liveclass:R', text: JSON.stringify({ command: 'QUERY_HISTORY', text: args }) },
      ],
    },
  ]);
});

it.each([
  [false, 'LOCALLRN01'],
  [true, 'LOCALEDU01'],
])('joins the test room in test mode (educator: %s)', (isEducator, uid) => {
  new ClassSocketClient({ ...OPTIONS, isLocal: true, isEducator });
  const { url, sent } = nextSocket().subscribe();
  expect(url).toBe('wss://media.staging.kovani.example/socket');
  expect(sent.map((text) => JSON.parse(text).subscriptions)).toEqual([
    ['chat:liveclass:21', `chat:liveclass:21:uid:${uid}`],
  ]);
});

it('sends a poll answer given before the subscription once', () => {
  const client = new ClassSocketClient(OPTIONS);
  client.replyPoll(7, 2);
  const first = nextSocket().subscribe();
  first.onclose?.({ code: 1006 });
  // The second socket must stay without commands: a reconnect doesn't repeat the answer.
  expect([first, nextSocket().subscribe()].map(({ commands }) => commands)).toEqual([['RESPOND_POLL'], []]);
});

it('queues texts while disconnected, drops reads and broken frames, and cleans up', () => {
  const { dispatch } = createPlayerStore(
    () => ({}),
    createSocketMiddleware(() => []),
  );
  const [onPoll, onSubscribed, onLate] = [vi.fn(), vi.fn(), vi.fn()];
  listenToSocket(dispatch, { messages: { POLL: onPoll }, onSubscribed });
  // Waits in the middleware, as there is no client yet. The history request below does reach a
  // client, but one without a connection, and is dropped.
  dispatch(socketSendMessage({ message: { text: 'Hello' } }));
  dispatch(socketSetup(OPTIONS));
  dispatch(socketGetHistory({}));
  const first = nextSocket().subscribe(3);
  expect(first.commands).toEqual(['MESSAGE']);
  // Added during a subscription, it is called at once; its removal must hold for the next client
  // too.
  listenToSocket(dispatch, { onSubscribed: onLate }).remove();

  dispatch(socketSetup({ ...OPTIONS, jwt: 'NEW' }));
  const second = nextSocket().subscribe();
  const data = (type: string) => ({ type: 'DATA', text: JSON.stringify({ type, text: '{"id":1}' }) });
  for (const frame of [
    '<html>',
    'null',
    { type: 'INFO' },
    { type: 'DATA', text: '{' },
    data('__proto__'),
    data('POLL'),
  ])
    second.receive(frame);
  expect([first.isClosed, second.commands]).toEqual([true, []]);
  // `onSubscribed` hears one call for each client, even though the first got three confirmations.
  expect([onSubscribed, onLate].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
  expect(onPoll).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ payload: { id: 1 } }));

  dispatch(socketClose());
  expect([second.isClosed, vi.getTimerCount()]).toEqual([true, 0]);
});
