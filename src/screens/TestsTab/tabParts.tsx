import {
  KvScrollView,
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, P } from '@kovani/app/ui-components/primitives/texts';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { courseFilters } from '@kovani/app/utils/constants';

/** What the server calls the filter at this place in the row. */
export const filterValue = (index: number) => courseFilters[index]?.value ?? 0;

interface FilterProps {
  readonly selectedIndex: number;
  readonly onSelect: (index: number) => void;
}

export function FilterRow({ selectedIndex, onSelect }: FilterProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView>
      <KvScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        overScrollMode="never"
        contentContainerStyle={styles.filters}
      >
        {courseFilters.map(({ label }, index) => {
          const isSelected = index === selectedIndex;
          return (
            <KvTouchable
              key={label}
              aria-selected={isSelected}
              style={[styles.chip, isSelected && styles.selected]}
              onPress={() => isSelected || onSelect(index)}
            >
              <H3Bold text={label} style={isSelected && styles.selectedLabel} />
            </KvTouchable>
          );
        })}
      </KvScrollView>
    </KvView>
  );
}

export function TopBanner({ hasPractice }: { readonly hasPractice: boolean }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.banner}>
      <P color="primary" text="Subscribe and access" />
      <KvText style={styles.promise}>
        <KvText style={styles.green}>
          {hasPractice ? 'Live Tests & Unlimited Questions' : 'Live Tests'}
        </KvText>
        {hasPractice ? ' to evaluate your preparation' : ' with detailed performance analysis'}
      </KvText>
    </KvView>
  );
}

/** Stands in for the test series: full-width cards, or the first two of a row. */
export function TestsPlaceholder({ isInRow }: { readonly isInRow?: boolean }) {
  const styles = sheets(useKvTheme());
  const position = useShimmerPosition();
  const places = isInRow ? [0, 1] : [0, 1, 2];
  return (
    <KvView role="progressbar" aria-label="Loading" style={isInRow && styles.row}>
      {places.map((key) => (
        <Shimmer key={key} shimmerPosition={position} style={[styles.placeholder, isInRow && styles.inRow]} />
      ))}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  filters: { gap: T.SPACING_TINY, paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_TINY },
  chip: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_ROUND,
    borderColor: colors.divider,
  },
  selected: { borderColor: colors.colorBaseFill, backgroundColor: colors.colorBaseFill },
  selectedLabel: { color: colors.bg },
  banner: { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_TINY },
  promise: {
    fontFamily: T.H2_FONT,
    fontSize: T.H2_SIZE,
    lineHeight: T.H2_LINE_HEIGHT,
    color: colors.heading,
  },
  green: { color: colors.success },
  placeholder: {
    height: T.TEST_SERIES_CARD_HEIGHT,
    margin: T.SPACING_SMALL,
    marginBottom: 0,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  row: { flexDirection: 'row', overflow: 'hidden' },
  inRow: { width: 0.75 * T.SCREEN_WIDTH, marginRight: 0 },
}));
