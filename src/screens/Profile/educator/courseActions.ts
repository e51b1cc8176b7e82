/*
 * Carries out what follows a press on a course or batch: analytics, the timing of the press and
 * navigation. Programmes and batches come in through one union type, and `instanceof BatchModel`
 * separates them where the event catalogue or the destination differs. `gotoZelraCourse` passes
 * batches on to `openBatch`, which other callers can use directly with a goal of their own.
 * `reportEnrolment` doesn't navigate; it reports the outcome and publishes it on the event bus.
 */
import { batchAnalytics } from '@kovani/app/analytics/catalogues/batchAnalytics';
import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { CLICK_EVENT_NAMES as CLICKS } from '@kovani/app/analytics/clickNames';
import { sendCourseTap } from '@kovani/app/analytics/courseTapEvents';
import { SCREEN_LOAD_NAMES as LOADS } from '@kovani/app/analytics/loadNames';
import { ANALYTICS_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import BatchModel from '@kovani/app/models/course/BatchModel';
import type Programme from '@kovani/app/models/course/Programme';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from '@kovani/app/services/eventBus';
import type { AppliedFilters } from '@kovani/app/store/slices/profile';
import { DEFAULT_EVENT_VALUE as NA } from '@kovani/app/utils/constants';
import { readOptionalText, readRecord } from '@kovani/platform/read';
import { type ProfilePage, timePress } from '../profilePage';

export type CourseOrBatch = Programme | BatchModel;

/**
 * `||` also replaces an empty uid or name with the default value. The order, uid before name, must
 * match the leading parameters of the analytics calls that the pair is spread into.
 */
const goalOf = ({ goal }: CourseOrBatch) => [goal?.uid || NA, goal?.name || NA] as const;

const BATCH_GROUP_EDUCATOR_TYPE = 2;

export function openBatch(
  navigation: Navigation,
  batch: BatchModel,
  [goalUid, goalName]: readonly [string, string] = goalOf(batch),
) {
  batchAnalytics.sendBatchViewed(goalUid, goalName, batch);
  navigationHelper.gotoBatchGroupDetailPage(
    navigation,
    batch,
    batch.educatorType === BATCH_GROUP_EDUCATOR_TYPE,
  );
}

export function gotoZelraCourse(
  { navigation }: ProfilePage,
  user: User | null,
  course: CourseOrBatch,
  index?: number,
) {
  const extraEventsData = readRecord(navigation.state.params.extraEventsData);
  // Sent before the branch below, so that it covers batches as well as programmes.
  sendCourseTap({ course, index, user, extraEventsData });
  // Batches leave here, so the timing and the course-viewed event below are for programmes only.
  if (course instanceof BatchModel) return openBatch(navigation, course);
  timePress(CLICKS.ON_ZELRA_COURSE_CLICK, LOADS.ZELRA_COURSE_SCREEN_LOAD);
  const source = readOptionalText(extraEventsData[ANALYTICS_PROPERTY_KEYS.LAST_PRIMARY_SOURCE_SECTION]);
  courseAnalytics.sendCourseViewed(...goalOf(course), course, source);
  navigationHelper.gotoZelraSalesCourseV1(navigation, course);
}

export function seeAllCourses(
  { navigation, username }: Pick<ProfilePage, 'navigation' | 'username'>,
  filters: AppliedFilters,
) {
  timePress(
    CLICKS.ON_COURSE_LIST_SEE_ALL_CLICK,
    LOADS.PROFILE_COURSES_LIST_SCREEN_LOAD,
    navigation.state.routeName,
  );
  navigationHelper.gotoProfileCoursesListScreen(navigation, username, filters);
}

export function reportEnrolment(course: CourseOrBatch, isEnrolled: boolean, responseTime: number) {
  if (course instanceof BatchModel) {
    // The method is looked up and called on the catalogue object in one expression, which keeps
    // its `this`.
    batchAnalytics[isEnrolled ? 'sendBatchEnrolled' : 'sendBatchUnenrolled'](...goalOf(course), course);
  } else {
    courseAnalytics[isEnrolled ? 'sendCourseEnrolled' : 'sendCourseUnenrolled'](...goalOf(course), course);
  }
  eventBus.publish(EVENT_BUS_COURSE_ENROLL, course.uid, isEnrolled, responseTime);
}
