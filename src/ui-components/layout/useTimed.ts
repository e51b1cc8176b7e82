import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useContext, useEffect, useReducer } from 'react';
import { ScreenVisible } from './ScreenVisible';
import { sharedTimer } from './sharedTimer';

const everySecond = sharedTimer(1000);

/** A value that depends on the time. The caller re-renders only when it changes, and not while covered. */
export function useTimed<Value>(read: () => Value): Value {
  const isVisible = useContext(ScreenVisible);
  const [, render] = useReducer((count: number) => count + 1, 0);
  const value = read();
  const update = useEffectEvent(() => {
    if (read() !== value) render();
  });
  useEffect(() => {
    if (!isVisible) return undefined;
    update();
    return everySecond(() => update());
  }, [isVisible]);
  return value;
}
