/*
 * Publishes a local stream to a Janus video room through a `JanusPlugin`, which owns the handle.
 * An attach leads to a join, the gateway's `joined` message leads to an offer, and a later message
 * with a session description completes the exchange. Errors thrown on that path end in a
 * reconnect, while a kick, a failed stream request or a refused configuration ends in `onFailure`.
 * The room number and the audio and video switches are kept here across reconnects; the local
 * stream is dropped and must arrive anew.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import type { RtcStream, SessionDescription } from '@kovani/platform/media/webrtcTypes';
import { readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import type { GatewayHandle } from '../gateway/GatewayHandle';
import type { GatewaySession } from '../gateway/GatewaySession';
import { MediaEvents, messageOf } from '../mediaEvents';
import { withAudioBitrate, withOpusNack } from '../sdp';
import { JanusPlugin, type PluginOptions } from './JanusPlugin';
import { type ConnectionPlugin, JanusPlugins } from './pluginTypes';
import { enableTracks, isKick } from './subscribe';

const ERRORS = { NO_SUCH_ROOM: 426, ID_EXISTS: 436 } as const;

interface Options extends Pick<PluginOptions, 'id' | 'opaqueId' | 'preattach'> {
  readonly token: string;
  readonly room: number;
  readonly feed: number | string;
  /** The educator's feed. */
  readonly mainFeed: number | string;
  readonly name: string;
  readonly numberOfPublishers: number;
  readonly sendAudio: boolean;
  readonly sendVideo: boolean;
  readonly useDataChannel: boolean;
  /** In kbit/s. */
  readonly audioBitrate: number;
  readonly videoBitrate: number;
  /**
   * Called again after each join. Without it the offer is made with no stream; if it rejects, the
   * publisher gives up.
   */
  stream?(): Promise<RtcStream>;
  onConnect?(): void;
  onDisconnect?(): void;
  /** It has given up: it was kicked, or has nothing to send. */
  onFailure?(reason: string): void;
  onLocalStream?(stream: RtcStream): void;
  onTalking?(isTalking: boolean, feed: string): void;
}

const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => setTimeout(() => resolve(), milliseconds));

/** Sends the learner's microphone, and camera if asked, into a video room. */
export class VideoRoomPublisher implements ConnectionPlugin {
  readonly id: string;
  readonly #options: Options;
  readonly #plugin: JanusPlugin;
  readonly #isEnabled = { audio: true, video: true };
  /** Each recovery is tried once per attach, so that a gateway that keeps refusing isn't flooded. */
  readonly #handledErrorCodes = new Set<unknown>();
  /**
   * Starts as the option's room and may change when a room had to be created, so requests must
   * read this field and not the option.
   */
  #room: number;
  #localStream: RtcStream | undefined;

