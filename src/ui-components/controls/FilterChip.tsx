/*
 * Sets up `Pills` as a filter chip whose colours swap when it is selected, and supplies a row in
 * which such chips scroll sideways. The parent owns the selection and passes it in.
 */
import type { ComponentProps, ReactNode } from 'react';
import { KvScrollView, KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { Pills } from './Pills';

interface Props extends Omit<ComponentProps<typeof Pills>, 'type'> {
  readonly isSelected: boolean;
  /** Adds an arrow: the chip opens a list of choices. */
  readonly isDropdown?: boolean;
}

/**
 * `chip` is spread last, so a border, colour or arrow passed by the caller replaces the one chosen
 * here. `type` can't be passed, as `isDropdown` decides it.
 */
export function FilterChip({ isSelected, isDropdown, ...chip }: Props) {
  const { heading, halfGrey, cardBg, white } = useKvTheme().colors;
  return (
    <Pills
      bold
      type={isDropdown ? 'dropdown' : 'filter'}
      arrow="keyboard-arrow-down"
      isSelected={isSelected}
      borderWidth={T.BORDER_WIDTH}
      borderColor={isSelected ? heading : halfGrey}
      pillBackgroundColor={isSelected ? heading : cardBg}
      pillTextColor={isSelected ? white : undefined}
      {...chip}
    />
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
