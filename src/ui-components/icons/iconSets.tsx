/*
 * Builds the Material icon component from its font family and glyph map, and shares the map for
 * checking names.
 */
import { createIconSet } from '@kovani/platform/ui/iconFont';
import materialGlyphs from '@react-native-vector-icons/material-icons/glyphmaps/MaterialIcons.json';
import { THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

export type MaterialGlyph = keyof typeof materialGlyphs;

export { materialGlyphs };

export const MaterialIcon = createIconSet(T.ICON_FONT, materialGlyphs);
