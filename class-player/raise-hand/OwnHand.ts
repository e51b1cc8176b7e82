/*
 * Holds the phase of the learner's own hand and turns events into store updates, socket messages,
 * call commands and toasts. Each event enters through send, which looks up the transition, reports
 * it, enters the new phase and then performs the effects in their listed order. Events come from
 * buttons, from the controller, from the timer of a phase and from the callbacks of the media
 * call. Callers get the hand through a function that keeps one instance per session, so they all
 * act on the same phase.
 */
import { MESSAGE_TYPE } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { openSheet } from '@kovani/class-player/session/sheets';
import {
  socketBroadcastData,
  socketSendAcceptCallRequest,
  socketSendCompleteRaisedHand,
  socketSendLowerHandRequest,
  socketSendMessage,
  socketSendRaiseHandRequest,
} from '@kovani/class-player/socket/socketActions';
import { getState } from '@kovani/class-player/storage/persistentState';
import { type RaiseHandModel, RaiseHandSocketStates } from '@kovani/class-player/store/models/raiseHand';
import { setContextIdInDoubt } from '@kovani/class-player/store/slices/doubts';
import {
  addApprovedRaiseHandUid,
  addRaiseHands,
  approveRaiseHand,
  removeApprovedRaiseHandUid,
  removeRaiseHands,
  selectOwnHand,
  setCallTransitionState,
  setHasAcceptedCall,
  setIsHandRaised,
  setIsInCall,
  setIsMuted,
  setIsRaiseHandEducatorInviteActive,
} from '@kovani/class-player/store/slices/raiseHand';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { showToast } from '@kovani/platform/ui/toast';
import {
  type HandEffect,
  type HandEvent,
  type HandPhase,
  nextHandPhase,
  RAISE_HAND_CONSTANTS,
  TIME_LIMITS,
} from './handMachine';
import { clearRaiseContext } from './raiseContext';
import { reportTransition } from './raiseHandAnalytics';
import { RAISE_HAND_STRINGS } from './strings';

/**
 * Maps a phase to the side that the banner names as having ended things. Being listed here also
 * marks a phase as finished: entering it clears the learner's own hand from the store, just as
 * idle does.
 */
const BANNERS: Partial<Record<HandPhase, 'LEARNER_ENDED' | 'EDUCATOR_ENDED'>> = {
  learnerEnded: 'LEARNER_ENDED',
  educatorEnded: 'EDUCATOR_ENDED',
  requestEnded: 'EDUCATOR_ENDED',
};

interface EventDetails {
  /** The hand as the room confirmed it. */
  readonly hand?: RaiseHandModel;
  /** Where an invitation was accepted. */
  readonly source?: string;
}

/** Runs the hand machine for one class: mirrors its phase in the store and carries out its effects. */
class OwnHand {
  /**
   * This lives outside the store, so a change of it alone redraws nothing. Components react to the
   * store values that #enter writes.
   */
  #phase: HandPhase = 'idle';
  #stopTimer: Stop | undefined;
  /**
   * True only if the app's going to the background is what muted the call, so that coming back may
   * undo it.
   */
  #isMutedForAway = false;

  constructor(private readonly session: ClassSession) {}

  get phase(): HandPhase {
    return this.#phase;
  }

