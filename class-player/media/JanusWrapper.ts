/*
 * Connects a learner to a live class and keeps that going through failures. A start polls until
 * the educator publishes, then opens a gateway session whose feeds bring the streams and board
 * events; a call can carry the events instead, as the primary connection. What belongs to one try
 * hangs on the attempt's scope, and a reconnect disposes that and begins another. The event order
 * and the learner's media choices outlive attempts, so events go on where they stopped and
 * switched-off media stays off. Disconnecting is final.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import type { STATE } from '@kovani/class-player/constants/codes';
import { Listeners } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import type { UnknownRecord } from '@kovani/platform/read';
import { ClassFeed, type WantedMedia } from './ClassFeed';
import { ClassStartTimer } from './ClassStartTimer';
import { EventOrder } from './EventOrder';
import { GatewaySession } from './gateway/GatewaySession';
import { getHttpsServer, getWsServer, Relays } from './gateway/gatewayServers';
import { randomString } from './gateway/randomString';
import type { JanusData } from './janusData';
import { MediaEvents, type SendEvent } from './mediaEvents';
import { fetchFromProxy, getHistoryUrl, getPublisherStatusUrl, pollForJanusPublisherStatus } from './proxy';
import { type CallOptions, SpeakerConnection } from './SpeakerConnection';
import { WebRtcStatsCollector } from './WebRtcStatsCollector';

export type ConnectionState = keyof typeof STATE;

/**
 * Added to every reconnect's delay, so even an immediate one waits half a second.
 */
const RESTART_DELAY_MS = 500;
const MAX_BACKOFF_SECONDS = 10;
/** A long class's history is several megabytes, which take a weak network a while. */
const HISTORY_TIME_LIMIT = 60_000;

/**
 * Bound to its own Listeners, because calling the result as a method of the wrapper would
 * otherwise pass the wrapper as this.
 */
const bindAdd = <Args extends readonly unknown[]>(listeners: Listeners<Args>) =>
  listeners.add.bind(listeners);

const newOpaqueId = () => `screen-${randomString(12)}`;

