import type { ClassSocketDataMessage } from '@kovani/class-player/socket/frames';
import {
  RaiseHandMapUtil,
  type RaiseHandModel,
  RaiseHandSocketStates,
} from '@kovani/class-player/store/models/raiseHand';
import {
  addRaiseHands,
  approveRaiseHand,
  removeRaiseHands,
  setHasAcceptedCall,
  setIsHandApproved,
  setIsHandRaised,
  setIsInCall,
} from '@kovani/class-player/store/slices/raiseHand';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { showToast } from '@kovani/platform/ui/toast';
import { openHouseDialogs } from '../dialogs/openHouseDialogs';
import { isRaiseHandApproved } from '../selectors';
import { sendRoomEvent } from '../sendRoomEvent';
import { OPEN_HOUSE } from '../texts';
import type { RoomLinks } from './roomLinks';

const OPEN_HOUSE_REQUEST_EXPIRY_TIME = 30_000;

const { COMPLETED, DECLINED } = RaiseHandSocketStates;

/**
 * Keeps the raised hands in step with the socket, and takes the user's own from raising to the end of the call. The
 * user's hand and place on the stage outlast a lost socket, until the server says that they are gone.
 */
export class OpenHouseRaiseHandController {
  /** The hand was lowered before the server had given the request an id. */
  #wantsToLower = false;
  #hasListed = false;
  /** The hand was up when the list was requested, so the list holds it unless the server has dropped it. */
  #isExpected = false;
  #invitation: { readonly close: Stop; readonly stopTimer: Stop } | undefined;

  constructor(private readonly room: RoomLinks) {}

