/*
 * Registers the four screens for updates and notifications with their headers, and loads each
 * module only when its load function is called.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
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
    navigationOptions: showTitle('Notification preferences'),
  },
  NotificationPreferenceDetail: {
    // The parameter name must match the one NotificationPreferenceDetail reads as a required
    // number.
    load: () => import('./NotificationPreferenceDetail'),
    page: ['preferenceIndex'],
    navigationOptions: { headerType: 'light', isHeaderElevated: true },
  },
};
