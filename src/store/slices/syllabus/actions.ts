import * as at from '@kovani/app/services/endpoints/syllabus';
import { getRequest } from '../../sliceTools';
import { getInfiniteListDispatchAction } from '../../storeHelpers';
import * as types from './actionTypes';
import type { FilterOption } from './constants';

const { requests } = types;

// A goal's syllabus

export const fetchSyllabusTopicGroups = (goalUid: string) =>
  getRequest(requests.FETCH_TOPIC_GROUP, at.topicGroupsPath(goalUid), { uid: goalUid });
export const fetchSyllabusTopics = (topicGroupUid: string) =>
  getRequest(requests.FETCH_TOPIC, at.syllabusTopicsPath(topicGroupUid), { topicGroupId: topicGroupUid });
export const fetchCourseFilters = (goalUid: string) =>
  getRequest(requests.FETCH_COURSE_FILTERS, at.courseFiltersPath(goalUid), {
    goalUid,
    hideGloabalErrorToast: true,
  });

// One topic or concept

export const fetchSyllabusEnrolledCourses = (uid: string) =>
  getRequest(requests.FETCH_ENROLLED_COURSES, at.topicEnrolledCoursesPath(uid), { topologyId: uid });
export const fetchSyllabusCoursesForYou = (uid: string) =>
  getRequest(requests.FETCH_COURSES_FOR_YOU, at.topicCoursesForYouPath(uid), { topologyId: uid });
export const fetchSyllabusNotes = (uid: string) =>
  getRequest(requests.FETCH_NOTES, at.topicNotesPath(uid), { topologyId: uid });

export const getCompletedCourses = (uid: string, loadMore = false, resetWithoutEmpty = false) =>
  getInfiniteListDispatchAction(
    at.topicCompletedCoursesPath(uid),
    (address) =>
      getRequest(requests.FETCH_SYLLABUS_COMPLETED_COURSES, address, {
        topologyUid: uid,
        resetWithoutEmpty,
        hideGloabalErrorToast: true,
      }),
    'syllabusCompletedCourses',
    uid,
    resetWithoutEmpty,
  )(loadMore);

type FilterValue = FilterOption['value'] | null;

/** The key of the list `moreCourses`: one for each choice of filters. */
export const moreCoursesKey = (uid: string, status?: unknown, courseType?: unknown, language?: unknown) =>
  [uid, status ?? 0, courseType ?? 0, language ?? 0].join('_');

export const getMoreCourses = (
  uid: string,
  status: FilterValue,
  courseType: FilterValue,
  language: FilterValue,
  loadMore = false,
  resetWithoutEmpty = false,
) =>
  getInfiniteListDispatchAction(
    at.topicMoreCoursesPath(uid, status, courseType, language),
    (address) =>
      getRequest(requests.FETCH_MORE_COURSES, address, {
        topologyUid: uid,
        status,
        courseType,
        language,
        resetWithoutEmpty,
      }),
    'moreCourses',
    moreCoursesKey(uid, status, courseType, language),
    resetWithoutEmpty,
  )(loadMore);

/** The selected filters for `moreCourses`; null means all. */
export interface FilterOptions {
  readonly selectedCourseStatus: FilterOption | null;
  readonly selectedCourseType: FilterOption | null;
  readonly selectedCourseLanguage: FilterOption | null;
}

export const NO_FILTERS: FilterOptions = {
  selectedCourseStatus: null,
  selectedCourseType: null,
  selectedCourseLanguage: null,
};

export const updateFilterOptions = (options: FilterOptions, topologyUid: string) => ({
  type: types.UPDATE_FILTER_OPTIONS,
  topologyUid,
  options,
});

// Recorded lessons of the premium edition

export const getVideoLibraryBanner = (goalUid: string) =>
  getRequest(requests.VIDEO_LIBRARY_BANNER, at.videoLibraryBannerPath(goalUid), {
    goalUid,
    hideGloabalErrorToast: true,
  });
export const listAllTopics = (topicGroupUid: string) =>
  getRequest(requests.RECORDED_TOPICS, at.recordedTopicsPath(topicGroupUid), { topicGroupUid });
export const listAllConcepts = (batchUid: string) =>
  getRequest(requests.RECORDED_CONCEPTS, at.recordedConceptsPath(batchUid), { batchUid });

// A deep link kept until the syllabus tab opens it

export const setSyllabusDeeplinkRedirectionUrl = (url: string) => ({
  type: types.SET_SYLLABUS_DEEPLINK_REDIRECTION_URL,
  url,
});
export const resetSyllabusDeeplinkRedirectionUrl = () => ({
  type: types.RESET_SYLLABUS_DEEPLINK_REDIRECTION_URL,
});
