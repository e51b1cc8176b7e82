/*
 * Declares the library's routes. Each one imports its screen only when it is loaded, and gives its
 * header options either as a fixed title or as a function of the navigation params. The params are
 * read through typed readers, so the titles work from text rather than raw values.
 */
import { callParam } from '@kovani/app/navigation/callParam';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes, ScreenRoute } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { readText } from '@kovani/platform/read';
import { LibraryHeader } from './LibraryHeader';
import { readSavedEntity, titleOf } from './savedKinds';

/**
 * Both names are listed because both routes below use the same content object.
 */
const readParams = paramsReader(['Content', 'ZelraDownloads'], { type: readText, title: readText });

const readKind = paramsReader('SavedItems', { entityType: readText });

/** One screen serves all library sections. */
const content: ScreenRoute<'type' | 'showOnlyDownloads'> = {
  load: () => import('./LibraryContentScreen'),
  page: ['type', 'showOnlyDownloads'],
  // With || rather than ??, an empty title also falls back to the type.
  navigationOptions: ({ navigation }) =>
    showTitle(readParams(navigation).title || readParams(navigation).type),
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
    // The title options are spread so that the history icon can be added beside them. The icon
    // calls the goToActivity param, which has to be set for the press to lead anywhere.
    navigationOptions: ({ navigation }) => ({
      ...showTitle('Continue watching'),
      headerRight: <HeaderIcon iconName="history" onPress={() => callParam(navigation, 'goToActivity')} />,
    }),
  },
  SavedContent: {
    load: () => import('./SavedContentScreen'),
    path: 'goal/:goalSlug/:goalId/saved',
    page: ['goalId'],
    navigationOptions: showTitle('Saved'),
  },
  SavedItems: {
    load: () => import('./SavedItemsScreen'),
    path: 'goal/:goalSlug/:goalId/saved/:entityType',
    page: ['goalId', 'entityType'],
    // Passing the param through readSavedEntity first means that an unknown type is headed 'Saved
    // sessions' instead of 'Saved' with nothing after it.
    navigationOptions: ({ navigation }) =>
      showTitle(`Saved ${titleOf(readSavedEntity(readKind(navigation).entityType)).toLowerCase()}`),
  },
  Activity: { load: () => import('./ActivityScreen'), navigationOptions: showTitle('History') },
};
