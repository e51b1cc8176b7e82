import type { ViewStyle } from 'react-native';

/** Where a snapping scroll view stops its cards, counted from its edge. */
export function snapInset(inset: number): ViewStyle {
  const style: ViewStyle & { readonly scrollPaddingLeft: number } = { scrollPaddingLeft: inset };
  return style;
}
