import Programme from '@kovani/app/models/course/Programme';
import * as api from '@kovani/app/services/endpoints/zelra';
import {
  readFlag,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineRequest } from '../../defineRequest';
import type { RequestAction, Thunk } from '../../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';
import { quietly, withScreenKey } from '../../storeHelpers';
import { type CourseLessons, readLessons } from './lessons';

const fetchDetails = defineRequest('zelra/LOAD', {
  url: ({ uid, goalUid }: { uid: string; goalUid: string }) => api.courseDetailsPath(uid, goalUid),
  read: (response) => new Programme(response),
});
export const fetchProgrammeDetails = (courseUid: string, goalUid = '') =>
  fetchDetails({ uid: courseUid, goalUid });

const fetchLessons = defineRequest('zelra/FETCH_LESSONS', {
  url: ({ uid, isComplete }: { uid: string; isComplete: boolean }) =>
    isComplete ? api.allCourseItemsPath(uid) : api.courseItemsPath(uid),
  read: readLessons,
});
export const fetchLessonsWithoutPagination = (courseUid: string) =>
  fetchLessons({ uid: courseUid, isComplete: true });
/** Requests the details and items of a course that is shown already. Resolves to undefined if either fails. */
export const updateCourse =
  (courseUid: string, goalUid?: string): Thunk<Promise<unknown>> =>
  async (dispatch, _getState, screenKey) => {
    const send = (request: RequestAction) => dispatch(withScreenKey(quietly(request), screenKey));
    const [details, lessons] = await Promise.all([
      send(fetchProgrammeDetails(courseUid, goalUid)),
      send(fetchLessonsWithoutPagination(courseUid)),
    ]);
    return details && lessons;
  };

/** The first page of the course's lessons. */
export const fetchLessonsV3 = (courseUid: string) => fetchLessons({ uid: courseUid, isComplete: false });

/** The learner's results in a test series. Times are in seconds. */
export type TestSeriesSummary = ReturnType<typeof readTestSeriesSummary>;

function readTestSeriesSummary(response: unknown) {
  const { previous_scores, average_data } = readRecord(response);
  const average = readRecord(average_data);
  return {
    previous_scores: readRecords(previous_scores).flatMap(({ quiz_rank, score: sent }) => {
      const score = readOptionalNumber(sent);
      return score === undefined ? [] : { quiz_rank: readText(quiz_rank), score };
    }),
    average_data: {
      score: readOptionalNumber(average.score),
      accuracy: readOptionalNumber(average.accuracy),
      time_taken: readOptionalNumber(average.time_taken),
      time_per_question: readOptionalNumber(average.time_per_question),
    },
  };
}

export const fetchTestSeriesSummary = defineRequest('zelra/FETCH_TEST_SERIES_SUMMARY', {
  url: (courseUid: string) => api.testSeriesSummaryPath(courseUid),
  read: readTestSeriesSummary,
});

const fetchAccess = defineRequest('zelra/GET_UAM_ACCESS_STATUS', {
  url: ({
    permission,
    objectType,
    objectUid,
  }: Readonly<Record<'permission' | 'objectType' | 'objectUid', string>>) =>
    api.accessStatusPath(permission, objectType, objectUid),
  // Any content grants access. An empty body is parsed to an empty message.
  read: (response) => Boolean(response) && optional(readRecord(response)).message !== '',
  quiet: true,
});
/** Resolves with whether the learner has the permission. */
export const getUamAccessStatus = (permission: string, objectType: string, objectUid: string) =>
  fetchAccess({ permission, objectType, objectUid });

export const removeCourseFromPlanner = defineRequest('zelra/REMOVE_COURSE_FROM_PLANNER', {
  url: (courseUid: string) => api.coursePlannerPath(courseUid),
  method: 'del',
  confirm: 'unnecessary',
});

// One class

export const fetchClassInfo = defineRequest('zelra/FETCH_CLASS_INFO', {
  url: (lessonUid: string) => api.classPath(lessonUid),
  read: readRecord,
});

