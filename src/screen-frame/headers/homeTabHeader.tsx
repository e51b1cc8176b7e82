import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { Navigation, NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { readFlag } from '@kovani/platform/read';
import type { ComponentProps } from 'react';
import { HomeHeaderBar } from './HomeHeaderBar';
import { openMenu, openSearch } from './headerButtons';

type BarProps = ComponentProps<typeof HomeHeaderBar>;

interface Options extends Pick<BarProps, 'heading' | 'headingWithoutGoal'> {
  readonly getSecondaryIcon?: (navigation: Navigation) => BarProps['secondaryIcon'];
}

/** The header of a home tab. Its screen supplies the parameters `onMenuClick` and `getCurrentGoal`. */
export const homeTabHeader =
  (screenName: string, { getSecondaryIcon, ...headings }: Options) =>
  ({ navigation }: OptionsContext): NavigationOptions => ({
    header: (
      <HomeHeaderBar
        showAvatar
        {...headings}
        navigation={navigation}
        screenRoute={navigation.state.routeName}
        showPulsatingDot={readFlag(navigation.state.params.showPulsatingDot)}
        onMenuClick={() => openMenu(navigation)}
        onSearchClick={() => {
          interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_SEARCH_CLICK, {
            screenName,
            interactionType: SCREEN_LOAD_NAMES.ZELRA_SEARCH_SCREEN_LOAD,
            waitingForNetworkResponse: true,
          });
          openSearch(navigation, screenName, 'global');
        }}
        secondaryIcon={getSecondaryIcon?.(navigation)}
      />
    ),
  });
