/*
 * Presents a list of labelled values as a form field, with `KvModalDropdown` doing the opening and
 * choosing. The dropdown knows only labels and positions, so this code turns the selected value
 * into an index on the way in and the chosen index back into a value on the way out. The field
 * shows what the parent passes as `selectedValue`.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../primitives/KvPrimitives';
import { P } from '../primitives/texts';
import { KvModalDropdown } from './KvModalDropdown';

interface Item<Value> {
  /**
   * Must be unique within the list, because the dropdown uses the labels as keys.
   */
  readonly label: string;
  readonly value: Value;
}

interface Props<Value> {
  readonly items: readonly Item<Value>[];
  readonly selectedValue?: Value;
  readonly onValueChange?: (value: Value, index: number) => void;
  readonly placeholder?: string;
  readonly enabled?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A field whose value is chosen from a list. */
export function KvPicker<Value>(props: Props<Value>) {
  const { items, selectedValue, onValueChange, placeholder = 'Select', enabled = true, style } = props;
  const styles = sheets(useKvTheme());
  // Compared by identity, so an object has to be the same instance as in `items`. No match gives
  // -1: the placeholder is shown in the default colour and no row is ticked.
  const index = items.findIndex(({ value }) => value === selectedValue);
  const choose = (chosen: number) => {
    const item = items[chosen];
    if (item) onValueChange?.(item.value, chosen);
  };
  return (
    <KvModalDropdown
      options={items.map(({ label }) => label)}
      defaultIndex={index}
      disabled={!enabled}
      onSelect={choose}
    >
      <KvView style={[styles.field, !enabled && styles.disabled, style]}>
        <P
          text={items[index]?.label ?? placeholder}
          color={index < 0 ? undefined : 'primary'}
          numberOfLines={1}
          style={styles.value}
        />
        <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" />
      </KvView>
    </KvModalDropdown>
  );
}

const sheets = themedSheets((colors) => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_XSMALL,
    gap: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.borderColorV4,
    backgroundColor: colors.cardBg,
  },
  disabled: { opacity: 0.5 },
  value: { flex: 1 },
}));
