import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import type { Network, Subscription } from '../types';

/** An unknown state counts as connected, so that requests are still attempted. */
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

/** Calls the listener with the current state, then on each change. */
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
