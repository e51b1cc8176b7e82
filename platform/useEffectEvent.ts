import { useInsertionEffect, useRef, useState } from 'react';

/**
 * A function for effects that don't depend on it: it calls the handler of the latest render.
 * React's own hook keeps the first handler in a component wrapped in `memo`.
 */
export function useEffectEvent<Args extends readonly unknown[], Result>(handler: (...args: Args) => Result) {
  const latest = useRef(handler);
  useInsertionEffect(() => {
    latest.current = handler;
  });
  const [event] = useState(
    () =>
      (...args: Args) =>
        latest.current(...args),
  );
  return event;
}
