/*
 * Tracks raised hands in a class, from the request through approval to the call. The learner's own
 * progress is held in flags, while `raisedHands` maps each uid to its hand; most actions write
 * only one of the two, so a caller that needs both must dispatch for both. The reducer leaves
 * changes inside the map to `RaiseHandMapUtil` and keeps the list of approved uids itself. The
 * selectors at the end combine this slice with the class data to tell what the learner is doing
 * and whether raising a hand is offered.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';
import {
  isCallActive,
  type RaisedHands,
  RaiseHandMapUtil,
  type RaiseHandModel,
  type RaiseHandReason,
} from '../models/raiseHand';
import type { ClassDataRoot } from './classData';

export const RaiseHandActionTypes = byName(
  'SET_IS_HAND_RAISED',
  'ADD_RAISE_HANDS',
  'REMOVE_RAISE_HANDS',
  'SET_IS_HAND_APPROVED',
  'APPROVE_RAISE_HAND',
  'SET_HAS_ACCEPTED_CALL',
  'SET_IN_CALL',
  'SET_IS_MUTED',
  'SET_SPEAKING',
  'SET_RAH_REASON_LIST',
  'SET_IS_RAH_CONTEXT_ENABLED',
  'SET_ACTIVE_RAISE_HAND_CONTROLLER_ACTION',
  'ADD_APPROVED_RAISE_HAND_UID',
  'REMOVE_APPROVED_RAISE_HAND_UID',
  'SET_IS_RAISE_HAND_EDUCATOR_INVITE_ACTIVE',
  'SET_CALL_TRANSITION_STATE',
  'UPDATE_RAISE_HAND_SETTINGS',
  'RESET_RAH_MAP',
  'RESET_RAH_STATES',
);

export const RaiseHandButtonControllerActions = byName('RAISE_HAND', 'LOWER_HAND', 'RE_RAISE');

export const CallTransitionStates = byName('LEARNER_ENDED', 'EDUCATOR_ENDED');

/**
 * Taken from the keys of the table above, so a new action name added there is accepted here
 * without a second edit.
 */
type ControllerAction = keyof typeof RaiseHandButtonControllerActions;
type CallTransitionState = keyof typeof CallTransitionStates;

/** Facts about the class. */
interface RaiseHandSettings {
  /** The educator's switch. */
  readonly isRaiseHandEnabled: boolean;
  /** Minutes between a finished request and the next; 0 for none. */
  readonly rahCooldownTime: number;
  /** The end of the running cooldown, in class-clock milliseconds. */
  readonly RHCooldownExpiryTime: number | null;
}

/**
 * The settings lie flat in the slice but have a type of their own, which limits
 * `updateRaiseHandSettings` to those fields and lets `resetRAHStates` treat them apart from the
 * learner's progress.
 */
export interface RaiseHandSlice extends RaiseHandSettings {
  /** Set as soon as the learner asks, before the server answers. */
  readonly isHandRaised: boolean;
  /**
   * Written together with the raised, approved, accepted and in-call flags. Each of those actions
   * replaces it, with null if no hand is passed.
   */
  readonly raiseHandObject: RaiseHandModel | null;
  /** Every raised hand, the learner's own included. */
  readonly raisedHands: RaisedHands;
  /**
   * About the learner's own request. `approveRaiseHand` changes a hand in the map and leaves this
   * flag as it is.
   */
  readonly isHandApproved: boolean;
  readonly hasAcceptedCall: boolean;
  readonly isInCall: boolean;
  /** In order of approval. */
  readonly approvedRaiseHandUids: readonly string[];
  /**
   * Null until a list has been set; it survives `resetRAHStates`.
   */
  readonly rahReasonList: readonly RaiseHandReason[] | null;
  /** The class asks for a reason before a raise. */
  readonly isRAHContextEnabled: boolean;
  /** What a button asked the controller to do, until it is done. */
  readonly activeRaiseHandControllerAction: ControllerAction | null;
  readonly isRaiseHandEducatorInviteActive: boolean;
  /** A call has just ended, and by whom. */
  readonly callTransitionState: CallTransitionState | null;
}

