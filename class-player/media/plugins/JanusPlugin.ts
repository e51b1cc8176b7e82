/*
 * Keeps a plugin handle on a gateway session and reports its states, media and metrics. attach
 * waits for the optional preattach step and then asks the session for a handle; the handle's
 * callbacks drive the states, and failures lead to reconnect, which attaches to the same session
 * again after a delay. Each attach and each wait has a scope of its own, which is disposed of when
 * the next begins.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import type { GatewayHandle, HandleEvents } from '../gateway/GatewayHandle';
import type { GatewaySession } from '../gateway/GatewaySession';
import { randomString } from '../gateway/randomString';
import { messageOf, type SendEvent, whenChanged } from '../mediaEvents';
import { createScope } from '../timers';
import type { ConnectionPlugin, DataChannelState, JanusPlugins, PluginState, Preattach } from './pluginTypes';

const REATTACH_DELAY_MS = 2000;
const NEGOTIATION_LIMIT_MS = 30_000;
const KEEP_ALIVE_MS = { publisher: 6000, listener: 15_000 } as const;

/** ICE often recovers from "disconnected" by itself. */
export const ICE_RECOVERY_MS = 6000;

export interface PluginOptions extends HandleEvents {
  readonly id: string;
  readonly plugin: (typeof JanusPlugins)[keyof typeof JanusPlugins];
  readonly token?: string;
  readonly role?: keyof typeof KEEP_ALIVE_MS;
  readonly opaqueId?: string;
  readonly preattach?: Preattach;
  readonly reconnectOnWebrtcFail?: boolean;
  /** Attaches again if the media doesn't come up in time: a lost offer or answer causes no error. */
  readonly reconnectOnStall?: boolean;
  readonly runInBackground?: boolean;
  success?(handle: GatewayHandle): void;
  error?(reason: string): void;
  ondataopen?(): void;
  onReconnect?(): void;
  onStateChange?(state: PluginState, dataChannelState: DataChannelState): void;
}

/** Keeps one plugin handle attached: it re-attaches after failures until it is disconnected. */
export class JanusPlugin implements ConnectionPlugin {
  readonly id: string;
  readonly #options: PluginOptions;
  /** Owns the handle and the timers of the current attach, or of the wait for the next. */
  #attempt = new Scope();
  #session: GatewaySession | undefined;
  #handle: GatewayHandle | undefined;
  #state: PluginState = 'NOT_STARTED';
  #dataChannelState: DataChannelState = 'DISCONNECTED';
  /**
   * True from reconnect until the next attach begins, so that further failures don't restart the
   * delay.
   */
  #isReconnecting = false;
  /**
   * When the current attach began; while it is undefined, events report an elapsed time of 0.
   */
  #startTime: number | undefined;

  constructor(options: PluginOptions) {
    this.id = options.id;
    this.#options = options;
  }

  get handle(): GatewayHandle | undefined {
    return this.#handle;
  }

  getState(): PluginState {
    return this.#state;
  }

  getDataChannelState(): DataChannelState {
    return this.#dataChannelState;
  }

