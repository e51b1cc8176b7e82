import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';
import { CHAT_TEST_IDS } from './strings';

interface Props {
  readonly chatDisableText: string;
  readonly onInfoPress?: () => void;
}

export function ChatDisabledBanner({ chatDisableText, onInfoPress }: Props) {
  const { BASE_1, NEW_DIVIDER, TEXT_SECONDARY } = usePlayerTheme();
  return (
    <View style={[STYLES.banner, { backgroundColor: BASE_1, borderColor: NEW_DIVIDER }]}>
      <ThemedText
        centered
        color="TEXT_SECONDARY"
        testID={CHAT_TEST_IDS.CHAT_DISABLED_TEXT}
        style={STYLES.text}
      >
        {chatDisableText}
      </ThemedText>
      {onInfoPress && (
        <Pressable accessibilityRole="button" accessibilityLabel="Why?" hitSlop={14} onPress={onInfoPress}>
          <KvIcon name="info" size={18} color={TEXT_SECONDARY} />
        </Pressable>
      )}
    </View>
  );
}

const STYLES = StyleSheet.create({
  banner: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderTopWidth: 1,
  },
  text: { flexShrink: 1 },
});
