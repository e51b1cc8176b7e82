/*
 * Maps the two search routes to their screens, which are imported when a route's `load` runs
 * rather than with this table.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { readText } from '@kovani/platform/read';

const readParams = paramsReader('SearchResultsSeeAll', { filterType: readText });

export const searchRoutes: FeatureRoutes = {
  Search: {
    load: () => import('./SearchScreen'),
    path: 'search',
    page: ['query', 'context', 'cid'],
    linkParams: ['query', 'context', 'cid'],
    navigationOptions: { header: null },
  },
  SearchResultsSeeAll: {
    load: () => import('./SearchResultsSeeAll'),
    // The title follows the route's params: `filterType` 'zelra' gives 'Kovani Zelra', and any
    // other value, 'educators' included, gives 'All educators'.
    navigationOptions: ({ navigation }) =>
      showTitle(readParams(navigation).filterType === 'zelra' ? 'Kovani Zelra' : 'All educators'),
  },
};