/** The media connection of one live class. It waits for the educator, delivers events in order and reconnects. */
export class JanusWrapper {
  /**
   * Must stay above the add fields, whose initializers read it; class fields are set in the order
   * they are written.
   */
  readonly #listeners = {
    data: new Listeners<[event: UnknownRecord]>(),
    stream: new Listeners<[streamUrl: string]>(),
    canvasStream: new Listeners<[streamUrl: string]>(),
    connection: new Listeners<[ConnectionState]>(),
    restore: new Listeners<[isRestoring: boolean, isDownloading: boolean]>(),
    reset: new Listeners(),
    multiTab: new Listeners(),
    slowLink: new Listeners<[uplink: boolean, nacks: number]>(),
  };

  readonly addDataListener = bindAdd(this.#listeners.data);
  readonly addRemoteStreamListener = bindAdd(this.#listeners.stream);
  readonly addRemoteCanvasStreamListener = bindAdd(this.#listeners.canvasStream);
  readonly addConnectionListener = bindAdd(this.#listeners.connection);
  readonly addRestoreChangeListener = bindAdd(this.#listeners.restore);
  /** The events are about to come again from the start of the class. */
  readonly addResetListener = bindAdd(this.#listeners.reset);
  /** The same learner connected elsewhere. No reconnect follows. */
  readonly addMultiTabListener = bindAdd(this.#listeners.multiTab);
  readonly addSlowLinkListener = bindAdd(this.#listeners.slowLink);

  readonly #data: JanusData;
  readonly #tracker: Pick<PlayerEventTracker, 'sendEvent'>;
  readonly #relays: Relays;
  readonly #order: EventOrder;
  readonly #statsAccumulator: WebRtcStatsCollector;
  readonly #classStart = new ClassStartTimer();
  /**
   * What the learner chose, kept apart from what is requested. Coming back from away or from
   * behind the live edge therefore restores the earlier audio and video choices.
   */
  readonly #media = {
    audio: true,
    video: true,
    isAway: false,
    isLiveDVR: false,
    isMuted: false,
    isMicrophoneMuted: false,
  };
  /** Owns the current wait, session and feeds. */
  #attempt = new Scope();
  #state: ConnectionState = 'INIT';
  /**
   * Once true it stays true, and start, reconnect and new calls do nothing.
   */
  #isOver = false;
  #sessionId = 0;
  #reconnectTries = 0;
  /**
   * When the current session was created; undefined while there is none, as during the wait for
   * the educator.
   */
  #startTime: number | undefined;
  #feed: ClassFeed | undefined;
  #canvasFeed: ClassFeed | undefined;
  #call: SpeakerConnection | undefined;
  /**
   * Set while the call is the primary connection, and so also tells whether it is. It stays set
   * through a reconnect, which uses it to open the call again.
   */
  #reopenPrimaryCall: (() => void) | undefined;

  constructor(
    data: JanusData,
    tracker: Pick<PlayerEventTracker, 'sendEvent'>,
    getClassStartTime: () => number | null,
  ) {
    this.#data = data;
    this.#tracker = tracker;
    this.#relays = new Relays(data.kubeDomain ?? data.server, data.turnServers, data.backupTurnServers);
    // Looks the feed up at each call, since a reconnect replaces it.
    this.#statsAccumulator = new WebRtcStatsCollector(2, 60, getClassStartTime, () => this.#feed?.getStats());
    this.#order = new EventOrder({
      fetchPage: (offset, limit) =>
        fetchFromProxy(getHistoryUrl(data.proxyToken, offset, limit), HISTORY_TIME_LIMIT),
      sendEvent: this.#sendEvent,
      onEvent: (event) => this.#listeners.data.emit(event),
      onRestoreChange: (isRestoring, isDownloading) => {
        // The restore is over, so the events are in and the class counts as started.
        if (!isRestoring) this.#classStart.succeed();
        this.#listeners.restore.emit(isRestoring, isDownloading);
      },
      onWrongOrder: () => {
        // A call must not drop for its board.
        if (this.#reopenPrimaryCall) {
          this.#order.startOver();
          return;
        }
        // Forgets the position first. The reconnect alone would only pause the order, and the next
        // restore would go on from the event before the gap.
        this.#order.reset();
        this.reconnect('WRONG_ORDER');
      },
      onStartOver: () => this.#listeners.reset.emit(),
    });
    EventSender.sendData(MediaEvents.METRIC_CALC_START, { isRecorded: false, isWeb: false });
  }

  get state(): ConnectionState {
    return this.#state;
  }

  isConnected(): boolean {
    return this.#state === 'CONNECTED';
  }

  /** Joins the class broadcast as soon as the educator publishes. */
  start(): void {
    if (this.#isOver) return;
    // Ends an earlier wait or session, so calling start twice doesn't leave two running.
    const attempt = this.#nextAttempt();
    const { proxyToken, feed } = this.#data;
    const began = Date.now();
    this.#setState('CONNECTING');
    this.#sendEvent('WAITING_FOR_PUBLISHER');
    this.#classStart.pause();
    // The poll belongs to the attempt, so a reconnect or the end of the class stops it.
    attempt.add(
      pollForJanusPublisherStatus(getPublisherStatusUrl(proxyToken), feed, (status) => {
        if (status === 'absent') this.#setState('WAITING_FOR_EDUCATOR');
        if (status !== 'publishing') return;
        this.#sendEvent('PUBLISHER_CONNECTED', {}, { [MeasureFields.Measure2]: Date.now() - began });
        // Prepares the event order and tells the listeners before a session exists that could
        // deliver anything.
        this.#onEducatorFound();
        this.#connectStream(attempt);
        this.#statsAccumulator.begin();
      }),
    );
  }

  /** Restarts the class's main connection. A raised hand's call has its own and continues. */
  reconnect(reason: string, delay = 0): void {
    if (this.#isOver) return;
    const reopen = this.#reopenPrimaryCall;
    // Sent while the old attempt still stands, because its replacement clears the start time and
    // the measured duration would be 0.
    this.#sendEvent('JANUS_DISCONNECT', { isIntentionalDisconnect: false, reason: 'CONNECTION_FAILURE' });
    this.#sendEvent('JANUS_RECONNECT', { sessionId: this.#sessionId, reason });
    this.#tracker.sendEvent('Reconnect', { [MIXPANEL_PROPERTIES.VALUE]: this.#sessionId });
    this.#reconnectTries += 1;
    // Only a primary call is closed here, to be opened again by the timer below. Its microphone
    // setting is kept, unlike when the call is ended.
    if (reopen) this.#closeCall();
    // Disposes the old session and feeds at once. The timer belongs to the new attempt, so another
    // reconnect replaces it and a disconnect cancels it.
    this.#nextAttempt().after(delay + RESTART_DELAY_MS, reopen ?? (() => this.start()));
    this.#setState('CONNECTING');
  }

  changeAudioState(isOn: boolean): void {
    this.#changeMedia({ audio: isOn });
  }

  changeAudioVideoState(video: boolean, audio: boolean): void {
    this.#changeMedia({ video, audio });
  }

  /** While the learner watches behind the live edge, only the events keep coming. */
  changeDVRState(isLiveDVR: boolean): void {
    this.#changeMedia({ isLiveDVR });
  }

  /** While nobody watches, only the events keep coming. */
  setAway(isAway: boolean): void {
    this.#changeMedia({ isAway });
  }

  muteRemoteStream(): void {
    this.#changeMedia({ isMuted: true });
  }

  unmuteRemoteStream(): void {
    this.#changeMedia({ isMuted: false });
  }

  /** Also applies to the call's later microphone streams. */
  setMicrophoneMuted(isMicrophoneMuted: boolean): void {
    this.#media.isMicrophoneMuted = isMicrophoneMuted;
    this.#call?.publisher.setEnabled('audio', !isMicrophoneMuted);
  }

  /** Opens the learner's call, in place of one that is running. */
  startMultiplePublisherSession(learnerFeed: number | string, options: CallOptions = {}): void {
    if (this.#isOver) return;
    this.#closeCall();
    const { isPrimaryConnection } = options;
    // Keeps the arguments, so that a reconnect can repeat this very call.
    this.#reopenPrimaryCall = isPrimaryConnection
      ? () => this.startMultiplePublisherSession(learnerFeed, options)
      : undefined;
    this.#call = new SpeakerConnection({
      data: this.#data,
      iceServers: this.#relays.getIceServers(true),
      opaqueId: newOpaqueId(),
      learnerFeed,
      options,
      primary: isPrimaryConnection
        ? {
            // States that arrive while no call is held are dropped, such as those from a call
            // being disposed, since #closeCall clears the field first.
            onState: (state) => this.#call && this.#setState(state),
            onEducatorFound: () => this.#onEducatorFound(),
            onDataOpen: () => this.#order.restore(),
            onData: (message) => this.#order.onData(message),
            onKicked: () => this.#onKicked(),
          }
        : undefined,
    });
    // A new call knows nothing of earlier choices, so both mute settings are applied to it, also
    // after a reopening.
    this.#call.listener.setMuted(this.#media.isMuted);
    this.setMicrophoneMuted(this.#media.isMicrophoneMuted);
  }

  endMultiplePublisherSession(): void {
    // A primary call may be waiting to be reopened; a new attempt cancels that timer and stops a
    // running restore.
    if (this.#reopenPrimaryCall) this.#nextAttempt();
    this.#reopenPrimaryCall = undefined;
    // The next call starts with its microphone on, whereas a reopened one keeps the setting.
    this.#media.isMicrophoneMuted = false;
    this.#closeCall();
  }

  /** Ends all connections for good. With the flag no listener is called any more. */
  disconectJanus(isIntentionalDisconnect = false, reason?: string): void {
    // Comes before the check, so that disposing after an earlier disconnect still removes the
    // listeners.
    if (isIntentionalDisconnect) for (const listeners of Object.values(this.#listeners)) listeners.clear();
    if (this.#isOver) return;
    // Set before the teardown, so that an error reported while things close can't start a
    // reconnect.
    this.#isOver = true;
    this.#sendEvent('JANUS_DISCONNECT', { isIntentionalDisconnect, reason });
    this.endMultiplePublisherSession();
    this.#nextAttempt();
    this.#statsAccumulator.end();
    this.#classStart.dispose();
  }

  dispose(): void {
    this.disconectJanus(true);
  }

  /**
   * Ends whatever the current attempt owns and clears what refers to it. The event order is only
   * paused, so it normally keeps its position for the next restore.
   */
  #nextAttempt(): Scope {
    this.#attempt.dispose();
    this.#attempt = new Scope();
    this.#feed = undefined;
    this.#canvasFeed = undefined;
    this.#startTime = undefined;
    this.#order.pause();
    return this.#attempt;
  }

  #closeCall(): void {
    const call = this.#call;
    this.#call = undefined;
    call?.dispose();
  }

  /**
   * Pausing comes first because it drops the position if the history was missing. Without a
   * position the events will come from the start, and listeners are told to reset. After event 40
   * there is one, so the restore goes on from there and nothing is reset.
   */
  #onEducatorFound(): void {
    this.#classStart.resume();
    this.#order.pause();
    if (!this.#order.hasBegun) this.#listeners.reset.emit();
    this.#setState('CONNECTING');
  }

  /**
   * Disconnects without the flag, so that the listeners are still there for the two notices below.
   * KICKED is set last, or a state reported during the teardown could replace it.
   */
  #onKicked(): void {
    this.disconectJanus(false, 'KICKED');
    this.#setState('KICKED');
    this.#listeners.multiTab.emit();
  }

  #connectStream(attempt: Scope): void {
    const { server, kubeDomain, token, isCanvasStreaming } = this.#data;
    // While a call is open the main server is used even if there is a kube domain.
    const host = kubeDomain && !this.#call ? kubeDomain : server;
    const opaqueId = newOpaqueId();
    this.#sessionId += 1;
    this.#startTime = Date.now();
    const session = new GatewaySession({
      server: getWsServer(host),
      httpsServer: getHttpsServer(host),
      token,
      iceServers: this.#relays.getIceServers(),
      success: () => {
        this.#sendEvent('JANUS_CONNECTION_SUCCESS');
        this.#feed = this.#createFeed('main', attempt);
        // Both feeds share the session and the opaque id.
        this.#feed.attach(session, opaqueId);
        if (!isCanvasStreaming) return;
        this.#canvasFeed = this.#createFeed('canvas', attempt);
        this.#canvasFeed.attach(session, opaqueId);
      },
      error: (msg) => {
        this.#sendEvent('JANUS_CONNECTION_ERROR', { msg });
        this.#reconnectLater('CONNECTION_FAILURE');
      },
      destroyed: () => {
        this.#sendEvent('JANUS_CONNECTION_DESTROYED');
        this.#reconnectLater('DESTROYED');
      },
    });
    attempt.add(() => session.destroy());
  }

  /** The delay grows until a feed has come through, so that a gateway that keeps refusing isn't flooded. */
  #reconnectLater(reason: string): void {
    // Uses the tries made before this one: with none the wait is 500 ms in total, with three 3500
    // ms, and from ten on it stays at 10,500 ms.
    this.reconnect(reason, Math.min(MAX_BACKOFF_SECONDS, this.#reconnectTries) * 1000);
  }

  #createFeed(part: 'main' | 'canvas', attempt: Scope): ClassFeed {
    const { stream, canvasStream, slowLink } = this.#listeners;
    // Clears the backoff, so the next lost connection is retried quickly again.
    const onConnected = () => {
      this.#reconnectTries = 0;
      this.#setState('CONNECTED');
    };
    const feed = new ClassFeed({
      part,
      data: this.#data,
      relays: this.#relays,
      sendEvent: this.#sendEvent,
      // Read whenever the feed asks, so it reflects the choices of that moment. The canvas feed
      // has no sound and depends on nothing but whether the learner is away.
      getWantedMedia: () =>
        part === 'main' ? this.#wantedMedia() : { audio: false, video: !this.#media.isAway, isMuted: true },
      onStream: ({ url }) => {
        (part === 'main' ? stream : canvasStream).emit(url);
        // Without a canvas stream, the data channel decides when the class is connected, not the
        // arrival of a stream.
        if (!this.#data.isCanvasStreaming) return;
        this.#classStart.succeed();
        onConnected();
      },
      onDataOpen: () => {
        onConnected();
        // Events missed before the channel opened come from the history, while live ones are held
        // back until the restore ends.
        this.#order.restore();
      },
      onData: (message) => this.#order.onData(message),
      onSlowLink: (uplink, nacks) => slowLink.emit(uplink, nacks),
      onKicked: () => this.#onKicked(),
      onBroken: (reason) => this.#reconnectLater(reason),
    });
    attempt.add(() => feed.dispose());
    return feed;
  }

  #wantedMedia(): WantedMedia {
    const { audio, video, isAway, isLiveDVR, isMuted } = this.#media;
    // An HLS URL also makes the media here unnecessary; the events don't depend on this.
    const isNeeded = !isAway && !isLiveDVR && !this.#data.hasHlsUrl;
    return { audio: isNeeded && audio, video: isNeeded && video, isMuted };
  }

  #changeMedia(changes: Partial<WantedMedia & { isAway: boolean; isLiveDVR: boolean }>): void {
    Object.assign(this.#media, changes);
    this.#feed?.configure();
    // Of these settings the canvas feed uses isAway alone, so other changes needn't reach it.
    if ('isAway' in changes) this.#canvasFeed?.configure();
    this.#call?.listener.setMuted(this.#media.isMuted);
  }

  #setState(state: ConnectionState): void {
    // The educator poll and the feeds may report the same state repeatedly; listeners hear of
    // changes only.
    if (state === this.#state) return;
    this.#state = state;
    this.#listeners.connection.emit(state);
  }

  /**
   * The caller's data and measures come last and win over the defaults. The first measure is the
   * time since the session was created, or 0 without one.
   */
  readonly #sendEvent: SendEvent = (name, data, measures) =>
    EventSender.sendData(
      name,
      { janusConnectionId: 'main', ...data },
      {
        [MeasureFields.Measure1]: this.#startTime === undefined ? 0 : Date.now() - this.#startTime,
        ...measures,
      },
    );
}
