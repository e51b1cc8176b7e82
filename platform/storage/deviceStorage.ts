/*
 * Hands plain strings straight to AsyncStorage, so callers serialize their own values; `getItem`
 * resolves with null for a key that isn't stored.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

/** Raw key-value storage; errors propagate to the caller. */

export function getItem(key: string): Promise<string | null> {
  return AsyncStorage.getItem(key);
}

export function setItem(key: string, value: string): Promise<void> {
  return AsyncStorage.setItem(key, value);
}

export function removeItem(key: string): Promise<void> {
  return AsyncStorage.removeItem(key);
}

/** @internal */
export function clear(): Promise<void> {
  return AsyncStorage.clear();
}
