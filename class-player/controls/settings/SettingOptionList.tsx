import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet, View } from 'react-native';

interface Option<Value> {
  readonly text: string;
  readonly value: Value;
  readonly testAutomationId?: string;
}

interface Props<Value> {
  readonly optionsList: readonly Option<Value>[];
  readonly selectedValue: Value | undefined;
  /** Defaults to all in one row. */
  readonly perRow?: number;
  /** Not called for the selected option. */
  readonly onValueChange?: (value: Value) => void;
}

export function SettingOptionList<Value>({
  optionsList,
  selectedValue,
  perRow = optionsList.length,
  onValueChange,
}: Props<Value>) {
  const { TEXT_PRIMARY, BORDER_SECONDARY } = usePlayerTheme();
  const rows = Array.from({ length: Math.ceil(optionsList.length / perRow) }, (_, row) =>
    optionsList.slice(row * perRow, (row + 1) * perRow),
  );
  return rows.map((row) => (
    <View key={row[0]?.text} style={STYLES.row}>
      {row.map(({ text, value, testAutomationId }) => {
        const isSelected = value === selectedValue;
        return (
          <Pressable
            key={text}
            role="radio"
            aria-checked={isSelected}
            testID={testAutomationId}
            onPress={() => isSelected || onValueChange?.(value)}
            style={[
              STYLES.option,
              isSelected
                ? { backgroundColor: TEXT_PRIMARY, borderColor: TEXT_PRIMARY }
                : { borderColor: BORDER_SECONDARY },
            ]}
          >
            <ThemedText weight="semibold" centered color={isSelected ? 'BG_MAIN' : 'TEXT_PRIMARY'}>
              {text}
            </ThemedText>
          </Pressable>
        );
      })}
    </View>
  ));
}

const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  option: {
    flex: 1,
    minHeight: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 6,
  },
});
