import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import { customConnect } from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { activity } from '@kovani/platform/host';
import { readFlag } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';
import { readJsonParam } from './readJsonParam';

interface Props extends BaseScreenProps {
  readonly currentGoal: CurrentGoal | null;
}

/** Opens a session with a mentor in the player. */
class LiveMentoringSessionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const params = getAppropriateParams(this.props) ?? {};
    const session = readJsonParam(params.session);
    const eventData = readJsonParam(params.lm_event_data);
    if (!session?.uid || !eventData) return this.giveUp();
    const isFreeTrial = readFlag(params.is_free_trial);
    return navigationHelper.gotoLiveMentoringLiveClassScreen(
      this.props.navigation,
      session,
      eventData,
      this.props.currentGoal?.uid ?? '',
      true,
      isFreeTrial ? (result: unknown) => activity.setFreeTrialCallback?.(result) : undefined,
      readFlag(params.should_reinit),
    );
  }
}

export default customConnect(
  (state: UserRootState) => ({ currentGoal: selectCurrentGoal(state) }),
  null,
  'LiveMentoringSessionScreen',
)(withKvTheme(LiveMentoringSessionScreen));
