/*
 * Turns a named size and colour into concrete values for the current theme and draws the glyph
 * with them. `IconView` gets both from `iconLook`, then leaves the choice of font to `VectorIcon`.
 * On the `sketch` platform it writes the glyph's name as text in the icon font instead.
 */
import { platformName } from '@kovani/platform/device/device';
import type { GlyphProps } from '@kovani/platform/ui/iconFont';
import { KvText, THEME_CONSTANTS as T, type ThemedProps, withKvTheme } from '../primitives/KvPrimitives';
import { getIconColor, getIconSize, type IconColor, type IconSize } from './iconLook';
import { type GlyphNames, isGlyph, VectorIcon } from './VectorIcon';

export { KvIcon } from '@kovani/platform/ui/iconFont';
export { type GlyphNames, isGlyph, VectorIcon };

/**
 * Replaces the glyph's own size and colour props with named ones, so a plain number is not
 * accepted as a size.
 */
export type IconProps = GlyphNames<'name'> &
  Omit<GlyphProps, 'name' | 'size' | 'color'> & { readonly size?: IconSize; readonly color?: IconColor };

function IconView({ theme, size, color = 'default', ...glyph }: IconProps & ThemedProps) {
  const look = { size: getIconSize(size), color: getIconColor(color, theme) };
  if (platformName() === 'sketch') {
    return (
      <KvText style={{ fontFamily: T.ICON_FONT, fontSize: look.size, color: look.color }}>
        {glyph.name}
      </KvText>
    );
  }
  return <VectorIcon {...glyph} {...look} />;
}

/** An icon in a named size and colour. It doesn't handle presses: wrap it in a touchable. */
export const Icon = withKvTheme(IconView);
