import { callParam } from '@kovani/app/navigation/callParam';
import { paramsReader, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { readText } from '@kovani/platform/read';

const readTitle = paramsReader('Lists', { title: readText });
const readShare = screenParamsReader({ onShare: (value: unknown) => typeof value === 'function' });

export const listRoutes: FeatureRoutes = {
  MyLists: { load: () => import('./MyListsScreen'), navigationOptions: showTitle('My Lists') },
  Lists: {
    load: () => import('./ListsScreen'),
    page: ['topicId', 'educatorUid'],
    navigationOptions: ({ navigation }) => showTitle(readTitle(navigation).title || 'Lists'),
  },
  List: {
    load: () => import('./ListScreen'),
    path: ['list/:slug/:uid', 'list/:uid'],
    page: ['uid'],
    navigationOptions: ({ navigation }) => ({
      title: '',
      headerType: 'light',
      headerRight: readShare(navigation).onShare && (
        <HeaderIcon iconName="share" onPress={() => callParam(navigation, 'onShare')} />
      ),
    }),
  },
};
