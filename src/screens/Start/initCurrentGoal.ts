import { currentGoalFromHost } from '@kovani/app/models/CurrentGoal';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { EVENT_BUS_SETUP_TTK, eventBus } from '@kovani/app/services/eventBus';
import { IS_DARK_MODE_OPTION_VISIBLE, storage } from '@kovani/app/services/storage';
import { findOwnGoalUid, loadCurrentGoal, supersedeGoalRequests } from '@kovani/app/store/loadCurrentGoal';
import type { Thunk } from '@kovani/app/store/requestAction';
import {
  selectLaunchProperties,
  selectUser,
  setCurrentGoalProps,
  type UserRootState,
  updateDarkModeOptionVisibility,
} from '@kovani/app/store/slices/user';
import { parseJson, readRecord, readText } from '@kovani/platform/read';

/** Lets the goal's first screen render before a sales sheet is prepared. */
const SALES_SHEET_PAUSE = 500;

/** Sets the current goal at launch, from the host app's data or else from the server. */
export const initCurrentGoal =
  (goalUid: string): Thunk<Promise<void>, UserRootState> =>
  async (dispatch, getState, screenKey) => {
    dispatch(offerDarkMode());
    const hasPlan = (uid: string) => goalAccess(selectUser(getState()), uid).hasPlan;
    const given = readRecord(parseJson(selectLaunchProperties(getState()).current_goal));
    const givenUid = readText(given.uid);
    if (givenUid) {
      supersedeGoalRequests();
      dispatch(setCurrentGoalProps(currentGoalFromHost(given, hasPlan(givenUid))));
    } else {
      const uid = goalUid || (await dispatch(findOwnGoalUid()));
      if (uid) await loadCurrentGoal(uid, hasPlan(uid))(dispatch, getState, screenKey);
    }
    setTimeout(() => eventBus.publish(EVENT_BUS_SETUP_TTK, {}), SALES_SHEET_PAUSE);
  };

/** Dark mode is offered from the second launch on. */
const offerDarkMode = (): Thunk<Promise<void>> => async (dispatch) => {
  const wasStartedBefore = (await storage.get(IS_DARK_MODE_OPTION_VISIBLE)) !== null;
  dispatch(updateDarkModeOptionVisibility(wasStartedBefore));
  storage.set(IS_DARK_MODE_OPTION_VISIBLE, true);
};
