/*
 * Drives the test result screens through a sample app and service, from a simulated attempt to
 * what the learner reads on the page. A typical case creates a store, takes the test in it, adds a
 * fault to the service, opens a route by name and waits for text. Attempt and screens must share
 * one store, and faults have to be added before the request they are meant to hit. Two cases skip
 * the navigation and check a card and a model directly.
 */
import { EVENT_TEST_REPORT_VIEWED, testAnalytics } from '@kovani/app/analytics/catalogues/testAnalytics';
import { Quiz } from '@kovani/app/models/quiz/Quiz';
import { readScholarshipResult, SCHOLAR_WIN } from '@kovani/app/models/quiz/scholarshipResult';
import { LIVE_QUIZ_ATTEMPTED_IDS, storage } from '@kovani/app/services/storage';
import {
  enrollForQuiz,
  fetchQuizDetails,
  finishQuiz,
  submitAnswerTestSeries,
} from '@kovani/app/store/slices/quiz';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { questionsOf } from '@kovani/sample/service/world/questions';
import { findScheduleItem } from '@kovani/sample/service/world/schedule';
import { tapButton } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { testResultsRoutes } from './routes';
import { DstScholarShipCard } from './scholarship/scholarshipCards';

/** Opens the results after an attempt with this many right answers. */
async function afterAttempt(quizId: string, app = createTestStore(), answerCount = 0) {
  const test = findScheduleItem(quizId);
  // Maps question ids to their correct choices, so that answers can be looked up for the questions
  // of the session. An unknown quiz gives an empty map.
  const right = new Map(test && questionsOf(test).map(({ uid, correct }) => [uid, correct]));
  const session = (await app.store.dispatch(enrollForQuiz({ quizId })))?.data;
  const sessionUid = session?.uid ?? '';
  // The first answerCount questions are answered correctly, one after another, and the rest stay
  // unanswered. With the default of 0 nothing is submitted and the attempt ends without a right
  // answer.
  for (const question of session?.questions.slice(0, answerCount) ?? []) {
    const answer = question.answerWith({ attempt_list: right.get(question.uid) ?? [] });
    await app.store.dispatch(submitAnswerTestSeries({ sessionUid, answer }));
  }
  // Finishing comes after all answers have been awaited, so that none reaches the service once the
  // session is over.
  await app.store.dispatch(finishQuiz(sessionUid));
  // The same app goes on to the screens, which therefore start with the state that the attempt
  // left in the store.
  return openTestApp(testResultsRoutes, app);
}

const quizId = fixtures.tests.short;

it.each(['nulls', 'otherHalf'] as const)(
  'shows no total of 0 for a report with only its %s',
  async (failure) => {
    const { open, service } = await afterAttempt(quizId, createTestStore(), 2);
    service.faults.add({ path: 'elastic_analytics', response: failure });
    await open('NewTestResults', { quizId });
    // Either text shows that the page has settled. Without this wait the check for absent text
    // below could pass on a page that is still loading.
    await screen.findByText(/View solutions|Try Again/);
    expect(screen.queryAllByText(/\/0 mark/)).toEqual([]);
  },
);

it('keeps the rest of the page when the report fails, and shows the analysis once it is retried', async () => {
  const { open, service } = await afterAttempt(quizId);
  // The fault applies once, so the first load fails and the retry gets the regular report.
  service.faults.add({ path: 'elastic_analytics', response: 400, times: 1 });
  await open('NewTestResults', { quizId });
  await screen.findByText('Try Again');
  // These are looked up without waiting: they must already be there beside the failed report.
  for (const text of ['View solutions', 'Re-attempt test', 'View details', 'Attempt 1'])
    screen.getByText(text);
  await tapButton('Try Again');
  await screen.findByText('No correct answers');
  await screen.findByText('See full leaderboard');
});

