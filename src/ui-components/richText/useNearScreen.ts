import { type ComponentRef, type RefObject, useEffect, useState } from 'react';
import { Dimensions } from 'react-native';
import { sharedTimer } from '../layout/sharedTimer';
import type { KvView } from '../primitives/KvPrimitives';

type View = ComponentRef<typeof KvView>;

/** Native views aren't notified when an ancestor scrolls. */
const poll = sharedTimer(250);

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
    return poll(look);
  }, [view]);
  return isNear;
}
