/*
 * Checks what the analytics catalogues and the referral event hand to the host's
 * sendSegmentAnalytics, through one mock that is emptied and installed again before each test. The
 * large table compares one event per row by its name and some of its properties. The later tests
 * compare whole property objects, make sure that some taps send nothing, and try the helpers that
 * work out a test's state, a delay or a content type. The rows share the fixtures at the top, so a
 * changed fixture can affect several of them.
 */
import Programme from '@kovani/app/models/course/Programme';
import User from '@kovani/app/models/User';
import { installHost } from '@kovani/platform/host';
import { beforeEach, expect, it, vi } from 'vitest';
import { sendReferralSegmentEvent } from '../referralEvents';
import { batchAnalytics } from './batchAnalytics';
import { checkoutAnalytics } from './checkoutAnalytics';
import { courseAnalytics } from './courseAnalytics';
import { practiceAnalytics } from './practiceAnalytics';
import { quizAnalytics } from './quizAnalytics';
import { testAnalytics } from './testAnalytics';
import { TestCardButtonTypes as Buttons, testSeriesAnalytics } from './testSeriesAnalytics';
import { vantorAnalytics } from './vantorAnalytics';

const sendSegmentAnalytics = vi.fn();

beforeEach(() => {
  sendSegmentAnalytics.mockReset();
  installHost({ Activity: { sendSegmentAnalytics } });
});

/**
 * Has no last name, which is why the expected educator names end in a space.
 */
const person = { uid: 'E1', username: 'asha', first_name: 'Asha' };
/**
 * A raw record without a single author: the educator's uid E1 can come only from the authors list.
 */
const batchRecord = { uid: 'B1', name: 'Batch', is_enrolled: true, authors: [person], starts_at: 'May' };
/**
 * The same batch in the shape of a model. Its isEnrolled is false so that a row can tell false
 * from an empty value.
 */
const batchModel = { uid: 'B1', title: 'Batch', isEnrolled: false, authors: [new User(person)] };
/**
 * Sets both flags to show which one decides the eligibility type.
 */
const series = { uid: 'S1', title: 'Series', forSorvex: true, isSpecialCourse: true };
const row = { properties: { uid: 'T1', title: 'Test', collection: { uid: 'S1', name: 'Series' } } };
/**
 * The host differs from the H1 passed beside it, which shows that the poll's own host wins. The
 * poll lacks one of the times, so the duration is expected to be 0.
 */
const poll = { hostUid: 'H2', numberOfQuestions: 5, timePerQuestion: 20, timeForAnswerView: 5 };

// The calls are wrapped in functions because the table is built before beforeEach has installed
// the host.
it.each<[string, () => void, string, object]>([
  [
    'the educator that a viewed course names itself',
    () => courseAnalytics.sendCourseViewed('G1', '', { author: new User(), educatorId: 'E1' }),
    'Course Viewed',
    { goal_name_seg: '', educator_uid_seg: 'E1', last_primary_source_section_seg: '' },
  ],
  [
    'no such educator of any other course event',
    () => courseAnalytics.sendCourseEnrolled('G1', '', { author: new User(), educatorId: 'E1' }),
    'Course Enrolled',
    { educator_uid_seg: '' },
  ],
  [
    'a course as its model has it',
    () => courseAnalytics.sendCourseAbout('G1', 'Goal', new Programme({ uid: 'C1', author: person }), 'Home'),
    'Course About',
    { goal_name_seg: 'Goal', course_uid: 'C1', is_enrolled_sg: false, educator_username_seg: 'asha' },
  ],
  [
    "a batch by the server's record",
    () => batchAnalytics.sendBatchEnrolled('G1', 'Goal', batchRecord),
    'Batch Enrolled',
    { batch_title: 'Batch', is_enrolled_sg: true, educator_uid_seg: 'E1', start_date: 'May' },
  ],
  [
    'a viewed batch that the learner has not joined',
    () => batchAnalytics.sendBatchViewed('G1', 'Goal', batchModel),
    'Batch Viewed',
    { is_enrolled_sg: false, educator_uid_seg: '' },
  ],
  [
    'the educators of a batch',
    () => batchAnalytics.sendBatchClicked(person, null, batchModel),
    'Batch - Batch Clicked',
    { educator_name_sc: 'Asha ', goal_id_seg: 'NA', educator_name_list_seg: 'Asha ', language_seg: '' },
  ],
  [
    'a series of both kinds as one of the premium edition',
    () => testSeriesAnalytics.sendTestSeriesViewed('G1', 'Goal', series),
    'Test Series Viewed',
    { test_series_uid: 'S1', test_eligibility_type_sg: 'Sorvex Test' },
  ],
  [
    'a tap on a test not taken yet',
    () => testSeriesAnalytics.sendTestClickedEvent(row, true, Buttons.CARD_CLICK, false, 0),
    'Test Series - Test Clicked',
    {
      test_status: 'Yet to Attempt',
      test_series_uid: 'S1',
      list_item_number: 0,
      week_list_item_number: 'NA',
    },
  ],
  [
    'a tap on a test with results',
    () => testSeriesAnalytics.sendTestClickedEvent(row, true, Buttons.RESULT_CARD_CLICK, true),
    'Test Series - Test Clicked',
    { test_status: 'Attempted' },
  ],
  [
    "the poll's host and no duration while a time is missing",
    () => quizAnalytics.sendEvent('Quiz - Quiz Joined', { quizHostUid: 'H1', quizScreenPollData: poll }),
    'Quiz - Quiz Joined',
    { quiz_host_uid_seg: 'H2', quiz_duration_seg: 0, fpu_invite_code_seg: null, is_resumed_seg: false },
  ],
  [
    'a contest without a class, and what enrolling cost',
    () => vantorAnalytics.sendSegmentEvent({ vantorClass: '' }, 'Vantor - Enrolled'),
    'Vantor - Enrolled',
    { vantor_class_sg: 'NA', vantor_credit_applied_sg: 0, vantor_invite_code_sg: null },
  ],
  [
    'the start of a practice without a topic',
    () =>
      practiceAnalytics.sendEvent('Practice - Practice Started', { questionCount: 'NA', isCompleted: false }),
    'Practice - Practice Started',
    { topic_uid_seg: null, practice_questions_seg: 'NA', is_resumed_seg: false, is_completed: false },
  ],
])('reports %s', (_what, send, name, properties) => {
  send();
  // Comparing the whole list of calls also proves that just one event was sent. Properties that a
  // row doesn't list are ignored.
  expect(sendSegmentAnalytics.mock.calls).toEqual([[name, expect.objectContaining(properties)]]);
});

