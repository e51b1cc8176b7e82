import type { ViewStyle } from 'react-native';

/** Snap offset from the edge of a scroll view. */
export function snapInset(inset: number): ViewStyle {
  const style: ViewStyle & { readonly scrollPaddingLeft: number } = { scrollPaddingLeft: inset };
  return style;
}
