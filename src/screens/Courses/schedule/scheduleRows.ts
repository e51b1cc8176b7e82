/*
 * Flattens a schedule into the single array of rows that a list can render. `itemRows` turns
 * lessons into item rows, and `weekRows` puts a heading before each week and calls `itemRows` for
 * the expanded ones. Nothing is stored here, so a change in the expanded weeks means building the
 * rows again.
 */
import { rankOf } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson, CourseWeek } from '@kovani/app/store/slices/zelra/lessons';
import { readText } from '@kovani/platform/read';
import { getProgress, getWeekTitleText, lessonsCountText } from './weekTexts';

export interface WeekRow {
  readonly kind: 'week';
  readonly key: string;
  readonly week: number;
  readonly title: string;
  readonly countText: string;
  readonly progress: number | undefined;
  readonly isExpanded: boolean;
}

export interface ItemRow {
  readonly kind: 'item';
  /**
   * The uid where there is one. Otherwise the week and the rank, or the index if the rank is 0, as
   * in "3 7" for rank 7 in week 3.
   */
  readonly key: string;
  readonly lesson: CourseLesson;
  /** This field and the next are only set in a weekly schedule. */
  readonly week?: number;
  /**
   * The position of the week among the weeks, counted from 1; the same for all items of that week.
   */
  readonly weekItemNumber?: number;
  /**
   * Counted from 1 within the array given to `itemRows`, so it starts again in each week.
   */
  readonly listItemNumber: number;
  readonly isFirst: boolean;
  readonly isLast: boolean;
}

export type ScheduleRow = WeekRow | ItemRow;

export const itemRows = (
  lessons: readonly CourseLesson[],
  place: Pick<ItemRow, 'week' | 'weekItemNumber'> = {},
): readonly ItemRow[] =>
  lessons.map((lesson, index) => ({
    kind: 'item',
    key: readText(lesson.properties.uid) || `${place.week ?? ''} ${rankOf(lesson) || index}`,
    lesson,
    ...place,
    listItemNumber: index + 1,
    isFirst: index === 0,
    isLast: index === lessons.length - 1,
  }));

/** A heading for each week, plus the items of expanded weeks. */
export const weekRows = (
  weeks: readonly CourseWeek[],
  expandedWeeks: readonly number[],
  isTestSeries?: boolean,
): readonly ScheduleRow[] =>
  weeks.flatMap((week, index) => {
    const isExpanded = expandedWeeks.includes(week.week);
    const heading: WeekRow = {
      kind: 'week',
      key: `week ${week.week}`,
      week: week.week,
      title: getWeekTitleText(week),
      countText: lessonsCountText(week, isTestSeries),
      progress: getProgress(week),
      isExpanded,
    };
    // Position and number can differ: in a list that begins at week 20, its items get `week` 20
    // and `weekItemNumber` 1.
    const place = { week: week.week, weekItemNumber: index + 1 };
    return isExpanded ? [heading, ...itemRows(week.lessons, place)] : [heading];
  });
