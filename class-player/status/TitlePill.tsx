import { KvText } from '@kovani/class-player/kit/KvText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** A short text over the class. */
export function TitlePill({
  title,
  style,
}: {
  readonly title: string;
  readonly style?: StyleProp<ViewStyle>;
}) {
  const { WHITE } = usePlayerTheme();
  return (
    <View style={[STYLES.pill, style]}>
      <KvText weight="semibold" style={[STYLES.text, { color: WHITE }]}>
        {title}
      </KvText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  pill: { paddingHorizontal: 8, paddingVertical: 4, borderRadius: 4, backgroundColor: '#00000080' },
  text: { fontSize: moderateScale(10), lineHeight: moderateScale(14) },
});
