import { leaveBreadcrumb } from '@kovani/platform/crashReporter';
import { activity } from '@kovani/platform/host';
import { settings } from '@kovani/platform/settings';
import { hideSplash } from '@kovani/platform/splash';
import { BaseScreen, type BaseScreenProps } from '../../screen-frame/BaseScreen';
import { CREDIT_SHOWN_TIME, storage } from '../../services/storage';
import type { Dispatch } from '../../store/requestAction';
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
} from '../../store/slices/user';
import { customConnect } from '../../store/storeHelpers';
import { withKvTheme } from '../../ui-components/KvPrimitives';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';
import { readText } from '../../utils/read';
import { findFirstScreen } from './findFirstScreen';
import { settleGoal } from './settleGoal';

const REPLACE_PAUSE = 150;

/** The next screen is drawn by then, so that the learner sees no empty page. */
const NEXT_SCREEN_TIME = 80;

interface Props extends BaseScreenProps {
  readonly auth: LaunchProperties;
  readonly isStreakSetupCalled: boolean;
  readonly dispatch: Dispatch;
}

/** The first route, empty behind the phone's own splash picture: settles the goal and follows the address. */
class SplashScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    const { auth, dispatch, navigation } = this.props;
    const address = readText(navigation.getParam('internalResetLink')) || openableAddress(auth.url);
    const goalUid = auth.user_default_goal_id || auth.user_feed_goal_id || '';

    if (auth.app_start_time !== undefined) dispatch(resetAppStartTime());
    if (address) {
      dispatch(settleGoal(goalUid));
      this.#follow(address, goalUid);
    }
    dispatch(resetDefaultLandingToZelraExp());
    if (auth.is_anonymous && !auth.is_subscribed_to_goal) {
      storage.change(CREDIT_SHOWN_TIME, (stored) => stored || 45);
    }
  }

  protected override onScreenUnmount() {
    setTimeout(hideSplash, NEXT_SCREEN_TIME);
  }

  #follow(address: string, goalUid: string) {
    const { dispatch, isStreakSetupCalled, navigation, user = null } = this.props;
    dispatch(setIsDeepLinkOpen());
    dispatch(resetDeepLinkUrl());
    const { routeName, params } = findFirstScreen(address, user, goalUid);
    if (!isStreakSetupCalled) {
      activity.setupStreak?.();
      dispatch(setStreakSetupCalled());
    }
    leaveBreadcrumb('path and routeName', { path: address, routeName });
    this.after(REPLACE_PAUSE, () => {
      if (!navigation.replace(routeName, params)) navigation.replace('GoalHome', { goalId: goalUid });
    });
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
function openableAddress(url = ''): string {
  return settings.webHosts.some((host) => url.includes(`${host}/webview/open?link_click_id=`)) ? '' : url;
}

const mapState = (state: UserRootState) => ({
  auth: selectLaunchProperties(state),
  user: selectUser(state),
  isStreakSetupCalled: state.user.isStreakSetupCalled,
});

export default customConnect(
  mapState,
  (dispatch) => ({ dispatch }),
  'SplashScreen',
)(withKvTheme(SplashScreen));
