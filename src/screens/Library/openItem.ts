/*
 * Opens library items on the screen that fits them, choosing the navigation call by what the model
 * carries: forZelra for a course, planClass for a lesson and type for a plan item. Lessons of a
 * plan go out in one shape, a post with its properties and the library as its source.
 */
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import type ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { readPath, readText } from '@kovani/platform/read';

export function openCourse(navigation: Navigation, course: Course): void {
  if (course.forZelra) navigationHelper.gotoZelraCourse(navigation, course);
  else navigationHelper.gotoCourse(navigation, course);
}

/**
 * Shared by openLesson and openCourseOfLesson, so that a lesson and its course page are found by
 * the same programme uid.
 */
const courseUidOf = ({ planClass }: Lesson) => readText(readPath(planClass, 'programme.uid'));

export function openLesson(navigation: Navigation, lesson: Lesson): void {
  const { planClass } = lesson;
  if (planClass) {
    const goalUid = readText(readPath(planClass, 'programme.goal.uid'));
    navigationHelper.goToZelraLesson(
      navigation,
      { type: 'post', properties: planClass, lpss: KEYS.SOURCE_LIBRARY },
      courseUidOf(lesson),
      goalUid,
      { throughSubscription: true },
    );
  } else {
    navigationHelper.gotoLesson(navigation, lesson);
  }
}

/** Opens a class or test of a plan. */
export function openPlanItem(navigation: Navigation, item: ProgrammeItem, goalUid: string): void {
  // Whatever isn't a 'Lesson' is treated as a test, so a new item type would also land on the
  // instructions screen.
  if (item.type !== 'Lesson') {
    navigationHelper.goToTestSeriesInstructionsScreen(navigation, item.uid);
    return;
  }
  const lesson = { type: 'post', properties: item.getLiveClassProps(), lpss: KEYS.SOURCE_LIBRARY };
  // An item without a programme still opens, with '' as its course uid.
  navigationHelper.goToZelraLesson(navigation, lesson, item.programme?.uid ?? '', goalUid, {
    throughSubscription: true,
  });
}

/** A lesson's download is managed on its course's page. */
export function openCourseOfLesson(navigation: Navigation, lesson: Lesson): void {
  // The planClass is looked at first, so it wins over a collection. A lesson with neither opens
  // nothing.
  if (lesson.planClass) navigationHelper.gotoZelraCourse(navigation, courseUidOf(lesson));
  else if (lesson.collection) navigationHelper.gotoCourse(navigation, lesson.collection);
}
