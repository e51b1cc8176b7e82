import { palette as p } from '@kovani/platform/ui/palette';
import { useKvTheme } from '../primitives/KvPrimitives';

interface PictureColors {
  readonly ground: string;
  readonly paper: string;
  /** Writing and other detail on paper. */
  readonly line: string;
  readonly ink: string;
  readonly green: string;
  readonly greenShade: string;
  readonly orange: string;
  readonly orangeShade: string;
  readonly red: string;
  /** Signs on green, orange and red. */
  readonly sign: string;
}

/** All pictures are painted with one green, one orange, paper and ink on a calm ground. */
const light: PictureColors = {
  ground: '#E6F5EF',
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
  ground: '#1F2E29',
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
