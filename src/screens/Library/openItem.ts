import { ANALYTICS_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import type Course from '@kovani/app/models/course/Course';
import type Lesson from '@kovani/app/models/course/Lesson';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { readPath, readText, type UnknownRecord } from '@kovani/platform/read';

export function openCourse(navigation: Navigation, course: Course): void {
  if (course.forZelra) navigationHelper.gotoZelraCourse(navigation, course);
  else navigationHelper.gotoCourse(navigation, course);
}

/** `record` is the lesson's raw record; subscription classes need fields that the model lacks. */
export function openLesson(navigation: Navigation, lesson: Lesson, record: UnknownRecord): void {
  if (record.for_zelra) {
    const courseUid = readText(readPath(record, 'programme.uid'));
    const goalUid = readText(readPath(record, 'programme.goal.uid'));
    navigationHelper.goToZelraLesson(
      navigation,
      { type: 'post', properties: record, lpss: ANALYTICS_PROPERTY_KEYS.SOURCE_LIBRARY },
      courseUid,
      goalUid,
      { throughSubscription: true },
    );
  } else {
    navigationHelper.gotoLesson(navigation, lesson);
  }
}

/** A lesson's download is managed on its course's page. */
export function openCourseOfLesson(
  navigation: Navigation,
  { collection }: Lesson,
  record: UnknownRecord,
): void {
  if (record.for_zelra)
    navigationHelper.gotoZelraCourse(navigation, readText(readPath(record, 'programme.uid')));
  else if (collection) navigationHelper.gotoCourse(navigation, collection);
}
