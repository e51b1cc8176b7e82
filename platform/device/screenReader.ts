/*
 * Keeps the screen reader's state in one module variable, fed by a first query and then by change
 * events, and redraws the components that use the hook whenever it is set.
 */
import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';

let isOn = false;
const listeners = new Set<() => void>();

const set = (isEnabled: boolean) => {
  isOn = isEnabled;
  for (const listener of listeners) listener();
};
AccessibilityInfo.addEventListener('screenReaderChanged', set);
// A failed query leaves the state as it is, false until an event says otherwise.
AccessibilityInfo.isScreenReaderEnabled().then(set, () => {});

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** Android's response takes a moment, so what is drawn needs `useScreenReader`. */
export const isScreenReaderOn = (): boolean => isOn;

export const useScreenReader = (): boolean => useSyncExternalStore(subscribe, isScreenReaderOn);
