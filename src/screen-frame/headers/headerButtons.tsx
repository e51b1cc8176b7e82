import { callParam } from '@kovani/app/navigation/callParam';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ParamName } from '@kovani/app/navigation/routeParams';
import type { Navigation } from '@kovani/app/navigation/types';
import { readPath, readText } from '@kovani/platform/read';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ComponentProps } from 'react';
import { HeaderIcon } from './HeaderIcon';

type IconProps = Omit<ComponentProps<typeof HeaderIcon>, 'iconName' | 'onPress'>;

/** An icon that calls the callback which the screen stored in the route parameter `param`. */
export const paramIcon = (navigation: Navigation, iconName: KvGlyph, param: ParamName, props?: IconProps) => (
  <HeaderIcon {...props} iconName={iconName} onPress={() => callParam(navigation, param)} />
);

/** A header shows before its screen has loaded and supplied `onMenuClick`. */
export const openMenu = (navigation: Navigation) =>
  callParam(navigation, 'onMenuClick') || navigation.openDrawer();

/** The back arrow. A screen takes it over with a `goBack` parameter. */
export const backIcon = (navigation: Navigation, props?: IconProps) => (
  <HeaderIcon
    {...props}
    iconName="arrow-back"
    onPress={() => callParam(navigation, 'goBack') || navigationHelper.handleBackListeners({ navigation })}
  />
);

/** Opens the search for the goal that the screen's `getCurrentGoal` parameter returns. */
export function openSearch(navigation: Navigation, source: string, type: string) {
  const { getCurrentGoal } = navigation.state.params;
  const goal: unknown = typeof getCurrentGoal === 'function' ? getCurrentGoal() : undefined;
  navigationHelper.gotoZelraSearch(navigation, source, type, { uid: readText(readPath(goal, 'uid')) });
}

export const searchIcon = (...search: Parameters<typeof openSearch>) => (
  <HeaderIcon iconName="search" iconColor="heading" onPress={() => openSearch(...search)} />
);
