import type { ActivityModule } from '@kovani/platform/host';
import { parseJson } from '@kovani/platform/read';

const PREFIX = 'host preference ';

const read = (key: string): unknown => parseJson(localStorage.getItem(PREFIX + key));
const keep = (key: string, value: unknown) => localStorage.setItem(PREFIX + key, JSON.stringify(value));

/** Values that the host keeps on the phone, whoever is signed in. They outlive the app's process. */
export const preferences = {
  getSharedPreferenceString: (key, callback) => callback(String(read(key) ?? '')),
  setSharedPreferenceString: keep,
  getSharedPreferenceBoolean: (key, callback) => callback(read(key) === true),
  setSharedPreferenceBoolean: keep,
  getSharedPreferenceInt: (key, callback) => callback(Number(read(key) ?? 0)),
  setSharedPreferenceInt: keep,
} satisfies Partial<ActivityModule>;