export const raiseHandInitialState: RaiseHandSlice = {
  isHandRaised: false,
  raiseHandObject: null,
  raisedHands: new Map(),
  isHandApproved: false,
  hasAcceptedCall: false,
  isInCall: false,
  approvedRaiseHandUids: [],
  rahReasonList: null,
  isRAHContextEnabled: false,
  activeRaiseHandControllerAction: null,
  isRaiseHandEducatorInviteActive: false,
  callTransitionState: null,
  isRaiseHandEnabled: false,
  rahCooldownTime: 0,
  RHCooldownExpiryTime: null,
};

const TYPES = RaiseHandActionTypes;

type OwnHand = RaiseHandModel | null;

/**
 * Leaving out the hand clears the stored one, even when the flag is true. To keep it, pass it
 * again; the same holds for the approved, accepted and in-call setters below.
 */
export const setIsHandRaised = (isHandRaised: boolean, raiseHandObject: OwnHand = null) => ({
  type: TYPES.SET_IS_HAND_RAISED,
  isHandRaised,
  raiseHandObject,
});
/**
 * `replace` goes to the map helper and also makes the reducer recheck the approved uids;
 * `prioritizeSorvexLearners` only chooses which helper adds the hands.
 */
export const addRaiseHands = (
  raiseHandsToAdd: readonly RaiseHandModel[],
  replace = false,
  prioritizeSorvexLearners = false,
) => ({ type: TYPES.ADD_RAISE_HANDS, raiseHandsToAdd, replace, prioritizeSorvexLearners });
/**
 * The uid is enough to remove a hand, so callers need not have the full model.
 */
export const removeRaiseHands = (raiseHandsToRemove: readonly Pick<RaiseHandModel, 'uid'>[]) => ({
  type: TYPES.REMOVE_RAISE_HANDS,
  raiseHandsToRemove,
});
export const setIsHandApproved = (isHandApproved: boolean, raiseHandObject: OwnHand = null) => ({
  type: TYPES.SET_IS_HAND_APPROVED,
  isHandApproved,
  raiseHandObject,
});
export const approveRaiseHand = (uid: string) => ({ type: TYPES.APPROVE_RAISE_HAND, uid });
export const setHasAcceptedCall = (hasAcceptedCall: boolean, raiseHandObject: OwnHand = null) => ({
  type: TYPES.SET_HAS_ACCEPTED_CALL,
  hasAcceptedCall,
  raiseHandObject,
});
export const setIsInCall = (isInCall: boolean, raiseHandObject: OwnHand = null) => ({
  type: TYPES.SET_IN_CALL,
  isInCall,
  raiseHandObject,
});
/**
 * The reducer takes only the uid from this hand, to update the map; `raiseHandObject` in the state
 * stays as it was.
 */
export const setIsMuted = (raiseHandObject: RaiseHandModel) => ({
  type: TYPES.SET_IS_MUTED,
  raiseHandObject,
});
/** Marks another learner's hand as in call, and leaves the learner's own flags alone. */
export const setSpeaking = ({ uid }: RaiseHandModel) => ({ type: TYPES.SET_SPEAKING, uid });
export const setRAHReasonList = (rahReasonList: RaiseHandSlice['rahReasonList']) => ({
  type: TYPES.SET_RAH_REASON_LIST,
  rahReasonList,
});
export const setIsRAHContextEnabled = (isRAHContextEnabled: boolean) => ({
  type: TYPES.SET_IS_RAH_CONTEXT_ENABLED,
  isRAHContextEnabled,
});
export const setActiveRaiseHandControllerAction = (action: ControllerAction | null) => ({
  type: TYPES.SET_ACTIVE_RAISE_HAND_CONTROLLER_ACTION,
  activeRaiseHandControllerAction: action,
});
export const addApprovedRaiseHandUid = (raiseHandUidToAdd: string) => ({
  type: TYPES.ADD_APPROVED_RAISE_HAND_UID,
  raiseHandUidToAdd,
});
export const removeApprovedRaiseHandUid = (raiseHandUidToRemove: string) => ({
  type: TYPES.REMOVE_APPROVED_RAISE_HAND_UID,
  raiseHandUidToRemove,
});
export const setIsRaiseHandEducatorInviteActive = (isRaiseHandEducatorInviteActive: boolean) => ({
  type: TYPES.SET_IS_RAISE_HAND_EDUCATOR_INVITE_ACTIVE,
  isRaiseHandEducatorInviteActive,
});
export const setCallTransitionState = (callTransitionState: CallTransitionState | null) => ({
  type: TYPES.SET_CALL_TRANSITION_STATE,
  callTransitionState,
});
export const updateRaiseHandSettings = (changes: Partial<RaiseHandSettings>) => ({
  type: TYPES.UPDATE_RAISE_HAND_SETTINGS,
  changes,
});
export const resetRAHMap = () => ({ type: TYPES.RESET_RAH_MAP });
/** Forgets every hand, the learner's own included, and keeps what the class has set. */
export const resetRAHStates = () => ({ type: TYPES.RESET_RAH_STATES });

