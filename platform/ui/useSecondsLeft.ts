import { useEffect, useReducer, useRef } from 'react';

interface Options {
  /** The clock that the deadline is on. Define it outside the component. */
  readonly now?: () => number;
  readonly onTick?: (seconds: number) => void;
}

export const secondsLeft = (deadline: number, now: number) => Math.max(0, Math.ceil((deadline - now) / 1000));

/** The whole seconds until a time in milliseconds. Re-renders its caller as each one passes. */
export function useSecondsLeft(deadline: number, { now = Date.now, onTick }: Options = {}): number {
  const [, render] = useReducer((count: number) => count + 1, 0);
  const latestOnTick = useRef(onTick);
  latestOnTick.current = onTick;
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const schedule = () => {
      timer = setTimeout(tick, Math.ceil(Math.max(0, deadline - now()) % 1000) || 1000);
    };
    function tick() {
      const seconds = secondsLeft(deadline, now());
      render();
      if (seconds > 0) schedule();
      latestOnTick.current?.(seconds);
    }
    schedule();
    return () => clearTimeout(timer);
  }, [deadline, now]);
  return secondsLeft(deadline, now());
}
