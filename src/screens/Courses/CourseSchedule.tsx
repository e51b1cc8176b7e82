import { getFirstRankAfter, getOngoingWeek } from '@kovani/app/models/courseSchedule';
import type { CourseLesson, CourseLessons } from '@kovani/app/store/slices/zelra/lessons';
import { useMemo } from 'react';
import { CourseItemList } from './schedule/CourseItemList';
import type { ScheduleProps } from './schedule/ScheduleList';
import { WeekwiseSchedule } from './schedule/WeekwiseSchedule';

interface Props extends Omit<ScheduleProps, 'lessonToShowExtendSubscription'> {
  /** Nothing while they are on their way. */
  readonly lessons?: CourseLessons;
  /** The week of the item for which the page was opened. */
  readonly highlightedWeek?: number;
  /** Given when the lessons could not be loaded. */
  readonly onRetry?: () => void;
}

const NO_ITEMS: readonly CourseLesson[] = [];

/** The course's items by weeks where it has enough of them, else as one list. */
export function CourseSchedule({ lessons, highlightedWeek, onRetry, ...schedule }: Props) {
  const { currentGoalExpiryDate } = schedule;
  const { all = NO_ITEMS, weekWise } = lessons ?? {};
  const ongoingWeek = useMemo(() => highlightedWeek ?? getOngoingWeek(all), [highlightedWeek, all]);
  const firstLateRank = useMemo(
    () => (currentGoalExpiryDate ? getFirstRankAfter(all, currentGoalExpiryDate) : -1),
    [all, currentGoalExpiryDate],
  );
  const common = { ...schedule, lessonToShowExtendSubscription: firstLateRank };
  return weekWise?.length ? (
    <WeekwiseSchedule {...common} weekwiseData={weekWise} ongoingWeek={ongoingWeek} />
  ) : (
    <CourseItemList {...common} lessons={lessons?.all ?? lessons?.results} onRetry={onRetry} />
  );
}
