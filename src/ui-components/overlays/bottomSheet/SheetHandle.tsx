import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';

/** The short bar at the top of a sheet without a header. */
export function SheetHandle({ style }: { readonly style?: StyleProp<ViewStyle> }) {
  return <KvView style={[HANDLE, { backgroundColor: useKvTheme().colors.dividerDark }, style]} />;
}

const HANDLE = {
  alignSelf: 'center',
  width: T.SPACING_MEDIUM,
  height: T.SPACING_DWARF,
  borderRadius: T.BORDER_WIDTH,
} as const;
