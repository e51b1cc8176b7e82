/*
 * Builds the headers for the updates tab and the general notifications screen. The tab's settings
 * icon navigates directly to the preference list, whereas the notifications header calls functions
 * that its screen has stored in the navigation params.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { AvatarWithProgress } from '@kovani/app/screen-frame/headers/AvatarWithProgress';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { homeTabHeader } from '@kovani/app/screen-frame/headers/homeTabHeader';
import { KvTouchable } from '@kovani/app/ui-components/primitives/KvPrimitives';

export const updatesHeader = homeTabHeader('Updates', {
  heading: 'Updates',
  getSecondaryIcon: (navigation) => ({
    name: 'settings',
    onPress: () => navigationHelper.gotoNotificationPreferenceList(navigation),
  }),
});

/**
 * The param names goToSettings and openProfile are a contract with NotificationScreen, which sets
 * them on mounting. Renaming one here without the other would cut the button off from its handler.
 */
export const notificationsHeader = ({ navigation }: OptionsContext): NavigationOptions => ({
  ...showTitle('Notifications'),
  headerRight: (
    <>
      {paramIcon(navigation, 'settings', 'goToSettings')}
      <KvTouchable
        accessibilityLabel="Your profile"
        style={AVATAR}
        onPress={() => callParam(navigation, 'openProfile')}
      >
        <AvatarWithProgress screenRoute={navigation.state.routeName} />
      </KvTouchable>
    </>
  ),
});

const AVATAR = { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' } as const;
