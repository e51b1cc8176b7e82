/*
 * Draws a horizontally scrolling row of dropdown pills, one for each name in COURSE_FILTER_NAMES.
 * The bar looks up a filter's field in COURSE_FILTERS, reads the chosen option from the filters it
 * was given and hands it to FilterButton, which turns it into text and colours. A press goes back
 * to the parent as the filter's name. The bar keeps no state, so a new choice shows once the
 * parent passes new filters.
 */
import type { FilterOption, FilterOptions } from '@kovani/app/store/slices/syllabus';
import { Pills } from '@kovani/app/ui-components/controls/Pills';
import {
  KvScrollView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { COURSE_FILTER_NAMES, COURSE_FILTERS, type CourseFilter, filterLabel } from './courseFilters';

interface Props {
  readonly filters: FilterOptions;
  readonly onPress: (filter: CourseFilter) => void;
}

/** Shows the active course filters and opens their options. */
export function CourseFilterBar({ filters, onPress }: Props) {
  return (
    <KvScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      overScrollMode="never"
      style={sheets(useKvTheme()).bar}
      contentContainerStyle={BUTTONS}
    >
      {COURSE_FILTER_NAMES.map((filter) => (
        <FilterButton
          key={filter}
          filter={filter}
          chosen={filters[COURSE_FILTERS[filter].field]}
          onPress={onPress}
        />
      ))}
    </KvScrollView>
  );
}

interface ButtonProps extends Pick<Props, 'onPress'> {
  readonly filter: CourseFilter;
  /**
   * Null means no choice. The pill tests for the object and not for its value, so an option with
   * value 0 would also be drawn as chosen.
   */
  readonly chosen: FilterOption | null;
}

function FilterButton({ filter, chosen, onPress }: ButtonProps) {
  const { colors } = useKvTheme();
  const label = filterLabel(filter, chosen);
  // Stays in the spoken label after a choice: with placeholder "Language" and label "Hindi" a
  // screen reader gets "Language: Hindi".
  const { placeholder } = COURSE_FILTERS[filter];
  return (
    <Pills
      bold
      type="dropdown"
      label={label}
      accessibilityLabel={chosen ? `${placeholder}: ${label}` : placeholder}
      borderWidth={T.BORDER_WIDTH}
      borderColor={chosen ? colors.success : colors.borderColorV4}
      pillBackgroundColor={chosen ? colors.success : colors.bg}
      pillTextColor={chosen ? colors.onAccent : undefined}
      onPress={() => onPress(filter)}
    />
  );
}

const BUTTONS = {
  gap: T.SPACING_TINY,
  paddingHorizontal: T.SPACING_SMALL,
  paddingVertical: T.SPACING_TINY,
};

const sheets = themedSheets((colors) => ({
  /** Opaque, because courses scroll underneath. */
  bar: { backgroundColor: colors.bg },
}));
