/*
 * Shows the platform's spinner, labelled for screen readers, at 40 before scaling and in the
 * theme's green unless the caller says otherwise.
 */
import { ActivityIndicator } from 'react-native';
import { moderateScale } from '../theme/scale';
import { usePlayerTheme } from '../theme/ThemeContext';
import type { PlayerLoaderProps } from './playerLoaderProps';

export function PlayerLoader({ size = 40, color }: PlayerLoaderProps) {
  const { GREEN } = usePlayerTheme();
  return <ActivityIndicator accessibilityLabel="Loading" size={moderateScale(size)} color={color ?? GREEN} />;
}