it.each([
  ['NewTestResults', 'Total marks scored'],
  ['TestResults', 'NEGATIVE MARKING'],
])('shows the report of a known attempt while the cached test reloads (%s)', async (routeName, text) => {
  const { open, service, store } = await openTestApp(testResultsRoutes);
  const { olderReports: quizId } = fixtures.tests;
  // The details are fetched before the fault is added, so the test is in the store when the screen
  // asks for it again.
  await store.dispatch(fetchQuizDetails(quizId));
  service.faults.add({ path: `${quizId}/details`, response: 'silent' });
  // The session id is built from the quiz id without its first three characters: "ABC12" would
  // give "SES12001".
  await open(routeName, { quizId, sessionId: `SES${quizId.slice(3)}001` });
  await screen.findByText(text);
});

it('predicts a rank from a test of all subjects', async () => {
  const { open } = await afterAttempt(fixtures.tests.timed);
  await open('NewTestResults', { quizId: fixtures.tests.timed });
  await screen.findByText('Predict your Medical Entrance rank based on the test score');
  await tapButton('Predict Now');
  expect(hostCalls.at(-1)?.args[0]).toMatch(`/goal/rank-predictor/${fixtures.goal.uid}`);
});

it('asks for feedback only after an attempt', async () => {
  const { open, openRoutes } = await openTestApp(testResultsRoutes);
  await open('TestResults', { quizId });
  await screen.findByText('No attempts yet');
  // The void keeps the return value of pressBack away from act, which would treat a promise
  // differently.
  act(() => void pressBack());
  expect(openRoutes()).toEqual(['Main']);
  // With a session id in the params the same screen counts as visited after an attempt, and going
  // back leads to the feedback instead of straight to Main.
  await open('TestResults', { quizId: fixtures.tests.olderReports, sessionId: 'SES-just-ended' });
  await screen.findByText('My attempts');
  act(() => void pressBack());
  expect(openRoutes()).toEqual(['Main', 'TestExperienceFeedbackScreen']);
});

it.each([
  [[], true],
  [[quizId], false],
])('locks the analysis without a plan, unless the test was taken live (%j)', async (liveIds, isLocked) => {
  const { open } = await afterAttempt(quizId, createTestStore({ learner: 'expired' }));
  // Stored before the screen opens, so the list is in place when the page works out whether the
  // test was taken live.
  await storage.set(LIVE_QUIZ_ATTEMPTED_IDS, JSON.stringify(liveIds));
  await open('NewTestResults', { quizId });
  await screen.findByText('View solutions');
  // The two checks mirror each other: a locked page offers plans and hides the rank, an unlocked
  // one does the opposite.
  expect(screen.queryAllByText('View plans').length > 0).toBe(isLocked);
  expect(screen.queryByText(/^You were ranked/) === null).toBe(isLocked);
});

const { scholarship } = fixtures.tests;

it('offers another attempt, without congratulations, after a failed scholarship test', async () => {
  // No answers are given, which is what makes this attempt fail the scholarship.
  const { open } = await afterAttempt(scholarship);
  await open('ScholarshipTestResultScreen', { quizId: scholarship });
  await screen.findByText('No scholarship this time');
  expect(screen.queryByText('CONGRATULATIONS')).toBeNull();
  await tapButton('Reattempt test');
  // Searched by name, since the host may have recorded other calls before or after this one.
  const call = hostCalls.find(({ name }) => name === 'Activity.reattemptScholarshipTest');
  expect(call?.args).toEqual(['Class 12', true]);
});

it.each([
  ['are not ready', 200, 'Results will be available soon'],
  ['fail to load', 400, 'Try Again'],
])('shows a won scholarship, also while the marks %s', async (_, failure, text) => {
  // Four right answers win the scholarship here. The fault touches only the marks, so the offer
  // has to appear independently of them.
  const { open, service } = await afterAttempt(scholarship, createTestStore({ learner: 'expired' }), 4);
  service.faults.add({ path: 'elastic_analytics', response: failure });
  await open('ScholarshipTestResultScreen', { quizId: scholarship });
  await screen.findByText('SCHOLAR20');
  screen.getByText('Get your scholarship now');
  screen.getByText('View solutions');
  await screen.findByText(text);
});