/**
 * The reducer narrows on `type` within this union, so a new creator has to be listed here before
 * its case can read its payload.
 */
type RaiseHandAction =
  | CommonAction
  | ReturnType<
      | typeof setIsHandRaised
      | typeof addRaiseHands
      | typeof removeRaiseHands
      | typeof setIsHandApproved
      | typeof approveRaiseHand
      | typeof setHasAcceptedCall
      | typeof setIsInCall
      | typeof setIsMuted
      | typeof setSpeaking
      | typeof setRAHReasonList
      | typeof setIsRAHContextEnabled
      | typeof setActiveRaiseHandControllerAction
      | typeof addApprovedRaiseHandUid
      | typeof removeApprovedRaiseHandUid
      | typeof setIsRaiseHandEducatorInviteActive
      | typeof setCallTransitionState
      | typeof updateRaiseHandSettings
      | typeof resetRAHMap
      | typeof resetRAHStates
    >;

export function raiseHandReducer(
  state: RaiseHandSlice = raiseHandInitialState,
  action: RaiseHandAction,
): RaiseHandSlice {
  const { raisedHands, approvedRaiseHandUids } = state;
  // The helpers are called detached from `RaiseHandMapUtil`, so they must not depend on `this`.
  // `setIsMuted` and `approveRaiseHand` are called through the object instead, since those names
  // already belong to action creators in this module.
  const { addRaiseHand, addRaiseHandPrioritizingSorvex, removeRaiseHand, setAcceptedCall, setInCall } =
    RaiseHandMapUtil;
  switch (action.type) {
    case TYPES.SET_IS_HAND_RAISED:
    case TYPES.SET_IS_HAND_APPROVED:
    case TYPES.SET_RAH_REASON_LIST:
    case TYPES.SET_IS_RAH_CONTEXT_ENABLED:
    case TYPES.SET_ACTIVE_RAISE_HAND_CONTROLLER_ACTION:
    case TYPES.SET_IS_RAISE_HAND_EDUCATOR_INVITE_ACTIVE:
    case TYPES.SET_CALL_TRANSITION_STATE: {
      // Everything but `type` goes into the state, so the payload keys of these creators must be
      // names of slice fields.
      const { type: _, ...fields } = action;
      return withFields(state, fields);
    }
    case TYPES.UPDATE_RAISE_HAND_SETTINGS:
      return withFields(state, action.changes);
    case TYPES.SET_HAS_ACCEPTED_CALL:
    case TYPES.SET_IN_CALL: {
      const { type, ...fields } = action;
      // The flag itself is not passed to the helper, only the uid. `setIsInCall(false)` has no
      // hand, so the helper gets undefined as the uid while `isInCall` and `raiseHandObject` are
      // still written.
      const move = type === TYPES.SET_IN_CALL ? setInCall : setAcceptedCall;
      return withFields(state, {
        ...fields,
        raisedHands: move(raisedHands, action.raiseHandObject?.uid),
      });
    }
    case TYPES.SET_IS_MUTED:
      return withFields(state, {
        raisedHands: RaiseHandMapUtil.setIsMuted(raisedHands, action.raiseHandObject.uid),
      });
    case TYPES.SET_SPEAKING:
      return withFields(state, { raisedHands: setInCall(raisedHands, action.uid) });
    case TYPES.APPROVE_RAISE_HAND:
      return withFields(state, { raisedHands: RaiseHandMapUtil.approveRaiseHand(raisedHands, action.uid) });
    case TYPES.ADD_RAISE_HANDS: {
      const add = action.prioritizeSorvexLearners ? addRaiseHandPrioritizingSorvex : addRaiseHand;
      const hands = add(raisedHands, action.raiseHandsToAdd, action.replace);
      // Looks in the new map, not the old one, and counts a missing hand as 'PENDING'. With
      // approved uids a, b and c, where the new map has a past 'PENDING', b at 'PENDING' and no c,
      // only a stays.
      const isStillApproved = (uid: string) => (hands.get(uid)?.state ?? 'PENDING') !== 'PENDING';
      // Only a replacement can make approvals stale wholesale, so a plain addition keeps the list
      // untouched. Filtering preserves the order of approval.
      return {
        ...state,
        raisedHands: hands,
        approvedRaiseHandUids: action.replace
          ? approvedRaiseHandUids.filter(isStillApproved)
          : approvedRaiseHandUids,
      };
    }
    case TYPES.REMOVE_RAISE_HANDS:
      // Touches the map only; a uid in `approvedRaiseHandUids` has to be taken out with its own
      // action.
      return withFields(state, { raisedHands: removeRaiseHand(raisedHands, action.raiseHandsToRemove) });
    case TYPES.ADD_APPROVED_RAISE_HAND_UID:
      // Appending keeps the order of approval. Duplicates are not checked: a uid added twice is
      // listed twice, and one removal takes out both.
      return { ...state, approvedRaiseHandUids: [...approvedRaiseHandUids, action.raiseHandUidToAdd] };
    case TYPES.REMOVE_APPROVED_RAISE_HAND_UID: {
      const rest = approvedRaiseHandUids.filter((uid) => uid !== action.raiseHandUidToRemove);
      // An unknown uid returns the same state object, so nothing that depends on the slice is
      // updated for it.
      return rest.length === approvedRaiseHandUids.length ? state : { ...state, approvedRaiseHandUids: rest };
    }
    case TYPES.RESET_RAH_MAP:
      // Makes a fresh map instead of reusing the one in the initial state. The learner's own
      // flags, such as `isHandRaised`, are kept; `RESET_RAH_STATES` clears those as well.
      return { ...state, raisedHands: new Map(), approvedRaiseHandUids: [] };
    case TYPES.RESET_RAH_STATES: {
      // These fields describe the class rather than a request and must outlive the reset. A new
      // class-wide field has to be added here and below, or it falls back to its initial value
      // each time the hands are forgotten. The cooldown's end is among them, so a reset does not
      // cut a running cooldown short.
      const {
        rahReasonList,
        isRAHContextEnabled,
        isRaiseHandEnabled,
        rahCooldownTime,
        RHCooldownExpiryTime,
      } = state;
      // The initial state is spread first so that the kept fields override it.
      return {
        ...raiseHandInitialState,
        rahReasonList,
        isRAHContextEnabled,
        isRaiseHandEnabled,
        rahCooldownTime,
        RHCooldownExpiryTime,
      };
    }
    // Unlike the reset above, this drops the class settings too.
    case CommonActionTypes.RESET_STORE:
      return raiseHandInitialState;
    default:
      return state;
  }
}

