import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon';
import {
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../primitives/KvPrimitives';
import { Span } from '../primitives/texts';

interface Props {
  readonly label: string;
  readonly isSelected: boolean;
  /** Adds an arrow: the chip opens a list of choices. */
  readonly isDropdown?: boolean;
  readonly testId?: string;
  readonly onPress: () => void;
}

export function FilterChip({ label, isSelected, isDropdown, testId, onPress }: Props) {
  const styles = sheets(useKvTheme());
  const color = isSelected ? 'white' : 'primary';
  return (
    <KvTouchable
      aria-selected={isSelected}
      hitSlop={T.SPACING_TINY}
      testId={testId}
      style={[styles.chip, isSelected && styles.selected]}
      onPress={onPress}
    >
      <Span bold color={color} text={label} numberOfLines={1} />
      {isDropdown && <Icon kvIcon name="keyboard-arrow-down" size="mid" color={color} />}
    </KvTouchable>
  );
}

export const FilterChipRow = ({ children }: { readonly children: ReactNode }) => (
  <KvView>
    <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={ROW}>
      {children}
    </KvScrollView>
  </KvView>
);

const ROW = { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL };

const sheets = themedSheets((colors) => ({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_MAX,
    borderColor: colors.halfGrey,
    backgroundColor: colors.cardBg,
  },
  selected: { borderColor: colors.heading, backgroundColor: colors.heading },
}));
