import { readText } from '@kovani/platform/read';
import { callParam } from '../../navigation/callParam';
import { titled } from '../../navigation/titled';
import type { FeatureRoutes } from '../../navigation/types';
import { HeaderIcon } from '../../screen-frame/headers/HeaderIcon';

export const listRoutes: FeatureRoutes = {
  MyLists: { load: () => import('./MyListsScreen'), navigationOptions: titled('My Lists') },
  Lists: {
    load: () => import('./ListsScreen'),
    navigationOptions: ({ navigation }) => titled(readText(navigation.getParam('title')) || 'Lists'),
  },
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
