import type { Network, Subscription } from '../types';

export async function isConnected(): Promise<boolean> {
  return navigator.onLine;
}

/** Browsers don't expose the connection type. */
export async function currentNetwork(): Promise<Network> {
  return { type: navigator.onLine ? 'other' : 'none', carrier: '' };
}

/** Calls the listener with the current state, then on each change. */
export function onConnectivityChange(listener: (connected: boolean) => void): Subscription {
  const notify = () => listener(navigator.onLine);
  window.addEventListener('online', notify);
  window.addEventListener('offline', notify);
  notify();
  return {
    remove() {
      window.removeEventListener('online', notify);
      window.removeEventListener('offline', notify);
    },
  };
}
