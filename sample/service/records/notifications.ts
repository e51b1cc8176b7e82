/*
 * Renders notifications for the message pages, for the list behind the bell and for the settings
 * page. The first two share `ageOf` and `urlOf`, so the same message shows the same age and link
 * in both. `preferenceRecord` reuses `updateRecord` to show what each kind of message looks like.
 */
import { DAY, MINUTE } from '../world/clock';
import { examplesFor, type Notification, type notificationKinds } from '../world/notifications';
import { links, picture, type Viewer } from './viewer';

/**
 * Gives the age in its largest unit, rounded down at each step: 90 minutes read as 1h and 50 hours
 * as 2d. Anything younger than a minute is raised to 1m, so 0m does not occur.
 */
function ageOf(milliseconds: number): string {
  const minutes = Math.max(1, Math.floor(milliseconds / MINUTE));
  if (minutes < 60) return `${minutes}m`;
  const hours = Math.floor(minutes / 60);
  return hours < 24 ? `${hours}h` : `${Math.floor(hours / 24)}d`;
}

/** The URL that a tap opens; none for a message that only informs. */
const urlOf = (viewer: Viewer, { path, query, document = '' }: Notification) =>
  path.length > 0 ? links(viewer, ...path).permalink + (query ? `?${query}` : '') : document;

/** A message as the pages of messages show it. */
export function updateRecord(viewer: Viewer, notification: Notification) {
  const { id, type, title, body, sent, state, educator, button } = notification;
  // Computed once, so that the section and the displayed age agree. A message is 'new' while it is
  // younger than a day; at exactly one day it turns 'old' and reads 1d.
  const age = viewer.world.clock.now() - sent;
  const avatar = educator ? picture(viewer, 'avatars', educator.uid) : '';
  return {
    nid: id,
    type,
    rat: viewer.state.readNotifications.has(id) ? viewer.world.clock.now() : null,
    section: age < DAY ? 'new' : 'old',
    created_at: ageOf(age),
    body: { nc: { title, body } },
    det: {
      url: urlOf(viewer, notification),
      state: state ?? null,
      educator_avatar: avatar,
      user_avatar: picture(viewer, 'avatars', viewer.state.learner.uid),
      image: '',
      badge: '',
      primary_button: button ? { text: button } : null,
    },
  };
}

/** The same in the list behind the bell. */
export function activityRecord(viewer: Viewer, notification: Notification) {
  // Here the read mark is a plain boolean, taken from the same set of ids that `updateRecord`
  // consults.
  return {
    activity_id: notification.id,
    verb: notification.type,
    text: notification.title,
    is_read: viewer.state.readNotifications.has(notification.id),
    created_at: ageOf(viewer.world.clock.now() - notification.sent),
    url: urlOf(viewer, notification),
  };
}

/** A kind of notifications with the learner's choice of channels. */
export function preferenceRecord(viewer: Viewer, kind: (typeof notificationKinds)[number]) {
  // `examples` is split off because it holds only names; the record below puts the messages found
  // for them in its place.
  const { examples, ...meta } = kind;
  const all = examplesFor(viewer);
  // A name is the type, followed by a space and the state if there is one: type 'reminder' with
  // state 'live' is found as 'reminder live', without a state as 'reminder'. No match gives
  // undefined. `rat` is reset to null so that an example looks unread.
  const exampleOf = (name: string) => {
    const found = all.find(({ type, state }) => [type, state].filter(Boolean).join(' ') === name);
    return found && { ...updateRecord(viewer, found), rat: null };
  };
  // Channels are on unless muted. A muted one is stored as the kind's key, a space and the
  // channel's key, and the code that mutes has to write the same form.
  return {
    meta: {
      ...meta,
      examples: Object.entries(examples).map(([title, name]) => ({ title, notification: exampleOf(name) })),
    },
    preference: Object.fromEntries(
      kind.channels.map(({ key }) => [key, !viewer.state.mutedChannels.has(`${kind.key} ${key}`)]),
    ),
  };
}
