import { FORMAT_TOKENS } from '@kovani/app/utils/formatTokens';
import { CODES, FONTS, TEXTS } from './tokens/codes';
import { LEGACY_COLORS, TOKEN_COLORS } from './tokens/colors';
import { DIMENSIONS, ICON_SIZES, SHAPES, SPACING, TYPE_SCALE } from './tokens/sizes';

/** The design tokens: sizes, fonts, fixed colours and shared codes. */
export const THEME_CONSTANTS = {
  ...FONTS,
  ...TYPE_SCALE,
  ...SPACING,
  ...ICON_SIZES,
  ...SHAPES,
  ...DIMENSIONS,
  ...TOKEN_COLORS,
  ...CODES,
  ...TEXTS,
  ...FORMAT_TOKENS,
  /** An avatar URL that contains this means "no photo". */
  DEFAULT_AVATAR_URL: 'user/default.png',
} as const;

export { LEGACY_COLORS };
