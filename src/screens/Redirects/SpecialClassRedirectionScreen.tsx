import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader('SpecialClassRedirectionScreen', { goalId: readText });

const actions = { findTopologyNode };

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** Opens a goal's special classes, or its bookable classes. */
class SpecialClassRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const { goalId } = readParams(navigation);
    const goal = await this.findGoal(goalId);
    if (!goal) return goalId ? this.giveUpRequest() : this.giveUp();
    return goal.isBookClassFeatureAvailable
      ? navigationHelper.gotoBookClassLandingScreen(navigation, goal, true)
      : navigationHelper.gotoNewSpecialHomeScreen(navigation, goal);
  }

  private async findGoal(uid: string) {
    if (!uid) return this.props.currentGoal;
    const node = await this.whileMounted(() => this.props.findTopologyNode(uid));
    return node && { uid, name: node.title, isBookClassFeatureAvailable: node.isBookClassAvailable };
  }
}

const mapState = (state: UserRootState, { navigation }: ScreenProps) => ({
  currentGoal: selectPageGoal(state, navigation),
});

export default connectScreen(
  'SpecialClassRedirectionScreen',
  mapState,
  actions,
  SpecialClassRedirectionScreen,
);
