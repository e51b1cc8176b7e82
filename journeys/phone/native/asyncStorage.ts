/**
 * Answers storage calls from the map it is given, before each call returns, so whoever holds that
 * map can fill it beforehand and sees writes at once.
 */
type Done = (problem: null, result?: unknown) => void;

/** Below @react-native-async-storage/async-storage. */
export function createAsyncStorage(stored: Map<string, string>) {
  return {
    // A missing key gives null, while a stored empty string stays as it is.
    multiGet: (keys: readonly string[], done: Done) =>
      done(
        null,
        keys.map((key) => [key, stored.get(key) ?? null]),
      ),
    multiSet(pairs: readonly (readonly [string, string])[], done: Done) {
      for (const [key, value] of pairs) stored.set(key, value);
      done(null);
    },
    multiRemove(keys: readonly string[], done: Done) {
      for (const key of keys) stored.delete(key);
      done(null);
    },
    getAllKeys: (done: Done) => done(null, [...stored.keys()]),
    clear(done: Done) {
      stored.clear();
      done(null);
    },
  };
}
