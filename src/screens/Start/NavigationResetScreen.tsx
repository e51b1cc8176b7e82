import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { leaveApp, pushBackHandler } from '@kovani/platform/device/backKey';
import { ActivityIndicator } from 'react-native';

const PAUSE = 300;

/** Starts the navigation anew at the first route, which then follows the given address. */
class NavigationResetScreen extends BaseScreen {
  protected override onScreenMount() {
    const { navigation } = this.props;
    this.addSubscriptions(pushBackHandler(() => true));
    interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.NAVIGATION_RESET_SCREEN_LOAD);
    this.after(PAUSE, () => {
      const internalResetLink = navigation.getParam('internalResetLink');
      if (!internalResetLink) leaveApp();
      navigation.reset([{ routeName: 'Main', params: { internalResetLink } }]);
    });
  }

  override render() {
    return (
      <ScreenWrapper hideToolbar style={{ alignItems: 'center', justifyContent: 'center' }}>
        <ActivityIndicator color={T.COLOR_SUCCESS} size={32} />
      </ScreenWrapper>
    );
  }
}

export default withKvTheme(NavigationResetScreen);
