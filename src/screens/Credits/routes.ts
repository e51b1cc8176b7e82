import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { paramIcon } from '@kovani/app/screen-frame/headers/headerButtons';

export const creditRoutes: FeatureRoutes = {
  CreditsHistory: {
    load: () => import('./CreditsHistory'),
    path: 'credits',
    navigationOptions: ({ navigation }) => ({
      ...titled('Credit History'),
      isHeaderElevated: false,
      headerRight:
        navigation.state.params.isCreditsDisabled === false &&
        paramIcon(navigation, 'info', 'gotoInfoScreen'),
    }),
  },
  InviteScreen: { load: () => import('./InviteScreen'), navigationOptions: titled('Invite Friends') },
};
