import type { CourseFilters } from './records';

/** Levels of the syllabus, as the server numbers them. */
export const SyllabusLevels = {
  GOAL: 10,
  TOPIC: 15,
  CONCEPT: 20,
  SUB_CONCEPT: 23,
  CONCEPT_FIELD: 25,
  GROUP: 30,
} as const;

export const SYLLABUS_TOPIC_MAX_LENGTH = 24;

/** A filter option. The value 0 means all and is never stored. */
export interface FilterOption {
  readonly value: string | number;
  readonly label: string;
}

const ALL_COURSES: FilterOption = { value: 0, label: 'All courses' };

export const courseStatusList: readonly FilterOption[] = [
  ALL_COURSES,
  { value: 3, label: 'Upcoming courses' },
  { value: 2, label: 'Ongoing courses' },
  { value: 1, label: 'Completed courses' },
];

export const courseTypeList: readonly FilterOption[] = [
  ALL_COURSES,
  { value: 2, label: 'Theory courses' },
  { value: 1, label: 'Crash courses' },
  { value: 3, label: 'Practice courses' },
];

/** The language options of a goal's courses; only "all" until its filters have loaded. */
export const courseLanguageList = (filters?: CourseFilters): readonly FilterOption[] => [
  { value: 0, label: 'All languages' },
  ...(filters?.languages ?? []).map(({ code, display_name }) => ({ value: code, label: display_name })),
];
