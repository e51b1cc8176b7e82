/*
 * Lays out a small icon and a one-line text side by side. The icon takes its colour by name, while
 * the text colour is looked up in the current theme, so it follows a theme change.
 */
import type { ThemeColorName } from '@kovani/app/theme/KvTheme';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Icon } from '../../icons/Icon';
import type { IconColor } from '../../icons/iconLook';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { Span } from '../../primitives/texts';

interface Props {
  readonly glyph: KvGlyph;
  readonly color?: IconColor;
  readonly text: string;
  /**
   * If omitted, no colour style is passed and the text keeps the default of Span.
   */
  readonly textColor?: ThemeColorName;
}

/** A short piece of metadata with an icon. */
export function IconText({ glyph, color = 'secondary', text, textColor }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvView style={ROW}>
      <Icon kvIcon name={glyph} size="tiny" color={color} />
      <Span text={text} numberOfLines={1} style={textColor && { color: colors[textColor] }} />
    </KvView>
  );
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM } as const;
