/*
 * Registers the two credits screens, each imported when its route is loaded.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';

export const creditRoutes: FeatureRoutes = {
  CreditsHistory: {
    load: () => import('./CreditsHistory'),
    path: 'credits',
    // The info button waits for an explicit false, so it stays hidden while the parameter is
    // undefined, before the screen has its answer.
    navigationOptions: ({ navigation }) => ({
      ...showTitle('Credit History'),
      isHeaderElevated: false,
      headerRight:
        navigation.state.params.isCreditsDisabled === false &&
        paramIcon(navigation, 'info', 'gotoInfoScreen'),
    }),
  },
  InviteScreen: {
    load: () => import('./InviteScreen'),
    page: [],
    navigationOptions: showTitle('Invite Friends'),
  },
};