// Without an end date the code shows and no validity text may appear. With a date in the past the
// code itself must be hidden, and as there is nothing to expect instead, shown is undefined.
it.each([
  [{}, 'SCHOLAR20', /^Valid till|^Expires/],
  [{ valid_till: '2020-01-01T00:00:00Z' }, undefined, /SCHOLAR20/],
])('shows a won scholarship unless it has run out (%j)', (validity, shown, hidden) => {
  const details = { code: 'SCHOLAR20', ...validity };
  const result = readScholarshipResult({ data: [{ state: SCHOLAR_WIN, scholarship_code_details: details }] });
  const noop = () => {};
  render(
    <DstScholarShipCard
      result={result}
      onClick={noop}
      onTimerEnd={noop}
      viewEvent={noop}
      reattemptEvent={noop}
    />,
  );
  if (shown) screen.getByText(shown);
  expect(screen.queryByText(hidden)).toBeNull();
});

// In the first row the latest session has no uid, so the listed one is taken. In the second the
// listed session is still the active one and does not count as ended, which leaves no result.
it.each([
  [{ latest_session: { score: 3 } }, 'listed'],
  [{ latest_session: null, user_active_session: 'listed' }, undefined],
])('shows the latest attempt that has ended (%j)', (fields, uid) => {
  const previous_sessions = [{ uid: 'listed' }];
  expect(new Quiz({ previous_sessions, ...fields }).latestSession?.uid).toBe(uid);
});

it('reports a visit from a link, and keeps showing its attempt after a re-attempt', async () => {
  const { open, store } = await afterAttempt(quizId);
  // The spy is set after the attempt, so it records just the events of opening the report, and
  // exactly one is expected.
  const sendQuizEvent = vi.spyOn(testAnalytics, 'sendQuizEvent');
  await open('NewTestResults', { quizId });
  await screen.findByText('See full leaderboard');
  expect(sendQuizEvent.mock.calls.map(([name]) => name)).toEqual([EVENT_TEST_REPORT_VIEWED]);
  // Finishes a second attempt and reloads the details while the page is open.
  await act(async () => {
    const again = await store.dispatch(enrollForQuiz({ quizId }));
    await store.dispatch(finishQuiz(again?.data.uid ?? ''));
    await store.dispatch(fetchQuizDetails(quizId));
  });
  // Looked up at once, without waiting, so a page that fell back to a loading state would fail
  // here.
  screen.getByText('View solutions');
});

it.each(['NewQuizResults', 'QuizResults'])(
  'shows the solutions of a known attempt without loading the test’s details (%s)',
  async (routeName) => {
    const { open, service } = await openTestApp(testResultsRoutes);
    const { olderReports } = fixtures.tests;
    service.faults.add({ path: `quiz/${olderReports}/details`, response: 'silent' });
    await open(routeName, {
      quizId: olderReports,
      sessionId: `SES${olderReports.slice(3)}001`,
      attemptType: 0,
    });
    await screen.findByText('Question 1');
  },
);

it('offers the section filter once failed solutions are retried', async () => {
  const { open, service } = await afterAttempt(quizId);
  // This fault has no limit on its uses, so it must be cleared before the retry can succeed.
  service.faults.add({ path: '/session/', response: 400 });
  await open('NewQuizResults', { quizId });
  await screen.findByText('Try Again');
  service.faults.clear();
  await tapButton('Try Again');
  await screen.findByText('Question 1');
  await screen.findByText('All Sections');
});

it('opens a listed attempt in the report version that supports it', async () => {
  const { open } = await afterAttempt(quizId);
  await open('TestAttemptsList', { quizId });
  await tapButton('View result');
  await screen.findByText('Re-attempt test');
});
