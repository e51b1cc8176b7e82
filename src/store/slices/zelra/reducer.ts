import type { PlainAction } from '../../requestAction';
import { reducerOf } from '../../sliceTools';
import { courseHandlers } from './courseHandlers';
import { planHandlers } from './planHandlers';
import { runningRequestsReducer } from './runningRequests';
import { initialState, type ZelraState } from './state';

const dataReducer = reducerOf(initialState, { ...courseHandlers, ...planHandlers });

export const zelraReducer = (state: ZelraState | undefined, action: PlainAction): ZelraState =>
  dataReducer(runningRequestsReducer(state, action), action);

/** Keeps the plan that a guest chose across login. */
export const keepForNextLearner = ({ referralData }: ZelraState): ZelraState => ({
  ...initialState,
  referralData,
});
