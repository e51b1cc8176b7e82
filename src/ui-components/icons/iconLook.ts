/*
 * Maps the names of icon sizes and colours to numbers and colour strings. Neither lookup rejects
 * an unknown name: a size falls back to small, and a colour is returned as it came, which is how
 * literal colours get through. Most colour names lead to a key of the theme and not to a colour,
 * so the same name follows the light or dark theme.
 */
import type { ThemeColorName, ThemeRecord } from '@kovani/app/theme/KvTheme';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

const SIZES = {
  mini: T.ICON_SIZE_MINI,
  tiny: T.ICON_SIZE_TINY,
  xsmall: scaledSize(6),
  player: scaledSize(13),
  belowMid: scaledSize(14),
  mid: T.ICON_SIZE_MID,
  mid_reschedule: scaledSize(18),
  mid_save: T.ICON_SIZE_MID_SAVE,
  small: T.ICON_SIZE_SMALL,
  document_save: T.ICON_SIZE_SMALL,
  thumbnail_checkmark: scaledSize(26),
  new: scaledSize(28),
  'medium-max': scaledSize(36),
  medium: T.ICON_SIZE_MEDIUM,
  mid_large: scaledSize(40),
  courseCard: scaledSize(44),
  large: T.ICON_SIZE_LARGE,
  xlarge: T.PROFILE_PHOTO_SIZE_LARGE,
  bottomBar: T.ICON_SIZE_SMALL_ORIGINAL,
  huge: scaledSize(150),
} as const;

export type IconSize = keyof typeof SIZES;

export function getIconSize(size: IconSize = 'small'): number {
  // The type allows only known names, but a cast value can still miss the table; the fallback
  // keeps the result a number.
  return SIZES[size] ?? T.ICON_SIZE_SMALL;
}

/**
 * `satisfies` checks each value against the theme's keys while keeping the literal names that
 * `IconColor` is built from.
 */
const THEME_COLORS = {
  default: 'grey',
  success: 'green',
  error: 'red',
  failed: 'red',
  highlight: 'orange',
  white: 'white',
  white_pure: 'whitePure',
  verified: 'blue',
  primary: 'black',
  black: 'black',
  black_pure: 'blackPure',
  heading: 'heading',
  secondary: 'textSecondary',
  secondary_v1: 'textSecondaryV1',
  light_blue: 'halfGrey',
  credit_icon: 'brown',
  thumbnail: 'whiteOpaque',
  inactive: 'inactiveColor',
  inactive_v1: 'inactiveColorV1',
} as const satisfies Record<string, ThemeColorName>;

/**
 * These stay the same in every theme.
 */
const FIXED_COLORS = { disabled: T.COLOR_ICON_DISABLED, icon: '#B1B6BA' } as const;

/** A key of the tables above, or any literal colour. */
export type IconColor = keyof typeof THEME_COLORS | keyof typeof FIXED_COLORS | (string & {});

export function getIconColor(color: IconColor, { colors }: ThemeRecord): string {
  // Widened to any string key, so that an arbitrary colour can be looked up and a miss is typed as
  // undefined.
  const themeColors: Readonly<Partial<Record<string, ThemeColorName>>> = THEME_COLORS;
  const fixedColors: Readonly<Partial<Record<string, string>>> = FIXED_COLORS;
  const name = themeColors[color || 'default'];
  // The theme table is tried first, then the fixed one, then the text itself: `success` gives the
  // theme's green, `icon` gives #B1B6BA, and `#8698A6` is in neither table and comes back
  // unchanged.
  return name ? colors[name] : (fixedColors[color] ?? color);
}
