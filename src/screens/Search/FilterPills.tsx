/*
 * Shows a dropdown pill for each search filter and reports the value picked in it. The pills
 * display the server's applied filters overlaid with local choices, which last until another
 * `appliedFilters` object arrives. The skeleton shares the pills' spacing.
 */
import type SearchFilter from '@kovani/app/models/search/SearchFilter';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer } from '@kovani/app/ui-components/status/Shimmer';
import { readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { useState } from 'react';
import { PillDropDown } from './PillDropDown';

interface Props {
  readonly filters: readonly SearchFilter[] | null;
  /** The filter values that the server applied to the last results, by filter key. */
  readonly appliedFilters: UnknownRecord | null;
  /**
   * The value is null if the filter has none at the selected position.
   */
  readonly onChoose: (key: string, value: UnknownRecord | null) => void;
}

/** The search filters. A new selection shows immediately, before its results arrive. */
export function FilterPills({ filters, appliedFilters, onChoose }: Props) {
  const [chosen, setChosen] = useState<UnknownRecord>({});
  const [seen, setSeen] = useState(appliedFilters);
  // Setting state during rendering makes React render again at once, so the old choices are not
  // painted over the new results. The comparison is by reference: a parent that passes a new
  // object on each render would discard a choice too early.
  if (seen !== appliedFilters) {
    setSeen(appliedFilters);
    setChosen({});
  }
  // If `entity_type` is the only filter, not even the empty bar is drawn.
  const pills = (filters ?? []).filter(({ key }) => key !== 'entity_type');
  if (pills.length === 0) return null;
  // Local choices come last and win: with `order` applied as A and chosen as B, the pill shows B.
  const values = { ...appliedFilters, ...chosen };
  return (
    <KvScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={STYLES.bar}
      contentContainerStyle={STYLES.pills}
    >
      {pills.map((filter) => {
        // Has to stay in the order of `filter.values`, because the selected index is used to look
        // up the value there. A name that is not found gives -1, which the pill shows as "Select".
        const names = (filter.values ?? []).map(({ name }) => readText(name));
        return (
          <PillDropDown
            key={filter.key}
            filterKey={filter.key}
            items={names}
            selectedIndex={names.indexOf(readText(readRecord(values[filter.key]).name))}
            onItemSelect={(index) => {
              const value = filter.values?.[index] ?? null;
              setChosen({ ...chosen, [filter.key]: value });
              onChoose(filter.key, value);
            }}
          />
        );
      })}
    </KvScrollView>
  );
}

/** Reserves the pills' space while the first results load, to avoid a layout shift. */
export const FilterPillsSkeleton = () => (
  <KvView style={[STYLES.pills, STYLES.row]}>
    {[1, 2, 3].map((pill) => (
      <Shimmer key={pill} style={STYLES.skeleton} />
    ))}
  </KvView>
);

const STYLES = {
  row: { flexDirection: 'row' },
  skeleton: { flex: 1, height: T.P_LINE_HEIGHT + 2 * T.SPACING_TINY, borderRadius: T.BORDER_RADIUS_MAX },
  bar: { flexGrow: 0 },
  pills: {
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingBottom: T.SPACING_TINY,
  },
} as const;
