/*
 * Opens special classes and the booking screens, either as routes of this app or as screens of the
 * host. For a special class, one function builds route parameters and hands them to `openRoute`,
 * while the other calls a host method through `openInHost`. The exported table offers both
 * directly and also in a form with positional arguments, which are gathered into an options object
 * and passed on. The remaining entries come from `opens`, which pairs a route name with a function
 * that builds its parameters.
 */
import type { UnknownRecord } from '@kovani/platform/read';
import { leaveRedirect } from '../leaveRedirect';
import type { Navigation } from '../types';
import type { CourseLike } from './courses';
import { type OpenOptions, openInHost, openRoute, opens } from './opens';

/**
 * The part of a goal that the booking operations read. They pass `name` on as the route's `slug`,
 * so a goal without a name opens the screen with `slug` undefined.
 */
interface Goal {
  readonly uid: string;
  readonly name?: string;
}

/**
 * Leaves out `course` because it is an argument of its own. The options are spread last, so a
 * course among them would replace that argument.
 */
type LandingOptions = Omit<OpenOptions<'SpecialClassDetailsLanding'>, 'course'>;

/**
 * The spread comes last, so `refreshData: true` is only a default and `{ refreshData: false }`
 * wins. A course with uid "C1" gets the key "special_class_C1", unless it replaces the current
 * page and takes over that page's key.
 */
function openSpecialClass(navigation: Navigation, course: CourseLike, options: LandingOptions = {}): boolean {
  const { replace, ...params } = options;
  return openRoute(navigation, 'SpecialClassDetailsLanding', {
    // The key of a replaced page tells whether the host opened it.
    key: replace ? navigation.state.key : `special_class_${course.uid}`,
    replace,
    course,
    refreshData: true,
    ...params,
  });
}

interface HostPageOptions {
  /** Closes the calling screen first. */
  readonly replace?: boolean;
  readonly isFromEducatorFreeClass?: boolean;
}

/** The host's screen of a special class. */
function openSpecialClassInHost(
  navigation: Navigation,
  { uid }: CourseLike,
  { replace, isFromEducatorFreeClass = false }: HostPageOptions = {},
): boolean {
  if (replace) leaveRedirect(navigation);
  // The host method reads its arguments by position, so their order must not change. The flag's
  // default makes an omitted one arrive as false, not undefined.
  return openInHost('gotoSpecialClassDetailScreen', uid, true, isFromEducatorFreeClass);
}

/** Special classes and class booking. */
export const specialClassOperations = {
  openSpecialClass,
  // Fills in each default before it delegates, so the route receives `sourceSection: ''` and an
  // empty `extraEventsData` where a direct call of `openSpecialClass` would leave them out.
  gotoSpecialClassDetailsLandingScreen: (
    navigation: Navigation,
    course: CourseLike,
    replace = false,
    redirectToClass = false,
    extraEventsData: UnknownRecord = {},
    sourceSection = '',
    refreshData = true,
    isFromEducatorFreeClass = false,
  ) => {
    const params = { redirectToClass, extraEventsData, sourceSection, refreshData, isFromEducatorFreeClass };
    return openSpecialClass(navigation, course, { replace, ...params });
  },
  openSpecialClassInHost,
  // Takes the same argument list as `gotoSpecialClassDetailsLandingScreen`, so a caller can switch
  // between the two. Arguments with an underscore are ignored: only the uid, `replace` and
  // `isFromEducatorFreeClass` have an effect.
  gotoSpecialClassDetailsScreen: (
    navigation: Navigation,
    course: CourseLike,
    replace = false,
    _redirectToClass = false,
    _extraEventsData: UnknownRecord = {},
    _sourceSection = '',
    _refreshData = true,
    isFromEducatorFreeClass = false,
  ) => openSpecialClassInHost(navigation, course, { replace, isFromEducatorFreeClass }),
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
