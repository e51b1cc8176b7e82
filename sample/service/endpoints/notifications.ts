/*
 * Pages through a learner's notifications, notes which were read and switches their channels on or
 * off. `notificationsOf` supplies the list for each request, so a page token names the last item
 * shown and not a position. Both ways of marking as read fill the same set, `readNotifications`,
 * from which the unseen count is taken.
 */
import * as api from '@kovani/app/services/endpoints/notifications';
import { activityRecord, preferenceRecord, updateRecord } from '../records/notifications';
import { type Notification, notificationKinds, notificationsOf } from '../world/notifications';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';

const PAGE_SIZE = 10;

/**
 * Only `free=1` passes false; any other value, or none, passes true.
 */
const ofEdition = (request: ApiRequest) => notificationsOf(request, request.query('free') !== '1');

/** The token of the next page, which the app must send back unchanged. */
const tokenOf = ({ id }: Notification) => `after=${id}&v=2`;

export const notificationEndpoints: readonly Endpoint[] = [
  get(api.updatesPath(null, false), (request) => {
    const list = ofEdition(request);
    const token = request.query('page_token');
    // If the token's item is at index 9, the page starts at 10. An unknown token gives -1 + 1 = 0,
    // a start that no valid token can produce, so the next line can refuse it.
    const start = token ? list.findIndex((each) => tokenOf(each) === token) + 1 : 0;
    if (token && start === 0) throw new Refusal(400, `There is no page "${token}"`);
    const shown = list.slice(start, start + PAGE_SIZE);
    // Undefined on an empty page, which then has no next token. With 20 items the second page ends
    // the list, as 10 + 10 is not below 20.
    const last = shown.at(-1);
    return {
      notifications: shown.map((notification) => updateRecord(request, notification)),
      next_page_token: last && start + PAGE_SIZE < list.length ? tokenOf(last) : null,
    };
  }),
  post(api.updateReadPath(':id', false), null, (request) => {
    const { id } = found(
      ofEdition(request).find((each) => each.id === request.value('id')),
      request.value('id'),
    );
    request.state.readNotifications.add(id);
    return { success: true };
  }),

  get(api.notificationPreferencesPath(), (request) =>
    notificationKinds.map((kind) => preferenceRecord(request, kind)),
  ),
  post(
    api.notificationPreferencesPath(),
    { type: 'text', channel: 'text', is_enabled: 'flag' },
    ({ body: { type, channel, is_enabled }, state }) => {
      const kind = found(
        notificationKinds.find(({ key }) => key === type),
        type,
      );
      found(
        kind.channels.find(({ key }) => key === channel),
        channel,
      );
      // Reached only once both type and channel are known. Enabling removes the pair from the set
      // and disabling adds it, so repeating either changes nothing.
      state.mutedChannels[is_enabled ? 'delete' : 'add'](`${type} ${channel}`);
      return { success: true };
    },
  ),

  get(api.notificationsPath(), (request) => {
    const general = notificationsOf(request, false);
    // Counts the whole list, not just the page sent. Once the learner has seen the notifications,
    // `unseen` is 0 however many remain unread.
    const unread = general.filter(({ id }) => !request.state.readNotifications.has(id));
    return {
      ...page(request, general, (notification) => activityRecord(request, notification)),
      unseen: request.state.hasSeenNotifications ? 0 : unread.length,
    };
  }),
  post(api.notificationMarksPath(), { seen: 'flag?', read: 'text or number' }, ({ body, state }) => {
    // Only ever switches on: a false or absent `seen` leaves the state alone.
    if (body.seen) state.hasSeenNotifications = true;
    // Ids are kept as text, so a number must be converted or later lookups would miss it.
    state.readNotifications.add(String(body.read));
    return { success: true };
  }),
];
