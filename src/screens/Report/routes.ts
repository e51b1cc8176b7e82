/*
 * Registers the report screen, whose module is imported only when `load` runs.
 */
import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const reportRoutes: FeatureRoutes = {
  Report: {
    load: () => import('./ReportScreen'),
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
};
