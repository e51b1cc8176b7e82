import { useTween } from '@kovani/platform/ui/useTween';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { KvAnimatedView, KvEasing } from '../primitives/KvPrimitives';

export const ENTRANCE_EASING = KvEasing.bezier(0.26, 0.1, 0.25, 0.89);

interface Props {
  /** The distance that it moves up meanwhile. */
  readonly rise?: number;
  /** The distance that it moves to the right. */
  readonly slide?: number;
  readonly delay?: number;
  readonly duration?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** Fades in when it mounts. */
export function Entrance({ rise = 0, slide = 0, delay = 0, duration = 500, style, children }: Props) {
  const opacity = useTween(1, duration, { from: 0, delay, easing: ENTRANCE_EASING });
  const along = (start: number) => opacity.interpolate({ inputRange: [0, 1], outputRange: [start, 0] });
  const transform = [{ translateX: along(-slide) }, { translateY: along(rise) }];
  return <KvAnimatedView style={[{ opacity, transform }, style]}>{children}</KvAnimatedView>;
}
