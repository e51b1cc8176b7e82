import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import {
  openHouseProperties as KEYS,
  OpenHouseMetrics as Metrics,
  type SESSION_LEFT_SOURCES,
} from '@kovani/class-player/analytics/names/openHouseNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getSubscriptionType } from '@kovani/class-player/analytics/watchData';
import { createScope } from '@kovani/class-player/media/timers';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import { resetStore } from '@kovani/class-player/store/commonActions';
import { RoomState, type SessionState } from '@kovani/class-player/store/models/openHouse';
import type { OpenHouseRoot, OpenHouseStore } from '@kovani/class-player/store/openHouseState';
import {
  setFeedbackOptions,
  setInitialDetailsFromProps,
  setIsConnectedAtleastOnce,
  setIsFullScreenLoaderVisible,
  setIsMute,
  setIsSocketSubscribed,
  setOpenHouseDetails,
  setSessionState,
  setShowHorizontalLoader,
  setStageParticipants,
  setStartTime,
} from '@kovani/class-player/store/slices/openHouse';
import { setIsHandRaised, setIsInCall } from '@kovani/class-player/store/slices/raiseHand';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { Scope } from '@kovani/class-player/utils/Scope';
import { onHostEvent } from '@kovani/platform/host';
import { onConnectivityChange } from '@kovani/platform/network/connectivity';
import { serverNow } from '@kovani/platform/network/serverTime';
import { parseJson, readFlag, readRecord, readText } from '@kovani/platform/read';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import { showToast } from '@kovani/platform/ui/toast';
import { openHouseDialogs } from '../dialogs/openHouseDialogs';
import { notifyHost, routeCallAudio, stopOpenHouseSession } from '../hostCalls';
import { connectLocal } from '../localMode';
import { OpenHouseJanusClient } from '../media/OpenHouseJanusClient';
import type { OpenHouseNavigation, ScreenProps } from '../navigation';
import { fetchTokenDetails, startSession } from '../requests';
import { hasLearnerAcceptedCall } from '../selectors';
import { sendRoomEvent } from '../sendRoomEvent';
import { OPEN_HOUSE } from '../texts';
import { AudioPermission } from './AudioPermission';
import { findLaunchProblem, type LaunchProblem } from './findLaunchProblem';
import { OpenHouseRaiseHandController } from './OpenHouseRaiseHandController';
import { OpenHouseSocket } from './OpenHouseSocket';
import type { RoomLinks } from './roomLinks';
import { changesBetween, type SessionChange } from './updateRules';
import { reportAppState, watchNetwork } from './watchDevice';

const RETRY_MS = 30_000;
/** After a longer absence, an educator may no longer expect to be heard. */
const MAX_SPEAKER_ABSENCE_MS = 20_000;
const MAX_RESTARTS = 3;
const LOADER_DELAY_MS = 500;
const SUCCESSFUL_WATCH_SECONDS = [
  ['SUCCESSFUL_WATCHTIME_5_MINS', 300],
  ['SUCCESSFUL_WATCHTIME_15_MINS', 900],
] as const;

type LeaveSource = keyof typeof SESSION_LEFT_SOURCES | '';

/** Automatic restarts since the room was last connected. The store outlives them; its state does not. */
const restarts = new WeakMap<OpenHouseStore, number>();

const showStageLost = () => showToast(OPEN_HOUSE.STAGE_LOST, { duration: 'long' });

/** One visit to a room, from the token request to leaving. A retry creates a new session. */
export class OpenHouseSession implements RoomLinks {
  readonly scope = new Scope();
  readonly backgroundScope = createScope(true);
  readonly hands = new OpenHouseRaiseHandController(this);
  readonly openHouseSocket = new OpenHouseSocket(this, this.hands);
  media: OpenHouseJanusClient | undefined;
  readonly #enterTime = Date.now();
  #seen: OpenHouseRoot;
  #isApplyingRules = false;
  #sessionStartedOnce = false;
  /** Stays set after the timer has fired, so that one stretch of loading shows one dialog. */
  #stopRetryTimer: Stop | undefined;
  #stopLoaderTimer: Stop | undefined;
  #closeRetryDialog: Stop | undefined;
  /** Exists while the room waits for the network. */
  #waiting: Scope | undefined;
  #isAskingForMicrophone = false;

  constructor(
    readonly store: OpenHouseStore,
    readonly navigation: OpenHouseNavigation,
    private readonly sessionDetails: ScreenProps,
  ) {
    this.#seen = store.getState();
  }

  get socket() {
    return this.openHouseSocket.instance;
  }

