import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

const NO_LINE = { height: 0 } as const;

/** The text's style. Android gives an empty text the height of a line, a browser none, and so does this. */
export const textStyle = (style: StyleProp<TextStyle>, content: ReactNode): StyleProp<TextStyle> =>
  content === '' || content === false || content == null ? [style, NO_LINE] : style;
