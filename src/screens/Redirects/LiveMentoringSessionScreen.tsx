import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { activity } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

const readParams = paramsReader('LiveMentoringSessionScreen', {
  session: readJsonParam,
  lm_event_data: readJsonParam,
  is_free_trial: readFlag,
  should_reinit: readFlag,
});

type Props = ConnectedProps<typeof mapState>;

/** Opens a session with a mentor in the player. */
class LiveMentoringSessionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const params = readParams(this.props.navigation);
    const session = params.session;
    const eventData = params.lm_event_data;
    if (!session?.uid || !eventData) return this.giveUp();
    const isFreeTrial = params.is_free_trial;
    return navigationHelper.openMentoringSession(this.props.navigation, session, {
      lmEventData: eventData,
      goalId: this.props.currentGoal?.uid ?? '',
      replace: true,
      goToScreen: isFreeTrial ? (result: unknown) => activity.setFreeTrialCallback?.(result) : undefined,
      shouldReinitLayer: params.should_reinit,
    });
  }
}

const mapState = (state: UserRootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
});

export default connectScreen('LiveMentoringSessionScreen', mapState, null, LiveMentoringSessionScreen);
