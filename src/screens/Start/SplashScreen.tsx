import { BaseScreen, type BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { CREDIT_SHOWN_TIME, storage } from '@kovani/app/services/storage';
import {
  type LaunchProperties,
  resetAppStartTime,
  resetDeepLinkUrl,
  resetDefaultLandingToZelraExp,
  selectLaunchProperties,
  selectUser,
  setIsDeepLinkOpen,
  setStreakSetupCalled,
  type UserRootState,
} from '@kovani/app/store/slices/user';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { settings } from '@kovani/platform/settings';
import { leaveBreadcrumb } from '@kovani/platform/telemetry/crashReporter';
import { findFirstScreen } from './findFirstScreen';
import { settleGoal } from './settleGoal';

const REPLACE_PAUSE = 150;

/** So long a screen's start waits for the learner's goal. A home waits for its own goal by itself. */
const GOAL_TIME_LIMIT = 1500;

const actions = {
  resetAppStartTime,
  resetDeepLinkUrl,
  resetDefaultLandingToZelraExp,
  setIsDeepLinkOpen,
  setStreakSetupCalled,
  settleGoal,
};

interface Props extends BaseScreenProps, BoundActionCreators<typeof actions> {
  readonly auth: LaunchProperties;
  readonly isStreakSetupCalled: boolean;
}

/** The first route, empty behind the phone's own splash picture: settles the goal and follows the address. */
class SplashScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    const { auth, navigation } = this.props;
    const address = openableAddress(navigation.getParam('internalResetLink')) || openableAddress(auth.url);
    const goalUid = auth.user_default_goal_id || auth.user_feed_goal_id || '';

    if (auth.app_start_time !== undefined) this.props.resetAppStartTime();
    if (address) this.#follow(address, goalUid);
    this.props.resetDefaultLandingToZelraExp();
    if (auth.is_anonymous && !auth.is_subscribed_to_goal) {
      storage.change(CREDIT_SHOWN_TIME, (stored) => stored || 45);
    }
  }

  #follow(address: string, goalUid: string) {
    const { isStreakSetupCalled, navigation, user = null } = this.props;
    const goalSettled = this.props.settleGoal(goalUid);
    this.props.setIsDeepLinkOpen();
    this.props.resetDeepLinkUrl();
    const { routeName, params } = findFirstScreen(address, user, goalUid);
    if (!isStreakSetupCalled) {
      activity.setupStreak?.();
      this.props.setStreakSetupCalled();
    }
    leaveBreadcrumb('path and routeName', { path: address, routeName });
    const awaited = routeName === 'GoalHome' ? undefined : goalSettled;
    this.whenResolved(withTimeLimit(awaited, GOAL_TIME_LIMIT), () =>
      this.after(REPLACE_PAUSE, () => {
        if (!navigation.replace(routeName, params)) navigation.replace('GoalHome', { goalId: goalUid });
      }),
    );
  }

  override render() {
    const { colors } = this.props.theme;
    return (
      <ScreenWrapper
        hideToolbar
        style={{ backgroundColor: colors.white, alignItems: 'center', justifyContent: 'center' }}
      />
    );
  }
}

/** Addresses that only count a click on a link lead nowhere. */
function openableAddress(link: unknown): string {
  const url = readText(link);
  return settings.webHosts.some((host) => url.includes(`${host}/webview/open?link_click_id=`)) ? '' : url;
}

const mapState = (state: UserRootState) => ({
  auth: selectLaunchProperties(state),
  user: selectUser(state),
  isStreakSetupCalled: state.user.isStreakSetupCalled,
});

export default customConnect(
  mapState,
  (dispatch) => custombindActionCreators(actions, dispatch, 'SplashScreen'),
  'SplashScreen',
)(withKvTheme(SplashScreen));
