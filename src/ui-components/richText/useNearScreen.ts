import { type ComponentRef, type RefObject, useEffect, useState } from 'react';
import { Dimensions } from 'react-native';
import type { KvView } from '../primitives/KvPrimitives';

type View = ComponentRef<typeof KvView>;

/** Polling interval in milliseconds: native views aren't notified when an ancestor scrolls. */
const POLL_INTERVAL = 250;

const watched = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

function watch(look: () => void): () => void {
  watched.add(look);
  timer ??= setInterval(() => {
    for (const look of watched) look();
  }, POLL_INTERVAL);
  return () => {
    watched.delete(look);
    if (watched.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/** Whether a view is on the screen, or less than half a screen away from it. */
export function useNearScreen(view: RefObject<View | null>): boolean {
  const [isNear, setNear] = useState(false);
  useEffect(() => {
    const look = () =>
      view.current?.measureInWindow((_x, y, width, height) => {
        const screen = Dimensions.get('window').height;
        setNear(width > 0 && y < screen * 1.5 && y + height > -screen / 2);
      });
    look();
    return watch(look);
  }, [view]);
  return isNear;
}
