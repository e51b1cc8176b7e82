import { path } from './path';

/** General notifications are marked as free; the others are those of the learner's plan. */
export function updatesPath(pageToken: string | null, isFree: boolean): string {
  const query = [pageToken && path`page_token=${pageToken}`, isFree && 'free=1'].filter(Boolean).join('&');
  return `v1/move/notifications${query && `?${query}`}`;
}
/** POST without a body. */
export const updateReadPath = (id: string, isFree: boolean) =>
  path`v1/move/notifications/${id}/read` + (isFree ? '?free=1' : '');
/** GET the kinds of notifications with their channels; POST `type`, `channel` and `is_enabled`. */
export const notificationPreferencesPath = () => 'v1/move/preferences';

/** GET the notifications; their unseen count drives the bell's badge. */
export const notificationsPath = () => 'v1/user/notifications/';
/** POST `seen` and `read`. */
export const notificationMarksPath = () => 'v1/user/mark_notifications/';
