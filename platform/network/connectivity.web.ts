import type { Network, Subscription } from '../types';

export async function isConnected(): Promise<boolean> {
  return navigator.onLine;
}

/** A browser doesn't tell by which road it is connected. */
export async function currentNetwork(): Promise<Network> {
  return { type: navigator.onLine ? 'other' : 'none', carrier: '' };
}

/** The listener hears the current state first, then each change. */
export function onConnectivityChange(listener: (connected: boolean) => void): Subscription {
  const tell = () => listener(navigator.onLine);
  window.addEventListener('online', tell);
  window.addEventListener('offline', tell);
  tell();
  return {
    remove() {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    },
  };
}
