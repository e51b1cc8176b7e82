import * as at from '@kovani/app/services/endpoints/profiles';
import { defineRequest } from '../../defineRequest';
import { setMark } from '../../marks';
import { getRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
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

// Lists

export const getEducatorLists = (educatorUid: string, username: string, loadMore = false) =>
  getInfiniteListDispatchAction(
    at.educatorListsPath(educatorUid),
    // The profile loads them ahead; the list shows a failure itself.
    (address) => getRequest(requests.LOAD_EDUCATOR_LISTS, address, { username, hideGloabalErrorToast: true }),
    'educatorLists',
    username,
  )(loadMore);

// Enrolment from a profile

export const updateProfileZelraCourseEnrollments = (_username: string, courseUid: string, status: boolean) =>
  setMark('isEnrolled', courseUid, status);
export const updateProfileBatchCourseEnrollments = (batchId: string, enroll: boolean, _username: string) =>
  setMark('isEnrolled', batchId, enroll);

const changeBatchEnrolment = defineRequest('profile/ENROLL_BATCH', {
  url: ({ batchId }: { batchId: string; enroll: boolean }) => at.batchEnrolmentPath(batchId),
  body: ({ enroll }) => ({ enroll }),
  optimistic: ({ batchId, enroll }) => ({
    subject: batchId,
    flag: 'isEnrolled',
    value: enroll,
    previous: !enroll,
  }),
});
export const enrollOrUnenrollInBatch = (batchId: string, enroll: boolean) =>
  changeBatchEnrolment({ batchId, enroll });
