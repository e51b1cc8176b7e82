import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import type { CoveredProps } from './coveredProps';
import { isFocusFree } from './leadFocus';

export function Covered({ isCovered, isHidden = false, ...view }: CoveredProps) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const left = useRef<{ readonly focused: HTMLElement; readonly wasCovered: boolean }>(undefined);
  const isAway = isCovered || isHidden;
  // A layout effect runs before what lies on top takes the focus.
  // biome-ignore lint/correctness/useExhaustiveDependencies: `isCovered` tells how it went away.
  useLayoutEffect(() => {
    const element: unknown = ref.current;
    if (!(element instanceof HTMLElement)) return;
    const { activeElement } = document;
    const hasFocus = element.contains(activeElement);
    element.inert = isAway;
    if (isAway) {
      left.current =
        hasFocus && activeElement instanceof HTMLElement
          ? { focused: activeElement, wasCovered: isCovered }
          : undefined;
    } else if (left.current) {
      const { focused, wasCovered } = left.current;
      left.current = undefined;
      // A tab that comes back leaves the focus on its button in the tab bar.
      if (!hasFocus && (wasCovered || isFocusFree())) focused.focus({ preventScroll: true });
    }
  }, [isAway]);
  return <View {...view} ref={ref} aria-hidden={isCovered} />;
}