it('omits properties without a value', () => {
  // Neither the empty quizUid nor isResumed shows up for this event.
  quizAnalytics.sendEvent('Quiz - Live Quiz clicked', { goalId: 'G1', quizUid: '', isResumed: true });
  // The streak keeps its 0, while questionViewed and language lose theirs. The three correct
  // answers give no property here either.
  practiceAnalytics.sendEvent('Practice - Practice Finished', {
    goalId: 'G1',
    questionViewed: 0,
    noOfCorrectQuestions: 3,
    language: 0,
    userCurrentStreak: 0,
  });
  testAnalytics.sendSegmentEvent({ testUid: 'T1' }, 'Scholarship Test - Test Preference');
  // To toEqual an undefined property equals a missing one, so this checks that no other property
  // has a value.
  expect(sendSegmentAnalytics.mock.calls.map(([, properties]) => properties)).toEqual([
    { goal_id_seg: 'G1' },
    { goal_id_seg: 'G1', current_user_streak_seg: 0 },
    {},
  ]);
});

it('sends nothing for taps that have no event', () => {
  for (const button of [Buttons.RESULT_BUTTON, Buttons.RESULT_CARD_CLICK]) {
    testSeriesAnalytics.sendTestSeriesClickedEvent('G1', 'Goal', series, true, button);
  }
  // The same row with CARD_CLICK sends an event in the table above; this button must not.
  testSeriesAnalytics.sendTestClickedEvent(row, true, Buttons.VIEW_TEST_BUTTON, false);
  expect(sendSegmentAnalytics).not.toHaveBeenCalled();
});

// The numbers are quizOverIn and timeRemaining. A test is live when the first is above zero and
// the second is zero: 600 and 0 give true, but 10 and 600 or 0 and 0 give false.
it.each([
  ['has not opened', 10, 600, false],
  ['is running', 600, 0, true],
  ['is over', 0, 0, false],
])('recognises that a test %s', (_state, quizOverIn, timeRemaining, isLive) => {
  // An is_enrolled of false is expected as "NA", not as false.
  const programme = { is_special: true, programme_type: '2', is_enrolled: false };
  const quiz = { uid: 'T1', collection: { programme }, quizOverIn, timeRemaining, previousSessionsCount: 1 };
  const data = { isLive, testEligibilityType: 'Free Test', programmeType: 'Test Series', isEnrolled: 'NA' };
  expect(testAnalytics.getBaseTestData(quiz)).toMatchObject({ ...data, isReattempt: true });
  // The spread keeps previousSessionsCount at 1, yet no reattempt is expected: this variant goes
  // by the empty previous_sessions list.
  const record = { ...quiz, quiz_over_in: quizOverIn, time_remaining: timeRemaining, previous_sessions: [] };
  expect(testAnalytics.getBaseTestDataForSubjective(record)).toMatchObject({ ...data, isReattempt: false });
});

it("measures late joining by the server's clock", () => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  const delay = (start: number) => vantorAnalytics.getContestJoinDelay(30_000, start);
  // The 30,000 ms are added to the local clock. A start 90,000 ms ago gives 90,000 + 30,000 =
  // 120,000, and one 30,000 ms ahead gives 0. One 60,000 ms ahead would give -30,000, which is
  // raised to 0.
  expect([1_699_999_910_000, 1_700_000_030_000, 1_700_000_060_000].map(delay)).toEqual([120_000, 0, 0]);
});

it('describes what a checkout sells', () => {
  const typeOf = (id: unknown) =>
    checkoutAnalytics.getAdditionalPaymentsCommonProperties('Kovani', 6, id).entity_content_type;
  expect(typeOf(7420000)).toBe('Platform Purchase: Platform Batch Group');
  // The same id as text isn't recognised, because the comparison is strict.
  expect(typeOf('7420000')).toBe('Others : Topology');
});

it('reports an invitation only for goals to which the learner has or had a subscription', () => {
  // No time remains, so this subscription to G1 has ended but still counts.
  const old = { subscription: { value: { uid: 'G1' } }, time_remaining: 0 };
  const user = { data: new User({ latest_user_subscriptions_type_wise: [old] }) };
  // The user has no subscription to G2, so this call must leave no trace in the list below.
  sendReferralSegmentEvent('Refer - Clicked', user, { uid: 'G2', name: 'Other' });
  // The empty goal name and the source that isn't given are both expected as "NA".
  sendReferralSegmentEvent('Refer - Clicked', user, { uid: 'G1', name: '' });
  expect(sendSegmentAnalytics.mock.calls).toEqual([
    ['Refer - Clicked', { goal_uid: 'G1', goal_name_sc: 'NA', last_primary_source_section_sc: 'NA' }],
  ]);
});