  /**
   * Ignores an event that the current phase has no transition for, and any event after the
   * session's scope is disposed. Callers can therefore send without checking the phase first.
   */
  send(event: HandEvent, details: EventDetails = {}): void {
    const { session } = this;
    const transition = nextHandPhase(this.#phase, event);
    if (!transition || session.scope.isDisposed) return;
    // This comes before anything changes, so a refused accept leaves the phase, its timer and the
    // invitation as they were, and the learner can try again.
    if (event === 'accept' && !this.#canCall()) {
      showToast(RAISE_HAND_STRINGS.CALL_UNAVAILABLE);
      return;
    }
    const [phase, ...effects] = transition;
    // The hand has to be read before #enter, because entering a finished phase removes it from the
    // store, while effects such as sendCompleted still need its requestId.
    const hand = details.hand ?? selectOwnHand(session.state);
    // The report goes first, while the store and the phase still describe the situation in which
    // the event arrived.
    reportTransition(session.state, this.#phase, event, details.source);
    this.#enter(phase, hand);
    for (const effect of effects) this.#perform(effect, hand);
  }

  /**
   * A call needs three things: a source that offers calls, a feed id to send with the accept, and
   * a subscribed socket to send it over.
   */
  #canCall(): boolean {
    const { source, state } = this.session;
    return source.call !== undefined && state.app.learnerFeedId !== null && state.sidebar.isSocketSubscribed;
  }

  #enter(phase: HandPhase, hand: RaiseHandModel | undefined): void {
    const { store, scope } = this.session;
    const { dispatch } = store;
    const limit = TIME_LIMITS[phase];
    // Set before the dispatches below, so that code they trigger already reads the new phase. The
    // banner in the footer relies on this to tell an ended request from an ended call.
    this.#phase = phase;
    // The timer belongs to the phase being left. If it kept running, its timeout would hit the new
    // phase.
    this.#stopTimer?.();
    if (limit) this.#stopTimer = scope.after(limit, () => this.send('timeout'));

    // Phases without a banner write null, so moving on from an ended phase also takes its banner
    // away.
    dispatch(setCallTransitionState(BANNERS[phase] ?? null));
    if (phase === 'requested') {
      // The room hasn't confirmed the hand yet, so there may be none to pass along and only the
      // flag goes up.
      dispatch(setIsHandRaised(true));
    } else if (!hand || phase === 'idle' || phase in BANNERS) {
      // The phases handled further down need a hand to write to the store. Without one the
      // learner's state is cleared, as it is for idle and the banner phases.
      this.#resetSelfStates(hand);
    } else if (phase === 'pending') {
      dispatch(setIsHandRaised(true, hand));
      dispatch(addRaiseHands([{ ...hand, state: 'PENDING' }]));
    } else if (phase === 'invited') {
      dispatch(addApprovedRaiseHandUid(hand.uid));
      dispatch(approveRaiseHand(hand.uid));
    } else if (phase === 'connecting') {
      dispatch(setHasAcceptedCall(true, hand));
    } else {
      // Phases not named above end up here, and apart from muted they all count as being in the
      // call.
      dispatch(phase === 'muted' ? setIsMuted(hand) : setIsInCall(true, hand));
    }
    // Last, so that there is no moment without both the invitation and its call.
    dispatch(setIsRaiseHandEducatorInviteActive(phase === 'invited'));
  }