  attach(session: GatewaySession): void {
    const attempt = this.#nextAttempt();
    this.#session = session;
    const { preattach } = this.#options;
    // Goes through the scope even without a delay, so that disposing of the attempt also cancels
    // an attach that hasn't begun.
    const attachPlugin = () => attempt.after(0, () => this.#attachPlugin(session, attempt));
    if (!preattach) {
      attachPlugin();
      return;
    }
    const began = Date.now();
    this.sendEvent('PLUGIN_PREATTACH');
    const cancel = preattach(() => {
      // The callback may come after a disconnect or a newer attach.
      if (attempt.isDisposed) return;
      this.sendEvent('PLUGIN_PREATTACH_COMPLETE', {}, { [MeasureFields.Measure1]: Date.now() - began });
      attachPlugin();
    });
    if (cancel) attempt.add(cancel);
  }

  reconnect(reason: string): void {
    const session = this.#session;
    // There is no session before the first attach or after a disconnect, so a late failure can't
    // revive a plugin that was ended on purpose.
    if (!session || this.#isReconnecting) return;
    this.sendEvent('PLUGIN_RECONNECT', { reason });
    this.#nextAttempt().after(REATTACH_DELAY_MS, () => this.attach(session));
    // Has to follow #nextAttempt, which resets the flag, and precede the callbacks below, which
    // might ask for another reconnect.
    this.#isReconnecting = true;
    this.#setStates('CONNECTING', 'DISCONNECTED');
    this.#options.onReconnect?.();
  }

  disconnect(reason = ''): void {
    // Repeated calls end here. A plugin that was never attached still passes once, to reach
    // DISCONNECTED.
    if (!this.#session && this.#state === 'DISCONNECTED') return;
    this.sendEvent('PLUGIN_DISCONNECT', { reason });
    // Cleared before the attempt is disposed of, so that a callback fired by the detaching handle
    // finds no session to reconnect to.
    this.#session = undefined;
    this.#nextAttempt();
    this.#setStates('DISCONNECTED', 'DISCONNECTED');
  }

  readonly sendEvent: SendEvent = (name, data, measures) => {
    // The caller's measures win over this one if they use the same field, as the duration of the
    // preattach step does.
    const elapsed = this.#startTime === undefined ? 0 : Date.now() - this.#startTime;
    EventSender.sendData(
      name,
      { janusPluginId: this.id, plugin: this.#options.plugin, ...data },
      { [MeasureFields.Measure1]: elapsed, ...measures },
    );
  };

  /**
   * Ends the current attempt, with its timers and handle, and returns an empty scope for the next.
   * The handle, start time and reconnecting flag belong to one attempt and are reset with it; the
   * states are left to the caller.
   */
  #nextAttempt(): Scope {
    this.#attempt.dispose();
    this.#attempt = createScope(this.#options.runInBackground);
    this.#handle = undefined;
    this.#startTime = undefined;
    this.#isReconnecting = false;
    return this.#attempt;
  }

  #setStates(state: PluginState, dataChannelState = this.#dataChannelState): void {
    this.#state = state;
    this.#dataChannelState = dataChannelState;
    this.#options.onStateChange?.(state, dataChannelState);
  }

  async #attachPlugin(session: GatewaySession, attempt: Scope): Promise<void> {
    const { plugin, opaqueId = '', role = 'listener', token } = this.#options;
    this.#startTime = Date.now();
    this.#setStates('CONNECTING');
    let handle: GatewayHandle;
    try {
      handle = await session.attach(plugin, opaqueId, this.#eventsOf(attempt));
    } catch (error) {
      // An attempt that was replaced stays silent, since the states now belong to its successor.
      if (attempt.isDisposed) return;
      const reason = messageOf(error);
      this.sendEvent('PLUGIN_ATTACH_FAILED', { reason });
      // The owner may disconnect in this callback; #fail then finds no session and doesn't retry.
      this.#options.error?.(reason);
      this.#fail(`Plugin error: ${reason}`);
      return;
    }
    // Handed to the scope before the check, so that the scope owns the handle even if the attempt
    // ended during the wait.
    attempt.add(() => handle.detach());
    if (attempt.isDisposed) return;
    this.#handle = handle;
    attempt.every(KEEP_ALIVE_MS[role], () =>
      handle.send({
        janus: 'keepalive',
        session_id: session.getSessionId(),
        transaction: randomString(12),
        token,
      }),
    );
    // Only ATTACHED counts as a stall: once the media is up the state is CONNECTED, and a newer
    // attempt has already disposed of this timer.
    if (this.#options.reconnectOnStall)
      attempt.after(NEGOTIATION_LIMIT_MS, () => this.#state === 'ATTACHED' && this.#fail('No media'));
    this.sendEvent('PLUGIN_ATTACHED');
    this.#setStates('ATTACHED');
    // Comes last, when the handle is in place, because the owner sends its first request here and
    // reads the handle when replies arrive.
    this.#options.success?.(handle);
  }

  /**
   * Listeners see FAILED first and then CONNECTING, set by reconnect. After a disconnect or during
   * the wait for the next attach, nothing happens.
   */
  #fail(reason: string): void {
    if (!this.#session || this.#isReconnecting) return;
    this.#setStates('FAILED');
    this.reconnect(reason);
  }

  /**
   * Wraps the owner's callbacks for one handle. The spread comes first, so callbacks without
   * handling of their own, such as onmessage, pass straight through and those below replace the
   * owner's. Each attach gets a new change filter and therefore reports its first states again.
   */
  #eventsOf(attempt: Scope): HandleEvents {
    const owner = this.#options;
    const sendOnChange = whenChanged(this.sendEvent);
    let stopIceTimer: Stop | undefined;
    return {
      ...owner,
      webrtcState: (isOn, reason) => {
        sendOnChange('WEBRTC_STATE', { isOn });
        // Without reconnectOnWebrtcFail the plugin stays FAILED here, and the owner decides what
        // follows.
        if (!isOn && owner.reconnectOnWebrtcFail) this.#fail('Webrtc Off');
        else this.#setStates(isOn ? 'CONNECTED' : 'FAILED');
        owner.webrtcState?.(isOn, reason);
      },
      iceState: (state) => {
        sendOnChange('ICE_STATE', { state });
        owner.iceState?.(state);
        // Each new ICE state ends the wait, so only six seconds of "disconnected" without another
        // state lead to a reconnect.
        stopIceTimer?.();
        if (state === 'failed' || state === 'closed') this.#fail('iceState FAILED');
        if (state !== 'disconnected' || this.#state !== 'CONNECTED') return;
        stopIceTimer = attempt.after(ICE_RECOVERY_MS, () => {
          if (this.#state === 'CONNECTED') this.#fail('iceState DISCONNECTED');
        });
      },
      onDataChannelStateChange: (state) => {
        sendOnChange('DATA_CHANNEL_STATE', { state });
        // An opening channel passes through OPEN and becomes CONNECTED at the end of this
        // callback, just before ondataopen.
        if (state !== 'connecting') this.#setStates(this.#state, state === 'open' ? 'OPEN' : 'DISCONNECTED');
        owner.onDataChannelStateChange?.(state);
        if (state === undefined) this.reconnect('Data channel unknown state');
        // The owner's callback may have disconnected or attached again; the old channel must not
        // report CONNECTED then.
        if (state !== 'open' || attempt.isDisposed) return;
        this.sendEvent('DATA_CHANNEL_OPEN');
        this.#setStates(this.#state, 'CONNECTED');
        owner.ondataopen?.();
      },
      onlocalstream: (stream) => {
        this.sendEvent('ON_LOCAL_STREAM');
        owner.onlocalstream?.(stream);
      },
      onremotestream: (stream) => {
        this.sendEvent('ON_REMOTE_STREAM');
        owner.onremotestream?.(stream);
      },
      oncleanup: () => {
        this.sendEvent('PLUGIN_CLEANUP', { forceCleanup: false });
        // Doesn't retry by itself: an owner that wants another attach calls reconnect in its
        // oncleanup.
        this.#setStates('FAILED');
        owner.oncleanup?.();
      },
    };
  }
}
