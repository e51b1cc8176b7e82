import type { RouteParams } from '../../router/types';
import { openInHost, opens } from './opens';

export interface CourseLike {
  readonly uid: string;
  readonly title?: string | null;
}

/** Some callers hold a whole course, some only its uid. */
function courseParams(course: CourseLike | string) {
  return typeof course === 'string' ? { uid: course } : { uid: course.uid, title: course.title };
}

const courseLandingKey = ({ uid }: { readonly uid: string }) => `zelra_course_landing_${uid}`;

const courseLanding = opens(
  'ZelraCourseLandingScreen',
  (
    course: CourseLike | string,
    extraEventsData: RouteParams = {},
    lesson_highlighted: RouteParams = {},
    isFromEducatorFreeClass = false,
  ) => ({ ...courseParams(course), extraEventsData, lesson_highlighted, isFromEducatorFreeClass }),
  courseLandingKey,
);

/** Subscription courses and what belongs to them. */
export const courseOperations = {
  gotoZelraCourseScreen: courseLanding,
  gotoZelraCourse: opens('ZelraCourseLandingScreen', courseParams, courseLandingKey),
  gotoZelraSalesCourse: opens('ZelraCourseLandingScreen', courseParams, courseLandingKey),
  gotoZelraSalesCourseV1: opens(
    'ZelraCourseLandingScreen',
    (course: CourseLike | string, source: string | RouteParams = {}) => ({
      ...courseParams(course),
      extraEventsData: typeof source === 'string' ? { source } : source,
    }),
    courseLandingKey,
  ),
  gotoZelraCourseEnrolledScreen: opens(
    'ZelraSubscriptionCourseScreen',
    (
      course: CourseLike | string,
      refreshData = false,
      replace = false,
      extraEventsData: RouteParams = {},
      lesson_highlighted: RouteParams = {},
      lessonId: string | null = null,
      isNewlyEnrolled = false,
      isTestExperienceOptimisationExpEnabled = false,
    ) => ({
      replace,
      ...courseParams(course),
      refreshData,
      extraEventsData,
      lesson_highlighted,
      lessonId,
      isNewlyEnrolled,
      isTestExperienceOptimisationExpEnabled,
    }),
    ({ uid }) => `zelra_course_enrolled_${uid}`,
  ),
  gotoZelraCourseUnenrolledScreen: opens(
    'ZelraSubscriptionCourseUnenrolledScreen',
    (
      course: CourseLike | string,
      refreshData = false,
      replace = false,
      extraEventsData: RouteParams = {},
      lessonId: string | null = null,
      isTestExperienceOptimisationExpEnabled = false,
    ) => ({
      replace,
      ...courseParams(course),
      refreshData,
      extraEventsData,
      lessonId,
      isTestExperienceOptimisationExpEnabled,
    }),
    ({ uid }) => `zelra_course_unenrolled_${uid}`,
  ),
  gotoCourseDetailsScreen: opens('ZelraCourseDetailsScreen', (uid: string) => ({ uid })),
  gotoCourseUpdatesScreen: opens('ZelraCourseUpdates', (uid: string) => ({ uid })),
  gotoTestSeriesPage: opens(
    'ZelraCourseLandingScreen',
    (uid: string, replace = false, isTestExperienceOptimisationExpEnabled = false) => ({
      replace,
      uid,
      isTestExperienceOptimisationExpEnabled,
    }),
    courseLandingKey,
  ),
  gotoZelraTopicScreen: opens('ZelraTopicTopology', (topicId: string, title: string) => ({ topicId, title })),
  gotoFeaturedEducatorsScreen: opens('SpecialClassFeaturedEducatorsListLandingScreen', (goalId: string) => ({
    goalId,
  })),
  gotoZelraRecommendationScreen: opens('ZelraOnboardingRecommendation', (goalId: string) => ({ goalId })),
  gotoZelraSubscriptionOnboardingScreen: opens(
    'ZelraSubscriptionOnboarding',
    (goalId: string, subscriptionType: string, goalName: string, subscriptionDuration: unknown) => ({
      goalId,
      subscriptionType,
      goalName,
      subscriptionDuration,
    }),
  ),
  gotoZelra: opens('ZelraDrawer', () => ({})),
  gotoBatchGroupDetailPage: (_navigation: unknown, batch: { readonly uid: string }, flag = true) =>
    openInHost('gotoBatchesDetailsScreen', batch.uid, flag),
};
