import type { PlainAction } from '../../requestAction';
import { reducerOf } from '../../sliceTools';
import { courseAnswers } from './courseAnswers';
import { planAnswers } from './planAnswers';
import { runningRequestsReducer } from './runningRequests';
import { initialState, type ZelraState } from './state';

const answersReducer = reducerOf(initialState, { ...courseAnswers, ...planAnswers });

export const zelraReducer = (state: ZelraState | undefined, action: PlainAction): ZelraState =>
  answersReducer(runningRequestsReducer(state, action), action);

/** Who was sent to log in with a plan chosen finds it again as the learner that they then are. */
export const keepForNextLearner = ({ referralData }: ZelraState): ZelraState => ({
  ...initialState,
  referralData,
});
