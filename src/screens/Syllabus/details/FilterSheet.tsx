/*
 * Shows the options of one filter in a bottom sheet. The filter's name picks the title and field
 * from COURSE_FILTERS, the current choice from filters, and the list of options. A press hands the
 * name and the option to onChoose, and the choice is not stored here. The sheet is set to open for
 * as long as it is mounted, so the parent closes it by no longer rendering it.
 */
import {
  type CourseFilters,
  courseLanguageList,
  courseStatusList,
  courseTypeList,
  type FilterOption,
  type FilterOptions,
} from '@kovani/app/store/slices/syllabus';
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { COURSE_FILTERS, type CourseFilter } from './courseFilters';

interface Props {
  readonly filter: CourseFilter;
  readonly filters: FilterOptions;
  /** The filters available for the goal. */
  readonly courseFilters?: CourseFilters;
  readonly onChoose: (filter: CourseFilter, option: FilterOption) => void;
  readonly onClose: () => void;
}

/** One filter's options; "all" is selected by default. */
export function FilterSheet({ filter, filters, courseFilters, onChoose, onClose }: Props) {
  const { success } = useKvTheme().colors;
  const { title, field } = COURSE_FILTERS[filter];
  // No choice becomes 0, which marks the option with value 0.
  const chosen = filters[field]?.value ?? 0;
  // Keyed by filter name, so a new filter needs an entry here. The status and type lists are
  // fixed, while the languages depend on courseFilters, which may still be undefined.
  const options = {
    courseStatus: courseStatusList,
    courseType: courseTypeList,
    courseLanguage: courseLanguageList(courseFilters),
  };
  return (
    <CustomBottomSheet showBottomSheet title={title} handleBSClose={onClose}>
      <KvView style={LIST}>
        {options[filter].map((option) => {
          const selected = option.value === chosen;
          return (
            <CheckBox
              key={option.value}
              kvIcon
              icon={selected ? 'check-circle' : 'check-circle-outline'}
              label={option.label}
              option={option}
              selected={selected}
              onPress={(picked) => onChoose(filter, picked)}
              textStyle={selected && { color: success, fontFamily: T.AVERTA_FONT_SEMI_BOLD }}
            />
          );
        })}
      </KvView>
    </CustomBottomSheet>
  );
}

const LIST = { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL };
