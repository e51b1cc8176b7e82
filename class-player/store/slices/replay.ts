/*
 * Holds two independent switches, one for the replay's event data and one for the chat socket.
 * Each has a creator whose payload the reducer writes to the field of the same name, and a store
 * reset turns both off again.
 */
import { byName } from '@kovani/class-player/utils/byName';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

export const ReplayActionTypes = byName('SET_IS_REPLAY_DATA_PROCESSED', 'SET_CAN_SETUP_SOCKET');

interface ReplayState {
  /** The full event file is on the timeline. */
  readonly isReplayDataProcessed: boolean;
  /** The chat socket may connect; live classes use this too. */
  readonly canSetupSocket: boolean;
}

/**
 * Both start closed, so whoever waits for either must see it set explicitly, and again after each
 * store reset.
 */
export const replayInitialState: ReplayState = { isReplayDataProcessed: false, canSetupSocket: false };

export const setIsReplayDataProcessed = (isReplayDataProcessed: boolean) => ({
  type: ReplayActionTypes.SET_IS_REPLAY_DATA_PROCESSED,
  isReplayDataProcessed,
});
export const setCanSetupSocket = (canSetupSocket: boolean) => ({
  type: ReplayActionTypes.SET_CAN_SETUP_SOCKET,
  canSetupSocket,
});

type ReplayAction = CommonAction | ReturnType<typeof setIsReplayDataProcessed | typeof setCanSetupSocket>;

export function replayReducer(state: ReplayState = replayInitialState, action: ReplayAction): ReplayState {
  switch (action.type) {
    case ReplayActionTypes.SET_IS_REPLAY_DATA_PROCESSED:
    case ReplayActionTypes.SET_CAN_SETUP_SOCKET: {
      const { type: _, ...field } = action;
      // One branch serves both actions because each carries a single field besides `type`.
      return withFields(state, field);
    }
    case CommonActionTypes.RESET_STORE:
      return replayInitialState;
    default:
      return state;
  }
}
