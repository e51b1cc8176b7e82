/*
 * Joins an audio-bridge room, publishes the microphone and plays the returned mix. JanusPlugin
 * owns the connection: each new handle triggers a join, the joined reply triggers an offer, and
 * the answer arrives as a jsep. The mute and hearing settings are kept here and not on the
 * streams, so they carry over to the streams of a later connection. An error in handling a message
 * leads to a reconnect, whereas a kick or a missing microphone ends the publisher through
 * onFailure.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import type { GatewayHandle } from '@kovani/class-player/media/gateway/GatewayHandle';
import type { GatewaySession } from '@kovani/class-player/media/gateway/GatewaySession';
import { MediaEvents, messageOf } from '@kovani/class-player/media/mediaEvents';
import { JanusPlugin, type PluginOptions } from '@kovani/class-player/media/plugins/JanusPlugin';
import { type ConnectionPlugin, JanusPlugins } from '@kovani/class-player/media/plugins/pluginTypes';
import { enableTracks } from '@kovani/class-player/media/plugins/subscribe';
import { withAudioBitrate } from '@kovani/class-player/media/sdp';
import type { RtcStream, SessionDescription } from '@kovani/platform/media/webrtcTypes';
import { readRecords, type UnknownRecord } from '@kovani/platform/read';

const ID_EXISTS = 490;

interface Options
  extends Pick<
    PluginOptions,
    'id' | 'opaqueId' | 'runInBackground' | 'iceState' | 'onIceCandidate' | 'onStateChange'
  > {
  readonly token: string;
  readonly room: number;
  readonly feed: number;
  /** The display value. */
  readonly name: string;
  /** In kbit/s. */
  readonly audioBitrate: number;
  readonly isMuted: boolean;
  /**
   * Called after each accepted join, so also again after a reconnect.
   */
  stream(): Promise<RtcStream>;
  /** Receives the bridge's events. The user's own join arrives as a "history" of all speakers. */
  onEvent?(message: UnknownRecord): void;
  /** It has given up, and nothing is retried. */
  onFailure(reason: StageFailure): void;
}

export type StageFailure = 'KICKED' | 'NO_MICROPHONE';

/** Sends the microphone into an audio-bridge room and receives the mix of the others. */
export class AudioBridgePublisher implements ConnectionPlugin {
  readonly id: string;
  readonly #options: Options;
  readonly #plugin: JanusPlugin;
  #isMuted: boolean;
  #isHearing = true;
  /**
   * True from the bridge's reply to the user's own join until the streams are forgotten or a new
   * handle arrives. Until then mute sends nothing, because the join and the first configure carry
   * the setting.
   */
  #hasJoined = false;
  /**
   * Allows one kick and second join per handle. If ID_EXISTS comes again, it counts as a refusal
   * and leads to a reconnect instead of an endless exchange of kicks and joins.
   */
  #hasKickedOwnFeed = false;
  #localStream: RtcStream | undefined;
  #remoteStream: RtcStream | undefined;

