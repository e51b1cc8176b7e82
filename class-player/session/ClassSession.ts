import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  sessionMetrics,
  sessionTrackerEvents,
  sessionTrackerProperties,
} from '@kovani/class-player/analytics/names/sessionNames';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import { PlayerEventTracker } from '@kovani/class-player/analytics/PlayerEventTracker';
import { WatchEventController } from '@kovani/class-player/analytics/WatchEventController';
import { APP_STATE, DialogTypes, ERROR_STATUS } from '@kovani/class-player/constants/codes';
import { CONTROLS_HIDE_TIME, FEEDBACK, USER_IDLE_TIME } from '@kovani/class-player/constants/limits';
import type { ClassState, ClassStore } from '@kovani/class-player/store/classState';
import { fetchWQTPromoData } from '@kovani/class-player/store/slices/app';
import { setHasSplashScreenExited } from '@kovani/class-player/store/slices/classData';
import { setIsRetryVisible } from '@kovani/class-player/store/slices/doubtsPlayer';
import { ClassStates, type ScreenState, updateScreen } from '@kovani/class-player/store/slices/screen';
import { setIsVideoPlaying } from '@kovani/class-player/store/slices/video';
import { watch } from '@kovani/class-player/store/watch';
import type { TimelineKind } from '@kovani/class-player/timeline/controlEvents';
import { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { Listeners, type Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { VideoStreamManager } from '@kovani/class-player/video/VideoStreamManager';
import { openAppSettings } from '@kovani/platform/device/appSettings';
import { type AppStateName, currentAppState, onAppStateChange } from '@kovani/platform/device/appState';
import { pushBackHandler } from '@kovani/platform/device/backKey';
import { keepScreenOn } from '@kovani/platform/device/keepScreenOn';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { isScreenReaderOn } from '@kovani/platform/device/screenReader';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { readFlag, readText, type UnknownRecord } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { ALWAYS_FOCUSED } from '@kovani/platform/ui/ScreenFocus';
import { isBeingWatched, isExpected, isPaused, isWatchingOnMultipleScreens } from './classKind';
import type { ClassScreenHandle, ClassScreenProps, CloseOptions } from './classProps';
import type { ClassSource } from './classSource';
import { isFeedbackDue, toClassResult } from './exitResult';
import {
  sendChatToggled,
  sendClassClosed,
  sendMicrophoneDialogConfirmed,
  sendMicrophoneDialogShown,
  sendRetryShown,
  toggleChatProfile,
} from './sessionAnalytics';
import { closeSheet, selectOpenSheet } from './sheets';
import { runSplash } from './splash';
import { WatchMilestones } from './watchMilestones';

const ASK_AGAIN_MS = 20_000;

export type CreateSource = (session: ClassSession) => ClassSource;

/** One attempt at a class: the behaviour that all class screens share. The source does the rest. */
export class ClassSession implements ClassScreenHandle {
  /** Ends when the class closes or unmounts. */
  readonly scope = new Scope();
  readonly streams = new VideoStreamManager();
  readonly tracker: PlayerEventTracker;
  readonly watchEvents: WatchEventController;
  readonly player: TimelinePlayer;
  readonly timeline: TimelinePlayer['timeline'];
  readonly clock: TimelinePlayer['clock'];
  readonly classClock: TimelinePlayer['classClock'];
  readonly orderIds: TimelinePlayer['orderIdHelper'];
  readonly source: ClassSource;
  /** When the learner entered and when the splash closed, in milliseconds. */
  readonly enteredAt = Date.now();
  splashScreenCloseTime: number | undefined;

  readonly #tokenListeners = new Listeners<[UnknownRecord]>();
  readonly #awayListeners = new Listeners<[boolean]>();
  readonly #appPauseListeners = new Listeners();
  readonly #settingsListeners = new Listeners();
  readonly #leaveListeners = new Listeners();
  readonly #closeGuards = new Set<(options: CloseOptions) => boolean>();
  readonly #exitFields = new Set<() => UnknownRecord>();
  readonly #milestones = new WatchMilestones(this);
  #token: UnknownRecord | undefined;
  #appSettingsOpened = false;
  #isAway = false;
  #isPausedByApp = false;
  #isLeaving = false;
  #interceptedClose: CloseOptions | undefined;
  /** The connection has changed since the class was asked for, or the server responds again. */
  #isWorthRetrying = false;
  #stopControlsTimer: Stop | undefined;
  #controlsHolders = 0;
  #stopIdleTimer: Stop | undefined;

  constructor(
    readonly props: ClassScreenProps,
    readonly store: ClassStore,
    createSource: CreateSource,
    /** The app's screen that holds the class. */
    readonly screen = ALWAYS_FOCUSED,
  ) {
    const { educatorId = '', lessonId = '', userId = '', courseId = '', isDownloaded = false } = props;
    const isLive = !props.replay;
    const openedAt = props.currentTime ?? this.enteredAt;
    const ids = { educatorId, lessonId, userId, courseId };
    this.tracker = props.tracker ?? new PlayerEventTracker({ ...ids, isLive, isDownloaded, openedAt });
    const player = new TimelinePlayer(store, timelineKindOf(props));
    this.player = player;
    this.timeline = player.timeline;
    this.clock = player.clock;
    this.classClock = player.classClock;
    this.watchEvents = new WatchEventController(readText(props.lessonData.uid), !isLive, props.goalId, () =>
      player.classClock.now(),
    );
    this.orderIds = player.orderIdHelper;
    this.source = createSource(this);
  }

  get state(): ClassState {
    return this.store.getState();
  }

  /** Ignored once the class has closed: the store may belong to the next doubt clip by then. */
  readonly update = (changes: Partial<ScreenState>): void => {
    if (!this.scope.isDisposed) this.store.dispatch(updateScreen(changes));
  };

  watch<Value>(
    select: (state: ClassState) => Value,
    handler: (value: Value, previous: Value) => void,
  ): Subscription {
    return { remove: this.scope.add(watch(this.store, select, handler)) };
  }

  /** Runs once, as soon as the condition holds. */
  when(condition: (state: ClassState) => boolean, run: () => void): void {
    if (this.scope.isDisposed) return;
    if (condition(this.state)) {
      run();
      return;
    }
    const changes = this.watch(condition, () => {
      changes.remove();
      run();
    });
  }

  // Start and end

  start(): void {
    const { scope, props } = this;
    // All the clips of a doubt session share one sender.
    if (this.player.kind !== 'doubt') EventSender.init();
    this.tracker.sendEvent(sessionTrackerEvents.JOINED, {
      [sessionTrackerProperties.IS_LIVE]: !props.replay,
    });
    toggleChatProfile().start();
    this.#keepScreenOn();
    const stopKeeping = this.store.subscribe(this.#keepScreenOn);
    scope.add(() => {
      stopKeeping();
      keepScreenOn(this, false);
    });
    scope.add(pushBackHandler(this.screen, this.#handleBackListeners));
    this.#closeSheetsOnBack();
    scope.add(onAppStateChange(this.#handleAppStateChange));
    scope.add(this.screen.addListener('focus', this.#updateAway));
    scope.add(this.screen.addListener('blur', this.#updateAway));
    scope.add(onConnectivityChange((hasInternet) => this.update({ hasInternet })));
    this.watch(
      ({ screen }) => screen.hasInternet,
      () => {
        this.#isWorthRetrying = true;
      },
    );
    this.watch(
      ({ screen }) => screen.showRetry && this.#canOpenNow,
      (canOpen) => canOpen && this.props.onRetry(),
    );
    this.onUserActivity();
    runSplash(this);
    this.#followPlayback();
    this.#milestones.follow();
    this.source.start().catch((error: unknown) => {
      if (scope.isDisposed) return;
      this.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: `Class start fail - ${error}` });
      this.showRetry();
    });
    this.#updateAway();
  }

  #followPlayback(): void {
    const { onSecondWatched } = this.props;
    if (onSecondWatched) this.scope.every(1000, () => isBeingWatched(this.state) && onSecondWatched());
    this.when(
      ({ screen }) => screen.hasClassLoaded && readFlag(this.props.lessonData.is_special),
      () => this.store.dispatch(fetchWQTPromoData()),
    );
    this.watch(
      ({ video }) => video.isVideoPlaying,
      (isPlaying) => {
        if (!isPlaying) this.stopVideoControlTimer();
        else if (this.#isPausedByApp) this.pauseVideo();
        else this.startVideoControlTimer();
      },
    );
  }

  /** Leaves the class, unless a feature asks the learner first. */
  readonly close = (options: CloseOptions = {}): void => {
    if (this.scope.isDisposed) return;
    if ([...this.#closeGuards].some((stays) => stays(options))) {
      this.#interceptedClose = options;
      return;
    }
    const showFeedback = this.isFeedbackDue && !options.skipFeedback;
    const own = this.source.exitResult();
    const { sessionTime, isSuccessfulWatch } = this;
    const result =
      own &&
      toClassResult(this.state, options, {
        watch: { isFiveMinSV: this.#milestones.isFiveMinSV, showFeedback, isSuccessfulWatch, sessionTime },
        own: Object.assign({}, own, ...[...this.#exitFields].map((read) => read())),
      });
    sendClassClosed(this.tracker, this.state, showFeedback, result);
    this.pauseVideo();
    this.dispose();
    if (options.replaceBy) options.replaceBy();
    else this.props.goBack(result);
    options.onClosed?.();
  };

  /** The learner confirmed the close that a feature had asked about. */
  readonly confirmClose = (): void => this.close({ ...this.#interceptedClose, isConfirmed: true });

  dispose(): void {
    if (this.#isLeaving) return;
    this.#isLeaving = true;
    this.#leaveListeners.emit();
    this.scope.dispose();
    this.source.dispose();
    this.player.dispose();
    this.watchEvents.destroy();
    this.streams.reset();
  }

  get hasEnded(): boolean {
    return this.state.screen.classState === ClassStates.ENDED;
  }

  /** Seconds since the learner entered. */
  get sessionTime(): number {
    return Math.floor((Date.now() - this.enteredAt) / 1000);
  }

  get isSuccessfulWatch(): boolean {
    return this.state.screen.hasClassLoaded && this.sessionTime >= FEEDBACK.SUCCESSFUL_WATCH_TIME;
  }

  get isFeedbackDue(): boolean {
    return isFeedbackDue(this.state, this.sessionTime);
  }

  // What features can add

  /** The class token as the server sent it, for fields that only one feature reads. */
  get token(): UnknownRecord | undefined {
    return this.#token;
  }

  setToken(token: UnknownRecord): void {
    this.#token = token;
    this.#tokenListeners.emit(token);
  }

  onToken(listener: (token: UnknownRecord) => void): Subscription {
    if (this.#token) listener(this.#token);
    return this.#tokenListeners.add(listener);
  }

  /** The guard returns true to keep the class open. */
  interceptClose(guard: (options: CloseOptions) => boolean): Subscription {
    this.#closeGuards.add(guard);
    return { remove: () => void this.#closeGuards.delete(guard) };
  }

  addExitFields(read: () => UnknownRecord): Subscription {
    this.#exitFields.add(read);
    return { remove: () => void this.#exitFields.delete(read) };
  }

  /** Called once, while the connections are still open. */
  onLeave(listener: () => void): Subscription {
    return this.#leaveListeners.add(listener);
  }

  /** The listener is called at once if the learner is away already. */
  onAway(listener: (isAway: boolean) => void): Subscription {
    if (this.#isAway) listener(true);
    return this.#awayListeners.add(listener);
  }

  /** Called when the app stops the class, at the daily limit. */
  onPauseByApp(listener: () => void): Subscription {
    return this.#appPauseListeners.add(listener);
  }

  onReturnFromSettings(listener: () => void): Subscription {
    return this.#settingsListeners.add(listener);
  }

  // The device

  readonly #handleBackListeners = (): boolean => {
    this.close();
    return true;
  };

  /** Handlers run newest first, so an open sheet goes before what it covers. */
  #closeSheetsOnBack(): void {
    let stop: Stop | undefined;
    this.watch(selectOpenSheet, (sheet) => {
      stop?.();
      if (!sheet) return;
      const close = () => {
        this.store.dispatch(closeSheet(sheet, 'CLOSE'));
        return true;
      };
      stop = this.scope.add(pushBackHandler(this.screen, close));
    });
  }

  readonly #handleAppStateChange = (name: AppStateName): void => {
    this.#updateAway();
    if (name === 'active' && this.#appSettingsOpened) {
      this.#appSettingsOpened = false;
      this.#settingsListeners.emit();
    }
    EventSender.sendData(sessionMetrics.APP_STATE_CHANGE, name);
  };

  /** The learner is away while the app is in the background, or another screen covers the class. */
  readonly #updateAway = (): void => {
    const isAway = currentAppState() !== 'active' || !this.screen.isFocused();
    this.update({ appState: isAway ? APP_STATE.INACTIVE : APP_STATE.ACTIVE });
    // Its own field, because the store of a doubt session outlives the clip.
    if (isAway === this.#isAway || this.scope.isDisposed) return;
    this.#isAway = isAway;
    if (!this.#isPausedByApp) this.source.setAway(isAway);
    this.#awayListeners.emit(isAway);
  };

  /** Android suspends the timers of a dark phone, so a learner who waits would miss the beginning. */
  readonly #keepScreenOn = (): void => {
    const isHeld = this.#isPausedByApp || this.source.isPausedByLearner;
    keepScreenOn(this, isExpected(this.state) && !isHeld);
  };

  readonly onUserActivity = (): void => {
    this.update({ isUserIdle: false });
    this.#stopIdleTimer?.();
    this.#stopIdleTimer = this.scope.after(USER_IDLE_TIME, () => this.update({ isUserIdle: true }));
  };

  // Playback

  readonly playVideo = (): void => {
    if (!this.#isPausedByApp && !this.scope.isDisposed) this.store.dispatch(setIsVideoPlaying(true));
  };

  readonly pauseVideo = (): void => {
    if (!this.scope.isDisposed) this.store.dispatch(setIsVideoPlaying(false));
  };

  /** For the pause button. */
  readonly pause = (): void => {
    if (this.source.pause) this.source.pause();
    else this.pauseVideo();
  };

  /** For the daily limit, and for a class that is about to close: nothing in the class can undo this pause. */
  onPlayPauseChange(isPlaying: boolean): void {
    if (this.#isPausedByApp !== isPlaying) return;
    this.#isPausedByApp = !isPlaying;
    // A class at its live edge can't pause; it falls silent, as in the background.
    this.source.setAway(this.#isPausedByApp || this.#isAway);
    this.#keepScreenOn();
    if (!this.#isPausedByApp) return;
    this.pauseVideo();
    this.#appPauseListeners.emit();
  }

  get isPausedByApp(): boolean {
    return this.#isPausedByApp;
  }

  /** The green-screen video is drawn above everything else, so it makes way for the app's sheets. */
  startGreenScreenAnimation(isOn: boolean): void {
    this.update({ isEducatorBoxHidden: !isOn });
  }

  readonly onSeekStart = (): void => this.update({ isSeeking: true });

  /** The position is in video seconds. */
  readonly seek = (position: number): void => {
    if (this.props.replay)
      EventSender.sendData(sessionMetrics.USER_SEEK, { from: this.clock.position, to: position });
    this.source.seek(position);
  };

  readonly goLive = (): void => this.source.goLive?.();

  readonly toggleVideo = (): void => this.source.toggleVideo();

  // Controls and sidebar

  readonly onScreenTap = (): void => {
    dismissKeyboard();
    const { screen, app } = this.state;
    if (screen.showVideoControls) this.hideVideoControls();
    else if (!app.isAnyInputFocused && !app.activeBottomSheet) this.showVideoControls();
  };

  readonly showVideoControls = (): void => {
    this.update({ showVideoControls: true });
    this.startVideoControlTimer();
  };

  /** For what the class shows by itself: it must not cover the sidebar that a screen reader may be reading. */
  readonly offerVideoControls = (): void => {
    if (!isScreenReaderOn()) this.showVideoControls();
  };

  readonly hideVideoControls = (): void => {
    this.stopVideoControlTimer();
    this.update({ showVideoControls: false });
  };

  /**
   * The controls of a paused video stay, and so do those that a screen reader may be reading. Hiding them in the middle
   * of a drag would drop the seek.
   */
  readonly startVideoControlTimer = (): void => {
    this.stopVideoControlTimer();
    if (this.#controlsHolders > 0) return;
    this.#stopControlsTimer = this.scope.after(CONTROLS_HIDE_TIME, () => {
      if (this.state.screen.isSeeking || isScreenReaderOn()) this.startVideoControlTimer();
      else if (!isPaused(this.state)) this.hideVideoControls();
    });
  };

  readonly stopVideoControlTimer = (): void => this.#stopControlsTimer?.();

  /** Keeps the controls, whatever happens to the video, until the returned function is called. */
  readonly holdVideoControls = (): Stop => {
    this.#controlsHolders++;
    this.stopVideoControlTimer();
    return () => {
      this.#controlsHolders--;
      this.startVideoControlTimer();
    };
  };

  readonly setIsChatVisible = (isChatVisible: boolean): void => {
    dismissKeyboard();
    sendChatToggled(this.tracker, this.state.screen.isChatVisible, isChatVisible);
    this.update({ isChatVisible });
  };

  // Splash, status and dialogs

  readonly closeSplashScreen = (): void => {
    this.splashScreenCloseTime ??= Date.now();
    this.update({ isSplashScreenActive: false });
  };

  /** Called by the splash when its exit animation has ended. */
  readonly onSplashScreenExit = (): void => void this.store.dispatch(setHasSplashScreenExited(true));

  /**
   * The class failed to open, and can try again by itself. While the learner is away, they may watch it on another
   * device, which would lose it.
   */
  get #canOpenNow(): boolean {
    const { hasInternet, hasClassLoaded, isRefusalExplained, appState } = this.state.screen;
    const isReady = this.#isWorthRetrying && hasInternet && !hasClassLoaded && appState === APP_STATE.ACTIVE;
    return isReady && !isRefusalExplained && !isWatchingOnMultipleScreens(this.state);
  }

  readonly showRetry = (reason = ''): void => {
    if (this.scope.isDisposed) return;
    const { showRetry, errorStatus } = this.state.screen;
    if (!this.props.replay)
      this.tracker.sendErrorEvent({ [MIXPANEL_PROPERTIES.MESSAGE]: 'Reconnection timeout' });
    if (showRetry) return;
    if (this.#canOpenNow) {
      this.props.onRetry();
      return;
    }
    sendRetryShown(this.props);
    this.update({ connectedInDifferentTab: errorStatus === 'connectedInDifferentTab' });
    this.store.dispatch(setIsRetryVisible(true, reason));
    this.closeSplashScreen();
  };

  /** For a class that got no answer: like any page, it asks again by itself, and shows nothing else until there is one. */
  openOnceAnswered(hasAnswer: () => Promise<boolean>): void {
    this.scope.after(ASK_AGAIN_MS * (0.75 + Math.random() / 2), async () => {
      const { hasInternet, appState } = this.state.screen;
      // For those who are offline or away, it opens on their return.
      const canAsk = hasInternet && appState === APP_STATE.ACTIVE;
      if (canAsk && !(await hasAnswer())) {
        this.openOnceAnswered(hasAnswer);
        return;
      }
      this.#isWorthRetrying = true;
      // The watchers look again at whether it can open.
      this.update({});
    });
  }

  readonly setClassEndState = (): void => {
    this.update({ errorStatus: ERROR_STATUS.COMPLETED, classState: ClassStates.ENDED, isSeekable: false });
    if (this.state.classData.isLiveDVR) this.goLive();
  };

  readonly showMicrophoneAccessModal = (): void => {
    sendMicrophoneDialogShown(this.props);
    this.update({ dialog: DialogTypes.MICROPHONE_ACCESS });
  };

  readonly hideDialog = (): void => this.update({ dialog: null });

  readonly goToSettings = (): void => {
    sendMicrophoneDialogConfirmed(this.props);
    this.#appSettingsOpened = true;
    this.hideDialog();
    openAppSettings();
  };
}

function timelineKindOf({ replay, isDoubtMode, isLiveMentoring, isContest }: ClassScreenProps): TimelineKind {
  if (!replay) return 'live';
  return isDoubtMode && !isLiveMentoring && !isContest ? 'doubt' : 'replay';
}
