/*
 * Keeps the raise-hand state of a class in step with the socket by combining a full list of hands
 * with the single changes around it. Subscribing may request the list, and its arrival settles
 * whether the learner's hand is kept, completed or forgotten. Single messages about that hand are
 * matched to its request first, as they can arrive late. The on/off switch comes from
 * configuration messages and, after a repeated subscription, from a fetch; both end in the same
 * method. Private fields carry what has to be remembered from one message to the next.
 */
import { ERROR_STATUS } from '@kovani/class-player/constants/codes';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isClassOver } from '@kovani/class-player/session/classKind';
import { fetchRaiseHandSwitch } from '@kovani/class-player/session/classToken';
import { isLearnerBusy, isSheetOpen, openSheet } from '@kovani/class-player/session/sheets';
import { type ClassSocketDataMessage, readTime } from '@kovani/class-player/socket/frames';
import { listenToSocket } from '@kovani/class-player/socket/listenToSocket';
import {
  socketSendCompleteRaisedHand,
  socketSendGetRaisedHands,
} from '@kovani/class-player/socket/socketActions';
import {
  isCallActive,
  type RaisedHands,
  RaiseHandMapUtil,
  type RaiseHandModel,
  RaiseHandSocketStates,
  RaiseHandUtil,
  readRaiseHandReasons,
} from '@kovani/class-player/store/models/raiseHand';
import { applySoon } from '@kovani/class-player/store/playerStore';
import { removeContextIdFromAllDoubts, setContextIdInDoubt } from '@kovani/class-player/store/slices/doubts';
import {
  addApprovedRaiseHandUid,
  addRaiseHands,
  approveRaiseHand,
  removeApprovedRaiseHandUid,
  removeRaiseHands,
  resetRAHMap,
  selectOwnHand,
  selectShouldShowRaiseHand,
  setIsMuted,
  setRAHReasonList,
  setSpeaking,
  updateRaiseHandSettings,
} from '@kovani/class-player/store/slices/raiseHand';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { serverNow } from '@kovani/platform/network/serverTime';
import { readFlag, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import { showToast } from '@kovani/platform/ui/toast';
import { type HandEvent, RAISE_HAND_CONSTANTS } from './handMachine';
import { isRaiseHandTabVisible } from './isRaiseHandTabVisible';
import { getOrCreateHand } from './OwnHand';
import { reportLowered } from './raiseHandAnalytics';
import { LAH_SOURCE } from './raiseHandConstants';
import { RAISE_HAND_STRINGS } from './strings';

/** What each message about one hand means for its owner. */
const HAND_EVENTS = new Map<string, HandEvent>([
  ['RAISE_HAND_REQUEST', 'confirmed'],
  ['APPROVE_RAISED_HAND', 'approved'],
  ['LOWER_RAISED_HAND', 'released'],
  ['COMPLETE_RAISED_HAND', 'released'],
  ['REJECT_RAISED_HAND', 'rejected'],
]);

/** The room's list doesn't tell who of the invited is speaking. */
const withCallStates = (hands: readonly RaiseHandModel[], known: RaisedHands) =>
  hands.map((hand) => {
    const before = known.get(hand.uid);
    // Keeps the known hand only while it is in a call and is the same hand as the listed one.
    // Otherwise each new list would overwrite who is speaking or muted.
    return before && isCallActive(before.state) && RaiseHandUtil.areSameHands(before, hand) ? before : hand;
  });

/** Applies the room's raise-hand traffic: the learner's own hand goes through the machine, others' to the store. */
export class RaiseHandSocketHandler {
  /**
   * Tells the first subscription from later ones, which also read the switch again.
   */
  #hasSubscribed = false;
  /**
   * Only the first list may bring back a pending hand that the store doesn't know of.
   */
  #hasListed = false;
  /** The hand was up when the list was requested, so the list holds it unless the room has dropped it. */
  #isExpected = false;
  /**
   * The latest configuration message that carried the switch. It is compared by identity, so a
   * message that repeats the same value still counts as newer.
   */
  #lastChange: ClassSocketDataMessage | undefined;
  #isPromptWaiting = false;

  constructor(private readonly session: ClassSession) {}

  listen(): Subscription {
    return listenToSocket(this.session.store.dispatch, {
      messages: {
        RAISE_A_HAND: (message) => this.#onSocketRaiseHandMessage(message),
        BROADCAST_TYPE: (message) => this.#handleCallStateBroadcast(message),
        CLASS_CONFIGURATION: (message) => this.#onConfiguration(message),
        PROMPT: (message) => this.#onPrompt(message),
      },
      onSubscribed: () => this.#onSubscribed(),
      // Goes straight to the hand and not through #endOwnHand, so no toast about the hand is
      // shown.
      onKicked: () => getOrCreateHand(this.session).send('released'),
    });
  }

  #onSubscribed(): void {
    const { store, state } = this.session;
    const { isHandRaised, isRaiseHandEnabled } = state.raiseHand;
    if (this.#hasSubscribed && state.classData.rahFeatureEnabled) void this.#readSwitch();
    this.#hasSubscribed = true;
    // Noted at the time of the request. A hand raised while the list is on its way may be missing
    // from it without being gone, and must not be forgotten for that.
    this.#isExpected = isHandRaised;
    // A raised hand is reason enough to ask, even with the switch off, since only the list can
    // tell whether it still stands.
    if (isHandRaised || isRaiseHandEnabled) store.dispatch(socketSendGetRaisedHands());
  }

  /** The room announces only changes, and the learner has missed those of the last minutes. */
  async #readSwitch(): Promise<void> {
    const change = this.#lastChange;
    const isOn = await fetchRaiseHandSwitch(this.session);
    // A configuration message that came in during the fetch is newer than its answer and wins. An
    // undefined answer leaves the switch as it is.
    if (isOn !== undefined && change === this.#lastChange && !this.session.scope.isDisposed)
      this.#onSwitched(isOn);
  }

  #onConfiguration(message: ClassSocketDataMessage): void {
    const { raiseHandEnabled } = readRecord(message.payload);
    // A configuration without a boolean switch is ignored, so it can't turn the feature off by
    // omission.
    if (!this.session.state.classData.rahFeatureEnabled || typeof raiseHandEnabled !== 'boolean') return;
    this.#lastChange = message;
    this.#onSwitched(raiseHandEnabled);
  }

  #onSwitched(raiseHandEnabled: boolean): void {
    const { store, state } = this.session;
    // A repeated value stops here, so it neither shows the toast nor requests the list a second
    // time.
    if (raiseHandEnabled === state.raiseHand.isRaiseHandEnabled || isClassOver(state)) return;
    store.dispatch(updateRaiseHandSettings({ isRaiseHandEnabled: raiseHandEnabled }));
    if (!raiseHandEnabled) {
      // Only a hand that is up is reported as lowered, whereas 'disabled' is sent in either case.
      if (state.raiseHand.isHandRaised) reportLowered(state, LAH_SOURCE.EDUCATOR_DISABLED);
      getOrCreateHand(this.session).send('disabled');
      return;
    }
    const isWatching =
      state.classData.hasSplashScreenExited && state.screen.errorStatus !== ERROR_STATUS.NOT_STARTED;
    // Reads the state again, because the copy above was taken before the switch was dispatched.
    if (isWatching && selectShouldShowRaiseHand(this.session.state)) {
      showToast(RAISE_HAND_STRINGS.ENABLED_TOAST, { duration: 'long', offset: { x: 25, y: 50 } });
    }
    dismissKeyboard();
    // Makes up for the list that #onSubscribed doesn't request while the switch is off and no hand
    // is up.
    store.dispatch(socketSendGetRaisedHands());
  }

  /** The sheet waits its turn, by which the learner may have raised a hand. Repeated prompts open it once. */
  #onPrompt({ action }: ClassSocketDataMessage): void {
    const { session } = this;
    if (action !== 'RAH_LEARNER_NUDGE' || this.#isPromptWaiting) return;
    if (isSheetOpen(session.state, 'RAH_AWARENESS')) return;
    // Set before the wait starts, because the callback clears it. In the other order, a callback
    // that ran at once would leave it set and block later prompts.
    this.#isPromptWaiting = true;
    session.when(
      (state) => !isLearnerBusy(state),
      () => {
        this.#isPromptWaiting = false;
        if (selectShouldShowRaiseHand(session.state) && !session.state.raiseHand.isHandRaised)
          session.store.dispatch(openSheet('RAH_AWARENESS'));
      },
    );
  }

  #onSocketRaiseHandMessage({ action, payload, fields }: ClassSocketDataMessage): void {
    const { store, state } = this.session;
    if (!state.classData.rahFeatureEnabled) return;
    const event = HAND_EVENTS.get(action);
    if (event) {
      const hand = RaiseHandUtil.getRaiseHandObject(fields, state.classData.userId);
      if (!hand?.uid) return;
      // The payload is spread last, so a request_id in it wins over the one in the fields.
      if (hand.isSelf)
        this.#onOwnHand(event, hand, { request_id: fields.request_id, ...readRecord(payload) });
      else this.#onOtherHand(event, hand);
      // A confirmation links the doubt to the request, and a release or rejection clears the link
      // with null. An approval changes nothing, since the request goes on.
      if (hand.contextId && event !== 'approved') {
        const change = setContextIdInDoubt(hand.contextId, event === 'confirmed' ? hand.requestId : null);
        store.dispatch(hand.isSelf ? change : applySoon(change));
      }
    } else if (action === 'RAH_CONTEXT_MAP') {
      store.dispatch(setRAHReasonList(readRaiseHandReasons(payload)));
    } else if (action === 'GET_RAISED_HANDS' && Array.isArray(payload)) {
      this.#handleGetAllRaisedHands(RaiseHandMapUtil.getRaisedHandsArray(payload, state.classData.userId));
    } else if (action === 'BULK_COMPLETE_RAH') {
      this.#bulkCompleteRAH();
    }
  }

  #bulkCompleteRAH(): void {
    const { dispatch } = this.session.store;
    // Comes before the map is reset, since #endOwnHand looks up the learner's hand to decide
    // whether to show a toast.
    this.#endOwnHand('released');
    dispatch(removeContextIdFromAllDoubts());
    dispatch(resetRAHMap());
  }

  /** Says so, since otherwise only a button changes. A rejection has a banner in its tab, and a call has its sound. */
  #endOwnHand(event: 'released' | 'rejected'): void {
    const { state } = this.session;
    // Taken before the event is sent, so that the checks below judge the hand as it was and not as
    // the event leaves it.
    const hand = selectOwnHand(state);
    getOrCreateHand(this.session).send(event);
    const hasBanner = event === 'rejected' && isRaiseHandTabVisible(state);
    if (!hand || isCallActive(hand.state) || hasBanner) return;
    const { EDUCATOR_ENDED_REQUEST, HAND_TAKEN_DOWN } = RAISE_HAND_STRINGS;
    showToast(event === 'rejected' ? EDUCATOR_ENDED_REQUEST : HAND_TAKEN_DOWN);
  }

  #onOwnHand(event: HandEvent, hand: RaiseHandModel, { request_id, id, end_time }: UnknownRecord): void {
    const ownHand = getOrCreateHand(this.session);
    const current = selectOwnHand(this.session.state);
    // Empty if no request is named. The message has an id, too, but that is its own.
    const requestId = readText(request_id || id);
    // A confirmation brings the hand with it, so there is no earlier request to compare it with.
    if (event === 'confirmed') ownHand.send(event, { hand });
    // Any other event can come late and belong to an earlier request.
    else if (current && (!requestId || requestId === String(current.requestId))) {
      // Reached if the message names the current request or none. With request 42 up, "42" and an
      // empty id pass, while "41" is dropped.
      if (event === 'released' || event === 'rejected') this.#endOwnHand(event);
      else ownHand.send(event);
    }
    const endTime = readTime(end_time);
    // Runs even if the event was dropped above, as the end time counts by itself.
    if (endTime) this.#preHandleRaiseHandCooldown(endTime);
  }

  #onOtherHand(event: HandEvent, hand: RaiseHandModel): void {
    const { dispatch } = this.session.store;
    if (event === 'confirmed') {
      dispatch(applySoon(addRaiseHands([hand])));
    } else if (event === 'approved') {
      dispatch(applySoon(addApprovedRaiseHandUid(hand.uid), approveRaiseHand(hand.uid)));
    } else {
      // Covers both releases and rejections. The uid is removed as well, so that a hand that had
      // been approved doesn't stay among the approved ones.
      dispatch(applySoon(removeRaiseHands([hand]), removeApprovedRaiseHandUid(hand.uid)));
    }
  }

  /**
   * A hand outlasts a lost connection and a restart of the class, until the room says that it is gone. What the room
   * holds although the learner has ended it is completed.
   */
  #handleGetAllRaisedHands(hands: readonly RaiseHandModel[]): void {
    const { store, state } = this.session;
    const ownHand = getOrCreateHand(this.session);
    const own = RaiseHandMapUtil.getLearnerRaisedHandObject(hands);
    // On the first list a pending hand is taken over even if the store has none. An approved one
    // is not: unless the store has the hand up, it is completed below.
    const isFromBefore = !this.#hasListed && own?.state === 'PENDING';
    const isKept = own !== undefined && (state.raiseHand.isHandRaised || isFromBefore);
    if (isKept) {
      ownHand.send('confirmed', { hand: own });
      // Follows the confirmation, so the machine gets the hand before it is told of the approval.
      if (own.state === 'APPROVED') ownHand.send('approved');
    } else if (own) {
      const { requestId } = own;
      store.dispatch(socketSendCompleteRaisedHand({ requestId, state: RaiseHandSocketStates.COMPLETED }));
    } else if (this.#isExpected) {
      ownHand.send('forgotten');
    }
    // Both fields change only now, after the decisions above have used them.
    this.#hasListed = true;
    this.#isExpected = false;
    // Read afresh, since the events sent above may have changed the hands in the store.
    const { raisedHands } = this.session.state.raiseHand;
    // If the learner's hand isn't kept, it is taken out of the list, or the hand just completed
    // would show up again. If it is kept, entries without a request id are dropped.
    const shown = isKept
      ? hands.filter(({ requestId }) => requestId)
      : RaiseHandMapUtil.removeSelfRaiseHandFromArray(hands);
    store.dispatch(addRaiseHands(withCallStates(shown, raisedHands), true));
  }

  #handleCallStateBroadcast({ payload }: ClassSocketDataMessage): void {
    const { action, requestId, isMuted } = readRecord(payload);
    if (action !== RAISE_HAND_CONSTANTS.BROADCAST_MESSAGES.RAISE_HAND_CALL_STATE) return;
    // Dispatched as a function, so the hand is looked up in the state of that moment. An unknown
    // request changes nothing.
    this.session.store.dispatch((dispatch, getState) => {
      const { raisedHands } = getState().raiseHand;
      const hand = RaiseHandMapUtil.getRaiseHandObjectFromRequestId(raisedHands, requestId);
      // The learner's own hand is skipped, so a broadcast can't override the call state that its
      // machine keeps.
      if (hand && !hand.isSelf) dispatch(readFlag(isMuted) ? setIsMuted(hand) : setSpeaking(hand));
    });
  }

  #preHandleRaiseHandCooldown(endTime: number): void {
    const { store, state, scope } = this.session;
    const { rahCooldownTime, RHCooldownExpiryTime } = state.raiseHand;
    // The cooldown is in minutes and the times are in milliseconds. An end at 1,000,000 with a
    // cooldown of 2 expires at 1,120,000; if the server time is 1,090,000, the wait is 30,000.
    const expiry = endTime + rahCooldownTime * 60_000;
    const wait = expiry - serverNow();
    // Nothing starts without a configured cooldown, during a running one or after the expiry, so a
    // late or repeated message can't extend the wait.
    if (!rahCooldownTime || RHCooldownExpiryTime !== null || wait <= 0) return;
    store.dispatch(updateRaiseHandSettings({ RHCooldownExpiryTime: expiry }));
    // Back to null when the time is up, which also lets the next ended request start a cooldown.
    scope.after(wait, () => store.dispatch(updateRaiseHandSettings({ RHCooldownExpiryTime: null })));
  }
}