  constructor(options: Options) {
    this.id = options.id;
    this.#options = options;
    this.#isMuted = options.isMuted;
    this.#plugin = new JanusPlugin({
      ...options,
      plugin: JanusPlugins.AUDIOBRIDGE,
      role: 'publisher',
      reconnectOnWebrtcFail: true,
      success: (handle) => {
        this.#hasJoined = this.#hasKickedOwnFeed = false;
        this.#join(handle);
      },
      onmessage: (message, jsep) => {
        const { handle } = this.#plugin;
        if (!handle) return;
        // Handling is asynchronous, so the plugin may hold a newer handle by the time it fails. An
        // error of the old handle must not restart the new connection.
        this.#onMessage(handle, message, jsep).catch((error) => {
          if (handle === this.#plugin.handle) this.#plugin.reconnect(messageOf(error));
        });
      },
      onlocalstream: (stream) => {
        // A mute made before the microphone opened had no stream to act on, so the kept setting is
        // applied here.
        this.#localStream = stream;
        enableTracks(stream, 'audio', !this.#isMuted);
      },
      onremotestream: (stream) => {
        this.#remoteStream = stream;
        enableTracks(stream, 'audio', this.#isHearing);
      },
      onReconnect: () => this.#forgetStreams(),
    });
  }

  attach(session: GatewaySession): void {
    this.#plugin.attach(session);
  }

  disconnect(reason: string): void {
    this.#forgetStreams();
    this.#plugin.disconnect(reason);
  }

  /** Muting the user also disables the track, and applies to later joins. */
  mute(isMuted: boolean, feed: number): void {
    // For another feed only a request goes out, and nothing changes locally.
    if (feed !== this.#options.feed) {
      this.#moderate(isMuted ? 'mute' : 'unmute', feed);
      return;
    }
    this.#isMuted = isMuted;
    // The track is switched before the join is checked, so muting silences the microphone even
    // while the bridge can't be told.
    enableTracks(this.#localStream, 'audio', !isMuted);
    if (!this.#hasJoined) return;
    this.#plugin.handle?.send({ request: 'configure', muted: isMuted, token: this.#options.token });
    // The bridge reports the change only to the others.
    this.#options.onEvent?.({ audiobridge: 'event', participants: [{ id: feed, muted: isMuted }] });
  }

  sendKick(feed: number): void {
    this.#moderate('kick', feed);
  }

  /** Stops or resumes the room's sound. */
  setHearing(isHearing: boolean): void {
    this.#isHearing = isHearing;
    enableTracks(this.#remoteStream, 'audio', isHearing);
  }

  #moderate(request: string, id: number): void {
    const { room, token } = this.#options;
    // Without a handle the request is dropped and not sent later.
    this.#plugin.handle?.send({ request, room, id, token });
  }

  #forgetStreams(): void {
    this.#localStream = this.#remoteStream = undefined;
    this.#hasJoined = false;
  }

  #join(handle: GatewayHandle): void {
    const { room, feed, name, token } = this.#options;
    handle.send({ request: 'join', room, id: feed, display: name, muted: this.#isMuted, token });
  }

  async #onMessage(handle: GatewayHandle, message: UnknownRecord, jsep?: SessionDescription): Promise<void> {
    const { room, feed, name, token, audioBitrate, onEvent } = this.#options;
    const { audiobridge: kind, error_code } = message;
    if (error_code === ID_EXISTS && !this.#hasKickedOwnFeed) {
      // The bridge still lists the participant of a broken connection.
      this.#hasKickedOwnFeed = true;
      await handle.request({ request: 'kick', room, id: feed, token });
      this.#join(handle);
    } else if (error_code !== undefined) {
      // Once joined, an error such as a refused kick of somebody else is ignored, since throwing
      // would reconnect a working connection.
      if (!this.#hasJoined) throw new Error(`Audio bridge refused: ${error_code}`);
    } else if (kind === 'joined' && message.id === feed) {
      this.#hasJoined = true;
      // The user is added to the list from the reply, so that the history replaces the whole stage
      // without losing the user's own entry. Somebody else's join has another id and goes on to
      // onEvent.
      const self = { id: feed, display: name, muted: this.#isMuted };
      onEvent?.({ audiobridge: 'history', participants: [...readRecords(message.participants), self] });
      await this.#publish(handle);
    } else if (jsep) {
      await handle.handleRemoteJsep(withAudioBitrate(jsep, audioBitrate));
    } else {
      onEvent?.(message);
      // onEvent has seen the kick by now, so the list has dropped the user before onFailure is
      // called.
      if (message.kicked === feed) this.#giveUp('KICKED');
    }
  }

  async #publish(handle: GatewayHandle): Promise<void> {
    // The rejection is caught here because it would otherwise reach the reconnect in onmessage,
    // and the microphone would be requested again after the next join.
    const stream = await this.#options.stream().catch(() => undefined);
    if (stream) {
      const offer = await handle.createOffer({ data: false, stream, receive: true });
      await handle.request({ request: 'configure', muted: this.#isMuted, token: this.#options.token }, offer);
    } else if (handle === this.#plugin.handle) {
      // A failure that belongs to an abandoned handle is ignored, as the newer handle asks for its
      // own stream.
      EventSender.sendData(MediaEvents.STREAM_FAILURE);
      this.#giveUp('NO_MICROPHONE');
    }
  }

  /** The reason goes first, since the end of the connection would pass for a broken one. */
  #giveUp(reason: StageFailure): void {
    this.#options.onFailure(reason);
    this.disconnect(reason);
  }
}
