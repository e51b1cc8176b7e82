import { type CurrentGoal, currentGoalFromNode } from '@kovani/app/models/CurrentGoal';
import type { Thunk } from './requestAction';
import { type ExploreRootState, getFollowedObjectives } from './slices/explore';
import { getTopologyNodeSelf } from './slices/topology';
import { selectCurrentGoal, selectUser, setCurrentGoalProps, type UserRootState } from './slices/user';

let requestCount = 0;
/** Requests up to this number have been superseded. */
let lastSettled = 0;

/** Call when the goal is set without a request, so that no pending response replaces it. */
export function supersedeGoalRequests(): void {
  lastSettled = requestCount;
}

/**
 * Loads a goal and makes it the current one. Resolves to undefined, and changes nothing, if the request fails,
 * a newer one has already set the goal, or the caller no longer wants it.
 */
export const loadCurrentGoal =
  (goalUid: string, isSubscribed: boolean, isWanted = () => true): Thunk<Promise<CurrentGoal | undefined>> =>
  async (dispatch, _getState, screenKey) => {
    const request = ++requestCount;
    const node = (await dispatch({ ...getTopologyNodeSelf(goalUid), screenKey }))?.data;
    if (!node?.uid || request <= lastSettled || !isWanted()) return undefined;
    lastSettled = request;
    const goal = currentGoalFromNode(node, isSubscribed);
    dispatch(setCurrentGoalProps(goal));
    return goal;
  };

/** The goal to open when none is requested: the current, a subscribed or the first followed one. */
export const findOwnGoalUid =
  (): Thunk<Promise<string | undefined>, UserRootState & ExploreRootState> =>
  async (dispatch, getState, screenKey) => {
    const find = () =>
      selectCurrentGoal(getState())?.uid ||
      selectUser(getState())?.zelraSubscriptionUids[0] ||
      getState().explore.followedObjectives?.[0]?.uid;
    const known = find();
    if (known) return known;
    await dispatch({ ...getFollowedObjectives(), screenKey });
    // Another goal may have been opened during the request.
    return find();
  };
