/*
 * Looks up the theme colour named by `color`, scales `size`, derives the line height from the
 * scaled value and hands the rest to KvText.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { PlayerTheme } from '@kovani/class-player/theme/themes';
import { KvText, type PlayerTextProps } from './KvText';

interface Props extends PlayerTextProps {
  readonly size?: number;
  readonly color?: keyof PlayerTheme['DS'];
  readonly centered?: boolean;
}

/** Text in a theme colour, with a line height that suits its size. */
export function ThemedText({ size = 12, color = 'TEXT_PRIMARY', centered, style, ...text }: Props) {
  const look = {
    color: usePlayerTheme()[color],
    fontSize: moderateScale(size),
    lineHeight: Math.round(moderateScale(size) * 1.4),
    textAlign: centered ? 'center' : 'left',
  } as const;
  // `style` comes last so that a caller can override the look. A `fontSize` given there still gets
  // the line height derived from `size`.
  return <KvText {...text} style={[look, style]} />;
}
