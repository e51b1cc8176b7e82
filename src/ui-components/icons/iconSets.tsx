import { createIconSet } from '@kovani/platform/ui/iconFont';
import materialCodes from '@react-native-vector-icons/material-icons/glyphmaps/MaterialIcons.json';
import { THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

export const MaterialIcon = createIconSet(T.ICON_FONT, materialCodes);
