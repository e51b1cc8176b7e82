import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { testSeriesAnalytics } from '@kovani/app/analytics/catalogues/testSeriesAnalytics';
import type { CurrentGoal } from '@kovani/app/models/CurrentGoal';
import type Programme from '@kovani/app/models/course/Programme';
import {
  EVENT_BUS_COURSE_ENROLL,
  EVENT_BUS_REFRESH_ZELRA_HOME,
  eventBus,
} from '@kovani/app/services/eventBus';
import { activity } from '@kovani/platform/host';

const { sendCourseEnrolled, sendCourseUnenrolled } = courseAnalytics;
const { sendTestSeriesEnrolled, sendTestSeriesUnenrolled } = testSeriesAnalytics;

/** Notifies other screens, the host app and analytics of an enrolment change. */
export function announceEnrolment(
  course: Programme,
  goal: CurrentGoal | null,
  isEnrolled: boolean,
  responseTime: number,
): void {
  if (course.isTestSeries) {
    (isEnrolled ? sendTestSeriesEnrolled : sendTestSeriesUnenrolled)(goal?.uid, goal?.name, course);
  } else {
    (isEnrolled ? sendCourseEnrolled : sendCourseUnenrolled)(goal?.uid, goal?.name, course);
    activity.refresh?.('enrollment');
  }
  eventBus.publish(EVENT_BUS_REFRESH_ZELRA_HOME, false);
  eventBus.publish(EVENT_BUS_COURSE_ENROLL, course.uid, isEnrolled, responseTime);
}
