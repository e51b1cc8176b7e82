import type { RouteParams } from '@kovani/app/router/types';
import { leaveRedirect } from '../leaveRedirect';
import type { Navigation } from '../types';
import type { CourseLike } from './courses';
import { openInHost, openRoute, opens } from './opens';

interface Goal {
  readonly uid: string;
  readonly name?: string;
}

/** Special classes and class booking. */
export const specialClassOperations = {
  gotoSpecialClassDetailsLandingScreen(
    navigation: Navigation,
    course: CourseLike,
    replace = false,
    redirectToClass = false,
    extraEventsData: RouteParams = {},
    sourceSection = '',
    refreshData = true,
    isFromEducatorFreeClass = false,
  ): boolean {
    return openRoute(navigation, 'SpecialClassDetailsLanding', {
      // The key of a replaced page tells whether the host opened it.
      key: replace ? navigation.state.key : `special_class_${course.uid}`,
      replace: replace && 'unlessOpen',
      course,
      redirectToClass,
      extraEventsData,
      sourceSection,
      refreshData,
      isFromEducatorFreeClass,
    });
  },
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
    if (replace) leaveRedirect(navigation);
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