/**
 * Names just the two parts of the store that the selectors read, so any larger state that contains
 * them fits.
 */
type Root = ClassDataRoot & { readonly raiseHand: RaiseHandSlice };

/**
 * The map is keyed by uid, so the user id from the class data finds the learner's hand. Undefined
 * means that the map has no hand for them.
 */
export const selectOwnHand = ({ raiseHand, classData }: Root): RaiseHandModel | undefined =>
  raiseHand.raisedHands.get(classData.userId ?? '');

/**
 * Judges by the hand's state in the map, not by the `isInCall` flag, so it follows changes that
 * reach the map alone.
 */
export const selectIsOwnCallActive = (state: Root): boolean => isCallActive(selectOwnHand(state)?.state);

/** What the learner gives up by leaving the class. */
export function selectLossOnLeaving(
  state: Root,
): 'CALL_ACTIVE' | 'INVITE_ACTIVE' | 'HAND_RAISED' | undefined {
  // The order sets the priority, because several of these can hold at once: with an invite active
  // and a hand raised, the answer is 'INVITE_ACTIVE', and an active call outranks both.
  if (selectIsOwnCallActive(state)) return 'CALL_ACTIVE';
  if (state.raiseHand.isRaiseHandEducatorInviteActive) return 'INVITE_ACTIVE';
  // Reads the flag instead of the map, so a request the server has not answered yet counts as
  // well.
  return state.raiseHand.isHandRaised ? 'HAND_RAISED' : undefined;
}

/** Raise hand is offered in this class right now. */
export const selectShouldShowRaiseHand = ({ raiseHand, classData }: Root): boolean =>
  raiseHand.isRaiseHandEnabled &&
  classData.isLive &&
  classData.rahFeatureEnabled === true &&
  !classData.isLiveDVR;
