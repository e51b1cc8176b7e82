/*
 * Runs the quiz slice against the sample service: a test dispatches requests to a fresh store,
 * then checks the selectors, the resolved values or the requests that the service has recorded.
 * Where a response needs a special form, the test replaces `service.handle` or adds a fault. Most
 * of the expected marks and counts follow from the fixtures.
 */
import { storage } from '@kovani/app/services/storage';
import { fixtures } from '@kovani/sample/service';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it, vi } from 'vitest';
import * as quiz from '.';
import { newTestResults, quizNewLeaderboard } from './lists';

const quizId = fixtures.tests.short;

/**
 * Starts an attempt in a store of its own, so tests don't share state. If no session comes back,
 * the uid is empty and there are no questions; the expectations of the test then have to notice
 * it.
 */
async function enrolled() {
  const { store } = createTestStore();
  const session = (await store.dispatch(quiz.enrollForQuiz({ quizId })))?.data;
  return { store, sessionUid: session?.uid ?? '', questions: session?.questions ?? [] };
}

it('merges submissions into the stored questions without revealing solutions', async () => {
  const { store, sessionUid, questions } = await enrolled();
  // The fifth question takes a typed value, so the list holds the text itself instead of an
  // option's uid.
  const answer = questions[4]?.answerWith({ attempt_list: ['11'] });
  if (answer) await store.dispatch(quiz.submitAnswerTestSeries({ sessionUid, answer }));
  await store.dispatch(quiz.getSubmissions({ quizId, sessionUid }));
  const merged = quiz.selectUserSession(store.getState(), quizId)?.questions ?? [];
  // The four questions without an answer must stay in the list and in their order, each with an
  // empty text.
  expect(merged.map(({ userAttemptList }) => userAttemptList.join())).toEqual(['', '', '', '', '11']);
  expect(merged.flatMap(({ correctAnswersList }) => correctAnswersList)).toEqual([]);
});

it('sends a changed answer to an older quiz, whose submissions name only an option’s rank, after a restart', async () => {
  const { store, service } = createTestStore();
  const session = (await store.dispatch(quiz.enrollForQuiz({ quizId })))?.data;
  const question = session?.questions[0];
  const [first, second] = question?.answers ?? [];
  if (!session || !question || !first || !second) throw new Error('The quiz has no options');
  // Taken before the spy replaces it, so that the mock can pass other requests on without calling
  // itself.
  const { handle } = service;
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    if (!request.url.includes('get_submissions')) return handle(request);
    const { user_attempt_list: _list, ...record } = question.record;
    // Leaves out the options and `user_attempt_list`, so the learner's choice can be recognised by
    // its rank alone.
    const question_with_user_choices = [{ ...record, answers: [], user_choice: first.rank }];
    return Response.json({ ...session.record, question_with_user_choices });
  });
  const queue = store.dispatch(quiz.openAnswerQueue({ sessionUid: session.uid, quizId }));
  const choose = ({ uid, rank }: typeof first) =>
    question.answerWith({ attempt_list: [uid], answer_rank: rank });
  // The learner changes from the first option to the second. The first is also what the mocked
  // submissions report.
  queue.put(choose(second), choose(first));
  // It is stored before the next read.
  await storage.get('unsent_test_answers');
  // Ends the first queue as a restart would, so `resumeAnswerQueues` has to go by what was stored.
  queue.dispose();
  await store.dispatch(quiz.resumeAnswerQueues());
  const sent = () => service.requests.filter(({ url }) => url.includes('question_response'));
  // Polls, as the request may go out after `resumeAnswerQueues` has resolved. The array must match
  // in length too, so a second delivery would fail the test.
  await expect.poll(sent).toMatchObject([{ url: expect.stringContaining('/v1/'), status: 200 }]);
});

it('loads a quiz whose details lack its uid', async () => {
  const { store, service } = createTestStore();
  const { handle } = service;
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    // Drops the uid from whatever the service returns, so the quiz can have got it from the
    // requested id alone.
    const { uid: _uid, ...details } = await (await handle(request)).json();
    return Response.json(details);
  });
  expect((await store.dispatch(quiz.loadQuiz(quizId)))?.uid).toBe(quizId);
});

it('marks a question for review and unmarks it', async () => {
  const { store, sessionUid, questions } = await enrolled();
  const questionUid = questions[1]?.uid ?? '';
  for (const isMarked of [true, false]) {
    await store.dispatch(quiz.markQuestion({ sessionUid, questionUid, isMarked }));
    const session = (await store.dispatch(quiz.fetchQuizQuestions(quizId)))?.data;
    // Reads the questions back from the service after each change: `Number(isMarked)` expects one
    // marked question, then none.
    expect(session?.questions.filter((each) => each.isMarked)).toHaveLength(Number(isMarked));
  }
});

