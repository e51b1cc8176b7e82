/*
 * Shows how many people are watching, as an icon with a number. The visible number goes through
 * numberFormatter, while screen readers get the plain count.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { KvText } from '@kovani/class-player/kit/KvText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { numberFormatter } from '@kovani/class-player/utils/numberFormatter';
import { StyleSheet, View } from 'react-native';

/**
 * Being accessible as a whole, the chip is read as one element with its label, for example '1200
 * watching', and not as an icon and a separate number.
 */
export function ViewerCountChip({ count }: { readonly count: number }) {
  const { BG_LIGHT, BG_MAIN, TEXT_PRIMARY } = usePlayerTheme();
  return (
    <View
      accessible
      aria-label={`${count} watching`}
      style={[STYLES.chip, { borderColor: BG_LIGHT, backgroundColor: BG_MAIN }]}
    >
      <KvIcon name="people" size={12} color={TEXT_PRIMARY} />
      <KvText style={[STYLES.count, { color: TEXT_PRIMARY }]}>{numberFormatter(count)}</KvText>
    </View>
  );
}

const STYLES = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderWidth: 1,
    borderRadius: 4,
  },
  count: { fontSize: 12, lineHeight: 16 },
});
