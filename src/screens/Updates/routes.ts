import type { FeatureRoutes } from '@kovani/app/navigation/types';

export const updatesRoutes: FeatureRoutes = {
  Updates: { load: () => import('./UpdatesScreen') },
  Notification: { load: () => import('./NotificationScreen'), path: 'notifications' },
  NotificationPreferenceList: {
    load: () => import('./NotificationPreferenceList'),
    path: 'notifications/preferences',
  },
  NotificationPreferenceDetail: { load: () => import('./NotificationPreferenceDetail') },
};
