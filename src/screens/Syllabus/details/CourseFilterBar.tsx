import type { FilterOption, FilterOptions } from '@kovani/app/store/slices/syllabus';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvScrollView,
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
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
  readonly chosen: FilterOption | null;
}

function FilterButton({ filter, chosen, onPress }: ButtonProps) {
  const styles = sheets(useKvTheme());
  const label = filterLabel(filter, chosen);
  const { placeholder } = COURSE_FILTERS[filter];
  return (
    <KvTouchable
      accessibilityLabel={chosen ? `${placeholder}: ${label}` : placeholder}
      hitSlop={T.SPACING_MINIMUM}
      onPress={() => onPress(filter)}
      style={[styles.button, chosen && styles.chosen]}
    >
      <P bold color="primary" text={label} style={chosen && styles.onAccent} />
      <Icon kvIcon name="arrow-drop-down" size="mid" color={chosen ? styles.onAccent.color : 'heading'} />
    </KvTouchable>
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
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_MAX,
    borderColor: colors.borderColorV4,
  },
  chosen: { borderColor: colors.success, backgroundColor: colors.success },
  onAccent: { color: colors.onAccent },
}));
