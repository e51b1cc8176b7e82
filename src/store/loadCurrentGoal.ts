import { type CurrentGoal, currentGoalFromNode } from '@kovani/app/models/CurrentGoal';
import type { Thunk } from './requestAction';
import { type ExploreRootState, getFollowedObjectives } from './slices/explore';
import { getTopologyNodeSelf } from './slices/topology';
import { selectUser, setCurrentGoalProps, type UserRootState } from './slices/user';

let requestCount = 0;
/** Requests up to this number have been superseded. */
let lastSettled = 0;

/** Call when the goal is settled without a request, so that no pending response replaces it. */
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
    const response = await dispatch({ ...getTopologyNodeSelf(goalUid), screenKey });
    const goal = currentGoalFromNode(response?.result, isSubscribed);
    if (!goal.uid || request <= lastSettled || !isWanted()) return undefined;
    lastSettled = request;
    dispatch(setCurrentGoalProps(goal));
    return goal;
  };

/** The goal to open when the host app names none: a subscribed one, or else the first followed one. */
export const findOwnGoalUid =
  (): Thunk<Promise<string | undefined>, UserRootState & ExploreRootState> =>
  async (dispatch, getState, screenKey) => {
    const [subscribedUid] = selectUser(getState())?.zelraSubscriptionUids ?? [];
    if (subscribedUid) return subscribedUid;
    const firstFollowed = () => getState().explore.followedObjectives?.[0]?.uid;
    if (!firstFollowed()) await dispatch({ ...getFollowedObjectives(), screenKey });
    return firstFollowed();
  };
