import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import kvGlyphs from '../../assets/fonts/Kovani-Glyphs.json';
import configuration from '../../assets/fonts/Kovani-Icons.json';

export interface GlyphProps<Name extends string = string> {
  readonly name?: Name;
  readonly size?: number;
  readonly color?: string;
  /** Screen readers skip icons without a label. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<TextStyle>;
}

/** Creates an icon component for a font. Unknown names render empty. */
export function createIconSet<Name extends string>(
  fontFamily: string,
  codes: Readonly<Record<Name, number>>,
) {
  const fixed = StyleSheet.create({
    // An inherited weight or style would make Android look for another font.
    glyph: { fontFamily, fontWeight: 'normal', fontStyle: 'normal', userSelect: 'none' },
  });

  return function IconSet({ name, size, color, accessibilityLabel, style }: GlyphProps<Name>) {
    const code = name && Object.hasOwn(codes, name) ? codes[name] : undefined;
    return (
      <Text
        allowFontScaling={false}
        aria-hidden={!accessibilityLabel}
        aria-label={accessibilityLabel}
        role={accessibilityLabel ? 'img' : undefined}
        style={[{ fontSize: size, color }, style, fixed.glyph]}
      >
        {code === undefined ? '' : String.fromCodePoint(code)}
      </Text>
    );
  };
}

/** Glyph names and code points of the product's icon font. */
export const glyphConfig = {
  ...configuration,
  icons: Object.entries(kvGlyphs).map(([name, code]) => ({ properties: { name, code } })),
};

export { kvGlyphs };

export type KvGlyph = keyof typeof kvGlyphs;

export const KvIcon = createIconSet(glyphConfig.metadata.name, kvGlyphs);
