/*
 * Decides at launch, or after a stack reset, where the learner goes first. On mount it picks a URL
 * and a goal from the route params and the launch properties, and `#follow` starts loading the
 * goal, resolves the URL to a screen and replaces this route with it. Flags in the store are
 * cleared or set along the way, so that a later mount doesn't repeat launch work. The screen
 * itself draws just an empty background.
 */
import { HOST_LINK_KEY, isClickTrackingUrl } from '@kovani/app/navigation/operations/urls';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { CREDIT_SHOWN_TIME, storage } from '@kovani/app/services/storage';
import {
  resetAppStartTime,
  resetDeepLinkUrl,
  resetDefaultLandingToZelraExp,
  selectLaunchProperties,
  selectUser,
  setIsDeepLinkOpen,
  setStreakSetupCalled,
  type UserRootState,
} from '@kovani/app/store/slices/user';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { activity, withTimeLimit } from '@kovani/platform/host';
import { readOptionalText, readText } from '@kovani/platform/read';
import { leaveBreadcrumb } from '@kovani/platform/telemetry/crashReporter';
import { findFirstScreen } from './findFirstScreen';
import { initCurrentGoal } from './initCurrentGoal';

const readParams = paramsReader('Main', { internalResetLink: readOptionalText });

/**
 * Runs after the wait for the goal, so it also applies to a goal's home, which skips that wait.
 */
const REPLACE_PAUSE = 150;

/** How long a screen's launch waits for the goal. Homes wait for their goal themselves. */
const GOAL_TIME_LIMIT = 1500;

const actions = {
  resetAppStartTime,
  resetDeepLinkUrl,
  resetDefaultLandingToZelraExp,
  setIsDeepLinkOpen,
  setStreakSetupCalled,
  initCurrentGoal,
};

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** The first route, blank behind the native splash screen: sets the goal, then opens the launch URL. */
class SplashScreen extends BaseScreen<Props> {
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    const { auth, navigation } = this.props;
    // A reset link takes precedence over the launch URL. If it is missing or a click-tracking URL,
    // it becomes empty and the launch URL is tried instead.
    const url = openableUrl(readParams(navigation).internalResetLink) || openableUrl(auth.url);
    const goalUid = auth.user_default_goal_id || auth.user_feed_goal_id || '';

    if (auth.app_start_time !== undefined) this.props.resetAppStartTime();
    // The goal is initialised and the route replaced only if there is a URL to open; the steps
    // below run either way.
    if (url) this.#follow(url, goalUid);
    this.props.resetDefaultLandingToZelraExp();
    if (auth.is_anonymous && !auth.is_subscribed_to_goal) {
      // Keeps a value that is already stored; a missing one or 0 becomes 45.
      storage.change(CREDIT_SHOWN_TIME, (stored) => stored || 45);
    }
  }

  #follow(url: string, goalUid: string) {
    const { isStreakSetupCalled, navigation } = this.props;
    // Started without awaiting, so the goal loads while the URL is resolved. The promise is picked
    // up again further down.
    const goalLoaded = this.props.initCurrentGoal(goalUid);
    this.props.setIsDeepLinkOpen();
    // The URL lives on in the local variable, so clearing it from the store doesn't affect this
    // launch.
    this.props.resetDeepLinkUrl();
    // Reads the user from the props at each call, so a second call can give other params once the
    // user has changed.
    const findScreen = () => findFirstScreen(url, this.props.user ?? null, goalUid);
    const { routeName } = findScreen();
    // The flag is kept in the store and thus outlasts this screen: a stack reset mounts the screen
    // again, but the streak isn't set up twice. It is also set when the host offers no
    // `setupStreak`.
    if (!isStreakSetupCalled) {
      activity.setupStreak?.();
      this.props.setStreakSetupCalled();
    }
    leaveBreadcrumb('path and routeName', { path: url, routeName });
    // For a goal's home there is no promise to wait for. Other screens wait until the goal is
    // there or the time limit has passed, whichever comes first.
    const goalRequest = routeName === 'GoalHome' ? undefined : goalLoaded;
    this.whenResolved(withTimeLimit(goalRequest, GOAL_TIME_LIMIT), () =>
      this.after(REPLACE_PAUSE, () => {
        // Derived from the URL, so the same launch link gives the same key.
        const key = HOST_LINK_KEY + url;
        // A goal's home depends on the learner's plans.
        const { params } = findScreen();
        // If the route can't be replaced by the resolved screen, the goal's home opens instead, so
        // the learner doesn't remain on this blank route.
        if (!navigation.replace(routeName, params, key)) navigation.replace('GoalHome', { goalId: goalUid });
      }),
    );
  }

  protected override renderScreen() {
    const { colors } = this.props.theme;
    return (
      <ScreenWrapper
        hideToolbar
        style={{ backgroundColor: colors.white, alignItems: 'center', justifyContent: 'center' }}
      />
    );
  }
}

/** Click-tracking URLs open nothing. */
function openableUrl(link: unknown): string {
  const url = readText(link);
  return isClickTrackingUrl(url) ? '' : url;
}

const mapState = (state: UserRootState) => ({
  auth: selectLaunchProperties(state),
  user: selectUser(state),
  isStreakSetupCalled: state.user.isStreakSetupCalled,
});

export default connectScreen('SplashScreen', mapState, actions, SplashScreen);
