import { InSight } from '@kovani/app/ui-components/layout/InSight';
import { useContext, useLayoutEffect, useSyncExternalStore } from 'react';

type Bar = 'header' | 'tabBar';

/** The bars of the screen in front, which the app-wide overlays must not cover. */
let bars: readonly Bar[] = [];
const listeners = new Set<() => void>();

function setBars(next: readonly Bar[]) {
  bars = next;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** For the component that draws the bar. */
export function useBar(bar: Bar, isDrawn: boolean): void {
  const isInSight = useContext(InSight) && isDrawn;
  useLayoutEffect(() => {
    if (!isInSight) return undefined;
    setBars([...bars, bar]);
    return () => {
      const index = bars.indexOf(bar);
      setBars(bars.filter((_, position) => position !== index));
    };
  }, [bar, isInSight]);
}

export const useIsBarInSight = (bar: Bar): boolean =>
  useSyncExternalStore(subscribe, () => bars.includes(bar));
