/*
 * Checks how an icon's props become a colour, a size and a glyph. Colour and size are tested on
 * the lookup functions alone, while the last test renders one icon from each font and compares its
 * text with the expected character.
 */
import { glyphConfig } from '@kovani/platform/ui/iconFont';
import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { KvTheme, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { Icon, isGlyph } from './Icon';
import { getIconColor, getIconSize, type IconSize } from './iconLook';

const { lightTheme, darkTheme } = KvTheme;

it.each([
  ['success', lightTheme, lightTheme.colors.green],
  ['heading', darkTheme, darkTheme.colors.heading],
  ['icon', darkTheme, '#B1B6BA'],
  ['#8698A6', darkTheme, '#8698A6'],
  ['', lightTheme, lightTheme.colors.grey],
])('renders the colour %j', (color, theme, drawn) => {
  expect(getIconColor(color, theme)).toBe(drawn);
});

it('falls back to the small size for an unknown one', () => {
  // The table's key is `mid_save`, with an underscore. The cast gets the unknown spelling past the
  // type.
  expect(getIconSize('mid-save' as IconSize)).toBe(T.ICON_SIZE_SMALL);
});

it('renders a glyph from the requested font, and knows the names of each', () => {
  // Looked up in the font's configuration, so the test doesn't depend on a particular code point.
  const own = glyphConfig.icons.find(({ properties }) => properties.name === 'streak')?.properties.code ?? 0;
  render(
    <>
      <Icon kvIcon name="streak" accessibilityLabel="own" />
      <Icon name="play-arrow" accessibilityLabel="material" />
    </>,
  );
  expect(screen.getByLabelText('own').textContent).toBe(String.fromCodePoint(own));
  expect(screen.getByLabelText('material').textContent).toBe('\ue037');
  expect(isGlyph({ kvIcon: true, name: 'play-arrow' })).toBe(false);
});
