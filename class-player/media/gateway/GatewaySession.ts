/*
 * Opens a session with the media gateway, keeps it alive and routes messages between it and the
 * plugin handles. Opening tries the WebSocket first and falls back to long polling if there is an
 * HTTPS server. Requests carry a random transaction, under which a pending entry waits for the
 * reply; other messages go to the handle named as their sender. The scope owns the timers, and its
 * disposal marks the session as ended, which later steps check before they act.
 */
import type { Scope } from '@kovani/class-player/utils/Scope';
import { loadWebRtc } from '@kovani/platform/media/webRtc';
import type { IceServer } from '@kovani/platform/media/webrtcTypes';
import { readNumber, readPath, readText, type UnknownRecord } from '@kovani/platform/read';
import { messageOf } from '../mediaEvents';
import { createScope } from '../timers';
import { GatewayHandle, type HandleEvents } from './GatewayHandle';
import { randomString } from './randomString';
import { pollingTransport, socketTransport, type Transport, type TransportEvents } from './transports';

/**
 * With the response limit, a gateway that goes silent is noticed within about 35 seconds: up to 25
 * until the next keepalive, then 10 without a reply.
 */
const KEEP_ALIVE_MS = 25_000;
const RESPONSE_LIMIT_MS = 10_000;

export interface SessionOptions {
  /** The WebSocket URL. */
  readonly server: string;
  /** Used when the WebSocket can't be opened. */
  readonly httpsServer?: string;
  readonly token: string;
  readonly iceServers: readonly IceServer[];
  readonly runInBackground?: boolean;
  success(): void;
  /** The session could not be created, or its connection broke. */
  error(reason: string): void;
  /** The gateway ended the session. */
  destroyed(): void;
}

/** A session on the media gateway. It reports its end once, and nothing at all after `destroy`. */
export class GatewaySession {
  readonly #options: SessionOptions;
  readonly #scope: Scope;
  readonly #handles = new Map<number, GatewayHandle>();
  /**
   * Settles a request by its transaction. A request leaves the map when it is answered, times out
   * or loses its transport.
   */
  readonly #pending = new Map<string, (response: UnknownRecord | Error) => void>();
  #transport: Transport | undefined;
  /**
   * Undefined until the gateway has created the session, which also tells a failed attempt to
   * connect from a broken session.
   */
  #id: number | undefined;

  constructor(options: SessionOptions) {
    this.#options = options;
    this.#scope = createScope(options.runInBackground);
    this.#open();
  }

  getSessionId(): number | undefined {
    return this.#id;
  }

  async attach(plugin: string, opaqueId: string, events: HandleEvents): Promise<GatewayHandle> {
    // Loaded before attaching, so that a handle can create its peer synchronously later.
    const webRtc = await loadWebRtc();
    const response = await this.#request({ janus: 'attach', plugin, opaque_id: opaqueId });
    // The session may end just after the reply came in. A handle added now would miss the release
    // loop in `destroy`.
    if (this.#scope.isDisposed) throw new Error('The session is closed');
    const id = readNumber(readPath(response, 'data.id'));
    const handle = new GatewayHandle(
      {
        request: (request) => this.#request({ ...request, handle_id: id }),
        createPeer: (peerEvents) => webRtc.createPeer(this.#options.iceServers, peerEvents),
        forget: () => this.#handles.delete(id),
      },
      events,
    );
    this.#handles.set(id, handle);
    return handle;
  }

  destroy(): void {
    if (this.#scope.isDisposed) return;
    // Must precede dropping the transport. It bypasses `#request` because no reply is awaited.
    if (this.#id !== undefined) this.#send({ janus: 'destroy' }, randomString(12));
    // Disposed before the handles and pending requests are settled, so rejections that lead back
    // to `#fail` stop at its guard.
    this.#scope.dispose();
    // Releasing a handle deletes it from this map; a Map allows that during iteration.
    for (const handle of this.#handles.values()) handle.release();
    this.#dropTransport('The session is closed');
  }

  async #open(): Promise<void> {
    const { server, httpsServer, token } = this.#options;
    try {
      await this.#create((events) => socketTransport(server, events)).catch((error) => {
        if (!httpsServer || this.#scope.isDisposed) throw error;
        return this.#create((events) => pollingTransport(httpsServer, token, events));
      });
    } catch (error) {
      this.#fail(messageOf(error));
    }
    // Also reached after `#fail`, which has disposed the scope, so `success` can't follow `error`.
    if (this.#scope.isDisposed) return;
    this.#scope.every(KEEP_ALIVE_MS, () =>
      this.#request({ janus: 'keepalive' }).catch((error) => this.#fail(messageOf(error))),
    );
    this.#options.success();
  }

  async #create(connect: (events: TransportEvents) => Transport): Promise<void> {
    // A WebSocket that opened but never answered is still there when the fallback starts.
    this.#transport?.close();
    this.#transport = connect({
      onMessage: (message) => this.#receive(message),
      // Before there is an id, a loss merely rejects the pending create request, which lets the
      // fallback run. Afterwards it ends the session.
      onLost: (reason) => (this.#id === undefined ? this.#dropTransport(reason) : this.#fail(reason)),
    });
    this.#id = readNumber(readPath(await this.#request({ janus: 'create' }), 'data.id'));
    this.#transport?.listen?.(this.#id);
  }

  #dropTransport(reason: string): void {
    this.#transport?.close();
    this.#transport = undefined;
    for (const settle of this.#pending.values()) settle(new Error(reason));
  }

  #fail(reason: string): void {
    if (this.#scope.isDisposed) return;
    // Tears down before reporting, so the first reason is the one reported and the callback finds
    // the session already closed.
    this.destroy();
    this.#options.error(reason);
  }

  #send(request: UnknownRecord, transaction: string): void {
    this.#transport?.send({ ...request, transaction, session_id: this.#id, token: this.#options.token });
  }

  #request(request: UnknownRecord): Promise<UnknownRecord> {
    return new Promise((resolve, reject) => {
      // Thrown inside the executor, so the caller gets a rejected promise rather than an
      // exception.
      if (!this.#transport) throw new Error('The session is closed');
      const transaction = randomString(12);
      const settle = (response: UnknownRecord | Error) => {
        stopWaiting();
        this.#pending.delete(transaction);
        if (response instanceof Error) reject(response);
        else resolve(response);
      };
      const stopWaiting = this.#scope.after(RESPONSE_LIMIT_MS, () =>
        settle(new Error('The gateway does not respond')),
      );
      // Registered before sending, so that even an immediate reply finds its entry.
      this.#pending.set(transaction, settle);
      this.#send(request, transaction);
    });
  }

  #receive(message: UnknownRecord): void {
    // Undefined for a reply that comes after its time limit; such a reply is ignored.
    const settle = this.#pending.get(readText(message.transaction));
    switch (message.janus) {
      // An `ack` already settles the request. The plugin's actual result then arrives as an event
      // and takes the default branch to its handle.
      case 'ack':
      case 'success':
        settle?.(message);
        break;
      case 'error': {
        const reason = readText(readPath(message, 'error.reason'), 'The gateway refused a request');
        // Without a transaction it is the long poll that was refused.
        if (message.transaction === undefined) this.#fail(reason);
        else settle?.(new Error(reason));
        break;
      }
      case 'timeout':
        this.destroy();
        this.#options.destroyed();
        break;
      default:
        // Messages for a handle that has been released find no entry and are dropped.
        this.#handles.get(readNumber(message.sender))?.receive(message);
    }
  }
}
