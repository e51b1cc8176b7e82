/*
 * Joins a video room to receive one feed and hands its stream to the owner. Each attach sends a
 * join, the offer that follows is answered, and once WebRTC is up a configure request repeats
 * which media are wanted. Refusals, failed answers and cleanups lead to another attach, while a
 * kick ends the subscription. The mute setting is kept across all of these.
 */
import type { RtcStream } from '@kovani/platform/media/webrtcTypes';
import type { UnknownRecord } from '@kovani/platform/read';
import type { GatewaySession } from '../gateway/GatewaySession';
import { messageOf } from '../mediaEvents';
import { JanusPlugin, type PluginOptions } from './JanusPlugin';
import { type ConnectionPlugin, JanusPlugins } from './pluginTypes';
import { answerOffer, enableTracks, isKick, isRefusal, joinFeed } from './subscribe';

interface Options extends Pick<PluginOptions, 'id' | 'opaqueId' | 'preattach' | 'onData' | 'onStateChange'> {
  readonly token: string;
  readonly room: number;
  readonly feed: number | string;
  readonly requestAudio: boolean;
  readonly requestVideo: boolean;
  readonly useDataChannel: boolean;
  onConnect?(): void;
  /** The feed went away. */
  onDisconnect?(): void;
  onKicked?(): void;
  onRemoteStream?(stream: RtcStream): void;
}

/** Receives one feed of a video room. */
export class VideoRoomListener implements ConnectionPlugin {
  readonly id: string;
  readonly #plugin: JanusPlugin;
  /**
   * Kept so that setMuted can reach its tracks; cleared on reconnect and disconnect, when the
   * stream is no longer current.
   */
  #remoteStream: RtcStream | undefined;
  #isAudioEnabled = true;

  constructor(options: Options) {
    const { room, feed, token, requestAudio: audio, requestVideo: video, useDataChannel: data } = options;
    // Replaced at each successful attach, so that messages go to the handler of the latest join.
    let onJoinEvent: ((message: UnknownRecord) => void) | undefined;
    this.id = options.id;
    this.#plugin = new JanusPlugin({
      ...options,
      plugin: JanusPlugins.VIDEOROOM,
      reconnectOnStall: true,
      success: (handle) => {
        onJoinEvent = joinFeed(handle, { room, feed, token, audio, video, data });
      },
      onmessage: (message, offer) => {
        const { handle } = this.#plugin;
        onJoinEvent?.(message);
        if (isKick(message)) {
          // Comes before onKicked, so that an owner who attaches again in that callback isn't
          // disconnected right afterwards.
          this.disconnect('Kicked');
          options.onKicked?.();
        } else if (isRefusal(message)) this.#plugin.reconnect(`Listener refused: ${message.error_code}`);
        else if (offer && handle) {
          answerOffer(handle, offer, { room, token, data }).catch((error) => {
            // A failure counts only while its handle is still the current one; otherwise it would
            // interrupt a newer attach.
            if (handle === this.#plugin.handle)
              this.#plugin.reconnect(`create answer error: ${messageOf(error)}`);
          });
        }
      },
      webrtcState: (isOn) => {
        // On a loss JanusPlugin has already set FAILED. As reconnectOnWebrtcFail isn't set, the
        // retry comes from elsewhere, such as oncleanup.
        if (!isOn) return;
        // Newer gateways ignore these options in the join request.
        this.#plugin.handle?.send({ request: 'configure', audio, video, token });
        options.onConnect?.();
      },
      onremotestream: (stream) => {
        this.#remoteStream = stream;
        // Applied before the owner gets the stream, so that a muted listener doesn't hear the
        // start of a new one.
        enableTracks(stream, 'audio', this.#isAudioEnabled);
        options.onRemoteStream?.(stream);
      },
      oncleanup: () => {
        // The owner hears of it first; if it disconnects in this callback, the reconnect below
        // finds no session and does nothing.
        options.onDisconnect?.();
        this.#plugin.reconnect('Listener videoroom cleanup');
      },
      onReconnect: () => {
        this.#remoteStream = undefined;
      },
    });
  }

  attach(session: GatewaySession): void {
    this.#plugin.attach(session);
  }

  disconnect(reason: string): void {
    this.#remoteStream = undefined;
    this.#plugin.disconnect(reason);
  }

  /** Also applies to streams that arrive later. */
  setMuted(isMuted: boolean): void {
    this.#isAudioEnabled = !isMuted;
    enableTracks(this.#remoteStream, 'audio', !isMuted);
  }
}
