import * as at from '@kovani/app/services/endpoints/profiles';
import type { UnknownRecord } from '@kovani/platform/read';
import { getRequest, postRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { withOptimisticUpdate } from '../../undo';
import * as types from './actionTypes';

const { requests } = types;

// Educator profile sections, keyed by username

export const fetchEducatorProfileTabs = (username: string, goalUid: string, educatorUid: string) =>
  getRequest(requests.LOAD_EDUCATOR_TABS, at.educatorTabsPath(username, goalUid, educatorUid), { username });
export const fetchEducatorZelraCourses = (username: string, goalUid: string) =>
  getRequest(requests.LOAD_EDUCATOR_ZELRA_COURSES, at.educatorSubscriptionCoursesPath(username, goalUid), {
    username,
  });
export const fetchEducatorLiveClass = (username: string) =>
  getRequest(requests.LOAD_EDUCATOR_LIVE_CLASS, at.educatorLiveClassPath(username), { username });
export const fetchEducatorSyllabus = (goalUid: string, educatorUid: string, username: string) =>
  getRequest(requests.LOAD_EDUCATOR_SYLLABUS, at.educatorSyllabusPath(goalUid, educatorUid), { username });
export const fetchEducatorPracticeCards = (username: string) =>
  getRequest(requests.LOAD_EDUCATOR_PRACTICE, at.educatorPracticePath(username), { username });
export const loadSimilarEducators = (username: string) =>
  getRequest(requests.LOAD_SIMILAR_EDUCATORS, at.similarEducatorsPath(username), { username });
export const fetchRelatedCommunitiesInfo = (educatorUid: string) =>
  getRequest(requests.LOAD_RELATED_COMMUNITIES, at.relatedCommunitiesPath(educatorUid));
/** The hats that learners dedicated to the educator. */
export const loadUserDedications = (userUid: string, username: string) =>
  getRequest(requests.LOAD_DEDICATIONS, at.dedicationsPath(userUid), { username });
/** Toggles the follow flag in the similar educators of the profile identified by `key`. */
export const updateFollowUserInSimilarEducators = (username: string, key: string) => ({
  type: types.FOLLOW_SIMILAR_EDUCATOR,
  username,
  key,
});

// Lists

export const fetchEducatorCoursesAndFilters = (
  username: string,
  filtersApplied: UnknownRecord = {},
  sortsApplied: UnknownRecord = {},
  loadMore = true,
  reset = false,
  isFilteredByTopic = false,
) =>
  getInfiniteListDispatchAction(
    at.educatorCoursesPath(username, filtersApplied, sortsApplied, isFilteredByTopic),
    (address) =>
      getRequest(requests.LOAD_EDUCATOR_COURSES_FILTERS, address, { username, resetWithoutEmpty: reset }),
    'educatorCoursesAndFilters',
    username,
    reset,
  )(loadMore);
export const resetEducatorCourses = (username: string) => ({ type: types.RESET_EDUCATOR_COURSES, username });

export const getEducatorRecentCourses = (username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.educatorRecentCoursesPath(username),
    (address) => getRequest(requests.LOAD_EDUCATOR_RECENT_COURSES, address, { username }),
    'educatorCourses',
    username,
  )(loadMore);

export const getEducatorLists = (educatorUid: string, username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.educatorListsPath(educatorUid),
    (address) => getRequest(requests.LOAD_EDUCATOR_LISTS, address, { username }),
    'educatorLists',
    username,
  )(loadMore);
/**
 * Sets a list's saved flag, or toggles it if no value is given. Can be passed as a bookmark request's `mark`.
 */
export const bookmarkEducatorListItem = (username: string, uid: string, isSaved?: boolean) => ({
  type: types.TOGGLE_EDUCATOR_LIST,
  username,
  uid,
  isSaved,
});

/** The key of the list `educatorTestimonials`. */
export const testimonialsKey = (username: string, hatId: string | number) => `${username}_${hatId}`;
/** What learners wrote when they dedicated a hat to the educator. */
export const getEducatorTestimonials = (username: string, hatId: string | number, loadMore = false) => {
  const key = testimonialsKey(username, hatId);
  return getInfiniteListDispatchAction(
    at.testimonialsPath(username, hatId),
    (address) => getRequest(requests.LOAD_EDUCATOR_TESTIMONIALS, address, { key }),
    'educatorTestimonials',
    key,
  )(loadMore);
};

// Enrolment from a profile

export const updateProfileZelraCourseEnrollments = (
  username: string,
  blockId: string,
  courseUid: string,
  status: boolean,
) => ({ type: types.UPDATE_COURSE_ENROLMENT, username, blockId, courseUid, status });
export const updateProfileBatchCourseEnrollments = (batchId: string, enroll: boolean, username: string) => ({
  type: types.UPDATE_BATCH_ENROLMENT,
  username,
  batchId,
  enroll,
});
/** On failure the change is rolled back on every profile. */
export const enrollOrUnenrollInBatch = (batchId: string, enroll: boolean) =>
  withOptimisticUpdate(
    postRequest(requests.ENROLL_BATCH, at.batchEnrolmentPath(batchId), { enroll }, { batchId, enroll }),
    {
      subject: batchId,
      field: 'enroll',
      before: !enroll,
    },
  );
