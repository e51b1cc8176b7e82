import { onAppStateChange } from '@kovani/platform/device/appState';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import type { Subscription } from '@kovani/platform/types';

/**
 * Calls the listener when a picture that failed is worth another try: the connection is back, or the learner is, who may
 * have logged in to the network meanwhile.
 */
export function onPictureRetry(listener: () => void): Subscription {
  const subscriptions = [
    onReconnect(listener),
    onAppStateChange((state) => state === 'active' && listener()),
  ];
  return {
    remove() {
      for (const subscription of subscriptions) subscription.remove();
    },
  };
}
