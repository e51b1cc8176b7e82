/*
 * Turns courses, course uids and a few other ids into route parameters for course screens.
 * Operations made with `opens` take `navigation` first, then the arguments of their builder, and
 * hand the built object to `openRoute`. That function takes `key` and `replace` out of the object,
 * so neither reaches the screen as a parameter, and shows a toast if the route can't be opened.
 * The batch page is the exception: it goes to the host app through `openInHost`.
 */
import type { RouteParams } from '@kovani/app/router/types';
import type { ParamsOf } from '../routeParams';
import { openInHost, opens } from './opens';

/**
 * `openCourse` reads just these two fields, so a larger course record can be passed without its
 * other data ending up in the route parameters.
 */
export interface CourseLike {
  readonly uid: string;
  readonly title?: string | null;
}

/** Some callers hold a whole course, some only its uid. */
function openCourse(kind: 'landing' | 'enrolled' | 'unenrolled', course: CourseLike | string) {
  // A bare uid such as 'c1' becomes { uid: 'c1' }, which leaves `title` undefined; a null title is
  // passed on as null.
  const { uid, title }: CourseLike = typeof course === 'string' ? { uid: course } : course;
  // The kind is part of the key, so for uid 'c1' the landing page gets 'zelra_course_landing_c1'
  // and the enrolled page 'zelra_course_enrolled_c1'.
  return { key: `zelra_course_${kind}_${uid}`, uid, title };
}

const openLanding = (course: CourseLike | string) => openCourse('landing', course);

/**
 * `uid` and `title` are left out because they come from the course argument. Options are spread
 * last, so a uid in them would override the course's while the key kept the old one. `replace` is
 * added by hand because it tells `openRoute` how to open the page.
 */
type CourseOptions = Omit<ParamsOf<'ZelraSubscriptionCourseScreen'>, 'uid' | 'title'> & {
  readonly replace?: boolean;
};

/**
 * Spread before the caller's options, so { lessonId: 'l1' } changes that field and keeps the
 * others. An option set explicitly to undefined still overrides its default. The `extraEventsData`
 * object is shared by the openings that fall back to it, so it must not be mutated.
 */
const COURSE_DEFAULTS: CourseOptions = {
  refreshData: false,
  extraEventsData: {},
  lessonId: null,
  isTestExperienceOptimisationExpEnabled: false,
};

/** Subscription courses and what belongs to them. */
export const courseOperations = {
  gotoZelraCourseScreen: opens(
    'ZelraCourseLandingScreen',
    (
      course: CourseLike | string,
      extraEventsData: RouteParams = {},
      lesson_highlighted: RouteParams = {},
      isFromEducatorFreeClass = false,
    ) => ({ ...openLanding(course), extraEventsData, lesson_highlighted, isFromEducatorFreeClass }),
  ),
  gotoZelraCourse: opens('ZelraCourseLandingScreen', openLanding),
  gotoZelraSalesCourse: opens('ZelraCourseLandingScreen', openLanding),
  gotoZelraSalesCourseV1: opens(
    'ZelraCourseLandingScreen',
    (course: CourseLike | string, source: string | RouteParams = {}) => ({
      ...openLanding(course),
      extraEventsData: typeof source === 'string' ? { source } : source,
    }),
  ),
  gotoZelraCourseEnrolledScreen: opens(
    'ZelraSubscriptionCourseScreen',
    (course: CourseLike | string, options: CourseOptions = {}) => ({
      ...openCourse('enrolled', course),
      ...COURSE_DEFAULTS,
      lesson_highlighted: {},
      isNewlyEnrolled: false,
      ...options,
    }),
  ),
  gotoZelraCourseUnenrolledScreen: opens(
    'ZelraSubscriptionCourseUnenrolledScreen',
    (course: CourseLike | string, options: CourseOptions = {}) => ({
      ...openCourse('unenrolled', course),
      ...COURSE_DEFAULTS,
      ...options,
    }),
  ),
  gotoCourseDetailsScreen: opens('ZelraCourseDetailsScreen', (uid: string) => ({ uid })),
  gotoZelraCourseFeedbackScreen: opens('TestFeedback', (courseUid: string, currentRating: number) => ({
    courseUid,
    currentRating,
  })),
  gotoTestSeriesStats: opens('TestSeriesStatsScreen', (uid: string) => ({ uid })),
  gotoCourseUpdatesScreen: opens(
    'ZelraCourseUpdates',
    (uid: string, filter_type?: string, filter_value?: string) => ({ uid, filter_type, filter_value }),
  ),
  gotoTestSeriesPage: opens(
    'ZelraCourseLandingScreen',
    (uid: string, replace = false, isTestExperienceOptimisationExpEnabled = false) => ({
      ...openLanding(uid),
      replace,
      isTestExperienceOptimisationExpEnabled,
    }),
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
  // `_navigation` is ignored; it keeps the argument order of the neighbouring operations.
  gotoBatchGroupDetailPage: (_navigation: unknown, batch: { readonly uid: string }, isBatchGroup = true) =>
    openInHost('gotoBatchesDetailsScreen', batch.uid, isBatchGroup),
};