  get #state() {
    return this.room.store.getState();
  }

  raise(): void {
    if (!this.#wantsToLower) this.room.socket?.sendRaiseHandRequest();
    this.#wantsToLower = false;
    this.room.store.dispatch(setIsHandRaised(true));
  }

  lower(): void {
    const requestId = this.#state.raiseHand.raiseHandObject?.requestId;
    if (requestId) this.room.socket?.sendLowerHandRequest(requestId);
    this.#wantsToLower = !requestId;
    this.#clearCall();
  }

  showInvitation(): void {
    const { store, navigation, backgroundScope } = this.room;
    const close = openHouseDialogs.openRaiseHandInvitationDiaglog(
      navigation,
      () => this.#closeInvitation(() => this.#acceptRaiseHandInvite()),
      () =>
        this.#closeInvitation(() => {
          this.finishCall();
          sendRoomEvent(store, 'INVITE_DECLINED');
        }),
    );
    const stopTimer = backgroundScope.after(OPEN_HOUSE_REQUEST_EXPIRY_TIME, () => {
      this.finishCall();
      sendRoomEvent(store, 'INVITE_MISSED');
    });
    this.#invitation = { close, stopTimer };
    sendRoomEvent(store, 'INVITE_SHOWN');
  }

  closeInvitation(): void {
    this.#invitation?.stopTimer();
    this.#invitation?.close();
    this.#invitation = undefined;
  }

  /** Ends an approved request: as completed once it was accepted, and else as declined. */
  finishCall(state = this.#state.raiseHand.hasAcceptedCall ? COMPLETED : DECLINED): void {
    const hand = isRaiseHandApproved(this.#state);
    if (!hand) return;
    this.room.socket?.sendCompleteRaisedHand(hand.requestId, state);
    this.#clearCall();
  }

  /** The user is off the stage, but the server still holds their place. */
  returnToInvitation(): void {
    const { dispatch } = this.room.store;
    const hand = isRaiseHandApproved(this.#state);
    if (!hand) return;
    for (const set of [setHasAcceptedCall, setIsInCall]) dispatch(set(false, hand));
    dispatch(approveRaiseHand(hand.uid));
    this.showInvitation();
  }

  /** Gives the place up to others, as the user leaves. */
  leave(): void {
    if (isRaiseHandApproved(this.#state)) this.finishCall();
    else if (this.#state.raiseHand.isHandRaised) this.lower();
  }

  onSubscribed(): void {
    this.#isExpected = this.#state.raiseHand.isHandRaised;
    this.#wantsToLower = false;
    this.room.socket?.sendGetRaisedHands();
  }

  onMessage({ action, payload, fields }: ClassSocketDataMessage): void {
    const { dispatch } = this.room.store;
    const { openHouse, raiseHand } = this.#state;
    if (action === 'GET_RAISED_HANDS') {
      if (Array.isArray(payload))
        this.#replaceHands(RaiseHandMapUtil.getRaisedHandsArray(payload, openHouse.uid));
      return;
    }
    const hand = RaiseHandMapUtil.getRaiseHandObject(fields, openHouse.uid);
    if (!hand) return;
    switch (action) {
      case 'RAISE_HAND_REQUEST':
        if (hand.isSelf && this.#wantsToLower) {
          this.#wantsToLower = false;
          this.room.socket?.sendLowerHandRequest(hand.requestId);
          break;
        }
        if (hand.isSelf) dispatch(setIsHandRaised(true, hand));
        dispatch(addRaiseHands([hand], false, openHouse.isEducator));
        break;
      case 'LOWER_RAISED_HAND':
        if (hand.isSelf && raiseHand.raiseHandObject) this.#clearCall();
        dispatch(removeRaiseHands([hand]));
        break;
      case 'APPROVE_RAISED_HAND':
        if (hand.isSelf && raiseHand.isHandRaised && raiseHand.raiseHandObject) {
          dispatch(setIsHandApproved(true, { ...raiseHand.raiseHandObject, state: 'APPROVED' }));
        }
        dispatch(approveRaiseHand(hand.uid));
        break;
      case 'REJECT_RAISED_HAND':
      case 'COMPLETE_RAISED_HAND':
        dispatch(removeRaiseHands([hand]));
        if (hand.isSelf) this.#clearCall();
        this.room.media?.removeParticipantFromStageUsingUid(hand.uid);
    }
  }

  #replaceHands(hands: readonly RaiseHandModel[]): void {
    const { dispatch } = this.room.store;
    const { isHandRaised, hasAcceptedCall } = this.#state.raiseHand;
    const own = RaiseHandMapUtil.getLearnerRaisedHandObject(hands);
    if (own && (isHandRaised || !this.#hasListed)) {
      dispatch(setIsHandRaised(true, own));
      if (own.state === 'APPROVED') dispatch(setIsHandApproved(true, own));
      // The server may have missed that the user accepted.
      if (hasAcceptedCall) this.#sendAcceptance(own);
    } else if (own) {
      this.room.socket?.sendCompleteRaisedHand(own.requestId, COMPLETED);
    } else if (this.#isExpected && isHandRaised) {
      this.#onForgotten();
    }
    // What was raised since the list was requested is still to be confirmed, and then lowered.
    if (this.#isExpected) this.#wantsToLower = false;
    this.#isExpected = false;
    this.#hasListed = true;
    dispatch(addRaiseHands(hands, true, this.#state.openHouse.isEducator));
  }

  /** Only a request that the server never confirmed is repeated: an educator may have taken the hand down. */
  #onForgotten(): void {
    const { raiseHandObject, hasAcceptedCall } = this.#state.raiseHand;
    if (!raiseHandObject) {
      this.raise();
      return;
    }
    this.#clearCall();
    showToast(hasAcceptedCall ? OPEN_HOUSE.STAGE_LOST : OPEN_HOUSE.HAND_LOWERED, { duration: 'long' });
  }

  /** An answered dialog slides out by itself. */
  #closeInvitation(run: () => void): void {
    if (!this.#invitation) return;
    this.#invitation.stopTimer();
    this.#invitation = undefined;
    run();
  }

  #acceptRaiseHandInvite(): void {
    const { store } = this.room;
    const hand = isRaiseHandApproved(this.#state);
    if (!hand) return;
    store.dispatch(setHasAcceptedCall(true, hand));
    this.#sendAcceptance(hand);
    sendRoomEvent(store, 'INVITE_ACCEPTED');
  }

  #sendAcceptance({ requestId }: RaiseHandModel): void {
    this.room.socket?.sendAcceptCallRequest(requestId, this.#state.openHouse.feed);
  }

  #clearCall(): void {
    for (const set of [setIsHandRaised, setIsHandApproved, setHasAcceptedCall, setIsInCall])
      this.room.store.dispatch(set(false));
  }
}
