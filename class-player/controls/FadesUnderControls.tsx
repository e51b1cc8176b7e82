import { useClassSelector } from '@kovani/class-player/store/hooks';
import { Covered } from '@kovani/platform/ui/Covered';
import { useTween } from '@kovani/platform/ui/useTween';
import type { ReactNode } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { areControlsVisible } from './controlRules';

export const CONTROLS_FADE_MS = 150;

interface Props {
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Hides its children while the seek bar and the title bar, which would overlap them, are visible. */
export function FadesUnderControls({ style, children }: Props) {
  const isFaded = useClassSelector(areControlsVisible);
  const opacity = useTween(isFaded ? 0 : 1, CONTROLS_FADE_MS);
  return (
    <Covered isCovered={isFaded} style={style}>
      <Animated.View style={[style, { opacity }]}>{children}</Animated.View>
    </Covered>
  );
}