  #resetSelfStates(hand: RaiseHandModel | undefined): void {
    const { dispatch } = this.session.store;
    const { isHandRaised, activeRaiseHandControllerAction } = this.session.state.raiseHand;
    // Checked on the values from before the dispatches below, which lower the flag. During a
    // re-raise the old hand goes down first and the new raise still needs the saved reason and
    // doubt, so they are kept then.
    if (isHandRaised && activeRaiseHandControllerAction !== 'RE_RAISE') clearRaiseContext();
    dispatch(setIsHandRaised(false));
    dispatch(setHasAcceptedCall(false));
    dispatch(setIsInCall(false));
    if (!hand) return;
    dispatch(removeApprovedRaiseHandUid(hand.uid));
    dispatch(removeRaiseHands([hand]));
    // Takes the link to this hand off the doubt that it was raised about.
    if (hand.contextId) dispatch(setContextIdInDoubt(hand.contextId, null));
  }

  #perform(effect: HandEffect, hand: RaiseHandModel | undefined): void {
    const { store, source, state } = this.session;
    const { dispatch } = store;
    // Taken from the hand as it was before the phase was entered, so the id is still known if the
    // store has dropped the hand since. Without a hand the id is 0.
    const requestId = hand?.requestId ?? 0;
    const complete = (code: RaiseHandSocketStates) =>
      dispatch(socketSendCompleteRaisedHand({ requestId, state: code }));
    const broadcast = (callState: { isMuted: boolean; isConnected?: boolean }) => {
      const action = RAISE_HAND_CONSTANTS.BROADCAST_MESSAGES.RAISE_HAND_CALL_STATE;
      dispatch(socketBroadcastData({ data: { action, requestId, ...callState } }));
    };
    switch (effect) {
      case 'sendRaise':
        // The reason and the doubt come from the persistent state, where the raise-hand button
        // saved them, so nothing may clear that state between the press and this effect.
        dispatch(
          socketSendRaiseHandRequest({
            reasonType: getState('RAH_REASON')?.type,
            contextId: getState('RAH_CONTEXT_ID') ?? null,
          }),
        );
        break;
      case 'sendLower':
        dispatch(socketSendLowerHandRequest({ requestId }));
        break;
      case 'sendAccept':
        dispatch(socketSendAcceptCallRequest({ requestId, feedId: state.app.learnerFeedId ?? '' }));
        break;
      case 'sendDeclined':
        complete(RaiseHandSocketStates.DECLINED);
        PlayerEventBus.send({ type: 'RAHCallAction', data: 'DECLINED' });
        break;
      case 'sendCompleted':
        complete(RaiseHandSocketStates.COMPLETED);
        break;
      case 'sendMissed':
        complete(RaiseHandSocketStates.MISSED);
        break;
      case 'openCall':
        // The call reports back with events like any other, so a callback that comes too late for
        // the phase is dropped by send.
        source.call?.start({
          onLearnerConnect: () => this.send('connected'),
          onEducatorDisconnect: () => this.send('dropped'),
          onFailure: () => this.send('failed'),
        });
        PlayerEventBus.send({ type: 'RAHCallAction', data: 'ACCEPTED' });
        break;
      case 'closeCall':
        source.call?.end();
        break;
      case 'announceJoin':
        source.call?.setMuted(false);
        broadcast({ isConnected: true, isMuted: false });
        dispatch(socketSendMessage({ message: { text: 'joined', type: MESSAGE_TYPE.RAISE_HAND_CALL_JOIN } }));
        // The learner may have left the app while the call was connecting, and the microphone was
        // just turned on above, so this turns it off again if needed. It relies on the new phase
        // being entered before its effects run. The mute is a nested send, so its effects finish
        // before any that remain from this event.
        this.setAway(state.screen.appState !== 'ACTIVE');
        break;
      case 'micOn':
      case 'micOff':
        source.call?.setMuted(effect === 'micOff');
        broadcast({ isMuted: effect === 'micOff' });
        break;
      case 'showMissedInvite':
        dispatch(openSheet('RH_MISSED_INVITE'));
        break;
      case 'showRaiseFailed':
        showToast(RAISE_HAND_STRINGS.RAISE_FAILED, { duration: 'long' });
        break;
      case 'showCallFailed':
        showToast(RAISE_HAND_STRINGS.CALL_FAILED, { duration: 'long' });
        break;
      case 'showHandLowered':
        showToast(RAISE_HAND_STRINGS.HAND_LOWERED, { duration: 'long' });
        break;
      case 'showCallEnded':
        showToast(RAISE_HAND_STRINGS.CALL_ENDED, { duration: 'long' });
    }
  }

  /** Mutes while the app is in the background; a learner who had muted stays muted. */
  setAway(isAway: boolean): void {
    // Read before the next line overwrites the flag. If the app goes away in phase inCall, the
    // flag becomes true and a mute is sent; on return this is true and an unmute follows. If the
    // learner was already muted on leaving, the flag stays false and the return sends nothing.
    const shouldUnmute = !isAway && this.#isMutedForAway;
    // This has to precede the mute below, which moves the phase away from inCall.
    this.#isMutedForAway = isAway && this.#phase === 'inCall';
    if (isAway) this.send('mute');
    else if (shouldUnmute) this.send('unmute');
  }
}

/**
 * Keyed weakly, so an entry doesn't keep a finished session in memory.
 */
const hands = new WeakMap<ClassSession, OwnHand>();

/**
 * Use this for access to a hand. A second instance for the same session would start at idle and
 * disagree with the first about the phase.
 */
export function getOrCreateHand(session: ClassSession): OwnHand {
  const hand = hands.get(session) ?? new OwnHand(session);
  hands.set(session, hand);
  return hand;
}
