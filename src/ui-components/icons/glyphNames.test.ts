/*
 * Searches the source text of the app's `.tsx` files for icon tags and fails if one names a glyph
 * that its font lacks. It reads text and renders nothing, so it checks names written as quoted
 * literals inside the tag, not those held in variables.
 */
import { glyphConfig } from '@kovani/platform/ui/iconFont';
import materialGlyphs from '@react-native-vector-icons/material-icons/glyphmaps/MaterialIcons.json';
import { expect, it } from 'vitest';

const ownGlyphs = new Set(glyphConfig.icons.map(({ properties }) => properties.name));

/** Glyph names in an icon's props that its font lacks; such an icon would render blank. */
function unknownNames(attributes: string): readonly string[] {
  const isKnown = /\bkvIcon\b/.test(attributes)
    ? (name: string) => ownGlyphs.has(name)
    : (name: string) => Object.hasOwn(materialGlyphs, name);
  // Captures a quoted string or a braced expression, so `name={on ? 'star' : 'star-border'}`
  // yields both names for checking.
  const [, given = ''] = /\bname=("[^"]+"|\{[^}]+\})/.exec(attributes) ?? [];
  return [...given.matchAll(/["']([\w-]+)["']/g)].flatMap(([, name = '']) => (isKnown(name) ? [] : name));
}

it('the app uses only glyphs that the font contains', () => {
  const sources = import.meta.glob<string>(['/src/**/*.tsx', '!**/*.test.tsx'], {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const unknown = Object.entries(sources).flatMap(([file, source]) =>
    [...source.matchAll(/<(?:Vector)?Icon\b([^>]*)>/g)].flatMap(([, attributes = '']) =>
      unknownNames(attributes).map((name) => `${file}: ${name}`),
    ),
  );
  // Without this, a pattern that matched no files would let the test pass with nothing searched.
  expect(Object.keys(sources).length).toBeGreaterThan(0);
  expect(unknown).toEqual([]);
});
