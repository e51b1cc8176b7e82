import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import configuration from '../../assets/fonts/Kovani-Icons.json';

export interface GlyphProps {
  readonly name?: string;
  readonly size?: number;
  readonly color?: string;
  /** Screen readers skip icons without a label. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<TextStyle>;
}

/** Creates an icon component for a font. Unknown names render empty. */
export function createIconSet(fontFamily: string, codes: Readonly<Record<string, number>>) {
  const fixed = StyleSheet.create({
    // An inherited weight or style would make Android look for another font.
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

/** Glyph names and code points of the product's icon font. */
export const glyphConfig = configuration;

export const KvIcon = createIconSet(
  glyphConfig.metadata.name,
  Object.fromEntries(glyphConfig.icons.map(({ properties }) => [properties.name, properties.code])),
);
