import type { StyleProp, ViewStyle } from 'react-native';
import { KvView, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly style?: StyleProp<ViewStyle>;
}

export function Divider({ style }: Props) {
  const { colors } = useKvTheme();
  return <KvView style={[{ height: 1, flexDirection: 'row', backgroundColor: colors.divider }, style]} />;
}
