/*
 * Builds the profile screen's header from its route parameters: a back button, a share button and
 * an overflow menu. `profileMenuItems` picks the menu items, and each one names the parameter that
 * holds its handler. A press therefore goes through `callParam` to whatever the screen has stored
 * under that name, and the header keeps no state of its own.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import type { ParamName } from '@kovani/app/navigation/routeParams';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import type { RouteParams } from '@kovani/app/router/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

/** The profile menu's items, each with the route parameter that holds its handler. */
const EDIT_PROFILE = { label: 'Edit Profile', param: 'onEditProfile' } as const;
const FOLLOW = { label: 'Follow', param: 'follow' } as const;
const UNFOLLOW = { label: 'Unfollow', param: 'unFollow' } as const;
const REPORT_USER = { label: 'Report User', param: 'gotoReportScreen' } as const;

interface MenuItem {
  readonly label: string;
  readonly param: ParamName;
}

/** The menu items for the profile described by the route parameters. */
export function profileMenuItems(profile: RouteParams): readonly MenuItem[] {
  const { isMySelf, isEducator, isExEducator, isPlatformEducator, isFollowing } = profile;
  const isTeaching = Boolean(isEducator || isExEducator);
  // Decided before the platform check, so one's own menu doesn't wait for `isPlatformEducator`.
  if (isMySelf) return isTeaching ? [] : [EDIT_PROFILE];
  // Undefined counts like true: until the parameter is set to false, no items are offered.
  if (isPlatformEducator !== false) return [];
  // Follow is never offered for someone who teaches or taught, and a followed former educator gets
  // no Unfollow either.
  if (isTeaching) return isFollowing && !isExEducator ? [UNFOLLOW, REPORT_USER] : [REPORT_USER];
  return [isFollowing ? UNFOLLOW : FOLLOW, REPORT_USER];
}

/** The profile header, driven by the parameters that the screen sets. */
export const ProfileHeader = {
  // The share button needs `hideShareProfile` to be exactly false, so it stays hidden while the
  // parameter is missing.
  navigationOptions({ navigation, theme }: OptionsContext): NavigationOptions {
    const { params } = navigation.state;
    const items = profileMenuItems(params);
    return {
      headerType: 'light',
      title: '',
      headerLeft: <HeaderIcon iconName="arrow-back" onPress={() => callParam(navigation, 'goBack')} />,
      headerRight: (
        <KvView style={STYLES.right}>
          {params.hideShareProfile === false && (
            <HeaderIcon iconName="share" onPress={() => callParam(navigation, 'shareProfile')} />
          )}
          {items.length > 0 && (
            <OverflowMenu
              labels={items.map(({ label }) => label)}
              style={{ color: theme.colors.black }}
              onPress={({ index }) => {
                // The labels were mapped from `items` in the same order, so the menu's index fits
                // this list. The check covers an index outside it.
                const item = items[index];
                if (item) callParam(navigation, item.param);
              }}
            />
          )}
        </KvView>
      ),
    };
  },
} as const;

const STYLES = {
  right: { flexDirection: 'row', alignItems: 'center', paddingRight: T.SPACING_TINY },
} as const;
