/*
 * Resolves a route's loader to a component, from the cache at once or through an effect that loads
 * it. Only successes are cached, so a failure is reported and can be retried.
 */
import type { ScreenComponent, ScreenLoader } from '@kovani/app/navigation/types';
import { reportProblem } from '@kovani/platform/telemetry/crashReporter';
import { useCallback, useEffect, useState } from 'react';

/** Cache of loaded screens, so that reopening one renders synchronously. */
const loadedScreens = new WeakMap<ScreenLoader, ScreenComponent>();

interface LazyScreen {
  readonly Screen: ScreenComponent | undefined;
  readonly hasFailed: boolean;
  readonly retry: () => void;
}

/** Loads a screen's module when its route first renders. */
export function useScreen(load: ScreenLoader): LazyScreen {
  const [Screen, setScreen] = useState(() => loadedScreens.get(load));
  const [hasFailed, setFailed] = useState(false);

  const fetch = useCallback(async () => {
    setFailed(false);
    try {
      const loaded = (await load()).default;
      loadedScreens.set(load, loaded);
      // Wrapped in a function, because React would call a bare component as a state updater.
      setScreen(() => loaded);
    } catch (error) {
      reportProblem(error);
      setFailed(true);
    }
  }, [load]);

  useEffect(() => {
    if (!loadedScreens.has(load)) fetch();
  }, [load, fetch]);

  return { Screen, hasFailed, retry: fetch };
}
