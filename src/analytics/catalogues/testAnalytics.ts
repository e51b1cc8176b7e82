/*
 * Sends the test events in two steps: a base record is built from the test, then a per-event table
 * picks the fields that go out. Three builders produce that base, for an analysed quiz, a raw
 * record of a paper test and the first-week test. Callers can send a quiz event in one call, or
 * build the base themselves, add details and pass it on. Both ways end in the method that fills
 * defaults before the table is applied.
 */
import { TEST_SERIES_PROGRAMME_TYPE } from '@kovani/app/models/course/Programme';
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { readFlag, readList, readNumber, readRecord, type UnknownRecord } from '@kovani/platform/read';
import type { EventFields } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { eventTableSender } from './eventTableSender';

export { DEFAULT_EVENT_VALUE as NA_VALUE } from '@kovani/app/utils/constants';

export const EVENT_TEST_BEGIN = 'Test - Test Started';
export const EVENT_TEST_FINISH = 'Test - Test Finished';
export const EVENT_TEST_VIEW_SOLUTIONS = 'Test - Solutions Viewed';
export const EVENT_TEST_VIEW_QUESTION_SOLUTION = 'Test - Question Solution Viewed';
export const EVENT_TEST_VIEW_LEADERBOARD = 'Test - Leaderboard Viewed';
export const EVENT_TEST_REPORT_VIEWED = 'Test - Performance Report Viewed';
export const EVENT_TEST_SHARED = 'Test - Test Shared';
export const EVENT_TEST_VIDEO_PLAYED = 'Test - Solution Video Played';
export const EVENT_TEST_LANGUAGE_SELECTED = 'Test - Language Selected';
export const EVENT_SCHOLARSHIP_TEST_PREFERENCE = 'Scholarship Test - Test Preference';
export const TEST_LAB_VALUES_CLICKED = 'Test - Lab Values Clicked';

/** The session type of the first-week test. */
export const D7_SESSION_TYPE = KEYS.FEATURE_D7;

/** Source values for the test results screen. */
export const TestResultsLPSS = {
  TestEnd: 'Test End',
  TestResults: 'Report Card',
  DeepLink: 'DeepLink',
} as const;

/**
 * The first-week value is the same key that serves as `D7_SESSION_TYPE`.
 */
export const TestEligibilityType = {
  FreeTest: 'Free Test',
  ZelraTest: 'Zelra Test',
  SorvexTest: 'Sorvex Test',
  D7FeatureTest: KEYS.FEATURE_D7,
} as const;

/**
 * Maps every field that a test event may use. A new field needs an entry here and a place in the
 * rows of the events that send it.
 */
const keys = {
  goalId: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  testUid: KEYS.TEST_ID_SG,
  testSeriesUid: KEYS.TEST_SERIES_ID_SG,
  testSeriesTitle: KEYS.TEST_SERIES_TITLE_SG,
  programmeType: KEYS.TEST_PROGRAMME_TYPE_SG,
  isLive: KEYS.TEST_IS_LIVE_SG,
  testType: KEYS.TEST_TYPE_SG,
  testEligibilityType: KEYS.TEST_ELIGIBILITY_TYPE_SG,
  isEnrolled: KEYS.IS_ENROLLED_SG,
  sessionType: KEYS.SESSION_TYPE,
  lastPrimarySourceSection: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
  fpuInviteCode: KEYS.FPU_INVITE_CODE_SG,
  isReattempt: KEYS.TEST_REATTEMPT_SG,
  testSection: KEYS.TEST_REVAMP_SECTION,
  attemptedQuestions: KEYS.TEST_ATTEMPTED_QUESTION,
  questionUid: KEYS.TEST_QUESTION_UID_SG,
  languageSelected: KEYS.TEST_LANGUAGE_SELECTED_SG,
};

export type TestData = EventFields<typeof keys>;

/**
 * The fields common to all the rows below. `as const` keeps the names as literals; as plain
 * strings they would not match the field type that the table requires.
 */
const test = [
  'goalId',
  'goalName',
  'testUid',
  'testSeriesUid',
  'testSeriesTitle',
  'programmeType',
  'isLive',
  'testType',
  'testEligibilityType',
  'isEnrolled',
  'sessionType',
] as const;

/**
 * Fields outside an event's row are dropped, so callers may pass a full record to any event. For
 * example, `questionUid` goes out only with the question solution and video events.
 */
const sendTestEvent = eventTableSender(keys, {
  [EVENT_TEST_VIEW_SOLUTIONS]: test,
  [EVENT_TEST_VIEW_LEADERBOARD]: test,
  [TEST_LAB_VALUES_CLICKED]: test,
  [EVENT_TEST_SHARED]: test,
  [EVENT_TEST_REPORT_VIEWED]: [...test, 'lastPrimarySourceSection'],
  [EVENT_TEST_BEGIN]: [...test, 'fpuInviteCode', 'isReattempt', 'testSection'],
  [EVENT_TEST_FINISH]: [...test, 'isReattempt', 'attemptedQuestions'],
  [EVENT_TEST_VIEW_QUESTION_SOLUTION]: [...test, 'questionUid'],
  [EVENT_TEST_VIDEO_PLAYED]: [...test, 'questionUid'],
  [EVENT_TEST_LANGUAGE_SELECTED]: [...test, 'languageSelected'],
});

