import type { FeedbackTypes } from '@kovani/class-player/constants/codes';
import type { UnknownRecord } from '@kovani/platform/read';
import { type CommonAction, CommonActionTypes } from '../commonActions';
import { withFields } from '../fields';

/** In seconds. */
export interface SessionTiming {
  /** The scheduled start, since the epoch; 0 if unknown. */
  readonly startedAt: number;
  readonly duration: number;
  /** The grace period after `duration`. */
  readonly extraTime: number;
  /** How long after the start the mentor may still join; 0 for no limit. */
  readonly maxWaitingTime: number;
}

/** What the views of a one-to-one session share. */
export interface MentoringState {
  /** Null until the room has answered. */
  readonly timing: SessionTiming | null;
  readonly publisher: UnknownRecord;
  readonly liveMentoringPublisherJoined: boolean;
  readonly learnerConnectedOnCall: boolean;
  readonly isEducatorTalking: boolean;
  readonly isMuted: boolean;
  readonly isMicrophoneMissing: boolean;
  /** A counselling call has just connected. */
  readonly showConnectedStateForQMVForSalesSession: boolean;
  readonly showLeaveSessionDialog: boolean;
  /** The dialog asks because another class is to open. */
  readonly isLeavingForClass: boolean;
  /** The server has accepted that the mentor didn't come. */
  readonly isCancellationConfirmed: boolean;
  readonly canShowLiveMentoringFeedback: boolean;
  /** Empty while the feedback screen is closed. */
  readonly feedbackType: (typeof FeedbackTypes)[keyof typeof FeedbackTypes];
}

const initialState: MentoringState = {
  timing: null,
  publisher: {},
  liveMentoringPublisherJoined: false,
  learnerConnectedOnCall: false,
  isEducatorTalking: false,
  isMuted: false,
  isMicrophoneMissing: false,
  showConnectedStateForQMVForSalesSession: false,
  showLeaveSessionDialog: false,
  isLeavingForClass: false,
  isCancellationConfirmed: false,
  canShowLiveMentoringFeedback: false,
  feedbackType: '',
};

const UPDATE_MENTORING = 'UPDATE_MENTORING' as const;

export const updateMentoring = (changes: Partial<MentoringState>) => ({ type: UPDATE_MENTORING, changes });

export function mentoringReducer(
  state: MentoringState = initialState,
  action: CommonAction | ReturnType<typeof updateMentoring>,
): MentoringState {
  if (action.type === UPDATE_MENTORING) return withFields(state, action.changes);
  return action.type === CommonActionTypes.RESET_STORE ? initialState : state;
}
