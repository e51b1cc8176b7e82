/*
 * Runs the room's sound over a stage and an audience connection and reports the session state and
 * the speakers to its listener. connect opens the first connection by role, and a learner then
 * moves with joinStage and joinAudience while the audience connection stays open. Bridge events
 * end up in one AudioBridgeEventHandler. A learner's events wait in a queue until the history has
 * been fetched, since a history replaces the whole list. The state isn't stored but computed from
 * the flags when it is read.
 */
import {
  getHttpsServer,
  getWsServer,
  Relays,
  readIceServers,
} from '@kovani/class-player/media/gateway/gatewayServers';
import { randomString } from '@kovani/class-player/media/gateway/randomString';
import { JanusConnectionFactory, JanusConnectionNames } from '@kovani/class-player/media/JanusConnection';
import {
  PluginNames,
  type PluginState,
  type Preattach,
} from '@kovani/class-player/media/plugins/pluginTypes';
import { StreamingListenerPlugin } from '@kovani/class-player/media/plugins/StreamingListenerPlugin';
import { createScope } from '@kovani/class-player/media/timers';
import type { SessionState, StageParticipants } from '@kovani/class-player/store/models/openHouse';
import type { OpenHouseState } from '@kovani/class-player/store/slices/openHouse';
import { loadWebRtc } from '@kovani/platform/media/webRtc';
import type { IceCandidate } from '@kovani/platform/media/webrtcTypes';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { AudioBridgeEventHandler, getEncodedName } from './AudioBridgeEventHandler';
import { AudioBridgePublisher, type StageFailure } from './AudioBridgePublisher';
import { makeEducatorStatusCall } from './educatorStatus';

const POLL_MS = 3000;
const AUDIO_BITRATE = 64;

const { OPENHOUSE_STAGE, OPENHOUSE_AUDIENCE } = JanusConnectionNames;

interface Listener {
  /** Also called with repeated values. */
  onState(state: SessionState): void;
  onParticipants(participants: StageParticipants): void;
  /** The user is off the stage without having asked for it. */
  onStageLost(reason: StageFailure | 'DISCONNECTED'): void;
  /** The whole room has to start again. */
  onRetry(): void;
}

/**
 * The sound of one room. An educator publishes on the audio bridge. A learner listens to its broadcast, whose
 * data channel repeats the bridge's events, and also publishes while on the stage.
 */
export class OpenHouseJanusClient {
  readonly #details: OpenHouseState;
  readonly #listener: Listener;
  readonly #relays: Relays;
  readonly #events = new AudioBridgeEventHandler(() => this.#onStageChange());
  #audience: StreamingListenerPlugin | undefined;
  #publisher: AudioBridgePublisher | undefined;
  #isAudienceConnected = false;
  #isPublisherConnected = false;
  #isWaitingForEducator = false;
  #hasFetchedHistory = false;
  /** Counts the history requests, so that only the latest one is applied. */
  #historyRequest = 0;
  /**
   * Events that came before the history, in order of arrival. Applied at once, they would be wiped
   * out by it.
   */
  #audioBridgeEventQueue: UnknownRecord[] = [];
  #isMuted: boolean;
  #isHearing = true;
  #isDisconnected = false;

