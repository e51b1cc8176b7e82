import type { FeatureRoutes } from '../../navigation/types';
import { FreeHomeHeader } from '../../screen-frame/headers/FreeHomeHeader';

export const accountRoutes: FeatureRoutes = {
  Account: {
    load: () => import('./AccountScreen'),
    navigationOptions: ({ navigation }) => ({
      header: <FreeHomeHeader heading="Account" navigation={navigation} />,
    }),
  },
};
