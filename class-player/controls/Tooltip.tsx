/*
 * Draws a small bubble of text with a pointer towards the button it explains. The pointer is a
 * square turned by 45 degrees that sticks out by 4 on that side, in the bubble's own colour, so
 * only a corner shows.
 */
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { StyleSheet, View } from 'react-native';

interface Props {
  readonly text: string;
  /** The side on which the explained button lies. */
  readonly pointsTo: 'left' | 'right';
  readonly testID?: string;
}

export function Tooltip({ text, pointsTo, testID }: Props) {
  // Swaps the theme's colours: its primary text colour fills the bubble, and `BG_MAIN` colours the
  // text.
  const { TEXT_PRIMARY: backgroundColor } = usePlayerTheme();
  return (
    <View style={[STYLES.bubble, { backgroundColor }]}>
      <View style={[STYLES.pointer, { backgroundColor, [pointsTo]: -4 }]} />
      <ThemedText weight="semibold" size={10} color="BG_MAIN" testID={testID}>
        {text}
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  bubble: { justifyContent: 'center', paddingVertical: 6, paddingHorizontal: 12, borderRadius: 4 },
  pointer: { position: 'absolute', width: 14, height: 14, borderRadius: 2, transform: [{ rotate: '45deg' }] },
});
