/*
 * Saves the recorded preference writes to session storage when the page is left, and replays them
 * through the host's activity on the next load.
 */
import { parseJson, readRecord, readText } from '@kovani/platform/read';
import { hostCalls } from '../host/hostCalls';

const KEY = 'hostPreferences';

/** Keeps the host's text preferences across reloads, as a phone keeps them across restarts. */
export async function keepPreferences(): Promise<void> {
  window.addEventListener('pagehide', () => {
    // The args are key and value pairs in call order, so the last write to a key wins.
    const writes = hostCalls.filter(({ name }) => name === 'Activity.setSharedPreferenceString');
    sessionStorage.setItem(KEY, JSON.stringify(Object.fromEntries(writes.map(({ args }) => args))));
  });
  const { activity } = await import('@kovani/platform/host');
  for (const [key, value] of Object.entries(readRecord(parseJson(sessionStorage.getItem(KEY))))) {
    activity.setSharedPreferenceString?.(key, readText(value));
  }
}
