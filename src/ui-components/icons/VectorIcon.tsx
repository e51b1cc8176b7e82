import { type GlyphProps, type KvGlyph, KvIcon, kvGlyphs } from '@kovani/platform/ui/iconFont';
import { type MaterialGlyph, MaterialIcon, materialGlyphs } from './iconSets';

/** Props that name icons: of the app's own font with `kvIcon`, otherwise of the Material font. */
export type GlyphNames<Props extends string> =
  | ({ readonly kvIcon: true } & { readonly [Prop in Props]?: KvGlyph })
  | ({ readonly kvIcon?: false } & { readonly [Prop in Props]?: MaterialGlyph });

type GlyphName = GlyphNames<'name'>;

export type VectorIconProps = GlyphName & Omit<GlyphProps, 'name'>;

/** Whether the font has the icon. Names that the compiler can't check, such as a server's, would render blank. */
export function isGlyph(icon: { readonly kvIcon?: boolean; readonly name?: string }): icon is GlyphName {
  return icon.name !== undefined && Object.hasOwn(icon.kvIcon ? kvGlyphs : materialGlyphs, icon.name);
}

export function VectorIcon(props: VectorIconProps) {
  return props.kvIcon ? <KvIcon {...props} /> : <MaterialIcon {...props} />;
}
