import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { selectAccessControl, shareAccessControl } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { getAppropriateParams } from '@kovani/app/utils/getAppropriateParams';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

/** Only for a goal that is new to this run. */
const shareNewAccessControl =
  (goalUid: string): Thunk<unknown, RootState> =>
  (dispatch, getState) =>
    selectAccessControl(getState(), goalUid) ?? dispatch(shareAccessControl(goalUid));

const actions = { findTopologyNode, shareNewAccessControl };

type Props = BaseScreenProps & BoundActionCreators<typeof actions>;

/** Opens a special class: in the host app, or where the goal's learners book their classes. */
class SpecialClassDetailsLanding extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const params = getAppropriateParams(this.props) ?? {};
    const { uid, goal } = readRecord(params.course);
    const course = { uid: readText(uid) };
    const goalUid = readText(readRecord(goal).uid);
    if (!course.uid || !goalUid) return this.giveUp();
    const node = await this.awaited(this.props.findTopologyNode(goalUid));
    if (!node) return this.giveUp();

    this.props.shareNewAccessControl(goalUid);
    if (node.isBookClassAvailable) {
      return navigationHelper.gotoBookClassDetailScreen(
        navigation,
        course.uid,
        { uid: goalUid, name: readText(readRecord(goal).name, node.title) },
        true,
      );
    }
    return navigationHelper.gotoSpecialClassDetailsScreen(
      navigation,
      course,
      true,
      readFlag(params.redirectToClass),
      readRecord(params.extraEventsData),
      readText(params.sourceSection),
      readFlag(params.refreshData),
      readFlag(params.isFromEducatorFreeClass),
    );
  }
}

export default customConnect(
  null,
  (dispatch) => custombindActionCreators(actions, dispatch, 'SpecialClassDetailsLanding'),
  'SpecialClassDetailsLanding',
)(withKvTheme(SpecialClassDetailsLanding));
