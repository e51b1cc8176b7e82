import * as at from '@kovani/app/services/endpoints/profiles';
import type { UnknownRecord } from '@kovani/platform/read';
import { getRequest, postRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import { showAtOnce } from '../../undo';
import * as types from './actionTypes';

const { requests } = types;

// What an educator's profile is made of, kept by username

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
/** Turns the follow mark in the similar educators of the profile that `key` names. */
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
/** The list is saved now or not, or turned without a value; as the `mark` of a bookmark request it follows that. */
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

// Enrolment in what the profile shows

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
/** A refusal turns the batch back on every profile. */
export const enrollOrUnenrollInBatch = (batchId: string, enroll: boolean) =>
  showAtOnce(
    postRequest(requests.ENROLL_BATCH, at.batchEnrolmentPath(batchId), { enroll }, { batchId, enroll }),
    {
      subject: batchId,
      field: 'enroll',
      before: !enroll,
    },
  );
