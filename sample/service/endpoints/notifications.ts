import * as at from '@kovani/app/services/endpoints/notifications';
import { activityRecord, preferenceRecord, updateRecord } from '../records/notifications';
import { type Notification, notificationKinds, notificationsOf } from '../world/notifications';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';

const PAGE_SIZE = 10;

const ofEdition = (ask: Ask) => notificationsOf(ask, ask.query('free') !== '1');

/** The token of the next page, which the app must send back unchanged. */
const tokenOf = ({ id }: Notification) => `after=${id}&v=2`;

export const notificationEndpoints: readonly Endpoint[] = [
  get(at.updatesPath(null, false), (ask) => {
    const list = ofEdition(ask);
    const token = ask.query('page_token');
    const start = token ? list.findIndex((each) => tokenOf(each) === token) + 1 : 0;
    if (token && start === 0) throw new Refusal(400, `There is no page "${token}"`);
    const shown = list.slice(start, start + PAGE_SIZE);
    const last = shown.at(-1);
    return {
      notifications: shown.map((notification) => updateRecord(ask, notification)),
      next_page_token: last && start + PAGE_SIZE < list.length ? tokenOf(last) : null,
    };
  }),
  post(at.updateReadPath(':id', false), null, (ask) => {
    const { id } = found(
      ofEdition(ask).find((each) => each.id === ask.value('id')),
      ask.value('id'),
    );
    ask.state.readNotifications.add(id);
    return { success: true };
  }),

  get(at.notificationPreferencesPath(), (ask) =>
    notificationKinds.map((kind) => preferenceRecord(ask, kind)),
  ),
  post(
    at.notificationPreferencesPath(),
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
      state.mutedChannels[is_enabled ? 'delete' : 'add'](`${type} ${channel}`);
      return { success: true };
    },
  ),

  get(at.notificationsPath(), (ask) => {
    const general = notificationsOf(ask, false);
    const unread = general.filter(({ id }) => !ask.state.readNotifications.has(id));
    return {
      ...page(ask, general, (notification) => activityRecord(ask, notification)),
      unseen: ask.state.hasSeenNotifications ? 0 : unread.length,
    };
  }),
  post(at.notificationMarksPath(), { seen: 'flag?', read: 'text or number' }, ({ body, state }) => {
    if (body.seen) state.hasSeenNotifications = true;
    state.readNotifications.add(String(body.read));
    return { success: true };
  }),
];
