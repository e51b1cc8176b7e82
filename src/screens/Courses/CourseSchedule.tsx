import { getFirstUidAfter, getOngoingWeek } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson, CourseLessons } from '@kovani/app/store/slices/zelra/lessons';
import { useMemo } from 'react';
import { CourseItemList } from './schedule/CourseItemList';
import type { ScheduleProps } from './schedule/ScheduleList';
import { WeekwiseSchedule } from './schedule/WeekwiseSchedule';

interface Props extends Omit<ScheduleProps, 'lessonToShowExtendSubscription'> {
  /** Undefined while loading. */
  readonly lessons?: CourseLessons;
  /** The week of the linked item. */
  readonly highlightedWeek?: number;
  readonly onRetry?: () => void;
}

const NO_ITEMS: readonly CourseLesson[] = [];

/** Groups the items by week if there are enough, otherwise renders a flat list. */
export function CourseSchedule({ lessons, highlightedWeek, onRetry, ...schedule }: Props) {
  const { currentGoalExpiryDate } = schedule;
  const { all = NO_ITEMS, weekWise } = lessons ?? {};
  const ongoingWeek = useMemo(() => highlightedWeek ?? getOngoingWeek(all), [highlightedWeek, all]);
  const firstLateUid = useMemo(
    () => (currentGoalExpiryDate ? getFirstUidAfter(all, currentGoalExpiryDate) : undefined),
    [all, currentGoalExpiryDate],
  );
  const common = { ...schedule, lessonToShowExtendSubscription: firstLateUid };
  return weekWise?.length ? (
    <WeekwiseSchedule {...common} weekwiseData={weekWise} ongoingWeek={ongoingWeek} />
  ) : (
    <CourseItemList {...common} lessons={lessons?.all ?? lessons?.results} onRetry={onRetry} />
  );
}
