import type { FeatureRoutes, OptionsContext } from '../../navigation/types';
import { FreeHomeHeader } from '../../screen-frame/headers/FreeHomeHeader';

const navigationOptions = ({ navigation }: OptionsContext) => ({
  header: <FreeHomeHeader navigation={navigation} />,
});

export const homeFeedRoutes: FeatureRoutes = {
  Explore: { load: () => import('./UserHomeFeedScreen'), navigationOptions },
  UserHomeFeedV2: { load: () => import('./UserHomeFeedScreenV2'), navigationOptions },
};
