import { createIconSet } from '@kovani/platform/iconFont';
import materialCodes from '@react-native-vector-icons/material-icons/glyphmaps/MaterialIcons.json';
import { THEME_CONSTANTS as T } from '../KvPrimitives';

export const MaterialIcon = createIconSet(T.ICON_FONT, materialCodes);
