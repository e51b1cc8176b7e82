import { readText } from '@kovani/platform/read';
import type { CurrentGoal } from '../../models/CurrentGoal';
import { navigationHelper } from '../../navigation/navigationHelper';
import type { BaseScreenProps } from '../../screen-frame/BaseScreen';
import { findTopologyNode } from '../../store/slices/topology';
import { selectCurrentGoal, type UserRootState } from '../../store/slices/user';
import { type BoundActionCreators, custombindActionCreators, customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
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
