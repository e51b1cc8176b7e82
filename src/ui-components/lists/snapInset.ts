import type { ViewStyle } from 'react-native';

/** Where a snapping scroll view stops its cards, counted from its edge. A phone reckons with the padding itself. */
export function snapInset(_inset: number): ViewStyle {
  return {};
}
