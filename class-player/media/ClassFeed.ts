/*
 * Attaches one plugin handle to a gateway session, subscribes to the class's media and hands
 * stream, data and trouble to the owner through callbacks. `attach` sends the watch or join
 * request; the gateway's offer then arrives in `#onMessage`, which answers it, and the remote
 * stream that follows is kept in `#stream`. `configure` does nothing until that stream exists.
 * Failures to attach or answer, and lost ICE or data channels, end in `onBroken`: the feed doesn't
 * attach again itself, so recovery is up to the owner.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import type { RtcStream, SessionDescription } from '@kovani/platform/media/webrtcTypes';
import { readOptionalText, readRecords, type UnknownRecord } from '@kovani/platform/read';
import type { GatewayHandle, HandleEvents } from './gateway/GatewayHandle';
import type { GatewaySession } from './gateway/GatewaySession';
import { pickByUid, type Relays } from './gateway/gatewayServers';
import type { JanusData } from './janusData';
import { MediaEvents, messageOf, type SendEvent, whenChanged } from './mediaEvents';
import { ICE_RECOVERY_MS } from './plugins/JanusPlugin';
import { JanusPlugins } from './plugins/pluginTypes';
import {
  answerOffer,
  enableTracks,
  isKick,
  isRefusal,
  joinFeed,
  MOUNTPOINTS,
  watchRequest,
} from './plugins/subscribe';
import { findActiveRoute } from './WebRtcStatsCollector';

export interface WantedMedia {
  readonly audio: boolean;
  readonly video: boolean;
  /** The sound keeps coming, but isn't played. */
  readonly isMuted: boolean;
}

interface Options {
  readonly part: keyof typeof MOUNTPOINTS;
  readonly data: JanusData;
  readonly relays: Relays;
  readonly sendEvent: SendEvent;
  /**
   * Called detached from its object in places, as are the callbacks below, so an implementation
   * can't rely on `this`.
   */
  getWantedMedia(): WantedMedia;
  onStream(stream: RtcStream): void;
  onDataOpen(): void;
  onData(message: unknown): void;
  onSlowLink(uplink: boolean, nacks: number): void;
  onKicked(): void;
  /** The feed can't be recovered on this session. */
  onBroken(reason: string): void;
}

/** Receives the educator's broadcast, or its canvas, for as long as one gateway session lasts. */
export class ClassFeed {
  readonly #options: Options;
  readonly #scope = new Scope();
  readonly #plugin: string;
  #handle: GatewayHandle | undefined;
  /**
   * Never cleared once set, so it also tells whether media has ever arrived.
   */
  #stream: RtcStream | undefined;
  #onJoinEvent: ((message: UnknownRecord) => void) | undefined;

  constructor(options: Options) {
    this.#options = options;
    // `attach` chooses its request by the same `kubeDomain` test; the two must agree, as each
    // plugin gets its own kind of request.
    this.#plugin = options.data.kubeDomain ? JanusPlugins.STREAMING : JanusPlugins.VIDEOROOM;
  }

