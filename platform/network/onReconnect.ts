import type { Subscription } from '../types';
import { onConnectivityChange } from './connectivity';

/** Calls the listener each time the connection returns. */
export function onReconnect(listener: () => void): Subscription {
  let wasConnected = true;
  return onConnectivityChange((isConnected) => {
    const hasReturned = isConnected && !wasConnected;
    wasConnected = isConnected;
    if (hasReturned) listener();
  });
}
