import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useContext, useEffect, useReducer } from 'react';
import { ScreenVisible } from './ScreenVisible';

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/** One timer serves all rows of a list. */
function everySecond(listener: () => void): () => void {
  listeners.add(listener);
  timer ??= setInterval(() => {
    for (const notify of [...listeners]) notify();
  }, 1000);
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}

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
