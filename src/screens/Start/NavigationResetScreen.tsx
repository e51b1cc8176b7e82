import { leaveApp, pushBackHandler } from '@kovani/platform/backKey';
import { ActivityIndicator } from 'react-native';
import { interactionTimer } from '../../analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '../../analytics/loadNames';
import { BaseScreen } from '../../screen-frame/BaseScreen';
import { THEME_CONSTANTS as T, withKvTheme } from '../../ui-components/KvPrimitives';
import { ScreenWrapper } from '../../ui-components/ScreenWrapper';

const PAUSE = 300;

/** Starts the navigation anew at the first route, which then follows the given address. */
class NavigationResetScreen extends BaseScreen {
  protected override onScreenMount() {
    const { navigation } = this.props;
    this.until(pushBackHandler(() => true));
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
