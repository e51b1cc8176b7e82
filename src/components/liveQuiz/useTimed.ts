import { InSight } from '@kovani/app/ui-components/layout/InSight';
import { useContext, useSyncExternalStore } from 'react';

function everySecond(onTick: () => void) {
  const timer = setInterval(onTick, 1000);
  return () => clearInterval(timer);
}

const never = () => () => {};

/** A value that depends on the time. The caller re-renders only when it changes, and not under another screen. */
export const useTimed = <Value>(read: () => Value) =>
  useSyncExternalStore(useContext(InSight) ? everySecond : never, read);
