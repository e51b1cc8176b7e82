import { callParam } from '@kovani/app/navigation/callParam';
import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes, OptionsContext } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { readText } from '@kovani/platform/read';
import { LibraryHeader } from './LibraryHeader';

/** The same screen shows all parts of the library. */
const content = {
  load: () => import('./LibraryContentScreen'),
  navigationOptions: ({ navigation }: OptionsContext) => titled(readText(navigation.getParam('type'))),
};

export const libraryRoutes: FeatureRoutes = {
  MyLibrarySpotifyVariation: {
    load: () => import('./MyLibraryScreen'),
    navigationOptions: ({ navigation }) => ({ header: <LibraryHeader navigation={navigation} /> }),
  },
  Content: content,
  ZelraDownloads: content,
  ContinueWatching: {
    load: () => import('./ContinueWatchingScreen'),
    navigationOptions: ({ navigation }) => ({
      ...titled('Continue watching'),
      headerRight: <HeaderIcon iconName="history" onPress={() => callParam(navigation, 'goToActivity')} />,
    }),
  },
  Activity: { load: () => import('./ActivityScreen'), navigationOptions: titled('History') },
};
