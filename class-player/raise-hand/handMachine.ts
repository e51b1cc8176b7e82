import { REQUEST_EXPIRY_TIME } from '@kovani/class-player/store/models/raiseHand';

/** The state machine of the learner's own raised hand. `OwnHand` carries out the effects. */

export type HandPhase =
  | 'idle'
  /** Sent, but not yet confirmed by the room. */
  | 'requested'
  | 'pending'
  | 'invited'
  | 'connecting'
  | 'inCall'
  | 'muted'
  // Like idle, under a banner that says who ended the call or the request
  | 'learnerEnded'
  | 'educatorEnded'
  | 'requestEnded';

export type HandEvent =
  // The learner
  | 'raise'
  | 'lower'
  | 'accept'
  | 'decline'
  | 'mute'
  | 'unmute'
  | 'hangUp'
  | 'leave'
  // The room
  /** It holds the hand. */
  | 'confirmed'
  | 'approved'
  /** Lowered or completed by the educator. */
  | 'released'
  | 'rejected'
  | 'disabled'
  /** After a reconnect, it no longer holds the hand. */
  | 'forgotten'
  // The call
  | 'connected'
  | 'dropped'
  /** The learner can't be heard. */
  | 'failed'
  /** The phase's time limit has passed. */
  | 'timeout';

export type HandEffect =
  | 'sendRaise'
  | 'sendLower'
  | 'sendAccept'
  | 'sendCompleted'
  | 'sendDeclined'
  | 'sendMissed'
  | 'openCall'
  | 'closeCall'
  | 'announceJoin'
  | 'micOn'
  | 'micOff'
  | 'showMissedInvite'
  | 'showRaiseFailed'
  | 'showCallFailed'
  | 'showHandLowered'
  | 'showCallEnded';

export const RAISE_HAND_CONSTANTS = {
  REQUEST_EXPIRY_TIME,
  CALL_DROPPED_TRANSITION_TIME: 3000,
  LEARNERS_GRID_COLUMNS: 3,
  BROADCAST_MESSAGES: { RAISE_HAND_CALL_STATE: 'RAISE_HAND_CALL_STATE' },
} as const;

/** In milliseconds. The phases without a limit have a button that ends them. */
export const TIME_LIMITS: Readonly<Partial<Record<HandPhase, number>>> = {
  requested: 10_000,
  invited: RAISE_HAND_CONSTANTS.REQUEST_EXPIRY_TIME,
  connecting: 20_000,
  learnerEnded: RAISE_HAND_CONSTANTS.CALL_DROPPED_TRANSITION_TIME,
  educatorEnded: RAISE_HAND_CONSTANTS.CALL_DROPPED_TRANSITION_TIME,
  requestEnded: RAISE_HAND_CONSTANTS.CALL_DROPPED_TRANSITION_TIME,
};

type Transition = readonly [to: HandPhase, ...effects: readonly HandEffect[]];

type Transitions = Readonly<Partial<Record<HandEvent, Transition>>>;

/** A confirmation that comes after the time limit still counts: the room holds the hand. */
const DOWN: Transitions = { raise: ['requested', 'sendRaise'], confirmed: ['pending'] };

const BANNER: Transitions = { ...DOWN, timeout: ['idle'] };

/** What the room has held and no longer holds, the educator may have taken down, so it isn't raised again unasked. */
const UP: Transitions = {
  released: ['idle'],
  rejected: ['requestEnded'],
  forgotten: ['idle', 'showHandLowered'],
};

const CALL: Transitions = {
  lower: ['idle', 'closeCall', 'sendLower'],
  hangUp: ['learnerEnded', 'closeCall', 'sendCompleted'],
  dropped: ['educatorEnded', 'closeCall', 'sendCompleted'],
  failed: ['idle', 'closeCall', 'sendCompleted', 'showCallFailed'],
  leave: ['idle', 'closeCall', 'sendCompleted'],
  released: ['idle', 'closeCall'],
  rejected: ['educatorEnded', 'closeCall'],
  forgotten: ['idle', 'closeCall', 'showCallEnded'],
};

const TRANSITIONS: Readonly<Record<HandPhase, Transitions>> = {
  idle: DOWN,
  requested: {
    ...UP,
    confirmed: ['pending'],
    forgotten: ['requested', 'sendRaise'],
    disabled: ['idle'],
    timeout: ['idle', 'showRaiseFailed'],
  },
  pending: {
    ...UP,
    confirmed: ['pending'],
    approved: ['invited'],
    lower: ['idle', 'sendLower'],
    disabled: ['idle', 'sendLower'],
  },
  invited: {
    ...UP,
    accept: ['connecting', 'sendAccept', 'openCall'],
    decline: ['idle', 'sendDeclined'],
    leave: ['idle', 'sendDeclined'],
    lower: ['idle', 'sendLower'],
    timeout: ['idle', 'sendMissed', 'showMissedInvite'],
  },
  // After a reconnect, the room may have missed that the learner accepted, or is muted.
  connecting: {
    ...CALL,
    confirmed: ['connecting', 'sendAccept'],
    connected: ['inCall', 'announceJoin'],
    timeout: ['idle', 'closeCall', 'sendCompleted', 'showCallFailed'],
  },
  inCall: { ...CALL, mute: ['muted', 'micOff'], confirmed: ['inCall', 'sendAccept', 'micOn'] },
  muted: { ...CALL, unmute: ['inCall', 'micOn'], confirmed: ['muted', 'sendAccept', 'micOff'] },
  learnerEnded: BANNER,
  educatorEnded: BANNER,
  requestEnded: BANNER,
};

/** Undefined when the event means nothing in this phase. */
export const nextHandPhase = (phase: HandPhase, event: HandEvent): Transition | undefined =>
  TRANSITIONS[phase][event];
