import { Throttle } from '@kovani/class-player/utils/Throttle';
import { useEffect, useMemo } from 'react';

/**
 * Limits the callback to one call in `wait` milliseconds: the first at once, and the latest of those that follow at
 * the end. A callback with a new identity starts afresh and drops the call that waits.
 */
export function useThrottle<Args extends readonly unknown[]>(
  callback: (...args: Args) => void,
  wait: number,
): (...args: Args) => void {
  const throttled = useMemo(() => {
    const throttle = new Throttle(wait);
    return {
      run: (...args: Args) => throttle.run(() => callback(...args)),
      cancel: () => throttle.cancel(),
    };
  }, [callback, wait]);
  useEffect(() => throttled.cancel, [throttled]);
  return throttled.run;
}
