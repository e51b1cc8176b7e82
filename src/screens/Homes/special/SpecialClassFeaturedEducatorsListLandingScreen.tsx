/*
 * Decides which list of featured educators to open and draws nothing but a loader meanwhile. On
 * mount findVariation works out the learner's variation, with a time limit on the wait. The test
 * variation opens the host app's list if the host has one, and any other variation opens this
 * app's list in place of this screen.
 */
import { AB_EDUCATOR_GOALS, EXPERIMENT_KEYS } from '@kovani/app/analytics/experimentKeys';
import { openInHost, openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  CONTROL_VARIATION,
  joinExperiment,
  loadThresholds,
  TEST1_VARIATION,
} from '@kovani/app/store/experiments';
import type { Thunk } from '@kovani/app/store/requestAction';
import { entryOf } from '@kovani/app/store/sliceTools';
import type { RootState } from '@kovani/app/store/store';
import { Utils } from '@kovani/app/store/utils';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';

const EXPERIMENT = EXPERIMENT_KEYS.EDUCATOR_FOLLOW_HOOKS;

/** How long the learner waits for the experiment before the app's own list opens. */
const TIME_LIMIT = 3000;

const readParams = paramsReader('SpecialClassFeaturedEducatorsListLandingScreen', {
  goalId: required(readText),
});

/** The learner's variation. It is chosen once, and only for some goals. */
const findVariation =
  (goalUid: string): Thunk<Promise<string>, RootState> =>
  async (dispatch, getState) => {
    // Goals outside the experiment return here, before anything is requested or joined.
    if (!AB_EDUCATOR_GOALS.includes(goalUid)) return CONTROL_VARIATION;
    // The thresholds are loaded once, while their record is still empty. The state is read again
    // after the wait, since a copy taken before it could be out of date.
    if (Object.keys(getState().user.isExpCMSTime).length === 0) await dispatch(loadThresholds());
    const chosen = entryOf(getState().user.experiments, EXPERIMENT);
    // The stored variation is returned only if both conditions hold; otherwise joinExperiment
    // supplies one.
    if (chosen && Utils.shouldInitExperiment(EXPERIMENT, goalUid)) return chosen;
    return dispatch(joinExperiment(EXPERIMENT, goalUid));
  };

const actions = { findVariation };

/** Leads to a goal's featured educators: in the host app or, as for most learners, in this one. */
class SpecialClassFeaturedEducatorsListLandingScreen extends BaseScreen<
  ConnectedProps<null, typeof actions>
> {
  protected override onScreenMount() {
    const { navigation } = this.props;
    const { goalId } = readParams(navigation);
    this.whenResolved(withTimeLimit(this.props.findVariation(goalId), TIME_LIMIT), (variation) => {
      if (variation === TEST1_VARIATION && activity.gotoFeaturedEducatorsScreen) {
        openInHost('gotoFeaturedEducatorsScreen', goalId);
        // Takes the loader off the stack, so that the learner doesn't come back to it from the
        // host's list. `replace` does the same for the app's own list.
        this.goBack();
      } else {
        openRoute(navigation, 'SpecialClassFeaturedEducatorsListScreen', { goalId, replace: true });
      }
    });
  }

  protected override renderScreen() {
    return this.getLoader();
  }
}

export default connectScreen(
  'SpecialClassFeaturedEducatorsListLandingScreen',
  null,
  actions,
  SpecialClassFeaturedEducatorsListLandingScreen,
);
