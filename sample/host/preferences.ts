import type { ActivityModule } from '@kovani/platform/host';
import { parseJson } from '@kovani/platform/read';

const PREFIX = 'host preference ';

/** Stands in for the browser's storage where the sample host runs outside a browser. */
const memory = new Map<string, string>();
const hasStorage = () => typeof localStorage !== 'undefined';

const read = (key: string): unknown =>
  parseJson(hasStorage() ? localStorage.getItem(PREFIX + key) : memory.get(key));

function keep(key: string, value: unknown) {
  const text = JSON.stringify(value);
  if (hasStorage()) localStorage.setItem(PREFIX + key, text);
  else memory.set(key, text);
}

/** Values that the host keeps on the phone, whoever is signed in. They outlive the app's process. */
export const preferences = {
  getSharedPreferenceString: (key, callback) => callback(String(read(key) ?? '')),
  setSharedPreferenceString: keep,
  getSharedPreferenceBoolean: (key, callback) => callback(read(key) === true),
  setSharedPreferenceBoolean: keep,
  getSharedPreferenceInt: (key, callback) => callback(Number(read(key) ?? 0)),
  setSharedPreferenceInt: keep,
} satisfies Partial<ActivityModule>;
