/*
 * Reads React Native's app state and passes on its changes, narrowed to three names.
 */
import { AppState } from 'react-native';
import type { AppStateName, Subscription } from '../types';

export type { AppStateName } from '../types';

/**
 * Null, undefined and other values, such as 'unknown', count as 'active'.
 */
function readState(state: string | null | undefined): AppStateName {
  return state === 'background' || state === 'inactive' ? state : 'active';
}

export function currentAppState(): AppStateName {
  return readState(AppState.currentState);
}

export function onAppStateChange(listener: (state: AppStateName) => void): Subscription {
  return AppState.addEventListener('change', (state) => listener(readState(state)));
}