/**
 * The first flag takes precedence: a test that is both Sorvex and free counts as a Sorvex test.
 */
export function eligibilityType(isSorvex: boolean, isFree: boolean) {
  if (isSorvex) return TestEligibilityType.SorvexTest;
  return isFree ? TestEligibilityType.FreeTest : TestEligibilityType.ZelraTest;
}

/** Reads event fields from a test's raw series or course record and its programme. */
function seriesData(collection: unknown) {
  const { uid, name, programme } = readRecord(collection);
  // The goal is nested inside the programme, not in the collection itself, and its `uid` and
  // `name` are renamed to keep them apart from those of the series.
  const { is_sorvex, is_special, programme_type, is_enrolled, goal } = readRecord(programme);
  const { uid: goalId, name: goalName } = readRecord(goal);
  // Two values are not passed on as read. Any programme type other than the test series one is
  // reported as 'Course', and a learner who isn't enrolled is reported with the default value
  // instead of false.
  return {
    testSeriesUid: uid,
    testSeriesTitle: name,
    testEligibilityType: eligibilityType(readFlag(is_sorvex), readFlag(is_special)),
    programmeType: readNumber(programme_type) === TEST_SERIES_PROGRAMME_TYPE ? 'Test Series' : 'Course',
    isEnrolled: readFlag(is_enrolled) || DEFAULT_EVENT_VALUE,
    goalId,
    goalName,
  };
}

/** Both arguments are seconds from now. */
const isLive = (closesIn: unknown, opensIn: unknown) => readNumber(closesIn) > 0 && readNumber(opensIn) <= 0;

/**
 * Only the session count must already be a number, because it is compared directly; the other
 * fields go through the readers or are passed on as they are.
 */
type AnalysedQuiz = Readonly<Record<'uid' | 'collection' | 'quizOverIn' | 'timeRemaining', unknown>> & {
  readonly previousSessionsCount: number;
};

export const testAnalytics = {
  /** Sends an event with the quiz's base data. */
  sendQuizEvent(name: string, quiz: AnalysedQuiz, details?: TestData): void {
    // `details` comes last and overrides the base data, even where it holds an explicit undefined.
    // The methods are reached through `testAnalytics`, not `this`, so this one also works when
    // detached from the object.
    testAnalytics.sendSegmentEvent({ ...testAnalytics.getBaseTestData(quiz), ...details }, name);
  },

  // Takes the data first and the name second, the reverse of `sendQuizEvent`. Defaults are set for
  // every event but only go out where the row lists the field: a missing `attemptedQuestions` is
  // sent as 0 with the finish event and nowhere else. `??` leaves a 0 or false from the caller
  // intact.
  sendSegmentEvent(data: TestData, name: string): void {
    sendTestEvent(name, {
      ...data,
      fpuInviteCode: data.fpuInviteCode ?? null,
      languageSelected: data.languageSelected ?? null,
      attemptedQuestions: data.attemptedQuestions ?? 0,
      sessionType: data.sessionType ?? DEFAULT_EVENT_VALUE,
      testSection: data.testSection ?? DEFAULT_EVENT_VALUE,
    });
  },

  // A quiz with `quizOverIn` 600 and `timeRemaining` -30 has opened and not yet closed, so it is
  // live; with `timeRemaining` 30 it is not. One or more previous sessions make it a reattempt.
  getBaseTestData: (quiz: AnalysedQuiz) => ({
    ...seriesData(quiz.collection),
    testUid: quiz.uid,
    testType: 'Objective',
    isLive: isLive(quiz.quizOverIn, quiz.timeRemaining),
    isReattempt: quiz.previousSessionsCount > 0,
  }),

  /** For a raw record of a test answered on paper. */
  getBaseTestDataForSubjective: (test: UnknownRecord) => ({
    ...seriesData(test.collection),
    testUid: test.uid,
    testType: 'Subjective',
    isLive: isLive(test.quiz_over_in, test.time_remaining),
    isReattempt: readList(test.previous_sessions).length > 0,
  }),

  /** For the first-week test, which belongs to no series. */
  getBaseTestDataForD7Feature: (goal?: { readonly uid?: string; readonly name?: string } | null) => ({
    testUid: DEFAULT_EVENT_VALUE,
    testSeriesUid: DEFAULT_EVENT_VALUE,
    testSeriesTitle: DEFAULT_EVENT_VALUE,
    testEligibilityType: TestEligibilityType.D7FeatureTest,
    programmeType: 'Test Series',
    testType: 'Objective',
    isLive: false,
    isEnrolled: true,
    isReattempt: false,
    goalId: goal?.uid,
    goalName: goal?.name,
    sessionType: D7_SESSION_TYPE,
  }),
} as const;
