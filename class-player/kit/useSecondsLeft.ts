import { useEffect, useReducer } from 'react';

/** The whole seconds until a time in milliseconds. Renders again as each one passes. */
export function useSecondsLeft(deadline: number): number {
  const [, tick] = useReducer((ticks: number) => ticks + 1, 0);
  const left = Math.max(0, deadline - Date.now());
  useEffect(() => {
    const timer = left > 0 ? setTimeout(tick, left % 1000 || 1000) : undefined;
    return () => clearTimeout(timer);
  });
  return Math.ceil(left / 1000);
}
