/*
 * Shows the platform's own activity indicator, green unless a colour is given.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { ActivityIndicator } from 'react-native';
import type { PlayerLoaderProps } from './playerLoaderProps';

/**
 * `size` is scaled here, so callers must pass it unscaled.
 */
export function PlayerLoader({ size = 40, color }: PlayerLoaderProps) {
  const { GREEN } = usePlayerTheme();
  return <ActivityIndicator accessibilityLabel="Loading" size={moderateScale(size)} color={color ?? GREEN} />;
}
