import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import type { Thunk } from '@kovani/app/store/requestAction';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { selectAccessControl, shareAccessControl } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { readFlag, readRecord, readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader('SpecialClassDetailsLanding', {
  course: readRecord,
  isFromEducatorFreeClass: readFlag,
});

/** Only for a goal that hasn't been loaded in this run. */
const shareNewAccessControl =
  (goalUid: string): Thunk<unknown, RootState> =>
  (dispatch, getState) =>
    selectAccessControl(getState(), goalUid) ?? dispatch(shareAccessControl(goalUid));

const actions = { findTopologyNode, shareNewAccessControl };

type Props = ConnectedProps<null, typeof actions>;

/** Opens a special class in the host app, or the booking screen if the goal uses bookings. */
class SpecialClassDetailsLanding extends RedirectScreen<Props> {
  protected override async redirect() {
    const { navigation } = this.props;
    const params = readParams(this.props.navigation);
    const { uid, goal } = params.course;
    const course = { uid: readText(uid) };
    const goalUid = readText(readRecord(goal).uid);
    if (!course.uid || !goalUid) return this.giveUp();
    const node = await this.whileMounted(() => this.props.findTopologyNode(goalUid));
    if (!node) return this.giveUpRequest();

    this.props.shareNewAccessControl(goalUid);
    if (node.isBookClassAvailable) {
      return navigationHelper.gotoBookClassDetailScreen(
        navigation,
        course.uid,
        { uid: goalUid, name: readText(readRecord(goal).name, node.title) },
        true,
      );
    }
    return navigationHelper.openSpecialClassInHost(navigation, course, {
      replace: true,
      isFromEducatorFreeClass: params.isFromEducatorFreeClass,
    });
  }
}

export default connectScreen('SpecialClassDetailsLanding', null, actions, SpecialClassDetailsLanding);
