import type { TextStyle } from 'react-native';

export type Weight = 'normal' | 'semibold' | 'bold';

/** Each weight is a font of its own: a weight in a style would make the phone look for yet another. */
export const FONTS: Readonly<Record<Weight, TextStyle>> = {
  normal: { fontFamily: 'Averta-Regular' },
  semibold: { fontFamily: 'Averta-Semibold' },
  bold: { fontFamily: 'Averta-Bold' },
};
