import type Lesson from '@kovani/app/models/course/Lesson';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

/** Whether the watched lesson is the first of its day and so gets a date heading. */
export function isFirstOfDay(lessons: readonly Pick<Lesson, 'watchedAtEpoch'>[], index: number): boolean {
  const [time, previous] = [lessons[index]?.watchedAtEpoch, lessons[index - 1]?.watchedAtEpoch];
  return !time || !previous || DateTimeUtils.checkSameDate(previous, time) !== 0;
}
