import { notificationMarksPath, notificationsPath } from '@kovani/app/services/endpoints/notifications';
import { readFlag, readNumber, readText } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../defineRequest';
import { type ListFlags, mapRows, type PagedListsRootState, pagedList } from '../lists/pagedList';
import { reducerOf } from '../sliceTools';

interface NotificationMarks {
  readonly seen: unknown;
  /** The activity id of the notification that was read. */
  readonly read: string | number;
}

const markNotifications = defineRequest('notifications/MARK_NOTIFICATIONS', {
  url: () => notificationMarksPath(),
  body: (marks: NotificationMarks) => marks,
  confirm: 'unnecessary',
  quiet: true,
});

/** Marks as read optimistically, with no rollback on failure. */
export const markNotificationsAsRead = (seen: unknown, read: string | number) =>
  markNotifications({ seen, read });
/** Clears the bell's badge until the next page loads. */
export const resetUnseenCount = defineAction('notifications/UNSEEN_NOTIFICATIONS_RESET');

/** `extra` is the unseen count on the bell, so a failure stays quiet. */
export const notificationList = pagedList({
  name: 'notifications',
  request: 'notifications/LOAD_NOTIFICATIONS',
  url: () => notificationsPath(),
  key: () => 'notifications',
  readRow: ({ activity_id, is_read }) => ({ activityId: readText(activity_id), isRead: readFlag(is_read) }),
  readExtra: ({ unseen }) => readNumber(unseen),
  quiet: true,
}).updateOn({
  ...markNotifications.on({
    request: (list, { read }) =>
      mapRows(list, (row) => (row.activityId === String(read) ? { ...row, isRead: true } : row)),
  }),
  ...resetUnseenCount.on((list) => ({ ...list, extra: 0 })),
});

/** The data lives in the paginator. */
export const notificationsReducer = reducerOf<Readonly<Record<string, never>>>({}, {});

export const selectHasNewNotifications = (state: PagedListsRootState) =>
  (notificationList.select(state).extra ?? 0) > 0;

// Agreed names (see `ListFlags`)
export const getNotifications = (...flags: ListFlags) => notificationList.get(flags);
export const resetNotifications = notificationList.reset;
