import { openHouseProperties as KEYS } from '@kovani/class-player/analytics/names/openHouseNames';
import { getSubscriptionType } from '@kovani/class-player/analytics/watchData';
import { LEARNER_TYPE, OPENHOUSE_REACTION } from '@kovani/class-player/constants/wire';
import { RemoteConstants } from '@kovani/class-player/requests/RemoteConstants';
import {
  hasItem,
  OPENHOUSE_ASYNC_STORAGE_KEYS as STORED,
  setItem,
} from '@kovani/class-player/storage/playerStorage';
import { RaiseHandSocketStates } from '@kovani/class-player/store/models/raiseHand';
import {
  addReactingUsers,
  type CoachmarkType,
  setIsFullScreenLoaderVisible,
  setIsMute,
  setVisibleCoachmark,
} from '@kovani/class-player/store/slices/openHouse';
import { activity, onHostEvent } from '@kovani/platform/host';
import { withPrimaryExit } from '../dialogs/dialogTypes';
import { openHouseDialogs } from '../dialogs/openHouseDialogs';
import { routeCallAudio } from '../hostCalls';
import { postRecordingStep, type RecordingStep } from '../requests';
import type { SectionMemberData } from '../sections';
import { sendRoomEvent } from '../sendRoomEvent';
import { OPEN_HOUSE } from '../texts';
import { AudioPermission } from './AudioPermission';
import type { OpenHouseSession } from './OpenHouseSession';

const RESTORE_AUDIO_MS = 500;
/** Longer than it takes to notice a dead connection and to replace it. */
const FINISH_LIMIT_MS = 20_000;

const COACHMARK_KEYS: Readonly<Record<CoachmarkType, string>> = {
  RAISE_YOUR_HAND: STORED.OPEN_HOUSE_RAH_COACHMARK,
  UNMUTE_TO_TALK: STORED.OPEN_HOUSE_UNMUTE_COACHMARK,
  LEAVE_STAGE: STORED.OPEN_HOUSE_LEAVE_STAGE_COACHMARK,
  SEND_REACTIONS: STORED.OPEN_HOUSE_REACTIONS_COACHMARK,
};

