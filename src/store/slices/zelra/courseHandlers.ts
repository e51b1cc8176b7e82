import Programme from '@kovani/app/models/course/Programme';
import { withChanges } from '@kovani/app/models/withChanges';
import {
  readFlag,
  readNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import type { PlainAction } from '../../requestAction';
import {
  entryOf,
  failureOf,
  failureText,
  type Handler,
  type Handlers,
  requestOf,
  rowsOf,
  successOf,
  withEntry,
} from '../../sliceTools';
import * as types from './actionTypes';
import { withChoice } from './choices';
import { byUid, updateField } from './fieldHandlers';
import { changeLessons, lessonUidOf, readLessons } from './lessons';
import { refused, withEnrolment } from './listUpdates';
import { readFeedbackForm, recordWith } from './records';
import type { ZelraState } from './state';

const { requests } = types;

function changeEnrolment(state: ZelraState, action: PlainAction): ZelraState {
  const uid = readText(action.courseId);
  const course = entryOf(state.data, uid);
  const isEnrolled = readFlag(action.enroll);
  return {
    ...state,
    data: course ? withEntry(state.data, uid, withChanges(course, { isEnrolled })) : state.data,
    onboardingCourses: state.onboardingCourses.map((proposal) => withEnrolment(proposal, action)),
  };
}

const closeBase: Handler<ZelraState> = (state, { key }) =>
  state.baseOpen.isOpen && key === state.baseOpen.goalId
    ? { ...state, baseOpen: { ...state.baseOpen, isOpen: false } }
    : state;

/** Reducer handlers for courses, classes, goals and onboarding. */
export const courseHandlers: Handlers<ZelraState> = {
  // Courses and classes
  [types.LOAD_SUCCESS]: updateField(
    'data',
    byUid((course) => new Programme(course)),
  ),
  [requestOf(requests.FETCH_LESSONS)]: (state, { uid }) => ({
    ...state,
    loadingLessonsError: '',
    lessonsStatus: withEntry(state.lessonsStatus, uid, 'loading'),
  }),
  [types.FETCH_LESSONS_SUCCESS]: (state, { uid, result }) => ({
    ...state,
    lessons: withEntry(state.lessons, uid, readLessons(result, entryOf(state.lessons, readText(uid)))),
    lessonsStatus: withEntry(state.lessonsStatus, uid, 'loaded'),
  }),
  [types.FETCH_LESSONS_FAIL]: (state, action) => ({
    ...state,
    loadingLessonsError: failureText(action),
    lessonsStatus: withEntry(state.lessonsStatus, action.uid, 'failed'),
  }),
  [types.MARK_LESSON_SAVED]: updateField('lessons', ({ uid, lessonUid, isSaved }, current) => {
    const lessons = entryOf(current, readText(uid));
    if (!lessons) return current;
    const marked = changeLessons(lessons, (item) =>
      lessonUidOf(item) === lessonUid ? { ...item, is_saved: isSaved } : item,
    );
    return withEntry(current, uid, marked);
  }),
  [successOf(requests.FETCH_TEST_SERIES_SUMMARY)]: updateField('testSeriesSummary', byUid(readRecord)),
  [successOf(requests.FETCH_CLASS_INFO)]: updateField('classInfo', byUid(readRecord)),

  [types.UPDATE_ENROLL_STATUS]: changeEnrolment,
  [successOf(requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: changeEnrolment,
  [failureOf(requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: (state, action) =>
    changeEnrolment(state, refused(action)),

  [types.GET_DOWNLOADED_LESSONS_FOR_COURSE]: updateField(
    'downloadedLessonsForCourse',
    ({ key, data }, current) => withEntry(current, key, readRecords(data)),
  ),
  [types.GET_DOWNLOADED_COURSE_INFO]: updateField('downloadedCourseInfo', ({ key, data }, current) =>
    withEntry(current, key, readRecords(data)[0]),
  ),
  [types.UPDATE_COURSE_DOWNLOAD_COUNTS]: updateField('data', ({ uid, payload }, current) => {
    const course = entryOf(current, readText(uid));
    const counted = new Programme(payload);
    const { downloadedCount, lessons_downloaded, lessons_queued, lessons_downloading } = counted;
    const counts = { downloadedCount, lessons_downloaded, lessons_queued, lessons_downloading };
    // Only enrolled learners can download, so offline this opens the page that plays the downloads.
    const downloaded = withChanges(counted, { isEnrolled: true });
    return withEntry(current, uid, course ? withChanges(course, counts) : downloaded);
  }),

  // Feedback forms
  [successOf(requests.LOAD_TEST_FEEDBACK)]: updateField('zelraTestFeedbackData', byUid(readFeedbackForm)),
  // The results of a test ask for feedback until there is some.
  [successOf(requests.SUBMIT_FEEDBACK)]: updateField('zelraTestFeedbackData', ({ uid, sentAt }, forms) => {
    const form = entryOf(forms, readText(uid));
    return form ? withEntry(forms, uid, { ...form, last_submitted_at: readText(sentAt) }) : forms;
  }),
  [successOf(requests.LOAD_COURSE_FEEDBACK)]: updateField('zelraCourseFeedbackData', byUid(readFeedbackForm)),
  [successOf(requests.LOAD_TEST_SERIES_FEEDBACK)]: updateField(
    'zelraTestSeriesFeedbackData',
    byUid(readFeedbackForm),
  ),
  [successOf(requests.LOAD_TEST_SOLUTION_FEEDBACK)]: updateField(
    'zelraTestSolutionFeedbackData',
    ({ result }) => readFeedbackForm(result),
  ),
  [successOf(requests.LOAD_TEST_QUESTION_FEEDBACK)]: updateField(
    'zelraTestQuestionFeedbackData',
    ({ result }) => readFeedbackForm(result),
  ),

  // Goals and onboarding
  [types.UPDATE_SELECTED_ZELRA_GOAL_ID]: updateField('selectedZelraGoalUid', ({ goalId }) =>
    readOptionalText(goalId),
  ),
  [successOf(requests.LOAD_ZELRA_GOALS)]: updateField('zelraGoals', ({ result }) =>
    recordWith(readRecords, 'goals')(result),
  ),
  [successOf(requests.FETCH_GOAL_INFO)]: updateField(
    'goalInfo',
    byUid(recordWith(readNumber, 'tests_count')),
  ),
  [successOf(requests.LOAD_PRACTICE_TOPIC_SUGESSTION)]: updateField(
    'practiceSugesstions',
    byUid((body) => ({ results: rowsOf(body) })),
  ),
  [successOf(requests.LOAD_SUBSCRIPTION_FAQ)]: updateField('subscriptionFAQs', ({ result }) =>
    rowsOf(result).map(recordWith(readText, 'question', 'answer')),
  ),
  [successOf(requests.LOAD_SUBSCRIPTION_LANGUAGES)]: updateField('subscriptionLanguages', ({ result }) =>
    rowsOf(result).map(recordWith(readText, 'code')),
  ),
  [successOf(requests.SET_SUBSCRIPTION_LANGUAGE)]: updateField('selectedZelraLanguage', ({ language }) =>
    readText(language),
  ),
  [successOf(requests.LOAD_ONBOARDING_COURSES)]: updateField('onboardingCourses', ({ result }) =>
    rowsOf(result),
  ),
  [successOf(requests.LOAD_RECOMMENDED_COURSES)]: (state, { result }) => {
    const { data, ...extras } = readRecord(result);
    return {
      ...state,
      onboardingCourses: readRecords(data),
      onboardingExtras: recordWith(readText, 'goal_name', 'language_code', 'language_name')(extras),
    };
  },
  [types.SET_CHOICE]: (state, { field, value }) => withChoice(state, field, value),

  // The home feed that the host app prefetches at launch
  [requestOf(requests.LOAD_GOAL_HOME_FEED)]: (state, { key, isFetchedByHost }) =>
    isFetchedByHost ? { ...state, baseOpen: { goalId: readText(key), isOpen: true } } : state,
  [successOf(requests.LOAD_GOAL_HOME_FEED)]: closeBase,
  [failureOf(requests.LOAD_GOAL_HOME_FEED)]: closeBase,
};
