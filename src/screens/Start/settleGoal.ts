import { currentGoalFromHost } from '@kovani/app/models/CurrentGoal';
import { EVENT_BUS_SETUP_TTK, eventBus } from '@kovani/app/services/eventBus';
import { IS_DARK_MODE_OPTION_VISIBLE, storage } from '@kovani/app/services/storage';
import { loadCurrentGoal } from '@kovani/app/store/loadCurrentGoal';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  selectLaunchProperties,
  selectUser,
  setCurrentGoalProps,
  type UserRootState,
  updateDarkModeOptionVisibility,
} from '@kovani/app/store/slices/user';
import { parseJson, readRecord, readText } from '@kovani/platform/read';

/** The learner sees the goal's first screen before a sales sheet is prepared. */
const SALES_SHEET_PAUSE = 500;

/** Makes the goal that the app starts with the learner's current one: as the host app tells it, or the server. */
export const settleGoal =
  (goalUid: string): Thunk<Promise<void>, UserRootState> =>
  async (dispatch, getState, screenKey) => {
    dispatch(offerDarkMode());
    const isSubscribed = (uid: string) =>
      selectUser(getState())?.zelraSubscriptionUids.includes(uid) ?? false;
    const given = readRecord(parseJson(selectLaunchProperties(getState()).current_goal));
    const givenUid = readText(given.uid);
    if (givenUid) dispatch(setCurrentGoalProps(currentGoalFromHost(given, isSubscribed(givenUid))));
    else if (goalUid) await loadCurrentGoal(goalUid, isSubscribed(goalUid))(dispatch, getState, screenKey);
    setTimeout(() => eventBus.publish(EVENT_BUS_SETUP_TTK, {}), SALES_SHEET_PAUSE);
  };

/** The choice of the dark theme is offered from the second start on. */
const offerDarkMode = (): Thunk<Promise<void>> => async (dispatch) => {
  const wasStartedBefore = (await storage.get(IS_DARK_MODE_OPTION_VISIBLE)) !== null;
  dispatch(updateDarkModeOptionVisibility(wasStartedBefore));
  storage.set(IS_DARK_MODE_OPTION_VISIBLE, true);
};
