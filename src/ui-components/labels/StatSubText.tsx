import type { StyleProp, TextStyle } from 'react-native';
import { KvText, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';

interface Props {
  readonly text?: string | number | null;
  readonly bold?: boolean;
  readonly style?: StyleProp<TextStyle>;
}

/** One line under a title, such as a duration or a number of lessons. */
export function StatSubText({ text, bold, style }: Props) {
  const { colors } = useKvTheme();
  return (
    <KvText
      numberOfLines={1}
      ellipsizeMode="tail"
      style={[SIZE, { color: colors.textSecondary }, bold && { fontFamily: T.AVERTA_FONT_SEMI_BOLD }, style]}
    >
      {text}
    </KvText>
  );
}

const SIZE = {
  fontSize: T.STAT_SUB_TEXT_SIZE,
  lineHeight: T.STAT_SUB_TEXT_LINE_HEIGHT,
  fontFamily: T.AVERTA_FONT_NORMAL,
};
