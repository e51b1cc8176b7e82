import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { StyleSheet, View } from 'react-native';
import { CAPTURE_AWARENESS_CARD as TEXTS } from '../notesTexts';
import { CameraIcon } from './CameraIcon';

export function CaptureAwarenessCard() {
  const { BODY_BG, TEXT_SECONDARY: color } = usePlayerTheme();
  const steps = [
    { text: TEXTS.DESCRIPTION_1, icon: <CameraIcon size={18} color={color} /> },
    { text: TEXTS.DESCRIPTION_2, icon: <KvIcon name="notebook" size={18} color={color} /> },
    { text: TEXTS.DESCRIPTION_3, icon: <KvIcon name="history" size={18} color={color} /> },
  ];
  return (
    <View style={[STYLES.card, { backgroundColor: BODY_BG }]}>
      <ThemedText size={16} weight="bold" color="TEXT_SECONDARY">
        {TEXTS.TITLE}
      </ThemedText>
      {steps.map(({ text, icon }) => (
        <View key={text} style={STYLES.step}>
          {icon}
          <ThemedText weight="bold" color="TEXT_SECONDARY" style={STYLES.text}>
            {text}
          </ThemedText>
        </View>
      ))}
      <ThemedText size={10} color="TEXT_SECONDARY">
        {TEXTS.FOOTER}
      </ThemedText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  card: { margin: 8, padding: 12, gap: 8, borderRadius: 8 },
  step: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flex: 1 },
});