  constructor(details: OpenHouseState, listener: Listener) {
    const { turn_servers, backup_turn_servers } = details.tokenApiData;
    this.#details = details;
    this.#listener = listener;
    this.#isMuted = details.isMuted;
    this.#relays = new Relays(
      details.audioBridge_domain,
      readIceServers(turn_servers) ?? [],
      readIceServers(backup_turn_servers),
    );
  }

  /**
   * The end of the session outranks everything else. A learner who is ready as a listener but has
   * a publisher still connecting counts as CONNECTING; without the publisher the same flags give
   * CONNECTED.
   */
  get state(): SessionState {
    if (this.#events.isSessionEnded()) return 'COMPLETED';
    if (this.#details.isEducator) return this.#isPublisherConnected ? 'CONNECTED' : 'CONNECTING';
    if (this.#isWaitingForEducator) return 'WAITING_FOR_EDUCATOR';
    const isAudienceReady = this.#isAudienceConnected && this.#hasFetchedHistory;
    return isAudienceReady && (!this.#publisher || this.#isPublisherConnected) ? 'CONNECTED' : 'CONNECTING';
  }

  connect(): void {
    if (this.#details.isEducator) this.joinStage();
    else this.joinAudience();
  }

  joinStage(): void {
    // A second call while a publisher exists does nothing, so there is at most one publisher at a
    // time.
    if (this.#isDisconnected || this.#publisher) return;
    const { token, room, feed, isEducator, audioBridge_domain } = this.#details;
    const publisher = new AudioBridgePublisher({
      ...this.#pluginOptions(),
      id: PluginNames.OPENHOUSE_PUBLISHER,
      token,
      room,
      feed,
      name: getEncodedName(this.#details),
      audioBitrate: AUDIO_BITRATE,
      isMuted: this.#isMuted,
      // The publisher calls this after the bridge has accepted the join, so the microphone isn't
      // opened before that.
      stream: async () => (await loadWebRtc()).getLocalMediaStream({ audio: true, video: false }),
      iceState: this.#onIceState,
      onEvent: isEducator ? (message) => this.#events.handleMessage(message) : undefined,
      // A publisher that has been left is no longer #publisher, so its late callbacks are dropped.
      // Otherwise the user's own departure could be reported as a lost stage.
      onStateChange: (state) => publisher === this.#publisher && this.#onPublisherState(state),
      onFailure: (reason) => publisher === this.#publisher && this.#listener.onStageLost(reason),
    });
    // Set before the connection opens, because the callbacks above compare against it and
    // #routeSound uses it to silence the broadcast.
    this.#publisher = publisher;
    this.#routeSound();
    this.#open(OPENHOUSE_STAGE, audioBridge_domain, publisher);
  }

  /** Starts listening, or returns from the stage. */
  joinAudience(): void {
    if (this.#isDisconnected) return;
    // The broadcast stays connected while the learner is on the stage, so coming back needs no new
    // connection or history, only its sound.
    if (this.#audience) {
      this.#leaveStage();
      this.#routeSound();
      this.#report();
      return;
    }
    const { token, room, streaming_domain } = this.#details;
    const audience = new StreamingListenerPlugin({
      ...this.#pluginOptions(),
      id: PluginNames.OPENHOUSE_LISTENER,
      token,
      room,
      useDataChannel: true,
      onIceStateChange: this.#onIceState,
      onData: (message) => this.#handleAudioBridgeEventOnStreaming(readRecord(message)),
    });
    // Both the media and the data channel must be up: without the channel, changes after the
    // history would be missed.
    audience.addPluginStateListener((state, channel) =>
      this.#onAudienceState(state === 'CONNECTED' && channel === 'CONNECTED'),
    );
    this.#audience = audience;
    this.#routeSound();
    this.#open(OPENHOUSE_AUDIENCE, streaming_domain, audience, this.#checkForParticipantsOnAudioBridge);
  }

  muteOnStage(feed = this.#details.feed): void {
    this.#mute(true, feed);
  }

  unmuteOnStage(feed = this.#details.feed): void {
    this.#mute(false, feed);
  }

  kickFromStage(feed: number): void {
    // The request travels over the publisher's connection, so it has no effect for a user who
    // isn't on the stage. A feed of 0 is ignored.
    if (feed) this.#publisher?.sendKick(feed);
  }

  /** Takes somebody off the list without waiting for the bridge. */
  removeParticipantFromStageUsingUid(uid: string): void {
    const feed = this.#events.getFeedFromUid(uid);
    // When the bridge later reports the same departure, the feed is no longer in the map and
    // nothing changes.
    if (feed !== undefined) this.#events.handleMessage({ audiobridge: 'event', leaving: feed });
  }

  muteAllStreams(): void {
    this.#isHearing = false;
    this.#routeSound();
  }

  unmuteAllStreams(): void {
    this.#isHearing = true;
    this.#routeSound();
  }

  /** Nothing is reported from here on. */
  disconnect(): void {
    if (this.#isDisconnected) return;
    // Set first, because closing the stage still produces a leaving event, which must no longer
    // reach the listener.
    this.#isDisconnected = true;
    this.#closeConnections();
  }

  #pluginOptions() {
    return {
      opaqueId: `screen-${randomString(12)}`,
      runInBackground: true,
      onIceCandidate: (candidate: IceCandidate) => this.#relays.onIceCandidate(candidate),
    };
  }

  #open(
    name: keyof typeof JanusConnectionNames,
    host: string,
    plugin: AudioBridgePublisher | StreamingListenerPlugin,
    preattach?: Preattach,
  ) {
    // The relays are read at each opening, so a connection rebuilt by #onIceState uses those that
    // #relays gives at that time.
    const connection = JanusConnectionFactory.getOrCreate(name, {
      server: getWsServer(host),
      httpsServer: getHttpsServer(host),
      token: this.#details.token,
      iceServers: this.#relays.getIceServers(),
      runInBackground: true,
      preattach,
      onTimeout: this.#listener.onRetry,
    });
    connection.addPlugin(plugin);
    connection.connect();
    this.#report();
  }

  /** On the stage the room is heard through the bridge, whose mix excludes the user's own voice. */
  #routeSound(): void {
    this.#audience?.configurePlugin(this.#isHearing && !this.#publisher, false);
    this.#publisher?.setHearing(this.#isHearing);
  }

  #leaveStage(): void {
    if (!this.#publisher) return;
    const { feed } = this.#details;
    // The kick needs #publisher and so comes before the field is cleared. Clearing it before the
    // destroy makes the callbacks of the closing connection count as outdated.
    this.kickFromStage(feed);
    this.#publisher = undefined;
    this.#isPublisherConnected = false;
    JanusConnectionFactory.destroy(OPENHOUSE_STAGE);
    // The user leaves the list at once. If the history is still on its way, this event is queued
    // and removes the user from it afterwards.
    this.#handleAudioBridgeEventOnStreaming({ audiobridge: 'event', leaving: feed });
  }

  #closeConnections(): void {
    this.#leaveStage();
    this.#audience = undefined;
    JanusConnectionFactory.destroy(OPENHOUSE_AUDIENCE);
  }

  readonly #onIceState = (state: string) => {
    // Relays decides whether the state calls for a rebuild. Closing also clears #audience, without
    // which joinAudience would take its path for returning from the stage and open nothing.
    if (!this.#relays.onIceState(state)) return;
    this.#closeConnections();
    this.connect();
  };

  /** The broadcast exists only while somebody is on the bridge. */
  readonly #checkForParticipantsOnAudioBridge: Preattach = (done) => {
    const wait = createScope(true);
    let isRequesting = false;
    const poll = async () => {
      // A reply can take longer than the 3000 ms between two polls, and this keeps requests from
      // overlapping.
      if (isRequesting) return;
      isRequesting = true;
      const participants = await makeEducatorStatusCall(this.#details.proxyToken);
      isRequesting = false;
      // The wait was cancelled during the request, so its reply may neither change the state nor
      // call done.
      if (wait.isDisposed) return;
      // An empty list and no list at all both mean waiting, whereas #fetchHistory restarts the
      // room when it gets no list.
      this.#isWaitingForEducator = !participants?.length;
      if (!this.#isWaitingForEducator) {
        wait.dispose();
        done();
      }
      this.#report();
    };
    wait.every(POLL_MS, poll);
    poll();
    return () => wait.dispose();
  };

  #onAudienceState(isConnected: boolean): void {
    if (isConnected === this.#isAudienceConnected) return;
    this.#isAudienceConnected = isConnected;
    this.#hasFetchedHistory = false;
    // Makes a reply still under way outdated. Connecting gives 1, a drop 2 and the next connection
    // 3, so a late reply to request 1 is discarded.
    this.#historyRequest += 1;
    if (isConnected) this.#fetchHistory();
    else this.#audioBridgeEventQueue = [];
    this.#report();
  }

  #onPublisherState(state: PluginState): void {
    const wasConnected = this.#isPublisherConnected;
    this.#isPublisherConnected = state === 'CONNECTED';
    // Only the loss of a working connection takes a learner off the stage; a first attempt that
    // hasn't connected yet doesn't. An educator keeps the publisher and goes back to CONNECTING.
    if (wasConnected && !this.#isPublisherConnected && !this.#details.isEducator) {
      this.#listener.onStageLost('DISCONNECTED');
      this.joinAudience();
    }
    this.#report();
  }

  #handleAudioBridgeEventOnStreaming(message: UnknownRecord): void {
    if (this.#hasFetchedHistory) this.#events.handleMessage(message);
    else this.#audioBridgeEventQueue.push(message);
  }

  async #fetchHistory(): Promise<void> {
    const request = this.#historyRequest;
    const participants = await makeEducatorStatusCall(this.#details.proxyToken);
    if (request !== this.#historyRequest || this.#isDisconnected) return;
    if (!participants) return this.#listener.onRetry();
    // The history goes first and the queued events follow: if it lists feeds 5 and 7 and the queue
    // holds the departure of 7, only 5 remains. The loop has no await, so no message can arrive
    // before the flag below is set.
    for (const message of [
      { audiobridge: 'history', participants },
      ...this.#audioBridgeEventQueue.splice(0),
    ]) {
      this.#events.handleMessage(message);
    }
    this.#hasFetchedHistory = true;
    this.#report();
  }

  /** The user's own setting also applies to later joins. */
  #mute(isMuted: boolean, feed: number): void {
    if (feed === this.#details.feed) this.#isMuted = isMuted;
    this.#publisher?.mute(isMuted, feed);
  }

  #onStageChange(): void {
    if (!this.#isDisconnected) this.#listener.onParticipants(this.#events.getParticipants());
    // The end of the session is known only from the events, so the state, now COMPLETED, has to be
    // reported from here.
    if (this.#events.isSessionEnded()) this.#report();
  }

  #report(): void {
    if (!this.#isDisconnected) this.#listener.onState(this.state);
  }
}
