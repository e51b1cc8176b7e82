import { callParam } from '@kovani/app/navigation/callParam';
import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { readText } from '@kovani/platform/read';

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
