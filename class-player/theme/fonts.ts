import type { TextStyle } from 'react-native';

export type Weight = 'normal' | 'semibold' | 'bold';

/** Each weight is a separate font family; setting `fontWeight` would make Android look for another font. */
export const FONTS: Readonly<Record<Weight, TextStyle>> = {
  normal: { fontFamily: 'Averta-Regular' },
  semibold: { fontFamily: 'Averta-Semibold' },
  bold: { fontFamily: 'Averta-Bold' },
};
