import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import type { Network, Subscription } from '../types';

/** A state that the phone doesn't know yet counts as connected: a request then tells. */
function readConnected(state: NetInfoState): boolean {
  return state.isConnected !== false;
}

export async function isConnected(): Promise<boolean> {
  return readConnected(await NetInfo.fetch());
}

export async function currentNetwork(): Promise<Network> {
  const state = await NetInfo.fetch();
  const carrier = state.type === 'cellular' ? state.details.carrier : null;
  return { type: state.type, carrier: carrier ?? '' };
}

/** The listener hears the current state first, then each change. */
export function onConnectivityChange(listener: (connected: boolean) => void): Subscription {
  let last: boolean | undefined;
  const remove = NetInfo.addEventListener((state) => {
    const connected = readConnected(state);
    if (connected === last) return;
    last = connected;
    listener(connected);
  });
  return { remove };
}
