import * as at from '@kovani/app/services/endpoints/profiles';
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
  getRequest(requests.LOAD_RELATED_COMMUNITIES, at.relatedCommunitiesPath(educatorUid), {
    educatorUid,
    hideGloabalErrorToast: true,
  });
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

export const getEducatorLists = (educatorUid: string, username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.educatorListsPath(educatorUid),
    // The profile loads them ahead; the list shows a failure itself.
    (address) => getRequest(requests.LOAD_EDUCATOR_LISTS, address, { username, hideGloabalErrorToast: true }),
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

// Enrolment from a profile

export const updateProfileZelraCourseEnrollments = (
  username: string,
  courseUid: string,
  status: boolean,
) => ({ type: types.UPDATE_COURSE_ENROLMENT, username, courseUid, status });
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
