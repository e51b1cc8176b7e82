import { notificationMarksPath, notificationsPath } from '@kovani/app/services/endpoints/notifications';
import type { ListFamilies, PaginatorRootState } from '../lists/paginatorState';
import { selectList } from '../lists/paginatorState';
import {
  changeRows,
  getRequest,
  listTypes,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
} from '../sliceTools';
import { getInfiniteListDispatchAction } from '../storeHelpers';

const requests = requestFamilies('notifications', ['LOAD_NOTIFICATIONS', 'MARK_NOTIFICATIONS']);
const LOAD_NOTIFICATIONS_RESET = 'notifications/LOAD_NOTIFICATIONS_RESET';
const UNSEEN_NOTIFICATIONS_RESET = 'notifications/UNSEEN_NOTIFICATIONS_RESET';

const key = 'notifications';

/** For the unseen count on the bell, so a failure stays quiet. */
const loadNotifications = (fromStart: boolean) =>
  getInfiniteListDispatchAction(
    notificationsPath(),
    (address) =>
      getRequest(requests.LOAD_NOTIFICATIONS, address, {
        key,
        resetWithoutEmpty: fromStart,
        hideGloabalErrorToast: true,
      }),
    'notifications',
    key,
    fromStart,
  );

export const getNotifications = loadNotifications(false);
/** Reloads the first page, which carries the unseen count. */
export const refreshNotifications = () => loadNotifications(true)(true);
/** Marks as read optimistically, with no rollback on failure. */
export const markNotificationsAsRead = (seen: unknown, read: string | number) =>
  postRequest(
    requests.MARK_NOTIFICATIONS,
    notificationMarksPath(),
    { seen, read },
    { key, activity_id: read },
  );
export const resetNotifications = () => ({ type: LOAD_NOTIFICATIONS_RESET, key });
/** Clears the bell's badge until the next page loads. */
export const resetUnseenCount = () => ({ type: UNSEEN_NOTIFICATIONS_RESET, key });

/** The data lives in the paginator. */
export const notificationsReducer = reducerOf<Readonly<Record<string, never>>>({}, {});

export const notificationLists: ListFamilies = {
  notifications: {
    types: listTypes(requests.LOAD_NOTIFICATIONS, LOAD_NOTIFICATIONS_RESET),
    mapActionToKey: (action) => action.key,
    updateReducer(list, { type, activity_id }) {
      if (type === UNSEEN_NOTIFICATIONS_RESET) return { ...list, unseen: 0 };
      if (type !== requestOf(requests.MARK_NOTIFICATIONS)) return list;
      return changeRows(list, (row) => (row.activity_id === activity_id ? { ...row, is_read: true } : row));
    },
    updateTypes: [UNSEEN_NOTIFICATIONS_RESET, requestOf(requests.MARK_NOTIFICATIONS)],
  },
};

export const selectNotifications = (state: PaginatorRootState) => selectList(state, 'notifications', key);
