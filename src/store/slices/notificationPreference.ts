import { notificationPreferencesPath } from '@kovani/app/services/endpoints/notifications';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { type ByKey, entryOf, reducerOf, rowsOf, withEntry } from '../sliceTools';
import { type NotificationRecord, readNotification } from './updates';

interface Glyph {
  readonly name: string;
  /** Whether it is in the app's own icon font. */
  readonly kvIcon: boolean;
}

export interface NotificationChannel {
  readonly key: string;
  readonly name: string;
  readonly icon: Glyph;
}

interface NotificationExample {
  readonly title: string;
  readonly notification: NotificationRecord;
}

export interface NotificationPreferenceRecord {
  /** The notification kind. */
  readonly meta: {
    readonly key: string;
    readonly name: string;
    readonly description: string;
    readonly icon: Glyph;
    readonly channels: readonly NotificationChannel[];
    readonly examples: readonly NotificationExample[];
  };
  /** On or off, by channel key. */
  readonly preference: ByKey<boolean>;
}

const readGlyph = (value: unknown): Glyph => {
  const { name, kvIcon } = readRecord(value);
  return { name: readText(name), kvIcon: readFlag(kvIcon) };
};

function readPreference({ meta: value, preference }: UnknownRecord): NotificationPreferenceRecord {
  const meta = readRecord(value);
  return {
    meta: {
      key: readText(meta.key),
      name: readText(meta.name),
      description: readText(meta.description),
      icon: readGlyph(meta.icon),
      channels: readRecords(meta.channels).map(({ key, name, icon }) => ({
        key: readText(key),
        name: readText(name),
        icon: readGlyph(icon),
      })),
      examples: readRecords(meta.examples).map(({ title, notification }) => ({
        title: readText(title),
        notification: readNotification(readRecord(notification)),
      })),
    },
    preference: Object.fromEntries(
      Object.entries(readRecord(preference)).map(([channel, isOn]) => [channel, readFlag(isOn)]),
    ),
  };
}

export const fetchPreferences = defineRequest('updates/FETCH_PREFERENCES', {
  url: () => notificationPreferencesPath(),
  read: (response) =>
    rowsOf(response)
      .map(readPreference)
      .filter(({ meta }) => meta.name !== ''),
});

interface PreferenceChange {
  /** The notification kind's key. */
  readonly type: string;
  /** The channel's key. */
  readonly channel: string;
  readonly is_enabled: boolean;
}

export const updatePreferences = defineRequest('updates/UPDATE_PREFERENCES', {
  url: () => notificationPreferencesPath(),
  body: (change: PreferenceChange) => change,
  confirm: 'unnecessary',
  optimistic: ({ type, channel, is_enabled }) => ({
    subject: `${type} ${channel}`,
    value: is_enabled,
    previous: !is_enabled,
  }),
});

interface PreferencesState {
  readonly isFetching: boolean;
  readonly preferences: readonly NotificationPreferenceRecord[];
}

export const notificationPreferenceReducer = reducerOf<PreferencesState>(
  { isFetching: false, preferences: [] },
  {
    ...fetchPreferences.on({
      request: (state) => ({ ...state, isFetching: true }),
      success: (_state, _params, preferences) => ({ isFetching: false, preferences }),
      failure: (state) => ({ ...state, isFetching: false }),
    }),
    ...updatePreferences.on({
      optimistic: (state, { type, channel }, isEnabled) => ({
        ...state,
        preferences: state.preferences.map((kind) =>
          kind.meta.key === type
            ? { ...kind, preference: withEntry(kind.preference, channel, isEnabled) }
            : kind,
        ),
      }),
    }),
  },
);

interface PreferencesRootState {
  readonly notificationPreference: PreferencesState;
}

export const selectPreferences = ({ notificationPreference }: PreferencesRootState) => notificationPreference;

/** A channel missing from the response is off. */
export const isChannelOn = ({ preference }: NotificationPreferenceRecord, channel: string) =>
  entryOf(preference, channel) ?? false;
