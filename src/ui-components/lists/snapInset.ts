import type { ViewStyle } from 'react-native';

/** Snap offset from the edge of a scroll view. Native scroll views already account for their padding. */
export function snapInset(_inset: number): ViewStyle {
  return {};
}