  constructor(options: Options) {
    this.id = options.id;
    this.#options = options;
    this.#room = options.room;
    this.#plugin = new JanusPlugin({
      ...options,
      plugin: JanusPlugins.VIDEOROOM,
      role: 'publisher',
      reconnectOnStall: true,
      // A new attach gets a fresh set of recoveries, so the codes are cleared before the join that
      // may be refused again.
      success: (handle) => {
        this.#handledErrorCodes.clear();
        this.#join(handle);
      },
      onmessage: (message, jsep) => {
        const { handle } = this.#plugin;
        if (!handle) return;
        this.#onMessage(handle, message, jsep).catch((error) => {
          // By now the handle may have been replaced. An error from an old one must not tear down
          // its successor.
          if (handle === this.#plugin.handle) this.reconnect(messageOf(error));
        });
      },
      onlocalstream: (stream) => {
        this.#localStream = stream;
        // The switches are applied before the owner sees the stream, so a muted microphone stays
        // muted after a reconnect.
        enableTracks(stream, 'audio', this.#isEnabled.audio);
        enableTracks(stream, 'video', this.#isEnabled.video);
        options.onLocalStream?.(stream);
      },
      webrtcState: (isOn) => isOn && options.onConnect?.(),
      oncleanup: () => this.reconnect('Publisher videoroom cleanup'),
      onReconnect: () => {
        this.#localStream = undefined;
        options.onDisconnect?.();
      },
    });
  }

  attach(session: GatewaySession): void {
    this.#plugin.attach(session);
  }

  reconnect(reason: string): void {
    this.#plugin.reconnect(reason);
  }

  disconnect(reason: string): void {
    this.#localStream = undefined;
    this.#plugin.disconnect(reason);
    this.#options.onDisconnect?.();
  }

  /** Switches the microphone or the camera, also for later streams. */
  setEnabled(kind: 'audio' | 'video', isOn: boolean): void {
    this.#isEnabled[kind] = isOn;
    enableTracks(this.#localStream, kind, isOn);
  }

  /** Some phones keep sending the old camera's last frame until the track is switched off and on. */
  async switchCamera(): Promise<true> {
    if (!this.#localStream || !this.#isEnabled.video) {
      throw new Error('local stream not present OR track is not enabled');
    }
    await this.#localStream.switchCamera();
    await wait(500);
    // Both calls read the field again after a wait. A camera turned off meanwhile stays off, and a
    // stream dropped by a reconnect is passed as undefined, which `enableTracks` ignores.
    enableTracks(this.#localStream, 'video', false);
    await wait(1000);
    enableTracks(this.#localStream, 'video', this.#isEnabled.video);
    return true;
  }

  #join(handle: GatewayHandle): void {
    const { name, feed, token } = this.#options;
    handle.send({ request: 'join', room: this.#room, ptype: 'publisher', display: name, id: feed, token });
  }

  /**
   * The order of the tests matters: a kick wins over an error code, and a session description is
   * applied only when no earlier test matched. Rejections go to the `onmessage` handler, which
   * reconnects.
   */
  async #onMessage(handle: GatewayHandle, message: UnknownRecord, jsep?: SessionDescription): Promise<void> {
    const { mainFeed, audioBitrate, onTalking } = this.#options;
    const { videoroom: kind, error_code } = message;
    if (isKick(message)) this.#giveUp('Kicked');
    else if (error_code !== undefined) await this.#recoverFrom(handle, error_code);
    else if (kind === 'joined') await this.#publish(handle);
    else if (kind === 'talking' || kind === 'stopped-talking')
      onTalking?.(kind === 'talking', readText(message.id));
    else if (readText(message.leaving) === String(mainFeed)) this.reconnect('main publisher left');
    else if (jsep) await handle.handleRemoteJsep(withOpusNack(withAudioBitrate(jsep, audioBitrate)));
  }

  /**
   * Ends by joining again, or throws, which makes the caller reconnect. On 426 the room is created
   * and joined; a second 426 in the same attach throws, but a 436 can still be handled, since each
   * code is remembered by itself.
   */
  async #recoverFrom(handle: GatewayHandle, code: unknown): Promise<void> {
    const { feed, token } = this.#options;
    const hasRemedy = code === ERRORS.ID_EXISTS || code === ERRORS.NO_SUCH_ROOM;
    if (!hasRemedy || this.#handledErrorCodes.has(code)) throw new Error(`Publisher refused: ${code}`);
    this.#handledErrorCodes.add(code);
    if (code === ERRORS.ID_EXISTS)
      await handle.request({ request: 'kick', room: this.#room, id: feed, token });
    else await this.#createNewRoom(handle);
    this.#join(handle);
  }

  async #createNewRoom(handle: GatewayHandle): Promise<void> {
    const { numberOfPublishers, mainFeed } = this.#options;
    const { room } = await handle.request({
      request: 'create',
      description: 'rom disc',
      room: this.#room,
      rec_dir: '/opt/rec/',
      bitrate: 0,
      fir_freq: 1,
      publishers: numberOfPublishers,
      no_of_publishers: numberOfPublishers,
      permanent: true,
      main_feed_id: mainFeed,
    });
    this.#room = readNumber(room, this.#room);
  }

  async #publish(handle: GatewayHandle): Promise<void> {
    const { sendAudio: audio, sendVideo: video, useDataChannel: data, videoBitrate, token } = this.#options;
    const fail = (event: string, reason: string) => {
      // The stream or the reply can come after a reconnect. The failure then belongs to an old
      // handle and is dropped.
      if (handle !== this.#plugin.handle) return;
      EventSender.sendData(event);
      this.#giveUp(reason);
    };
    let stream: RtcStream | undefined;
    try {
      stream = await this.#options.stream?.();
    } catch (error) {
      fail(MediaEvents.STREAM_FAILURE, `could not get stream: ${messageOf(error)}`);
      return;
    }
    const offer = await handle.createOffer({ data, stream });
    EventSender.sendData(MediaEvents.OFFER_CREATED);
    // The video bitrate is multiplied by 1024 here, so 200 is sent as 204800. Only a failure of
    // this request gives up; one in `createOffer` rejects and so leads to a reconnect.
    await handle
      .request(
        { request: 'configure', audio, video, data, bitrate: 1024 * videoBitrate, token },
        withOpusNack(offer),
      )
      .catch(() => fail(MediaEvents.CONFIGURE_STREAM_FAILURE, 'could not send stream'));
  }

  #giveUp(reason: string): void {
    this.disconnect(reason);
    this.#options.onFailure?.(reason);
  }
}
