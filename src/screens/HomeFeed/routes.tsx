/*
 * Registers the two home feed routes. Each screen is imported when its load function is called,
 * and both share a header built from the navigation object.
 */
import type { FeatureRoutes, OptionsContext } from '@kovani/app/navigation/types';
import { FreeHomeHeader } from '@kovani/app/screen-frame/headers/FreeHomeHeader';

const navigationOptions = ({ navigation }: OptionsContext) => ({
  header: <FreeHomeHeader navigation={navigation} />,
});

export const homeFeedRoutes: FeatureRoutes = {
  Explore: { load: () => import('./UserHomeFeedScreen'), navigationOptions },
  UserHomeFeedV2: { load: () => import('./UserHomeFeedScreenV2'), navigationOptions },
};
