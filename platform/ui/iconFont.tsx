import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import configuration from '../../assets/fonts/Kovani-Icons.json';

export interface GlyphProps {
  readonly name?: string;
  readonly size?: number;
  readonly color?: string;
  /** Screen readers pass over an icon that has none. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<TextStyle>;
}

/** A component that draws the glyphs of one icon font; an unknown name leaves it empty. */
export function createIconSet(fontFamily: string, codes: Readonly<Record<string, number>>) {
  const fixed = StyleSheet.create({
    // A weight or slant taken over from the surrounding text would make the phone look for another font.
    glyph: { fontFamily, fontWeight: 'normal', fontStyle: 'normal', userSelect: 'none' },
  });

  return function IconSet({ name = '', size, color, accessibilityLabel, style }: GlyphProps) {
    const code = Object.hasOwn(codes, name) ? codes[name] : undefined;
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

/** The glyphs of the product's own icon font: their names and code points. */
export const glyphConfig = configuration;

export const KvIcon = createIconSet(
  glyphConfig.metadata.name,
  Object.fromEntries(glyphConfig.icons.map(({ properties }) => [properties.name, properties.code])),
);
