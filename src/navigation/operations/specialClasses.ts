import type { RouteParams } from '@kovani/app/router/types';
import { leaveApp } from '@kovani/platform/device/backKey';
import type { Navigation } from '../types';
import type { CourseLike } from './courses';
import { openInHost, opens } from './opens';

interface Goal {
  readonly uid: string;
  readonly name?: string;
}

/** Special classes and class booking. */
export const specialClassOperations = {
  gotoSpecialClassDetailsLandingScreen: opens(
    'SpecialClassDetailsLanding',
    (
      course: CourseLike,
      replace = false,
      redirectToClass = false,
      extraEventsData: RouteParams = {},
      sourceSection = '',
      refreshData = true,
      isFromEducatorFreeClass = false,
    ) => ({
      key: `special_class_${course.uid}`,
      replace,
      course,
      redirectToClass,
      extraEventsData,
      sourceSection,
      refreshData,
      isFromEducatorFreeClass,
    }),
  ),
  /** A host screen. With `replace`, the calling screen closes first. */
  gotoSpecialClassDetailsScreen(
    navigation: Navigation,
    course: CourseLike,
    replace = false,
    ...[, , , , flag = false]: [
      redirectToClass?: boolean,
      extraEventsData?: RouteParams,
      sourceSection?: string,
      refreshData?: boolean,
      flag?: boolean,
    ]
  ): boolean {
    if (replace && !navigation.goBack()) leaveApp();
    return openInHost('gotoSpecialClassDetailScreen', course.uid, true, flag);
  },
  gotoBookClassLandingScreen: opens(
    'BookClassLanding',
    (
      { uid, name: slug }: Goal,
      replace = false,
      fromOnboarding = false,
      isSubscribedToGoal?: boolean,
      isPracticeSession?: boolean,
    ) => ({
      key: `book_class_screen_${uid}`,
      replace,
      uid,
      slug,
      fromOnboarding,
      isSubscribedToGoal,
      isPracticeSession,
    }),
  ),
  gotoBookClassDetailScreen: opens(
    'BookClassDetailScreen',
    (courseUid: string, { uid, name: slug }: Goal, replace = false) => ({ courseUid, replace, uid, slug }),
  ),
  switchToSpecialClassZelraSubscriptionNew: opens(
    'SpecialClassZelraSubscriptionScreen',
    (educatorUid: string, experimentHelperObject?: unknown) => ({
      replace: true,
      educatorUid,
      experimentHelperObject,
    }),
  ),
};