it('reports the marks of given answers, and zeros for a skipped section', async () => {
  const { store, sessionUid, questions } = await enrolled();
  // Both questions get their second option, which is right for the first and wrong for the second.
  for (const [index, rank] of [2, 2].entries()) {
    await store.dispatch(
      quiz.submitAnswer({ quizId, sessionUid, questionUid: questions[index]?.uid ?? '', rank }),
    );
  }
  await store.dispatch(quiz.finishQuiz(sessionUid));
  await store.dispatch(quiz.fetchNewTestReport(sessionUid));
  // The score is 4 − 1 = 3. The sections have 12 + 8 = 20 marks for five questions, so each is
  // worth 4, and the three without an answer make 12. `unanswered` therefore counts marks, not
  // questions.
  expect(quiz.selectNewReport(store.getState(), sessionUid)).toMatchObject({
    learner: { score: 3, positive: 4, negative: 1, unanswered: 12 },
    sections: [
      { title: 'Physics', positive: 4, negative: 1, totalMarks: 12 },
      { title: 'Chemistry', positive: 0, negative: 0, totalMarks: 8 },
    ],
    topicGroups: [{ title: 'Physics' }, { title: 'Chemistry' }],
  });

  // The section of the first question has both given answers and one question without an answer,
  // the third.
  const section = { sessionUid, sectionUid: questions[0]?.section?.uid ?? '' };
  const results = await store.dispatch(quiz.fetchSectionWiseResults(section));
  expect(results?.data).toMatchObject({
    correctMarks: 4,
    incorrectMarks: 1,
    unAttemptedAnswers: [{ questionRank: 3 }],
  });

  // One object serves `load` and `select`, so both mean the same list.
  const incorrect = { quizId, sessionUid, sectionUid: '', topicUid: null, attemptType: 2 };
  await store.dispatch(newTestResults.load(incorrect));
  expect(newTestResults.select(store.getState(), incorrect).results).toMatchObject([{ questionRank: 2 }]);

  await store.dispatch(quizNewLeaderboard.load(quizId, 0));
  expect(quizNewLeaderboard.select(store.getState(), quizId, 0).total).toBe(49);
  // No `sessionUid` is passed, so the response isn't merged into the report, whose own rank can
  // serve for comparison.
  const rank = await store.dispatch(quiz.getUserTestRank({ quizId, rankType: 0 }));
  expect(rank?.data.entry).toMatchObject({
    score: 3,
    rank: quiz.selectNewReport(store.getState(), sessionUid)?.rank,
  });
});

it('merges the response with the rank into the attempt’s report', async () => {
  const { store, service } = createTestStore();
  const { uid: quizId } = fixtures.attemptedTest;
  const sessionUid = (await store.dispatch(quiz.loadQuiz(quizId)))?.latestSession?.uid ?? '';
  await store.dispatch(quiz.fetchNewTestReport(sessionUid));
  const report = quiz.selectNewReport(store.getState(), sessionUid);
  // Has no uid, so the positive rank alone must make it count as the learner's own entry.
  const response = { rank: 2, session_percentile: 98, median_details: { median_total_score: 7, x: 0 } };
  // Set after the report has loaded, as it answers any request. The body of this one `Response`
  // can be read once, which is enough for the single request that follows.
  vi.spyOn(service, 'handle').mockResolvedValue(Response.json(response));
  await store.dispatch(quiz.getUserTestRank({ quizId, rankType: 1, sessionUid }));
  expect(quiz.selectNewReport(store.getState(), sessionUid)).toEqual({
    ...report,
    rank: 2,
    percentile: 98,
    median: expect.objectContaining({ score: 7 }),
  });
});

it('keeps the reports of two attempts apart', async () => {
  const { store } = createTestStore();
  const attempts = (await store.dispatch(quiz.loadQuiz(fixtures.tests.olderReports)))?.previousSessions ?? [];
  await Promise.all(attempts.map(({ uid }) => store.dispatch(quiz.fetchTestAnalyticsReport(uid))));
  // Without this, two empty lists would be equal below and the test would prove nothing.
  expect(attempts).toHaveLength(2);
  expect(attempts.map(({ uid }) => quiz.selectReport(store.getState(), uid)?.score)).toEqual(
    attempts.map(({ score }) => score),
  );
});

// The flag starts as false, so the second row shows that another failure doesn't set it.
it.each([
  [404, true],
  [400, false],
])('after a %i, stopping the scholarship poll is %s', async (failure, shouldStop) => {
  const { store, service } = createTestStore();
  service.faults.add({ path: 'instant_result', response: failure });
  await store.dispatch(quiz.getInstantDstResult(fixtures.goal.uid));
  expect(quiz.selectShouldStopDstPoll(store.getState())).toBe(shouldStop);
});
