import type { StyleProp, TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly text?: string | number | null;
  readonly style?: StyleProp<TextStyle>;
}

export function StatText({ text, style }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvText numberOfLines={1} style={[SIZE, { color: colors.success }, style]}>
      {text}
    </KvText>
  );
}

const SIZE = {
  fontSize: T.STAT_TEXT_SIZE,
  lineHeight: T.STAT_TEXT_LINE_HEIGHT,
  fontFamily: T.AVERTA_FONT_NORMAL,
};
