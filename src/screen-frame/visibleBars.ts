import { ScreenVisible } from '@kovani/app/ui-components/layout/ScreenVisible';
import { useContext, useLayoutEffect, useSyncExternalStore } from 'react';

type Bar = 'testClock' | 'tabBar' | 'offlineCard';

/** What the screen in front shows, and app-wide overlays must neither cover nor repeat. */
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

/** For the component that draws it. */
export function useBar(bar: Bar, isDrawn: boolean): void {
  const isVisible = useContext(ScreenVisible) && isDrawn;
  useLayoutEffect(() => {
    if (!isVisible) return undefined;
    setBars([...bars, bar]);
    return () => {
      const index = bars.indexOf(bar);
      setBars(bars.filter((_, position) => position !== index));
    };
  }, [bar, isVisible]);
}

export const useIsBarVisible = (bar: Bar): boolean =>
  useSyncExternalStore(subscribe, () => bars.includes(bar));
