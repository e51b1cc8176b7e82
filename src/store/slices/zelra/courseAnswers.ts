/*
 * Maps action types to the handlers that store answers on courses, classes, downloads, feedback,
 * goals and onboarding. Handlers made with `keep` replace one field and return the same state
 * object if its value didn't change; `byUid` adds that the answer is read and filed under the
 * action's `uid`. Changes that touch two fields at once, such as an enrolment, are written as full
 * handlers so that both fields change in one step.
 */
import Programme from '@kovani/app/models/Programme';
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
import { byUid, keep } from './answers';
import { withChoice } from './choices';
import { changeLessons, lessonUidOf, readLessons } from './lessons';
import { refused, withEnrolment } from './listUpdates';
import { readFeedbackForm, recordWith } from './records';
import type { ZelraState } from './state';

const { requests } = types;

/**
 * Updates the two places that can show the same course, the loaded one in `data` and the proposals
 * in `onboardingCourses`, so they don't disagree. It serves a direct status update as well as the
 * success and failure of an enrolment request.
 */
function changeEnrolment(state: ZelraState, action: PlainAction): ZelraState {
  const uid = readText(action.courseId);
  // May be undefined, as a learner can enrol from a proposal whose course was never loaded. `data`
  // then stays as it is, without an entry made up of a flag alone, and the proposals are still
  // updated.
  const course = entryOf(state.data, uid);
  const isEnrolled = readFlag(action.enroll);
  return {
    ...state,
    data: course ? withEntry(state.data, uid, withChanges(course, { isEnrolled })) : state.data,
    onboardingCourses: state.onboardingCourses.map((proposal) => withEnrolment(proposal, action)),
  };
}

/**
 * Closes the base only for the goal it was opened for: if it is open for goal G1, an answer for G2
 * leaves the state untouched. Success and failure both use this handler, so a failed load doesn't
 * leave it open.
 */
const closeBase: Handler<ZelraState> = (state, { key }) =>
  state.baseOpen.isOpen && key === state.baseOpen.goalId
    ? { ...state, baseOpen: { ...state.baseOpen, isOpen: false } }
    : state;

