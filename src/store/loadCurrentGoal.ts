import { type CurrentGoal, currentGoalFromNode } from '@kovani/app/models/CurrentGoal';
import type { Thunk } from './requestAction';
import { getTopologyNodeSelf } from './slices/topology';
import { setCurrentGoalProps } from './slices/user';

/** Makes a goal the learner's current one; the earlier one stays when the server doesn't tell about it. */
export const loadCurrentGoal =
  (goalUid: string, isSubscribed: boolean): Thunk<Promise<CurrentGoal | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const answer = await dispatch({ ...getTopologyNodeSelf(goalUid), screenKey });
    const goal = currentGoalFromNode(answer?.result, isSubscribed);
    if (!goal.uid) return undefined;
    dispatch(setCurrentGoalProps(goal));
    return goal;
  };
