import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { selectCurrentGoal, type UserRootState } from '@kovani/app/store/slices/user';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const actions = { findTopologyNode };

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly currentGoal: CurrentGoal | null;
}

/** Opens the special classes of a goal, or the classes that its learners book. */
class SpecialClassRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const goal = await this.findGoal(readText(navigation.getParam('goalId')));
    if (!goal) return this.giveUp();
    return goal.isBookClassFeatureAvailable
      ? navigationHelper.gotoBookClassLandingScreen(navigation, goal, true)
      : navigationHelper.gotoNewSpecialHomeScreen(navigation, goal);
  }

  private async findGoal(uid: string) {
    if (!uid) return this.props.currentGoal;
    const node = await this.awaited(this.props.findTopologyNode(uid));
    return node && { uid, name: node.title, isBookClassFeatureAvailable: node.isBookClassAvailable };
  }
}

export default customConnect(
  (state: UserRootState) => ({ currentGoal: selectCurrentGoal(state) }),
  (dispatch) => custombindActionCreators(actions, dispatch, 'SpecialClassRedirectionScreen'),
  'SpecialClassRedirectionScreen',
)(withKvTheme(SpecialClassRedirectionScreen));
