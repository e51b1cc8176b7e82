import { callParam } from '../../navigation/callParam';
import type { FeatureRoutes } from '../../navigation/types';
import { HeaderIcon } from '../../screen-frame/headers/HeaderIcon';

export const listRoutes: FeatureRoutes = {
  List: {
    load: () => import('./ListScreen'),
    path: ['list/:slug/:uid', 'list/:uid'],
    navigationOptions: ({ navigation }) => ({
      title: '',
      headerType: 'light',
      headerRight: typeof navigation.getParam('onShare') === 'function' && (
        <HeaderIcon iconName="share" onPress={() => callParam(navigation, 'onShare')} />
      ),
    }),
  },
};
