/*
 * Shows a spinner for a moment, then replaces the whole navigation stack with the `Main` route and
 * hands it the link to open. The work is scheduled once on mount; `SplashScreen`, which is loaded
 * for `Main`, reads the same `internalResetLink` param and does the actual opening.
 */
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { leaveApp, pushBackHandler } from '@kovani/platform/device/backKey';
import { readOptionalText } from '@kovani/platform/read';
import { ActivityIndicator } from 'react-native';

const readParams = paramsReader('NavigationResetScreen', { internalResetLink: readOptionalText });

const PAUSE = 300;

/** Resets the stack to the first route, which then opens the given URL. */
class NavigationResetScreen extends BaseScreen {
  protected override readonly offlineView = false;

  protected override onScreenMount() {
    const { navigation } = this.props;
    // Answers true to each back press, so that the learner doesn't step back into the old stack
    // while the reset is pending.
    this.addSubscriptions(pushBackHandler(navigation, () => true));
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.NAVIGATION_RESET_SCREEN_LOAD);
    // Scheduled through the screen's own `after`, and the link is read when the pause ends rather
    // than on mount.
    this.after(PAUSE, () => {
      const internalResetLink = readParams(navigation).internalResetLink;
      // Without a link the app is left, but the callback goes on: the stack is still reset to
      // `Main`, with an undefined link.
      if (!internalResetLink) leaveApp();
      navigation.reset([{ routeName: 'Main', params: { internalResetLink } }]);
    });
  }

  protected override renderScreen() {
    return (
      <ScreenWrapper hideToolbar style={{ alignItems: 'center', justifyContent: 'center' }}>
        <ActivityIndicator color={T.COLOR_SUCCESS} size={32} />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('NavigationResetScreen', null, null, NavigationResetScreen);
