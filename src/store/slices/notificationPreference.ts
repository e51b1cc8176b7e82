import { notificationPreferencesPath } from '@kovani/app/services/endpoints/notifications';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import {
  type ByKey,
  entryOf,
  failureOf,
  getRequest,
  postRequest,
  reducerOf,
  requestFamilies,
  requestOf,
  rowsOf,
  successOf,
  withEntry,
} from '../sliceTools';
import { atEachStep, showAtOnce } from '../undo';
import { type NotificationRecord, readNotification } from './updates';

const requests = requestFamilies('updates', ['FETCH_PREFERENCES', 'UPDATE_PREFERENCES']);

/** The kinds of notifications, and on which channels each of them comes. */
export const fetchPreferences = () => getRequest(requests.FETCH_PREFERENCES, notificationPreferencesPath());

interface PreferenceChange {
  /** The kind's key. */
  readonly type: string;
  /** The channel's key. */
  readonly channel: string;
  readonly is_enabled: boolean;
}

export const updatePreferences = (payload: PreferenceChange) =>
  showAtOnce(
    postRequest(requests.UPDATE_PREFERENCES, notificationPreferencesPath(), payload, {
      payload,
      isEnabled: payload.is_enabled,
    }),
    { subject: `${payload.type} ${payload.channel}`, field: 'isEnabled', before: !payload.is_enabled },
  );

export interface Glyph {
  readonly name: string;
  /** Of the app's own icon font. */
  readonly kvIcon: boolean;
}

export interface NotificationChannel {
  readonly key: string;
  readonly name: string;
  readonly icon: Glyph;
}

export interface NotificationExample {
  readonly title: string;
  readonly notification: NotificationRecord;
}

export interface NotificationPreferenceRecord {
  /** What kind of notifications it is about. */
  readonly meta: {
    readonly key: string;
    readonly name: string;
    readonly description: string;
    readonly icon: Glyph;
    readonly channels: readonly NotificationChannel[];
    readonly examples: readonly NotificationExample[];
  };
  /** Whether they come, by the channel's key. */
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

interface PreferencesState {
  readonly isFetching: boolean;
  readonly preferences: readonly NotificationPreferenceRecord[];
}

export const notificationPreferenceReducer = reducerOf<PreferencesState>(
  { isFetching: false, preferences: [] },
  {
    [requestOf(requests.FETCH_PREFERENCES)]: (state) => ({ ...state, isFetching: true }),
    [successOf(requests.FETCH_PREFERENCES)]: (_, { result }) => ({
      isFetching: false,
      preferences: rowsOf(result).map(readPreference),
    }),
    [failureOf(requests.FETCH_PREFERENCES)]: (state) => ({ ...state, isFetching: false }),
    ...atEachStep(requests.UPDATE_PREFERENCES, (state, { payload, isEnabled }) => {
      const { type, channel } = readRecord(payload);
      return {
        ...state,
        preferences: state.preferences.map((kind) =>
          kind.meta.key === type
            ? { ...kind, preference: withEntry(kind.preference, channel, readFlag(isEnabled)) }
            : kind,
        ),
      };
    }),
  },
);

interface PreferencesRootState {
  readonly notificationPreference: PreferencesState;
}

export const selectPreferences = ({ notificationPreference }: PreferencesRootState) => notificationPreference;

/** A channel of which the server says nothing is off. */
export const isChannelOn = ({ preference }: NotificationPreferenceRecord, channel: string) =>
  entryOf(preference, channel) ?? false;
