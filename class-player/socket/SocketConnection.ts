/*
 * Moves a WebSocket from connecting through open to subscribed, and after a loss back to
 * connecting. One timer slot drives this: each step replaces the timer of the step before, so a
 * confirmation or pong that doesn't come in time leads to #onClose. That method is the single way
 * out of a connection, whoever ended it; it resets the state and, unless stopped, schedules the
 * next connect. Decoded frames and state changes reach the owner through the callbacks in Options.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { SocketEventsName } from '@kovani/class-player/analytics/names/socketNames';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { openWebSocket } from '@kovani/platform/network/webSocket';
import { type ClassSocketEnvelope, readEnvelope } from './frames';
import type { StartTimer } from './KOBackgroundTimer';

const FIRST_DELAY = 2000;
const MAX_DELAY = 128_000;
/** Spreads a whole class's reconnects after a server restart. */
const JITTER = 0.25;
const SUBSCRIPTION_LIMIT = 10_000;
const PING_PERIOD = 20_000;
const PONG_LIMIT = 10_000;

export const CloseCodes = { NORMAL: 1000, ABNORMAL: 1006, DO_NOT_RECONNECT: 4001 } as const;

interface Options {
  /** Read at each connect, since the server's URLs can change. */
  getUrl(): string;
  readonly token: string;
  readonly classTopic: string;
  readonly userTopic: string;
  readonly startTimer: StartTimer;
  onOpen(): void;
  onSubscribed(): void;
  onFrame(frame: ClassSocketEnvelope): void;
  onClose(code: number): void;
}

/** Keeps one WebSocket subscribed to a room's two topics: connects, pings and reconnects with growing delays. */
export class SocketConnection {
  readonly #options: Options;
  #ws?: WebSocket;
  #isOpen = false;
  #isStopped = false;
  #subscriptionCount = 0;
  #awaitsPong = false;
  #reconnectTime = FIRST_DELAY;
  /** Each state waits for one thing: the next connect, the confirmations, the next ping or its pong. */
  #stopTimer?: Stop;

  constructor(options: Options) {
    this.#options = options;
    this.#after(FIRST_DELAY, () => this.connect());
  }

  get isSubscribed(): boolean {
    return this.#subscriptionCount >= 2;
  }

