import type { StyleProp, ViewStyle } from 'react-native';
import { type KvAnimated, KvAnimatedView } from '../primitives/KvPrimitives';

interface Props {
  /** The filled fraction of the bar, 0 to 1. */
  readonly share: KvAnimated.Value;
  /** The bar's width. */
  readonly width: number;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * The fill of a progress bar, which must clip it. Animated by translation so that it can use the native
 * driver.
 */
export function SlidingFill({ share, width, style }: Props) {
  const translateX = share.interpolate({ inputRange: [0, 1], outputRange: [-width, 0] });
  return <KvAnimatedView style={[FULL, style, { transform: [{ translateX }] }]} />;
}

const FULL = { width: '100%', height: '100%' } as const;
