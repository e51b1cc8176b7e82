import { palette as p } from '@kovani/platform/ui/palette';
import { useKvTheme } from '../primitives/KvPrimitives';

interface PictureColors {
  readonly background: string;
  readonly paper: string;
  /** Text lines and other details on paper. */
  readonly line: string;
  readonly ink: string;
  readonly green: string;
  readonly greenShade: string;
  readonly orange: string;
  readonly orangeShade: string;
  readonly red: string;
  /** Symbols on green, orange and red. */
  readonly sign: string;
}

/** All illustrations share one palette: green, orange, paper and ink on a muted background. */
const light: PictureColors = {
  background: '#E6F5EF',
  paper: p.white,
  line: '#D3DEE6',
  ink: '#3A4A56',
  green: p.greenBright,
  greenShade: '#069A68',
  orange: p.orangeBright,
  orangeShade: '#E8922A',
  red: p.redBright,
  sign: p.white,
};

const dark: PictureColors = {
  background: '#1F2E29',
  paper: '#434D54',
  line: '#66727B',
  ink: '#97A5B0',
  green: '#25B583',
  greenShade: '#178C63',
  orange: '#F0AE55',
  orangeShade: '#C9883A',
  red: '#E56B6B',
  sign: p.night100,
};

export const usePictureColors = () => (useKvTheme().dark ? dark : light);
