import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { readNumber, readPath } from '@kovani/platform/read';

/** For each watched lesson, whether it is the first of its day and so gets a date heading. */
export function dayStartFlags(lessons: readonly unknown[]): readonly boolean[] {
  let day = 0;
  return lessons.map((lesson) => {
    const watchedAt = readNumber(readPath(lesson, 'watch_info.updated_at'));
    if (day && DateTimeUtils.checkSameDate(day, watchedAt) === 0) return false;
    day = watchedAt;
    return true;
  });
}
