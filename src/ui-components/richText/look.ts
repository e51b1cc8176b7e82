import type { TextStyle } from 'react-native';
import type { Script } from './blockTypes';

/** Styling shared by all blocks of an `HtmlContent`. */
export interface Look {
  /** The base text style. */
  readonly text: TextStyle & { readonly fontSize: number; readonly lineHeight: number };
  readonly markerColor: string;
  readonly linkColor: string;
  readonly lineColor: string;
  /** Background of code blocks. */
  readonly codeBackground: string;
  /** Maximum image width. */
  readonly pictureLimit: number;
  /** Filter that adapts dark-on-light images to the dark theme; undefined in the light theme. */
  readonly pictureFilter?: string;
  readonly tableStyle?: TableStyle;
  readonly openPicture?: (url: string) => void;
  readonly namesRow?: boolean;
}

export interface SubSuperscriptProps {
  readonly text: string;
  readonly script: Script;
  readonly look: Look;
  /** Additional formatting: bold, italic, underline. */
  readonly style?: TextStyle;
}

/** CSS declarations for table cells. */
export type TableStyle = Readonly<Record<string, string | number>>;
