/*
 * Describes the filters of a topic's course list and works out which rows the list shows. A choice
 * passes through withFilter into the stored options, and courseRows then combines those options
 * with the loaded courses. Both rely on one convention: null means that a filter narrows nothing.
 */
import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import type { PagedListState } from '@kovani/app/store/lists/pagedList';
import type { FilterOption, FilterOptions, SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';

/** The filters of a topic's course list, in button order. */
export const COURSE_FILTERS = {
  courseStatus: {
    field: 'selectedCourseStatus',
    placeholder: 'Status',
    title: 'Course status',
    openClick: CLICKS.ON_COURSE_STATUS_CLICK,
    closeClick: CLICKS.ON_COURSE_STATUS_BS_CLOSE_CLICK,
    toggle: LOADS.COURSE_STATUS_BS_TOGGLE,
  },
  courseType: {
    field: 'selectedCourseType',
    placeholder: 'Type',
    title: 'Course type',
    openClick: CLICKS.ON_COURSE_TYPE_CLICK,
    closeClick: CLICKS.ON_COURSE_TYPE_BS_CLOSE_CLICK,
    toggle: LOADS.COURSE_TYPE_BS_TOGGLE,
  },
  courseLanguage: {
    field: 'selectedCourseLanguage',
    placeholder: 'Language',
    title: 'Course language',
    openClick: CLICKS.ON_COURSE_LANGUAGE_CLICK,
    closeClick: CLICKS.ON_COURSE_LANGUAGE_BS_CLOSE_CLICK,
    toggle: LOADS.COURSE_LANGUAGE_BS_TOGGLE,
  },
} as const;

export type CourseFilter = keyof typeof COURSE_FILTERS;

/**
 * The type rejects unknown names but doesn't demand all of them, so a filter added above must be
 * added here too.
 */
export const COURSE_FILTER_NAMES: readonly CourseFilter[] = ['courseStatus', 'courseType', 'courseLanguage'];

/** "Upcoming" for "Upcoming courses"; the filter's name if nothing is selected. */
export const filterLabel = (filter: CourseFilter, chosen: FilterOption | null) =>
  chosen ? chosen.label.replace(' courses', '') : COURSE_FILTERS[filter].placeholder;

/** The "all" option is never stored. */
export const withFilter = (
  filters: FilterOptions,
  filter: CourseFilter,
  option: FilterOption,
): FilterOptions => ({ ...filters, [COURSE_FILTERS[filter].field]: option.value === 0 ? null : option });

/**
 * The fixed uid tells these rows apart from courses, which have their own uid in the same field.
 */
interface NoteRow {
  readonly uid: 'filterOptions' | 'changeFiltersMessage' | 'failure';
  readonly filters: FilterOptions;
}

/** A row below the filters: a course, or a message explaining why there are none. */
export type CourseRow = NoteRow | SyllabusCourseItem;

/** Empty while there is nothing to filter. */
export function courseRows(
  courses: PagedListState<SyllabusCourseItem>,
  filters: FilterOptions,
): readonly CourseRow[] {
  // This works because withFilter stores null for the "all" option; a stored "all" object would
  // count as a filter.
  const isFiltered = Object.values(filters).some(Boolean);
  const { results, isFetching, loaded, failed } = courses;
  // With a filter set, the filter row stays even without results, so that the learner can undo the
  // choice.
  if (results.length === 0 && !isFiltered) return [];
  const rows: CourseRow[] = [{ uid: 'filterOptions', filters }, ...results];
  // A filter without matches gives the filter row and "changeFiltersMessage". During a new fetch
  // only the filter row is left, so no message appears before the answer is known.
  if (results.length === 0 && loaded && !isFetching) {
    rows.push({ uid: failed ? 'failure' : 'changeFiltersMessage', filters });
  }
  return rows;
}
