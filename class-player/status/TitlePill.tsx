/*
 * Shows a short text on a dark, half-transparent pill whose colour doesn't depend on the theme.
 * The caller places it through style, which is applied last and so can override the pill's own
 * look.
 */
import { KvText } from '@kovani/class-player/kit/KvText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  readonly title: string;
  /** The title counts down, which screen readers would announce each second. */
  readonly isCountdown?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A short text over the class. */
export function TitlePill({ title, isCountdown = false, style }: Props) {
  const { WHITE } = usePlayerTheme();
  // A plain View is silent, while a LiveRegion announces changes. As these are different
  // components, switching isCountdown mounts the text anew.
  const Frame = isCountdown ? View : LiveRegion;
  return (
    <Frame style={[STYLES.pill, style]}>
      <KvText weight="semibold" style={[STYLES.text, { color: WHITE }]}>
        {title}
      </KvText>
    </Frame>
  );
}

const STYLES = StyleSheet.create({
  pill: { paddingHorizontal: 8, paddingVertical: 4, borderRadius: 4, backgroundColor: '#00000080' },
  text: { fontSize: moderateScale(10), lineHeight: moderateScale(14) },
});
