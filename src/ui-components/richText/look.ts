import type { TextStyle } from 'react-native';
import type { Script } from './blockTypes';

/** How a whole content is set. */
export interface Look {
  /** Plain text on its line. */
  readonly text: TextStyle & { readonly fontSize: number; readonly lineHeight: number };
  readonly markerColor: string;
  readonly linkColor: string;
  readonly lineColor: string;
  /** The ground of a program's lines. */
  readonly groundColor: string;
  /** The widest that a picture may be. */
  readonly pictureLimit: number;
  /** Turns dark strokes on a light ground into the theme's own; nothing in the light theme. */
  readonly pictureFilter?: string;
  readonly tableStyle?: TableStyle;
  readonly openPicture?: (address: string) => void;
}

export interface SmallLettersProps {
  readonly text: string;
  readonly script: Script;
  readonly look: Look;
  /** What else sets the letters apart: bold, italic, underlined. */
  readonly style?: TextStyle;
}

/** Rules for the cells of tables, by their names in a style sheet. */
export type TableStyle = Readonly<Record<string, string | number>>;
