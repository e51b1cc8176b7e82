import { currentGoalFromHost, currentGoalFromNode } from '../../models/CurrentGoal';
import { EVENT_BUS_SETUP_TTK, eventBus } from '../../services/eventBus';
import { IS_DARK_MODE_OPTION_VISIBLE, storage } from '../../services/storage';
import type { Thunk } from '../../store/requestAction';
import { getTopologyNodeSelf } from '../../store/slices/topology';
import {
  selectLaunchProperties,
  selectUser,
  setCurrentGoalProps,
  type UserRootState,
  updateDarkModeOptionVisibility,
} from '../../store/slices/user';
import { isRecord, parseJson } from '../../utils/read';

/** The learner sees the goal's first screen before a sales sheet is prepared. */
const SALES_SHEET_PAUSE = 500;

/** Makes the goal that the app starts with the learner's current one. */
export const settleGoal =
  (goalUid: string): Thunk<Promise<void>, UserRootState> =>
  async (dispatch, getState) => {
    dispatch(offerDarkMode());
    const subscribed = selectUser(getState())?.zelraSubscriptionUids ?? [];
    const given = parseJson(selectLaunchProperties(getState()).current_goal);
    if (isRecord(given)) {
      const goal = currentGoalFromHost(given, subscribed.includes(goalUid));
      dispatch(setCurrentGoalProps(goal));
    } else if (goalUid) {
      const answer = await dispatch(getTopologyNodeSelf(goalUid));
      if (answer)
        dispatch(setCurrentGoalProps(currentGoalFromNode(answer.result, subscribed.includes(goalUid))));
    }
    setTimeout(() => eventBus.publish(EVENT_BUS_SETUP_TTK, {}), SALES_SHEET_PAUSE);
  };

/** The choice of the dark theme is offered from the second start on. */
const offerDarkMode = (): Thunk<Promise<void>> => async (dispatch) => {
  const wasStartedBefore = (await storage.get(IS_DARK_MODE_OPTION_VISIBLE)) !== null;
  dispatch(updateDarkModeOptionVisibility(wasStartedBefore));
  storage.set(IS_DARK_MODE_OPTION_VISIBLE, true);
};
