import { InSight } from '@kovani/app/ui-components/layout/InSight';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useContext, useEffect, useReducer } from 'react';

/** A value that depends on the time. The caller re-renders only when it changes, and not under another screen. */
export function useTimed<Value>(read: () => Value): Value {
  const isInSight = useContext(InSight);
  const [, render] = useReducer((count: number) => count + 1, 0);
  const value = read();
  const update = useEffectEvent(() => {
    if (read() !== value) render();
  });
  useEffect(() => {
    if (!isInSight) return undefined;
    update();
    const timer = setInterval(() => update(), 1000);
    return () => clearInterval(timer);
  }, [isInSight]);
  return value;
}
