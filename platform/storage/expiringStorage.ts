import {
  getItem as readDevice,
  removeItem as removeFromDevice,
  setItem as writeDevice,
} from './deviceStorage';

/** Stored values with an expiry. After `load`, reads are synchronous and come from memory. */

interface Entry {
  readonly value: unknown;
  /** When it was stored, in milliseconds. */
  readonly timestamp: number;
  /** In days; without it the entry never expires. */
  readonly expiry: number | null;
}

const DAY_MS = 24 * 60 * 60 * 1000;

const entries = new Map<string, Entry>();

/** Reads the keys from the device. Resolves when all have settled, with the keys that could not be read. */
export async function load(keys: readonly string[]): Promise<readonly string[]> {
  const results = await Promise.allSettled(keys.map(loadKey));
  return keys.filter((_, index) => results[index]?.status === 'rejected');
}

async function loadKey(key: string): Promise<void> {
  const before = entries.get(key);
  const entry = parseEntry(await readDevice(key));
  // Don't overwrite a value that was set while the read was in flight.
  if (entries.get(key) !== before) return;
  if (entry && !isExpired(entry)) entries.set(key, entry);
  else entries.delete(key);
}

/** @internal Forgets what was loaded, as a new start would; the device keeps its values. */
export const clearCache = (): void => entries.clear();

/** Returns null if the value is missing or expired. */
export function getItem(key: string): unknown {
  const entry = entries.get(key);
  return entry && !isExpired(entry) ? entry.value : null;
}

export function hasItem(key: string): boolean {
  const entry = entries.get(key);
  return entry !== undefined && !isExpired(entry);
}

/** If the write fails, rejects and leaves the cached value unchanged. */
export async function setItem(key: string, value: unknown, expiryDays?: number): Promise<void> {
  const entry: Entry = { value, timestamp: Date.now(), expiry: expiryDays ?? null };
  await writeDevice(key, JSON.stringify(entry));
  entries.set(key, entry);
}

export async function removeItem(key: string): Promise<void> {
  await removeFromDevice(key);
  entries.delete(key);
}

function isExpired({ timestamp, expiry }: Entry): boolean {
  return expiry !== null && Date.now() > timestamp + expiry * DAY_MS;
}

/** Stored data may be malformed; only a complete entry is accepted. */
function parseEntry(text: string | null): Entry | undefined {
  if (text === null) return undefined;
  try {
    const stored: unknown = JSON.parse(text);
    if (typeof stored !== 'object' || stored === null) return undefined;
    if (!('value' in stored) || !('timestamp' in stored) || typeof stored.timestamp !== 'number')
      return undefined;
    const expiry = 'expiry' in stored && typeof stored.expiry === 'number' ? stored.expiry : null;
    return { value: stored.value, timestamp: stored.timestamp, expiry };
  } catch {
    return undefined;
  }
}
