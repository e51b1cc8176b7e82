import { type GlyphProps, KvIcon } from '@kovani/platform/ui/iconFont';
import { MaterialIcon } from './iconSets';

export interface VectorIconProps extends GlyphProps {
  /** Uses the app's icon font instead of the Material font. */
  readonly kvIcon?: boolean;
}

export function VectorIcon({ kvIcon, ...glyph }: VectorIconProps) {
  return kvIcon ? <KvIcon {...glyph} /> : <MaterialIcon {...glyph} />;
}
