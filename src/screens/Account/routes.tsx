import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { FreeHomeHeader } from '@kovani/app/screen-frame/headers/FreeHomeHeader';

export const accountRoutes: FeatureRoutes = {
  Account: {
    load: () => import('./AccountScreen'),
    navigationOptions: ({ navigation }) => ({
      header: <FreeHomeHeader heading="Account" navigation={navigation} />,
    }),
  },
};
