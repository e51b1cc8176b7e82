import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useContext, useEffect, useReducer } from 'react';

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
    const timer = setInterval(() => update(), 1000);
    return () => clearInterval(timer);
  }, [isVisible]);
  return value;
}
