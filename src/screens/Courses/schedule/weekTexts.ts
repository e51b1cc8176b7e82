/*
 * Derives the texts and the percentage of a week's heading from its lessons. Each item is either a
 * class, recognised by its type, or else a test, and that split decides how it is counted, when it
 * is due and what makes it done.
 */
import { CLASS_STATES, secondsBefore } from '@kovani/app/models/course/classStates';
import { startOf } from '@kovani/app/models/course/courseSchedule';
import type { CourseLesson, CourseWeek } from '@kovani/app/store/slices/zelra/lessons';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readOptionalNumber } from '@kovani/platform/read';

const isClass = ({ type }: CourseLesson) => type === 'post';

/** "Week 3:  Mon, 5 Mar", with the day of the week's first item. */
export function getWeekTitleText({ week, lessons: [first] }: CourseWeek): string {
  // A week without lessons has no first item, and then the title is just the number.
  const day = first && DateTimeUtils.formatDateWeek(startOf(first));
  return day ? `Week ${week}:  ${day}` : `Week ${week}`;
}

export function lessonsCountText({ lessons }: CourseWeek, isTestSeries = false): string {
  const classes = lessons.filter(isClass).length;
  // Whatever isn't a class counts here, so the two counts add up to the number of items.
  const tests = lessons.length - classes;
  const [word, ending] = isTestSeries ? ['test', 's'] : ['quiz', 'zes'];
  return [
    classes > 0 && formatUtils.pluralize(classes, 'lesson'),
    tests > 0 && formatUtils.pluralize(tests, word, ending),
  ]
    .filter(Boolean)
    .join(', ');
}

/** The percentage of the week completed; undefined if nothing was due yet. */
export function getProgress({ lessons }: CourseWeek): number | undefined {
  const showProgress = lessons.some(canBeDone);
  if (!showProgress) return undefined;
  // Items that aren't due yet still count in the divisor: one watched class and three to come give
  // 25. The return above also keeps an empty week from dividing 0 by 0.
  return (lessons.filter(isDone).length / lessons.length) * 100;
}

const canBeDone = (lesson: CourseLesson) => {
  const { state, is_live, seconds_before_live } = lesson.properties;
  // An ended class has to wait until it is no longer marked live.
  if (isClass(lesson)) return state === CLASS_STATES.ENDED && !is_live;
  // A test is due as soon as no seconds remain before its start.
  return secondsBefore(startOf(lesson), readOptionalNumber(seconds_before_live)) === 0;
};

const isDone = (lesson: CourseLesson) =>
  Boolean(isClass(lesson) ? lesson.properties.has_watched : lesson.properties.latest_session);
