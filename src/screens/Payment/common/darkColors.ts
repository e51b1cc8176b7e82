import { darkTheme, lightTheme } from '@kovani/app/theme/KvTheme';

/** Colours of the black screens, which look the same in both themes. */
export const DARK = {
  ground: '#000000',
  card: darkTheme.colors.cardBg,
  line: darkTheme.colors.divider,
  text: '#FFFFFF',
  faint: darkTheme.colors.textSecondary,
  inactive: darkTheme.colors.inactive,
  success: darkTheme.colors.success,
} as const;

/** Colours on their white cards. */
export const ON_WHITE = lightTheme.colors;
