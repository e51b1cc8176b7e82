/*
 * Subscribes to a broadcast and answers the offers that come for it. JanusPlugin does the
 * attaching and retrying; after each attach the watch request goes out, an offer is answered, and
 * the arriving stream triggers the configure request with the latest choice of audio and video.
 * State changes are passed on to the registered listeners.
 */
import { Listeners } from '@kovani/class-player/utils/Listeners';
import type { IceCandidate } from '@kovani/platform/media/webrtcTypes';
import type { Subscription } from '@kovani/platform/types';
import type { GatewaySession } from '../gateway/GatewaySession';
import { messageOf } from '../mediaEvents';
import { JanusPlugin } from './JanusPlugin';
import {
  type ConnectionPlugin,
  type DataChannelState,
  JanusPlugins,
  type PluginState,
  type Preattach,
} from './pluginTypes';
import { answerOffer, isKick, MOUNTPOINTS, watchRequest } from './subscribe';

interface Options {
  readonly id: string;
  readonly token: string;
  readonly opaqueId: string;
  readonly room: number;
  readonly useDataChannel?: boolean;
  readonly preattach?: Preattach;
  readonly runInBackground?: boolean;
  onData?(message: unknown): void;
  onIceStateChange?(state: string): void;
  onIceCandidate?(candidate: IceCandidate): void;
}

/** Receives a broadcast from the gateway's streaming plugin. */
export class StreamingListenerPlugin implements ConnectionPlugin {
  readonly id: string;
  readonly #token: string;
  readonly #plugin: JanusPlugin;
  readonly #stateListeners = new Listeners<[PluginState, DataChannelState]>();
  #wanted = { audio: true, video: true };

  constructor({ room, useDataChannel: data = false, onIceStateChange, ...options }: Options) {
    const { id, token } = options;
    this.id = id;
    this.#token = token;
    this.#plugin = new JanusPlugin({
      ...options,
      plugin: JanusPlugins.STREAMING,
      reconnectOnWebrtcFail: true,
      success: (handle) => handle.send(watchRequest(MOUNTPOINTS.main, token)),
      onmessage: (message, offer) => {
        // Read anew for each message, because every attach brings another handle.
        const { handle } = this.#plugin;
        // A kick is final: disconnect drops the session, so no retry follows until someone
        // attaches again.
        if (isKick(message)) this.disconnect('Kicked');
        else if (offer && handle) {
          answerOffer(handle, offer, { room, token, data }).catch((error) => {
            // Answering takes time. If the handle has been replaced meanwhile, its failure must
            // not tear down the newer attach.
            if (handle === this.#plugin.handle)
              this.#plugin.reconnect(`create answer error: ${messageOf(error)}`);
          });
        }
      },
      // Repeats the choice for each new stream: after configurePlugin(false, true), a stream that
      // arrives following a reconnect is again configured with audio off and video on.
      onremotestream: () => this.configurePlugin(this.#wanted.audio, this.#wanted.video),
      iceState: onIceStateChange,
      onStateChange: (...states) => this.#stateListeners.emit(...states),
    });
  }

  get state(): PluginState {
    return this.#plugin.getState();
  }

  get dataChannelState(): DataChannelState {
    return this.#plugin.getDataChannelState();
  }

  attach(session: GatewaySession): void {
    this.#plugin.attach(session);
  }

  disconnect(reason: string): void {
    this.#plugin.disconnect(reason);
  }

  /** Also applies to streams that arrive later. */
  configurePlugin(audio = true, video = true): void {
    // Stored first, since without a handle the request below isn't sent and the choice has to wait
    // for the next stream.
    this.#wanted = { audio, video };
    this.#plugin.handle?.send({ request: 'configure', audio, video, token: this.#token });
  }

  addPluginStateListener(
    listener: (state: PluginState, dataChannelState: DataChannelState) => void,
  ): Subscription {
    return this.#stateListeners.add(listener);
  }
}
