/*
 * Builds the actions for a course, its classes and its downloads; nothing is sent or stored until
 * they are dispatched. Those with request types describe a call to the server, the others carry
 * data the caller already has. Where `courseAnswers` files an answer by `uid` or `key`, it uses
 * the one given here, so a screen must look the entry up by the same uid.
 */
import * as at from '@kovani/app/services/endpoints/zelra';
import type { RequestAction } from '../../requestAction';
import { getRequest } from '../../sliceTools';
import * as types from './actionTypes';

const { requests } = types;

// One course

export const fetchProgrammeDetails = (courseUid: string, goalUid = '') =>
  getRequest(requests.LOAD, at.courseDetailsPath(courseUid, goalUid), { uid: courseUid });
/**
 * Shares its request type and uid with `fetchLessonsV3`, so both answers go to the same entry of
 * `lessons`, and a failure of either sets the same error text.
 */
export const fetchLessonsWithoutPagination = (courseUid: string) =>
  getRequest(requests.FETCH_LESSONS, at.allCourseItemsPath(courseUid), { uid: courseUid });
/** The first page of the course's lessons. */
export const fetchLessonsV3 = (courseUid: string) =>
  getRequest(requests.FETCH_LESSONS, at.courseItemsPath(courseUid), { uid: courseUid });
export const fetchTestSeriesSummary = (courseUid: string) =>
  getRequest(requests.FETCH_TEST_SERIES_SUMMARY, at.testSeriesSummaryPath(courseUid), { uid: courseUid });
/**
 * The permission and the object go only into the path. The action has no `uid`, so a handler can't
 * tell from one which object the answer is about.
 */
export const getUamAccessStatus = (permission: string, objectType: string, objectUid: string) =>
  getRequest(requests.GET_UAM_ACCESS_STATUS, at.accessStatusPath(permission, objectType, objectUid), {
    hideGloabalErrorToast: true,
  });
export const removeCourseFromPlanner = (courseUid: string): RequestAction => ({
  types: requests.REMOVE_COURSE_FROM_PLANNER,
  // `promise` is a function, so creating the action sends nothing; the call is made when a client
  // is passed in.
  promise: (client) => client.del(at.coursePlannerPath(courseUid)),
});

// One class

export const fetchClassInfo = (lessonUid: string) =>
  getRequest(requests.FETCH_CLASS_INFO, at.classPath(lessonUid), { uid: lessonUid });
/**
 * `sourceScreen` affects only the path; the action is identified by the lesson alone.
 */
export const fetchLiveClassInfo = (lessonUid: string, sourceScreen = '') =>
  getRequest(requests.FETCH_LIVE_CLASS_INFO, at.liveClassPath(lessonUid, sourceScreen), { uid: lessonUid });
export const fetchIsClassVersionSupportedAction = (lessonUid: string, canvasVersion: string | number) =>
  getRequest(requests.FETCH_CLASS_VERSION, at.classVersionPath(lessonUid, canvasVersion));

/** Sets the saved flag of one of the course's classes or tests. */
export const markLessonSavedLocal = (courseUid: string, lessonUid: string, isSaved: boolean) => ({
  type: types.MARK_LESSON_SAVED,
  uid: courseUid,
  lessonUid,
  isSaved,
});

// Downloads

/** Stores the course's downloaded lessons; each entry has its lesson in `object`. */
export const getDownloadedLessonsForCourse = (entries: readonly unknown[], courseUid: string) => ({
  type: types.GET_DOWNLOADED_LESSONS_FOR_COURSE,
  key: courseUid,
  data: entries,
});
/** Stores the course's own download entry; the list is empty if nothing is downloaded. */
export const getSpecificDownloadCourse = (entries: readonly unknown[], courseUid: string) => ({
  type: types.GET_DOWNLOADED_COURSE_INFO,
  key: courseUid,
  data: entries,
});
/**
 * Nothing here looks up or compares the states, so the caller must pass the state being left as
 * well as the new one. `key` is the course, as in the other download actions, and
 * `downloadProgress` is undefined if omitted.
 */
export const updateZelraLessonDownloadStatus = (
  courseUid: string,
  lessonUid: string,
  currentDownloadState: number,
  previousDownloadState: number,
  downloadProgress?: number,
) => ({
  type: types.UPDATE_ZELRA_LESSON_DOWNLOAD_STATUS,
  key: courseUid,
  lessonUid,
  currentDownloadState,
  previousDownloadState,
  downloadProgress,
});