  async attach(session: GatewaySession, opaqueId: string): Promise<void> {
    const { part, data, getWantedMedia, onBroken } = this.#options;
    const { token, room, feed } = data;
    try {
      this.#handle = await session.attach(this.#plugin, opaqueId, this.#events());
    } catch (problem) {
      // After `dispose`, a failed attach is expected and must not be reported as a broken feed.
      if (this.#scope.isDisposed) return;
      const error = messageOf(problem);
      this.#sendEvent('PLUGIN_ATTACH_FAILED', { error });
      onBroken(`JANUS_PLUGIN_ATTACH_ERROR=${error}`);
      return;
    }
    this.#sendEvent('PLUGIN_ATTACHED');
    if (data.kubeDomain) {
      this.#handle.send(watchRequest(MOUNTPOINTS[part], token));
      return;
    }
    // The returned function gets each later message from `#onMessage`. The canvas is joined one
    // room above the class: for room 500, `main` joins 500 and `canvas` 501. Video is left out
    // when the class has an HLS URL.
    this.#onJoinEvent = joinFeed(this.#handle, {
      room: part === 'canvas' ? room + 1 : room,
      feed,
      token,
      audio: getWantedMedia().audio,
      video: !data.hasHlsUrl,
      data: !data.isCanvasStreaming,
    });
    // Not awaited, so a slow or failing lookup doesn't hold up the join.
    if (part === 'main' && !data.turnServers) this.#getClientHost(this.#handle);
  }

  /** Applies the currently requested media state. */
  configure(): void {
    if (!this.#stream) return;
    const { audio, video, isMuted } = this.#options.getWantedMedia();
    // Muting only disables the local track: with `audio` and `isMuted` both true, the request
    // below still asks for audio, so unmuting needs just the track enabled again.
    enableTracks(this.#stream, 'audio', audio && !isMuted);
    this.#handle?.send({ request: 'configure', audio, video, token: this.#options.data.token });
  }

  getStats(): Promise<readonly unknown[]> | undefined {
    return this.#handle?.getStats();
  }

  dispose(): void {
    // The scope goes first, so that a pending call that fails because of the detach already finds
    // `isDisposed` true and stays silent.
    this.#scope.dispose();
    this.#handle?.detach();
  }

  readonly #sendEvent: SendEvent = (name, data) =>
    this.#options.sendEvent(name, { ...data, plugin: this.#plugin });

  #events(): HandleEvents {
    const { relays, getWantedMedia, onStream, onData, onDataOpen, onSlowLink, onBroken } = this.#options;
    const sendOnChange = whenChanged(this.#sendEvent);
    let stopIceTimer: Stop | undefined;
    return {
      onData,
      onmessage: (message, offer) => this.#onMessage(message, offer),
      onIceCandidate: (candidate) => relays.onIceCandidate(candidate),
      slowLink: (uplink, nacks) => {
        EventSender.sendData(MediaEvents.SLOW_LINK, { uplink, nacks });
        onSlowLink(uplink, nacks);
      },
      iceState: (state) => {
        // Each new state cancels the previous countdown. A feed that goes from `disconnected` to
        // `connected` within `ICE_RECOVERY_MS` therefore carries on, while `failed` and `closed`
        // break it at once.
        stopIceTimer?.();
        sendOnChange('ICE_STATE', { state });
        relays.onIceState(state);
        if (state === 'failed' || state === 'closed') onBroken(`ICESTATE_${state.toUpperCase()}`);
        if (state !== 'disconnected') return;
        stopIceTimer = this.#scope.after(ICE_RECOVERY_MS, () => onBroken('ICE_STATE_DISCONNECTED'));
      },
      webrtcState: (state) => {
        sendOnChange('WEBRTC_STATE', { state });
        // The wanted media may have changed during negotiation, so it is applied again once the
        // connection is up.
        if (state) this.configure();
      },
      onDataChannelStateChange: (state) => {
        sendOnChange('DATA_CHANNEL_STATE', { state });
        if (state === 'open') {
          this.#sendEvent('DATA_CHANNEL_OPEN');
          onDataOpen();
          this.#reportRoute();
        } else if (state !== 'connecting') {
          // `closing` counts as closed too, so one shutdown can report more than once; an empty
          // state gets the other reason.
          onBroken(state ? 'DATA_CHANNEL_CLOSED' : 'UNKNOWN_DATA_CHANNEL_STATE_CHANGE');
        }
      },
      onremotestream: (stream) => {
        const { audio, isMuted } = getWantedMedia();
        // Runs before the identity check because the same stream can be announced again, and its
        // tracks must then follow the current mute state too. `onStream` is called only when the
        // stream object changes.
        enableTracks(stream, 'audio', audio && !isMuted);
        if (stream === this.#stream) return;
        this.#stream = stream;
        this.#sendEvent('ON_REMOTE_STREAM');
        onStream(stream);
      },
      oncleanup: () => {
        this.#sendEvent('PLUGIN_CLEANUP');
        onBroken('PUBLISHER_DISCONNECT');
      },
    };
  }

  async #onMessage(message: UnknownRecord, offer?: SessionDescription): Promise<void> {
    const { data, onKicked, onBroken } = this.#options;
    this.#onJoinEvent?.(message);
    if (isKick(message)) {
      this.#sendEvent('PARTICIPANT_KICKED');
      // A refusal matters only before the first stream; afterwards an error reply leaves the
      // running feed alone.
      onKicked();
    } else if (isRefusal(message) && !this.#stream) onBroken(`FEED_REFUSED=${message.error_code}`);
    // An offer can come with any message, so it is handled after the checks above and not as an
    // alternative to them.
    if (!offer || !this.#handle) return;
    try {
      await answerOffer(this.#handle, offer, {
        room: data.room,
        token: data.token,
        data: !data.isCanvasStreaming,
      });
      this.#sendEvent('CREATE_ANSWER');
    } catch (error) {
      if (this.#scope.isDisposed) return;
      this.#sendEvent('CREATE_ANSWER_FAILED', { reason: messageOf(error) });
      onBroken('CREATE_ANSWER_FAILED');
    }
  }

  /** Spreads learners over the hosts that can relay for the room, from the next session on. */
  async #getClientHost(handle: GatewayHandle): Promise<void> {
    const { data, relays } = this.#options;
    const request = { request: 'client_hosts', room_id: data.room, token: data.token };
    // Nobody awaits this method, so a failed request turns into undefined instead of a rejection.
    // An error reply skips the pick, and without a readable `ip` the fallback is `data.server`.
    const response = await handle.request(request).catch(() => undefined);
    const host = response?.error ? undefined : pickByUid(readRecords(response?.hosts), data.uid);
    relays.fallbackHost = readOptionalText(host?.ip) ?? data.server;
  }

  async #reportRoute(): Promise<void> {
    const { relays } = this.#options;
    // Missing or failing stats count as an empty list; without an active route nothing is
    // reported.
    const route = findActiveRoute((await this.getStats()?.catch(() => undefined)) ?? []);
    if (!route) return;
    // Only `urls` is copied from each server, which keeps other fields, such as credentials, out
    // of the event.
    EventSender.sendData(
      MediaEvents.TURN_SERVER,
      { turn_servers: relays.getIceServers().map(({ urls }) => ({ urls })) },
      { remote_ip: route.remoteIp, port: route.port, backup_turn: relays.useBackupServers },
    );
  }
}