/** What the user, and the host app on the user's behalf, can do in a room. */
export class RoomControls {
  /** Flags set in this session, in case writing them fails. */
  readonly #flags = new Set<string>();
  #recordingSteps: readonly RecordingStep[] = [
    'OPENHOUSE_STOP_RECORDING_URL',
    'OPENHOUSE_SUBMIT_RECORDING_URL',
  ];
  #lastReactionAt = Number.NEGATIVE_INFINITY;
  #isRaising = false;

  constructor(readonly session: OpenHouseSession) {}

  get #room() {
    return this.session.store.getState().openHouse;
  }

  listenToHost(): void {
    const { session } = this;
    session.scope.add(onHostEvent('LeaveStage', this.#leaveStage));
    session.scope.add(onHostEvent('MuteIncomingStream', () => session.media?.muteAllStreams()));
    session.scope.add(
      onHostEvent('UnmuteIncomingStream', () => {
        session.backgroundScope.after(RESTORE_AUDIO_MS, () => routeCallAudio('restore'));
        session.media?.unmuteAllStreams();
      }),
    );
  }

  /** Each hint shows once per installation, in place of any other. */
  showCoachmark(type: CoachmarkType): void {
    if (this.#isSet(COACHMARK_KEYS[type])) return;
    this.#set(COACHMARK_KEYS[type]);
    this.session.store.dispatch(setVisibleCoachmark(type));
  }

  /** Also keeps a hint from ever showing, once its control has been used. */
  dismissCoachmark(type: CoachmarkType): void {
    this.#set(COACHMARK_KEYS[type]);
    if (this.#room.visibleCoachmark === type) this.session.store.dispatch(setVisibleCoachmark(undefined));
  }

  readonly toggleHand = (): void => {
    const { store, hands } = this.session;
    if (!this.#room.isSocketSubscribed) return;
    if (store.getState().raiseHand.isHandRaised) {
      hands.lower();
      sendRoomEvent(store, 'HAND_LOWERED');
      return;
    }
    this.dismissCoachmark('RAISE_YOUR_HAND');
    if (this.#room.isUserAllowedForRAH) this.#afterGuidelines(false, () => this.#raise());
    else this.#explainRefusal();
  };

  readonly toggleMute = (): void => {
    const { store } = this.session;
    const { isMuted, isConnectedAtleastOnce } = this.#room;
    // An educator's open microphone can also be muted while the room starts again.
    if (isMuted && !isConnectedAtleastOnce) return;
    this.dismissCoachmark('UNMUTE_TO_TALK');
    if (!isMuted) {
      store.dispatch(setIsMute(true));
      return;
    }
    this.#afterGuidelines(true, () => {
      // The call may have ended while the guidelines were open.
      if (this.#room.isEducator || store.getState().raiseHand.hasAcceptedCall)
        store.dispatch(setIsMute(false));
    });
  };

  /** Every press shows, but only one in each gap is sent. */
  readonly react = (): void => {
    const { store, socket } = this.session;
    if (!this.#room.isSocketSubscribed) return;
    store.dispatch(addReactingUsers([this.#room.uid]));
    this.dismissCoachmark('SEND_REACTIONS');
    if (Date.now() - this.#lastReactionAt <= RemoteConstants.OPENHOUSE.REACTIONS_SUBSEQUENT_REACTION_GAP)
      return;
    this.#lastReactionAt = Date.now();
    socket?.broadcastData({ action: OPENHOUSE_REACTION.TITLE, type: '100' });
  };

  readonly confirmLeavingStage = (): void => {
    this.dismissCoachmark('LEAVE_STAGE');
    openHouseDialogs.showLeaveStageDialog(this.session.navigation, this.#leaveStage);
  };

  readonly confirmLeavingRoom = (): void => {
    const { navigation, leaveRoom } = this.session;
    if (this.#room.isEducator)
      openHouseDialogs.showEducatorLeaveOrEndRoomDialog(navigation, this.#endRoom, leaveRoom);
    else openHouseDialogs.showLearnerLeaveRoomDialog(navigation, leaveRoom);
  };

  inviteLearner({ uid, requestId }: Pick<SectionMemberData, 'uid' | 'requestId'>): void {
    if (!this.#room.isSocketSubscribed || !requestId) return;
    this.session.socket?.sendApproveRaisedHand(requestId);
    sendRoomEvent(this.session.store, 'INVITE_SENT', { [KEYS.LEARNER_UID]: uid });
  }

  showActionsOn({ uid, name, avatar, feed = 0, requestId }: SectionMemberData): void {
    const { session } = this;
    const remove = () => {
      session.media?.kickFromStage(feed);
      if (requestId) session.socket?.sendRejectRaisedHand(requestId);
      sendRoomEvent(session.store, 'REMOVED_FROM_STAGE', { [KEYS.LEARNER_UID]: uid });
    };
    openHouseDialogs.showEducatorActionsOnLearnerDialog(
      session.navigation,
      { name, avatar, feed },
      remove,
      () => session.media?.muteOnStage(feed),
    );
  }

  #isSet(key: string): boolean {
    return this.#flags.has(key) || hasItem(key);
  }

  #set(key: string): void {
    if (!this.#isSet(key)) setItem(key, true).catch(() => {});
    this.#flags.add(key);
  }

  #afterGuidelines(isForSpeakers: boolean, proceed: () => void): void {
    const { navigation, store, scope } = this.session;
    const key = STORED.OPEN_HOUSE_GUIDELINES_ACCEPTED;
    const accept = () => {
      this.#set(key);
      if (!scope.isDisposed) proceed();
      sendRoomEvent(store, 'GUIDELINES_ACCEPTED');
    };
    if (this.#isSet(key)) proceed();
    else openHouseDialogs.showOpenhouseGuidelines(navigation, withPrimaryExit(accept), isForSpeakers);
  }

  async #raise(): Promise<void> {
    if (this.#isRaising) return;
    this.#isRaising = true;
    const isAllowed = await AudioPermission.checkAndRequestForAudioPermission(this.session.navigation);
    this.#isRaising = false;
    if (!isAllowed || this.session.scope.isDisposed) return;
    this.session.hands.raise();
    this.#sendHandRaised();
  }

  /** Whoever may raise a hand counts as a premium learner, also in a room that is open to all. */
  #sendHandRaised(): void {
    const { isUserAllowedForRAH, userSubscriptionType } = this.#room;
    const otherType = userSubscriptionType === LEARNER_TYPE.ZELRA ? LEARNER_TYPE.ZELRA : LEARNER_TYPE.FREE;
    sendRoomEvent(this.session.store, 'HAND_RAISED', {
      [KEYS.SUBSCRIPTION_TYPE]: getSubscriptionType(isUserAllowedForRAH ? LEARNER_TYPE.SORVEX : otherType),
    });
  }

  #explainRefusal(): void {
    const { navigation, store } = this.session;
    const room = this.#room;
    const texts = { title: room.rahNotAllowedPopupTitle, description: room.rahNotAllowedPopupDescription };
    const { PRIMARY_BUTTON_TITLE, SECONDARY_BUTTON_TITLE } = OPEN_HOUSE.ONLY_FOR_SORVEX_FOR_FREE_LEARNER;
    const record = (choice: string) =>
      sendRoomEvent(store, 'FREE_SUBSCRIPTION_INFO', { [KEYS.FREE_LEARNER_CHOICE]: choice });
    if (room.userSubscriptionType === LEARNER_TYPE.FREE) {
      openHouseDialogs.showOnlyForSorvexDialogForFreeLearners(
        navigation,
        () => {
          record(PRIMARY_BUTTON_TITLE);
          activity.gotoOpenHouseComparePlanScreen?.(room.goalUid);
        },
        () => record(SECONDARY_BUTTON_TITLE),
        { ...texts, extraInfo: room.rahNotAllowedPopupExtraInfo },
      );
    } else if (room.userSubscriptionType === LEARNER_TYPE.ZELRA) {
      openHouseDialogs.showOnlyForSorvexDialogForZelraLearners(navigation, texts);
    }
    this.#sendHandRaised();
  }

  readonly #leaveStage = () => this.session.hands.finishCall(RaiseHandSocketStates.COMPLETED);

  /** A retry resumes at the step that failed. */
  readonly #endRoom = async () => {
    const { store, scope, navigation } = this.session;
    // The loader covers the microphone's button, and the recording service may take a while.
    store.dispatch(setIsMute(true));
    store.dispatch(setIsFullScreenLoaderVisible(true));
    try {
      for (const step of this.#recordingSteps) {
        await postRecordingStep(step, this.#room);
        this.#recordingSteps = this.#recordingSteps.slice(1);
      }
      sendRoomEvent(store, 'SESSION_ENDED');
      this.#finishClass();
    } catch {
      if (scope.isDisposed) return;
      openHouseDialogs.showRecordingFailedDialog(navigation, this.#finishClass, this.#endRoom);
      store.dispatch(setIsFullScreenLoaderVisible(false));
    }
  };

  /** The room closes with the server's word, which may take a reconnect. */
  readonly #finishClass = () => {
    const { store, scope, openHouseSocket } = this.session;
    if (scope.isDisposed) return;
    store.dispatch(setIsFullScreenLoaderVisible(true));
    scope.after(FINISH_LIMIT_MS, () => store.dispatch(setIsFullScreenLoaderVisible(false)));
    openHouseSocket.finishClass();
  };
}