/** What the slice keeps of courses, classes, goals and onboarding. */
export const courseAnswers: Handlers<ZelraState> = {
  // Courses and classes
  [types.LOAD_SUCCESS]: keep(
    'data',
    byUid((course) => new Programme(course)),
  ),
  [types.FETCH_LESSONS_SUCCESS]: keep('lessons', ({ uid, result }, held) =>
    withEntry(held, uid, readLessons(result, entryOf(held, readText(uid)))),
  ),
  [requestOf(requests.FETCH_LESSONS)]: keep('loadingLessonsError', () => ''),
  [types.FETCH_LESSONS_FAIL]: keep('loadingLessonsError', failureText),
  [types.MARK_LESSON_SAVED]: keep('lessons', ({ uid, lessonUid, isSaved }, held) => {
    // Lessons are filed by course, so `uid` names the course and `lessonUid` the item within it.
    const lessons = entryOf(held, readText(uid));
    // Returning `held` itself lets `keep` see that nothing changed, so a save in a course whose
    // lessons aren't loaded neither adds an entry nor replaces the state.
    if (!lessons) return held;
    const marked = changeLessons(lessons, (item) =>
      lessonUidOf(item) === lessonUid ? { ...item, is_saved: isSaved } : item,
    );
    // `withEntry` files the changed lessons under the same course; items other than the marked one
    // were passed on as the same objects.
    return withEntry(held, uid, marked);
  }),
  [successOf(requests.FETCH_TEST_SERIES_SUMMARY)]: keep('testSeriesSummary', byUid(readRecord)),
  [successOf(requests.FETCH_CLASS_INFO)]: keep('classInfo', byUid(readRecord)),

  [types.UPDATE_ENROLL_STATUS]: changeEnrolment,
  [successOf(requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: changeEnrolment,
  // A failed enrolment goes through the same update, but with the action that `refused` makes of
  // it, so the course and the proposals again change together.
  [failureOf(requests.ENROLL_ZELRA_COURSE_SUBSCRIPTION)]: (state, action) =>
    changeEnrolment(state, refused(action)),

  [types.GET_DOWNLOADED_LESSONS_FOR_COURSE]: keep('downloadedLessonsForCourse', ({ key, data }, held) =>
    withEntry(held, key, readRecords(data)),
  ),
  [types.GET_DOWNLOADED_COURSE_INFO]: keep('downloadedCourseInfo', ({ key, data }, held) =>
    withEntry(held, key, readRecords(data)[0]),
  ),
  [types.UPDATE_COURSE_DOWNLOAD_COUNTS]: keep('data', ({ uid, payload }, held) => {
    // The payload is read as a whole course, but it is meant here for its download counts. The
    // loaded course is looked up first because it decides how much of the payload is used.
    const course = entryOf(held, readText(uid));
    const counted = new Programme(payload);
    const { downloadedCount, lessons_downloaded, lessons_queued, lessons_downloading } = counted;
    const counts = { downloadedCount, lessons_downloaded, lessons_queued, lessons_downloading };
    // A loaded course takes over just the four counts: if it has 2 in `lessons_downloaded` and the
    // payload has 3, it ends with 3 and keeps its other fields. Without a loaded course there is
    // nothing to preserve, so the payload's course is stored whole.
    return withEntry(held, uid, course ? withChanges(course, counts) : counted);
  }),

  // Feedback forms
  [successOf(requests.LOAD_TEST_FEEDBACK)]: keep('zelraTestFeedbackData', byUid(readFeedbackForm)),
  [successOf(requests.LOAD_COURSE_FEEDBACK)]: keep('zelraCourseFeedbackData', byUid(readFeedbackForm)),
  [successOf(requests.LOAD_TEST_SERIES_FEEDBACK)]: keep(
    'zelraTestSeriesFeedbackData',
    byUid(readFeedbackForm),
  ),
  [successOf(requests.LOAD_TEST_SOLUTION_FEEDBACK)]: keep('zelraTestSolutionFeedbackData', ({ result }) =>
    readFeedbackForm(result),
  ),
  [successOf(requests.LOAD_TEST_QUESTION_FEEDBACK)]: keep('zelraTestQuestionFeedbackData', ({ result }) =>
    readFeedbackForm(result),
  ),

  // Goals and onboarding
  [types.UPDATE_SELECTED_ZELRA_GOAL_ID]: keep('selectedZelraGoalUid', ({ goalId }) =>
    readOptionalText(goalId),
  ),
  [successOf(requests.LOAD_ZELRA_GOALS)]: keep('zelraGoals', ({ result }) =>
    recordWith(readRecords, 'goals')(result),
  ),
  [successOf(requests.FETCH_GOAL_INFO)]: keep('goalInfo', byUid(recordWith(readNumber, 'tests_count'))),
  [successOf(requests.LOAD_PRACTICE_TOPIC_SUGESSTION)]: keep(
    'practiceSugesstions',
    byUid((answer) => ({ results: rowsOf(answer) })),
  ),
  [successOf(requests.LOAD_SUBSCRIPTION_FAQ)]: keep('subscriptionFAQs', ({ result }) =>
    rowsOf(result).map(recordWith(readText, 'question', 'answer')),
  ),
  [successOf(requests.LOAD_SUBSCRIPTION_LANGUAGES)]: keep('subscriptionLanguages', ({ result }) =>
    rowsOf(result).map(recordWith(readText, 'code')),
  ),
  [successOf(requests.SET_SUBSCRIPTION_LANGUAGE)]: keep('selectedZelraLanguage', ({ language }) =>
    readText(language),
  ),
  [successOf(requests.LOAD_ONBOARDING_COURSES)]: keep('onboardingCourses', ({ result }) => rowsOf(result)),
  // Fills the same `onboardingCourses` as the onboarding request above, so the later answer
  // replaces the earlier one. The courses are split off first, and three text fields of what
  // remains go to `onboardingExtras`, in the same step so that courses and extras come from one
  // answer.
  [successOf(requests.LOAD_RECOMMENDED_COURSES)]: (state, { result }) => {
    const { data, ...extras } = readRecord(result);
    return {
      ...state,
      onboardingCourses: readRecords(data),
      onboardingExtras: recordWith(readText, 'goal_name', 'language_code', 'language_name')(extras),
    };
  },
  // The field name comes from the action unchecked; `withChoice` returns the same state if it has
  // no reader for it.
  [types.SET_CHOICE]: (state, { field, value }) => withChoice(state, field, value),

  // The home that the host app fetches for the start
  [requestOf(requests.LOAD_GOAL_HOME_FEED)]: (state, { key, isFetchedByHost }) =>
    isFetchedByHost ? { ...state, baseOpen: { goalId: readText(key), isOpen: true } } : state,
  [successOf(requests.LOAD_GOAL_HOME_FEED)]: closeBase,
  [failureOf(requests.LOAD_GOAL_HOME_FEED)]: closeBase,
};