  get #room() {
    return this.store.getState().openHouse;
  }

  start(): void {
    const { store, scope, sessionDetails } = this;
    const problem = findLaunchProblem(sessionDetails);
    if (problem) {
      this.#refuseLaunch(problem);
      return;
    }
    EventSender.init();
    routeCallAudio('start');
    notifyHost('onOpenHouseStarted');
    scope.add(store.subscribe(() => this.#applyRules()));
    store.dispatch(setInitialDetailsFromProps(sessionDetails));
    this.#setRetryTimeout();
    scope.add(onHostEvent('LeaveSession', () => this.#onLeaveSession('LIVE_CLASS')));
    scope.add(onHostEvent('onPrivateUserUpdated', ({ user_me }) => this.#leaveIfOther(user_me)));
    watchNetwork(this, () => {
      EventSender.sendData(Metrics.OPENHOUSE_NO_INTERNET);
      this.#waitToRejoin('NO_INTERNET', (waiting, rejoin) => {
        openHouseDialogs.showNoInternetDialog(this.navigation, rejoin);
        waiting.add(onConnectivityChange((isConnected) => isConnected && rejoin()));
      });
    });
    reportAppState(this);
    if (readFlag(sessionDetails.isLocal)) {
      connectLocal((response) => !scope.isDisposed && store.dispatch(setOpenHouseDetails(response)));
    } else {
      RemoteConstants.fetchConstants();
      fetchTokenDetails(this, () => this.#refuseLaunch('LOGIN_REFUSED'));
    }
  }

  /** The host app has to open the room again with other values, so there is nothing to retry. */
  #refuseLaunch(problem: LaunchProblem): void {
    reportProblem('The open house was launched with unusable properties', { problem });
    this.dispose();
    openHouseDialogs.showLaunchProblemDialog(this.navigation, problem, this.#stop);
  }

  /** The user chose to leave. */
  readonly leaveRoom = (): void => {
    if (this.scope.isDisposed) this.#stop();
    else this.store.dispatch(setSessionState('COMPLETED', RoomState.ENDED));
  };

  /** A collapsed room may outlast its owner's login. Nobody else may be heard there in their name. */
  #leaveIfOther(profile: unknown): void {
    const uid = readText(readRecord(parseJson(profile)).uid);
    if (!uid || uid === this.#room.uid) return;
    this.#onLeaveSession('');
    this.#stop();
  }

  /** The room comes back by itself, unless the host or another login has ended it meanwhile. */
  #waitToRejoin(source: LeaveSource, wait: (waiting: Scope, rejoin: () => void) => void): void {
    const wasSpeaking = hasLearnerAcceptedCall(this.store.getState());
    const leftAt = Date.now();
    this.#onLeaveSession(source);
    const waiting = new Scope();
    this.#waiting = waiting;
    waiting.add(onHostEvent('LeaveSession', () => waiting.dispose()));
    waiting.add(onHostEvent('onPrivateUserUpdated', ({ user_me }) => this.#leaveIfOther(user_me)));
    wait(waiting, () => {
      const { isEducator, isMuted } = this.#room;
      const isUnexpected = isEducator && !isMuted && Date.now() - leftAt > MAX_SPEAKER_ABSENCE_MS;
      if (isUnexpected) this.store.dispatch(setIsMute(true));
      this.#onRetry();
      if (wasSpeaking) showStageLost();
      if (isUnexpected) showToast(OPEN_HOUSE.MICROPHONE_TURNED_OFF, { duration: 'long' });
    });
  }

  /** Leaves without notifying analytics or the host. With `isComingBack`, the server goes on holding the user's hand. */
  dispose(isComingBack = false): void {
    this.#waiting?.dispose();
    if (this.scope.isDisposed) return;
    this.scope.dispose();
    this.backgroundScope.dispose();
    this.hands.closeInvitation();
    if (!isComingBack) this.hands.leave();
    this.#closeRetryDialog?.();
    this.media?.disconnect();
    this.media = undefined;
    this.openHouseSocket.dispose(isComingBack);
    for (const set of [
      setShowHorizontalLoader,
      setIsFullScreenLoaderVisible,
      setIsSocketSubscribed,
      setIsConnectedAtleastOnce,
    ]) {
      this.store.dispatch(set(false));
    }
    if (!isComingBack) this.store.dispatch(setIsMute(true));
    this.store.dispatch(setSessionState(isComingBack ? 'CONNECTING' : 'COMPLETED'));
    EventSender.dispose();
    routeCallAudio('stop');
  }

  #onLeaveSession(source: LeaveSource): void {
    const hasLeft = this.scope.isDisposed;
    this.dispose(source === 'RETRY' || source === 'NO_INTERNET');
    if (hasLeft) return;
    const { isEducator, sessionJoinedTime } = this.#room;
    const watched =
      this.#sessionStartedOnce && sessionJoinedTime && !isEducator
        ? serverNow() / 1000 - sessionJoinedTime
        : 0;
    for (const [event, seconds] of SUCCESSFUL_WATCH_SECONDS)
      if (watched >= seconds) sendRoomEvent(this.store, event);
    sendRoomEvent(this.store, 'SESSION_LEFT', isEducator ? {} : { [KEYS.SESSION_LEFT_SOURCE]: source });
  }

  readonly #stop = () => stopOpenHouseSession(this.store, this.sessionDetails);

  readonly #onRetry = () => {
    this.#onLeaveSession('RETRY');
    const { openHouse, raiseHand } = this.store.getState();
    this.store.dispatch(resetStore());
    // An educator goes on speaking, while a learner has to be invited to the stage again.
    if (openHouse.isEducator) this.store.dispatch(setIsMute(openHouse.isMuted));
    // If the server doesn’t hold the hand, the learner is told, or it is raised again because it never arrived.
    if (raiseHand.isHandRaised) this.store.dispatch(setIsHandRaised(true, raiseHand.raiseHandObject));
    // If the room has ended meanwhile, it is too late to ask for the form.
    this.store.dispatch(setFeedbackOptions(openHouse.feedbackOptionsData));
    this.sessionDetails.onRetry();
  };

  /** A restart also restarts the wait for the retry dialog, so restarts alone would load for ever. */
  readonly #restart = () => {
    const count = restarts.get(this.store) ?? 0;
    if (count < MAX_RESTARTS) {
      restarts.set(this.store, count + 1);
      this.#onRetry();
    } else {
      restarts.delete(this.store);
      this.#waitToRejoin('RETRY', (waiting, rejoin) => {
        openHouseDialogs.showApiFailedDialog(this.navigation, rejoin);
        waiting.after(RETRY_MS, rejoin);
      });
    }
  };

  /** For an educator, who has no audience to return to. */
  #giveUp(): void {
    this.#onLeaveSession('');
    openHouseDialogs.showApiFailedDialog(this.navigation, this.#onRetry);
  }

  /** Actions that a reaction dispatches are handled in the next pass, after this pass's reactions. */
  #applyRules(): void {
    if (this.#isApplyingRules) return;
    this.#isApplyingRules = true;
    try {
      while (this.#seen !== this.store.getState()) {
        const before = this.#seen;
        this.#seen = this.store.getState();
        for (const change of changesBetween(before, this.#seen))
          if (!this.scope.isDisposed) this.#on[change]();
      }
    } finally {
      this.#isApplyingRules = false;
    }
  }

  readonly #on: Readonly<Record<SessionChange, () => void>> = {
    tokenStored: () => {
      const { tokenApiData, isEducator, userSubscriptionType, state } = this.#room;
      BaseUrlUtil.setBaseUrls(readRecord(tokenApiData.domain_config));
      if (!isEducator) {
        SegmentEventManager.updateStaticData({
          [KEYS.SUBSCRIPTION_TYPE]: getSubscriptionType(userSubscriptionType),
        });
        if (state < RoomState.ENDED) this.#connect();
      } else if (state < RoomState.LIVE) {
        this.#withMicrophone(() => startSession(this));
      }
      EventSender.sendData(Metrics.OPENHOUSE_TOKEN_FETCHED, '', {
        [MeasureFields.Measure1]: Date.now() - this.#enterTime,
      });
      this.#initEventSender();
    },
    socketLost: () => this.openHouseSocket.members.onSocketLost(),
    invited: () => this.hands.showInvitation(),
    invitationWithdrawn: () => this.hands.closeInvitation(),
    callAccepted: () => this.media?.joinStage(),
    muteChanged: () => (this.#room.isMuted ? this.media?.muteOnStage() : this.media?.unmuteOnStage()),
    mutedByEducator: () => this.store.dispatch(setIsMute(true)),
    reachedStage: () => {
      const hand = this.store.getState().raiseHand.raiseHandObject;
      this.store.dispatch(setIsInCall(true, hand && { ...hand, state: 'IN_CALL' }));
    },
    leftStage: () => {
      if (hasLearnerAcceptedCall(this.store.getState())) this.hands.finishCall();
      sendRoomEvent(this.store, 'STAGE_LEFT', { [KEYS.STAGE_LEFT_SOURCE]: 'Self' });
    },
    callEnded: () => {
      this.media?.joinAudience();
      // The next turn on the stage starts muted.
      this.store.dispatch(setIsMute(true));
    },
    loading: () => {
      this.#stopLoaderTimer ??= this.scope.after(LOADER_DELAY_MS, () =>
        this.store.dispatch(setShowHorizontalLoader(true)),
      );
      this.#setRetryTimeout();
    },
    running: () => {
      if (!this.#sessionStartedOnce) sendRoomEvent(this.store, 'SESSION_STARTED');
      this.#sessionStartedOnce = true;
      this.#stopLoaderTimer?.();
      this.#stopLoaderTimer = undefined;
      this.store.dispatch(setShowHorizontalLoader(false));
      this.#clearRetryTimeout();
    },
    over: () => {
      const { hasSessionEnded, shouldShowFeedback } = this.#room;
      this.#onLeaveSession(hasSessionEnded ? 'SESSION_ENDED' : 'LEAVE_BUTTON');
      if (shouldShowFeedback) this.#showFeedback();
      else this.#stop();
    },
    wentLive: () => {
      if (this.#room.isEducator) this.#withMicrophone(() => this.#connect());
      if (!this.#room.startTime) this.store.dispatch(setStartTime(serverNow() / 1000));
    },
    full: () => {
      sendRoomEvent(this.store, 'SESSION_FULL');
      this.dispose();
      openHouseDialogs.showSessionFullDialog(this.navigation, this.#stop);
    },
    notAccessible: () => {
      EventSender.sendData(Metrics.SESSION_NOT_ACCESSIBLE);
      openHouseDialogs.showSessionNotAccessibleDialog(this.navigation, this.#stop);
    },
    startFailed: () => {
      openHouseDialogs.showApiFailedDialog(this.navigation, this.#onRetry);
      EventSender.sendData(Metrics.OPENHOUSE_TRY_AGAIN, { showRetryBottomSheet: true });
    },
  };

  async #initEventSender(): Promise<void> {
    const { uid: userId, class_id: classId, isEducator, jwt } = this.#room;
    await EventSender.initialize({
      userId,
      classId,
      isEducator,
      playerVersion: -1,
      deviceType: 'Native',
      classType: 'OpenHouse',
    });
    if (!this.scope.isDisposed) EventSender.setToken(jwt);
  }

  /** An educator who refuses the microphone leaves. The time taken to answer doesn't count as a stuck start. */
  async #withMicrophone(proceed: () => void): Promise<void> {
    this.#isAskingForMicrophone = true;
    this.#clearRetryTimeout();
    const isAllowed = await AudioPermission.checkAndRequestForAudioPermission(this.navigation);
    this.#isAskingForMicrophone = false;
    if (this.scope.isDisposed) return;
    if (isAllowed) {
      this.#setRetryTimeout();
      proceed();
    } else {
      this.#onLeaveSession('');
      this.#stop();
    }
  }

  #connect(): void {
    this.openHouseSocket.init(readFlag(this.sessionDetails.isLocal));
    this.media = new OpenHouseJanusClient(this.#room, {
      onState: (state) => this.#onJanusStateChange(state),
      onParticipants: (participants) => this.store.dispatch(setStageParticipants(participants)),
      onStageLost: (reason) => {
        if (reason === 'NO_MICROPHONE') showToast(OPEN_HOUSE.MICROPHONE_FAILED);
        if (this.#room.isEducator) return this.#giveUp();
        if (reason !== 'DISCONNECTED') return this.hands.finishCall();
        if (hasLearnerAcceptedCall(this.store.getState())) showStageLost();
        this.hands.returnToInvitation();
      },
      onRetry: this.#restart,
    });
    this.media.connect();
  }

  #onJanusStateChange(mediaState: SessionState): void {
    const { dispatch } = this.store;
    if (mediaState === 'COMPLETED') {
      dispatch(setSessionState(mediaState, RoomState.ENDED, true));
    } else if (mediaState === 'CONNECTED') {
      dispatch(setSessionState(mediaState, Math.max(this.#room.state, RoomState.LIVE)));
      dispatch(setIsConnectedAtleastOnce(true));
      restarts.delete(this.store);
      // Otherwise, hands and reactions would wait out a reconnect delay of up to two minutes.
      if (!this.#room.isSocketSubscribed) this.socket?.connect();
    } else {
      dispatch(setSessionState(mediaState));
    }
  }

  #showFeedback(): void {
    const { navigation } = this;
    openHouseDialogs.showFeedbackDialog(
      navigation,
      () => navigation.navigate('Feedback', { feedbackType: 'NEGATIVE' }),
      () => navigation.navigate('Feedback', { feedbackType: 'POSITIVE' }),
      this.#stop,
    );
  }

  #setRetryTimeout(): void {
    if (this.#isAskingForMicrophone) return;
    this.#stopRetryTimer ??= this.scope.after(RETRY_MS, () => {
      const { state, sessionState, isSocketSubscribed: socketSubscribed, isTokenApiFetched } = this.#room;
      EventSender.sendData(Metrics.OPENHOUSE_TRY_AGAIN, {
        state,
        sessionState,
        socketSubscribed,
        isTokenApiFetched,
      });
      this.#closeRetryDialog = openHouseDialogs.showApiFailedDialog(this.navigation, this.#onRetry);
    });
  }

  #clearRetryTimeout(): void {
    this.#stopRetryTimer?.();
    this.#closeRetryDialog?.();
    this.#stopRetryTimer = this.#closeRetryDialog = undefined;
  }
}
