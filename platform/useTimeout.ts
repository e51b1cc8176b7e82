import { useEffect } from 'react';
import { useEffectEvent } from './useEffectEvent';

/**
 * Calls the latest `run` once, `milliseconds` after mounting or after a change of `milliseconds` or `restart`. Undefined
 * milliseconds stop it.
 */
export function useTimeout(run: () => void, milliseconds: number | undefined, restart?: unknown): void {
  const runLatest = useEffectEvent(run);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `restart` starts the time anew.
  useEffect(() => {
    if (milliseconds === undefined) return undefined;
    const timer = setTimeout(() => runLatest(), milliseconds);
    return () => clearTimeout(timer);
  }, [milliseconds, restart]);
}
