import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const searchRoutes: FeatureRoutes = {
  Search: {
    load: () => import('./SearchScreen'),
    path: 'search',
    linkParams: ['query', 'context', 'cid'],
    navigationOptions: { header: null },
  },
  SearchResultsSeeAll: {
    load: () => import('./SearchResultsSeeAll'),
    navigationOptions: ({ navigation }) =>
      titled(navigation.getParam('filterType') === 'zelra' ? 'Kovani Zelra' : 'All educators'),
  },
};