  /** Where there is a connection already, it checks that one: it may have died unnoticed. */
  connect(): void {
    // While a pong is already due, no new ping is sent, since each one would restart the
    // ten-second limit and repeated calls could keep a dead connection alive.
    if (this.isSubscribed && !this.#awaitsPong) this.#sendPingMessage();
    if (this.#isStopped || this.#ws) return;
    // Doubled before the attempt: the first connect comes after 2 s, and failures are then
    // followed by waits of up to 4 s, 8 s and so on, up to 128 s.
    this.#reconnectTime = Math.min(this.#reconnectTime * 2, MAX_DELAY);
    // Also covers a handshake that never completes.
    this.#after(SUBSCRIPTION_LIMIT, () => this.reconnect());
    try {
      this.#ws = openWebSocket(this.#options.getUrl(), PlayerFetchClient.injectHeaders());
    } catch {
      // No socket exists to raise events, so the failure is reported by hand, and #onClose
      // replaces the limit set above with the next retry.
      this.#onError();
      this.#onClose(CloseCodes.ABNORMAL);
      return;
    }
    this.#ws.onopen = () => this.#onOpen();
    this.#ws.onmessage = ({ data }) => this.#onMessage(data);
    this.#ws.onerror = () => this.#onError();
    this.#ws.onclose = ({ code = CloseCodes.ABNORMAL }) => this.#onClose(code);
  }

  /** Doesn't wait for the close handshake, which a dead network never completes. */
  reconnect(): void {
    if (this.#ws) this.#onClose(CloseCodes.NORMAL);
  }

  close(): void {
    // Set first, so that the #onClose reached through reconnect() schedules nothing.
    this.#isStopped = true;
    this.#stopTimer?.();
    this.reconnect();
  }

  unsubscribe(): void {
    const { token, classTopic, userTopic } = this.#options;
    this.send(JSON.stringify({ token, unsubscriptions: [classTopic, userTopic] }));
  }

  send(frame: string): void {
    if (this.#isOpen) this.#ws?.send(frame);
  }

  #after(milliseconds: number, run: () => void) {
    this.#stopTimer?.();
    this.#stopTimer = this.#options.startTimer(milliseconds, run);
  }

  #onOpen() {
    const { token, classTopic, userTopic } = this.#options;
    this.#isOpen = true;
    EventSender.sendData(SocketEventsName.SOCKET_SUB, { fqsource: 'subscribe', classTopic, userTopic });
    // Starts the limit afresh, giving the confirmations their own ten seconds after the handshake.
    this.#after(SUBSCRIPTION_LIMIT, () => this.reconnect());
    this.send(JSON.stringify({ token, subscriptions: [classTopic, userTopic] }));
    this.#options.onOpen();
    EventSender.sendData(SocketEventsName.SOCKET_CONNECTION_SUCCESSFUL, { fqsource: 'onSocketOpen' });
  }

  #onError() {
    EventSender.sendData(SocketEventsName.SOCKET_CONNECTION_FAILURE, { fqsource: 'onError' });
  }

  #onClose(code: number) {
    const ws = this.#ws;
    this.#ws = undefined;
    this.#isOpen = this.#awaitsPong = false;
    this.#subscriptionCount = 0;
    this.#stopTimer?.();
    if (ws) {
      // Detached before closing, so a late event from the old socket can't reach #onClose and tear
      // down its successor.
      ws.onopen = ws.onmessage = ws.onerror = ws.onclose = null;
      ws.close();
    }
    EventSender.sendData(SocketEventsName.SOCKET_CONNECTION_CLOSE, { code, fqsource: 'onSocketClose' });
    if (code === CloseCodes.DO_NOT_RECONNECT) this.#isStopped = true;
    // The random part only shortens the wait: 8000 ms becomes something above 6000 and up to 8000.
    // The timer is set before the owner hears of the close, so a listener that calls connect()
    // replaces it.
    if (!this.#isStopped)
      this.#after(this.#reconnectTime * (1 - JITTER * Math.random()), () => this.connect());
    this.#options.onClose(code);
  }

  #onMessage(data: unknown) {
    const frame = readEnvelope(data);
    if (!frame) return;
    if (frame.type === 'INFO') this.#checkForInfoMesages(frame.text, frame.error);
    // INFO frames are passed on too, after they have taken effect here.
    this.#options.onFrame(frame);
  }

  #checkForInfoMesages(text: string, error: unknown) {
    const fqsource = 'checkForInfoMesages';
    if (error) {
      EventSender.sendData(SocketEventsName.SOCKET_INFO_MSG, { fqsource, err: error });
    } else if (text.includes('subscribed to') && !text.includes('unsubscribed')) {
      EventSender.sendData(SocketEventsName.SOCKET_INFO_MSG, { fqsource, msg: text });
      this.#subscriptionCount += 1;
      // One confirmation is expected for each topic. The first isn't enough, and one beyond the
      // second must not run the steps below again.
      if (this.#subscriptionCount !== 2) return;
      // Reset here and not on open, so that a server which accepts sockets but never confirms
      // still gets growing delays.
      this.#reconnectTime = FIRST_DELAY;
      this.#schedulePing();
      this.#options.onSubscribed();
    } else if (text.includes('pong') && this.isSubscribed) {
      // Before the subscription is complete a pong is ignored, because scheduling a ping would
      // cancel the limit on the confirmations.
      this.#schedulePing();
    }
  }

  #schedulePing() {
    this.#awaitsPong = false;
    this.#after(PING_PERIOD, () => this.#sendPingMessage());
  }

  #sendPingMessage() {
    this.#awaitsPong = true;
    // With a ping 20 s after the last pong and 10 s to answer, a dead connection is noticed after
    // about 30 s.
    this.#after(PONG_LIMIT, () => this.reconnect());
    this.send(JSON.stringify({ ping: true }));
  }
}
