import { useSyncExternalStore } from 'react';

function everySecond(onTick: () => void) {
  const timer = setInterval(onTick, 1000);
  return () => clearInterval(timer);
}

/** A value that depends on the time. The caller re-renders only when it changes. */
export const useTimed = <Value>(read: () => Value) => useSyncExternalStore(everySecond, read);
