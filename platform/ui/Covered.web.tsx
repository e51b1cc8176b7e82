import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { CoveredProps } from './coveredProps';

/** Also keeps the Tab key out, and returns the focus afterwards. */
export function Covered({ isCovered, ...view }: CoveredProps) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    const element: unknown = ref.current;
    if (!isCovered || !(element instanceof HTMLElement)) return undefined;
    const { activeElement } = document;
    const focused = element.contains(activeElement) ? activeElement : null;
    element.inert = true;
    return () => {
      element.inert = false;
      const hasFocus = element.contains(document.activeElement);
      if (!hasFocus && focused instanceof HTMLElement) focused.focus({ preventScroll: true });
    };
  }, [isCovered]);
  return <View {...view} ref={ref} aria-hidden={isCovered} />;
}
