import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { notificationsHeader, updatesHeader } from './headers';

export const updatesRoutes: FeatureRoutes = {
  Updates: { load: () => import('./UpdatesScreen'), navigationOptions: updatesHeader },
  Notification: {
    load: () => import('./NotificationScreen'),
    path: 'notifications',
    navigationOptions: notificationsHeader,
  },
  NotificationPreferenceList: {
    load: () => import('./NotificationPreferenceList'),
    path: 'notifications/preferences',
    navigationOptions: titled('Notification preferences'),
  },
  NotificationPreferenceDetail: {
    load: () => import('./NotificationPreferenceDetail'),
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
};
