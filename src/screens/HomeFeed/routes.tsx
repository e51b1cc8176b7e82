import { callParam } from '../../navigation/callParam';
import type { FeatureRoutes, OptionsContext } from '../../navigation/types';
import { HomeHeaderBar } from '../../screen-frame/headers/HomeHeaderBar';
import { readFlag, readText } from '../../utils/read';

const navigationOptions = ({ navigation }: OptionsContext) => ({
  header: (
    <HomeHeaderBar
      showAvatar
      heading={readText(navigation.getParam('title'))}
      navigation={navigation}
      screenRoute={navigation.state.routeName}
      showPulsatingDot={readFlag(navigation.getParam('showPulsatingDot'))}
      onMenuClick={() => callParam(navigation, 'onMenuClick')}
      onSearchClick={() => callParam(navigation, 'onSearchClick')}
      secondaryIcon={{
        name: 'notifications',
        hasNews: readFlag(navigation.getParam('haveNewNotifications')),
        onPress: () => callParam(navigation, 'onNotificationsPress'),
      }}
    />
  ),
});

export const homeFeedRoutes: FeatureRoutes = {
  Explore: { load: () => import('./UserHomeFeedScreen'), navigationOptions },
  UserHomeFeedV2: { load: () => import('./UserHomeFeedScreenV2'), navigationOptions },
};
