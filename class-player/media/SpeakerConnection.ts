/*
 * Runs a call in which a learner receives the educator's feed and publishes their own. The
 * constructor puts a listener and a publisher plugin on one gateway connection and connects it, so
 * creating the object starts the call. Each plugin first polls the publisher status and goes ahead
 * once the educator is publishing. Events leave through the caller's callbacks and, for a primary
 * call, also through the primary events. Disposal finds the connection by its factory name, not by
 * a kept reference.
 */
import type { STATE } from '@kovani/class-player/constants/codes';
import { inCallAudio } from '@kovani/platform/media/inCallAudio';
import { loadWebRtc } from '@kovani/platform/media/webRtc';
import type { IceServer } from '@kovani/platform/media/webrtcTypes';
import { getHttpsServer, getWsServer } from './gateway/gatewayServers';
import { JanusConnectionFactory, JanusConnectionNames } from './JanusConnection';
import type { JanusData } from './janusData';
import { type DataChannelState, PluginNames, type PluginState, type Preattach } from './plugins/pluginTypes';
import { VideoRoomListener } from './plugins/VideoRoomListener';
import { VideoRoomPublisher } from './plugins/VideoRoomPublisher';
import { getPublisherStatusUrl, pollForJanusPublisherStatus } from './proxy';

export interface CallOptions {
  readonly sendAudio?: boolean;
  readonly sendVideo?: boolean;
  readonly sendData?: boolean;
  readonly requestAudio?: boolean;
  readonly requestVideo?: boolean;
  readonly requestData?: boolean;
  /** The call is the whole session, as in mentoring: it carries the events and decides the state. */
  readonly isPrimaryConnection?: boolean;
  readonly callbacks?: {
    onLearnerConnect?(): void;
    onEducatorDisconnect?(): void;
    /** The learner can't be heard any more, and nothing is retried. */
    onFailure?(reason: string): void;
    onTalking?(isTalking: boolean, feed: string): void;
  };
}

/** What a primary call reports in place of the class feed. */
interface PrimaryEvents {
  onState(state: keyof typeof STATE): void;
  onEducatorFound(): void;
  onDataOpen(): void;
  onData(message: unknown): void;
  onKicked(): void;
}

interface Call {
  readonly data: JanusData;
  readonly iceServers: readonly IceServer[];
  readonly opaqueId: string;
  readonly learnerFeed: number | string;
  readonly options: CallOptions;
  readonly primary?: PrimaryEvents;
}

const ignore = () => {};

/** The connection of a learner who speaks: the educator's feed in, the microphone out. It rebuilds itself. */
export class SpeakerConnection {
  readonly listener: VideoRoomListener;
  readonly publisher: VideoRoomPublisher;

  /**
   * Without options the call sends audio but no video, requests both, and leaves data channels off
   * in both directions.
   */
  constructor({ data, iceServers, opaqueId, learnerFeed, options, primary }: Call) {
    const { token, room, feed, server, name } = data;
    const {
      sendAudio = true,
      sendVideo = false,
      requestAudio = true,
      requestVideo = true,
      callbacks,
    } = options;
    // The listener passes the primary events and the publisher passes none, so the same wait isn't
    // reported twice.
    const waitForEducator =
      (events?: PrimaryEvents): Preattach =>
      (done) =>
        pollForJanusPublisherStatus(getPublisherStatusUrl(data.proxyToken), feed, (status) => {
          if (status !== 'publishing') return events?.onState('WAITING_FOR_EDUCATOR');
          events?.onEducatorFound();
          done();
        });

    this.listener = new VideoRoomListener({
      id: PluginNames.HANDRAISE_LISTENER,
      token,
      room,
      feed,
      opaqueId,
      requestAudio,
      requestVideo,
      useDataChannel: options.requestData ?? false,
      preattach: waitForEducator(primary),
      onData: primary?.onData,
      onStateChange: primary && reportStates(primary),
      onKicked: primary?.onKicked,
      onDisconnect: callbacks?.onEducatorDisconnect,
    });
    this.publisher = new VideoRoomPublisher({
      id: PluginNames.HANDRAISE_PUBLISHER,
      token,
      room,
      opaqueId,
      name,
      sendAudio,
      sendVideo,
      feed: learnerFeed,
      mainFeed: feed,
      useDataChannel: options.sendData ?? false,
      numberOfPublishers: 2,
      audioBitrate: 64,
      videoBitrate: 128,
      // A function rather than a stream, so the microphone is opened when the publisher calls it,
      // not while this object is being built.
      stream: async () => (await loadWebRtc()).getLocalMediaStream({ audio: sendAudio, video: sendVideo }),
      preattach: waitForEducator(),
      onConnect: callbacks?.onLearnerConnect,
      onTalking: callbacks?.onTalking,
      // A kick in a primary call goes to its own event and skips `onFailure`. Other reasons, and a
      // kick without primary events, reach the callback.
      onFailure: (reason) =>
        primary && reason === 'Kicked' ? primary.onKicked() : callbacks?.onFailure?.(reason),
    });

    const connection = JanusConnectionFactory.getOrCreate(JanusConnectionNames.EDUCATOR_SERVER, {
      server: getWsServer(server),
      httpsServer: getHttpsServer(server),
      token,
      iceServers,
    });
    connection.addPlugin(this.listener);
    connection.addPlugin(this.publisher);
    connection.connect();
    // A rejection is swallowed, so the call goes on even if this fails to start.
    inCallAudio.start().catch(ignore);
  }

  dispose(): void {
    JanusConnectionFactory.destroy(JanusConnectionNames.EDUCATOR_SERVER);
    inCallAudio.stop().catch(ignore);
  }
}

/**
 * Remembers between calls whether the data channel was open. While the plugin is connected but the
 * channel isn't, nothing is reported and the last state stands. When the channel opens, CONNECTED
 * is reported first and the opening second. A repeated call reports CONNECTED again but no second
 * opening; a channel that closes and reopens counts as a new opening.
 */
function reportStates({ onState, onDataOpen }: PrimaryEvents) {
  let wasOpen = false;
  return (state: PluginState, dataChannelState: DataChannelState) => {
    const isOpen = dataChannelState === 'CONNECTED';
    if (state !== 'CONNECTED') onState('CONNECTING');
    else if (isOpen) onState('CONNECTED');
    if (isOpen && !wasOpen) onDataOpen();
    wasOpen = isOpen;
  };
}