const fetchLiveClass = defineRequest('zelra/FETCH_LIVE_CLASS_INFO', {
  url: ({ lessonUid, sourceScreen }: { lessonUid: string; sourceScreen: string }) =>
    api.liveClassPath(lessonUid, sourceScreen),
  read: readRecord,
});
export const fetchLiveClassInfo = (lessonUid: string, sourceScreen = '') =>
  fetchLiveClass({ lessonUid, sourceScreen });

const checkClassVersion = defineRequest('zelra/FETCH_CLASS_VERSION', {
  url: ({ lessonUid, canvasVersion }: { lessonUid: string; canvasVersion: string | number }) =>
    api.classVersionPath(lessonUid, canvasVersion),
  read: (response) => ({ update_available: readFlag(readRecord(response).update_available) }),
  quiet: true,
});
export const fetchIsClassVersionSupportedAction = (lessonUid: string, canvasVersion: string | number) =>
  checkClassVersion({ lessonUid, canvasVersion });

interface CoursesState {
  readonly loading: boolean;
  readonly data: ByKey<Programme>;
  readonly lessons: ByKey<CourseLessons>;
  readonly loadingLessons: boolean;
  readonly loadingLessonsError: string;
  /** Several course pages can be open at once, so each follows its own request. */
  readonly lessonsStatus: ByKey<'loading' | 'loaded' | { readonly failure: string }>;
  readonly testSeriesSummary: ByKey<TestSeriesSummary>;
  readonly updatingPlannerRemovalStatus: boolean;
  readonly classInfo: ByKey<UnknownRecord>;
}

export const coursesReducer = reducerOf<CoursesState>(
  {
    loading: false,
    data: {},
    lessons: {},
    loadingLessons: false,
    loadingLessonsError: '',
    lessonsStatus: {},
    testSeriesSummary: {},
    updatingPlannerRemovalStatus: false,
    classInfo: {},
  },
  {
    ...fetchDetails.on({
      request: (state) => ({ ...state, loading: true }),
      success: (state, { uid }, course) => ({
        ...state,
        loading: false,
        data: withEntry(state.data, uid, course),
      }),
      failure: (state) => ({ ...state, loading: false }),
    }),
    ...fetchLessons.on({
      request: (state, { uid }) => ({
        ...state,
        loadingLessons: true,
        loadingLessonsError: '',
        lessonsStatus: withEntry(state.lessonsStatus, uid, 'loading'),
      }),
      success(state, { uid }, lessons) {
        const stored = entryOf(state.lessons, uid);
        // A page says nothing new once all lessons are loaded.
        const isOnlyPage = stored?.all && !lessons.all;
        return {
          ...state,
          loadingLessons: false,
          lessons: isOnlyPage ? state.lessons : withEntry(state.lessons, uid, lessons),
          lessonsStatus: withEntry(state.lessonsStatus, uid, 'loaded'),
        };
      },
      failure: (state, { uid }, { message }) => ({
        ...state,
        loadingLessons: false,
        loadingLessonsError: message,
        lessonsStatus: withEntry(state.lessonsStatus, uid, { failure: message }),
      }),
    }),
    ...fetchTestSeriesSummary.on({
      success: (state, uid, summary) => ({
        ...state,
        testSeriesSummary: withEntry(state.testSeriesSummary, uid, summary),
      }),
    }),
    ...removeCourseFromPlanner.on({
      request: (state) => ({ ...state, updatingPlannerRemovalStatus: true }),
      success: (state) => ({ ...state, updatingPlannerRemovalStatus: false }),
      failure: (state) => ({ ...state, updatingPlannerRemovalStatus: false }),
    }),
    ...fetchClassInfo.on({
      success: (state, uid, info) => ({ ...state, classInfo: withEntry(state.classInfo, uid, info) }),
    }),
  },
);

interface Root {
  readonly zelra: CoursesState;
}

export const selectLessonsStatus = ({ zelra }: Root, courseUid: string) =>
  entryOf(zelra.lessonsStatus, courseUid);
export const selectTestSeriesSummary = ({ zelra }: Root, courseUid: string) =>
  entryOf(zelra.testSeriesSummary, courseUid);
