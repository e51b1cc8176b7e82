import { type GlyphProps, KvIcon } from '@kovani/platform/ui/iconFont';
import { MaterialIcon } from './iconSets';

export interface VectorIconProps extends GlyphProps {
  /** True for a glyph of the app's own font, otherwise one of the Material font. */
  readonly kvIcon?: boolean;
}

export function VectorIcon({ kvIcon, ...glyph }: VectorIconProps) {
  return kvIcon ? <KvIcon {...glyph} /> : <MaterialIcon {...glyph} />;
}
