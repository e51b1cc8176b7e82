import { EVENT_TEST_BEGIN } from '@kovani/app/analytics/catalogues/testAnalytics';
import { back, navigate, SET_BUSY } from '@kovani/app/router/actions';
import { storage } from '@kovani/app/services/storage';
import { clearError } from '@kovani/app/store/slices/error';
import { chooseQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import {
  enrollForQuiz,
  fetchQuizQuestions,
  finishQuiz,
  loadQuiz,
  selectQuiz,
  selectUserSession,
  submitAnswerTestSeries,
} from '@kovani/app/store/slices/quiz';
import { AnswerQueue } from '@kovani/app/store/slices/quiz/AnswerQueue';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { testAttemptRoutes } from './routes';

const routes = {
  ...testAttemptRoutes,
  Comprehension: emptyPage,
  GoalHome: emptyPage,
  QuizResultOld: emptyPage,
  ScholarshipTestResultScreen: emptyPage,
};
const { tests } = fixtures;

async function openIntro(quizId: string, app = createTestStore()) {
  const opened = await openTestApp(routes, app);
  await opened.open('TestSeriesInstructions', { quizId });
  const sent = (path: string) => app.service.requests.filter(({ url }) => url.includes(path));
  const message = () => app.store.getState().error.api_error?.message;
  return { ...opened, sent, message };
}

async function pressStart() {
  await tapText('test instructions');
  await tapButton(/^Start (live )?(test|quiz)$/);
  await tapText('Start');
}

/** As soon as the first try has failed. */
async function pressStartAgain() {
  const button = await screen.findByRole('button', { name: 'Start test' });
  await expect.poll(() => button.hasAttribute('disabled')).toBe(false);
  tap(button);
}

async function start(quizId: string) {
  const app = await openIntro(quizId);
  await pressStart();
  await screen.findByText('Question 1');
  return app;
}

/** Taps twice, as some learners do. Right after the question has changed, a tap must not count. */
async function saveAndNext() {
  const shown = () => screen.getByText(/^Question \d+$/).textContent;
  const before = shown();
  await expect
    .poll(() => {
      tap(screen.getByText('Save & Next'));
      return shown();
    })
    .not.toBe(before);
  tap(screen.getByText('Save & Next'));
}

async function finish(label = 'Finish Test') {
  await tapText('Finish');
  await tapText(label);
  await tapText('Finish anyway');
}

it('reloads the page of a test on paper when the learner returns to it', async () => {
  const { open, store, service } = await openIntro(fixtures.openTestOnPaper.uid);
  await screen.findByText('Start live test');
  await open('Comprehension');
  const before = service.requests.length;
  act(() => void store.dispatch(back()));
  await expect
    .poll(() => service.requests.slice(before).map(({ url }) => url))
    .toEqual([expect.stringContaining(fixtures.openTestOnPaper.uid)]);
});

it('enrols once, also when the questions fail to load and "Start" is pressed again', async () => {
  const { service, sent, message } = await openIntro(tests.short);
  service.faults.add({ path: 'get_questions', response: 400, times: 1 });
  await pressStart();
  await expect.poll(message).toBe('This failure was asked for');
  await pressStartAgain();
  await screen.findByText('Question 1');
  expect(sent('enroll')).toHaveLength(1);
  expect(sent('get_questions').map(({ status }) => status)).toEqual([400, 200]);
});

it.each([
  ['at once', ['enroll']],
  ['at once, if the first check fails', ['enroll', 'details']],
  ['at the next press, also in another language', ['enroll', 'details', 'details']],
])('opens an attempt whose first response was lost %s', async (_, lost) => {
  const { service, sent } = await openIntro(tests.short);
  await screen.findByText('test instructions');
  for (const path of lost)
    service.faults.add({ path, response: path === 'enroll' ? 'cut' : 'lost', times: 1 });
  await pressStart();
  if (lost.length === 3) {
    await expect.poll(() => sent('details')).toHaveLength(3);
    await pressStartAgain();
    await tapText('Hindi');
    await tapText('Start');
  }
  await screen.findByText('Question 1');
  expect(sent('enroll').filter(({ status }) => status === 200)).toHaveLength(1);
});

it('reports a test as started once the server has accepted it', async () => {
  const { service, message } = await openIntro(tests.short);
  const started = () => hostCalls.filter(({ args }) => args[0] === EVENT_TEST_BEGIN);
  service.faults.add({ path: 'enroll', response: 400, times: 1 });
  await pressStart();
  await expect.poll(message).toBe('This failure was asked for');
  await expect.poll(() => screen.queryByRole('progressbar')).toBeNull();
  expect(started()).toEqual([]);
  await tapButton('Start test');
  await tapText('Start');
  await screen.findByText('Question 1');
  expect(started()).toHaveLength(1);
});

it('begins with the questions that have arrived, however long a slow phone takes to open the page', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, service, store } = await openTestApp(routes);
  const quizId = tests.short;
  await store.dispatch(loadQuiz(quizId));
  await store.dispatch(enrollForQuiz({ quizId }));
  const sessionUid = (await store.dispatch(fetchQuizQuestions(quizId)))?.data.uid;
  await act(() => vi.advanceTimersByTimeAsync(5000));
  service.faults.add({ response: 'lost' });
  await open('TestSeriesQA', { quizId, sessionUid });
  await screen.findByText('Question 1');
});

it('offers a retry, not an empty test, when the response has no questions', async () => {
  const { service } = await openIntro(tests.short);
  service.faults.add({ path: 'get_questions', response: 'half' });
  await pressStart();
  await screen.findByText('Try Again');
  service.faults.clear();
  await tapButton('Try Again');
  await screen.findByText('Question 1');
});

it('offers the plans, not the test, to a learner whose plan has expired', async () => {
  await openIntro(tests.short, createTestStore({ learner: 'expired' }));
  await screen.findByText('Kovani Subscription');
  await screen.findByText('View plans');
});

it('sends a number typed in Hindi digits as the same number', async () => {
  const { service } = await start(tests.timed);
  for (let count = 0; count < 3; count += 1) await saveAndNext();
  fireEvent.change(await screen.findByPlaceholderText('Type in your answer'), { target: { value: '−११' } });
  expect(await screen.findByDisplayValue('-11')).toBeTruthy();
  await saveAndNext();
  await expect.poll(() => JSON.stringify(service.requests.map(({ body }) => body))).toContain('["-11"]');
});

it('shows the number that another phone has sent since', async () => {
  const { store, sent } = await start(tests.timed);
  for (let count = 0; count < 3; count += 1) await saveAndNext();
  fireEvent.change(await screen.findByPlaceholderText('Type in your answer'), { target: { value: '5' } });
  act(() => setAppCovered(true));
  await expect.poll(() => sent('question_response')).toMatchObject([{ status: 200 }]);
  const { uid: sessionUid = '', questions } = selectUserSession(store.getState(), tests.timed) ?? {};
  const answer = questions?.[3]?.answerWith({ attempt_list: ['7'] });
  if (answer) await store.dispatch(submitAnswerTestSeries({ sessionUid, answer }));
  act(() => setAppCovered(false));
  await screen.findByDisplayValue('7');
});

it('resumes a test in the language to which the learner switched before the app was closed', async () => {
  const app = createTestStore();
  const { dispatch } = app.store;
  const sessionUid = (await dispatch(enrollForQuiz({ quizId: tests.short, language: 1 })))?.data.uid;
  dispatch(chooseQuestionLanguage('test', sessionUid, 2));
  await openIntro(tests.short, app);
  await screen.findByText('Question 1');
  await screen.findByText('Hindi');
});

it('refuses an answer beyond the section’s limit, and locks a finished section', async () => {
  const { message, service } = await start(tests.timed);
  for (const option of ['60 m', 'Torque', '+60 cm']) {
    await tapText(option);
    await saveAndNext();
  }
  fireEvent.change(await screen.findByPlaceholderText('Type in your answer'), { target: { value: '6' } });
  await saveAndNext();
  await tapText('Zero');
  await expect
    .poll(() => {
      tap(screen.getByText('Save & Next'));
      return message();
    })
    .toBe('You have already attempted 4 of 4 in this section');
  expect(screen.queryByRole('radio', { checked: true })).toBeNull();
  screen.getByText('Question 5');

  service.faults.add({ path: 'finish_section', response: 400, times: 1 });
  await tapText('Finish');
  await tapText('Finish section');
  await screen.findByText('This failure was asked for');
  await tapText('Finish section');
  await screen.findByText('Question 7');
  act(() => void pressBack());
  await screen.findByText('Completed');
  expect(screen.queryByLabelText(/^Question 1(,|$)/)).toBeNull();
});

it('shows the next section, which has no calculator, when the time ends with the calculator open', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await start(tests.timed);
  await finish('Finish section');
  await screen.findByText('Question 7');
  await tapText('Use Calculator');
  await act(() => vi.advanceTimersByTimeAsync(15 * 60_000));
  await screen.findByText('Question 13');
  await screen.findByRole('button', { name: 'Save & Next' });
});

it.each(['lost', 'silent', 'text', 'proxy'] as const)(
  'finishes only once every answer has arrived, after responses of the kind "%s"',
  async (response) => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    const { service, sent, store, openRoutes } = await start(tests.short);
    service.faults.add({ path: 'question_response', response });
    await tapText('60 m');
    await finish();
    await act(() => vi.advanceTimersByTimeAsync(5000));
    screen.getByText('1 answer could not be sent. Check your connection and try again.');
    expect(sent('finish_quiz')).toEqual([]);

    service.faults.clear();
    await act(() => vi.advanceTimersByTimeAsync(3000));
    await tapText('Finish Test');
    await expect.poll(openRoutes).toEqual(['Main', 'TestSeriesInstructions']);
    expect(selectQuiz(store.getState(), tests.short)?.previousSessions[0]?.score).toBe(4);
    expect(hostCalls.some(({ name }) => name === 'Activity.gotoTestResultScreen')).toBe(true);
  },
);

it.each([
  ['going back', back()],
  ['a link to the home', navigate({ routeName: 'GoalHome', key: 'navigation_reset' })],
])('delivers what was answered just before %s', async (_, leave) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { service, store, openRoutes } = await start(tests.timed);
  service.faults.add({ path: 'response', delay: 200, times: 1 });
  for (const option of ['60 m', 'Torque']) {
    await tapText(option);
    await saveAndNext();
  }
  await tapText('+60 cm');
  act(() => void store.dispatch(leave));
  expect(openRoutes().at(-1)).not.toBe('TestSeriesQA');
  await act(() => vi.advanceTimersByTimeAsync(15_000));
  await expect
    .poll(async () => {
      const session = (await store.dispatch(fetchQuizQuestions(tests.timed)))?.data;
      return session?.questions.filter(({ savedAnswer }) => savedAnswer).length;
    })
    .toBe(3);
});

it('asks to keep the app open while answers wait and the phone’s storage is full', async () => {
  const { service } = await start(tests.short);
  vi.spyOn(storage, 'change').mockResolvedValue(false);
  service.faults.add({ path: 'question_response', response: 'lost' });
  await tapText('60 m');
  await saveAndNext();
  await screen.findByText(/^Your phone's storage is full\. Keep the app open/);
});

it('reports lost answers once, also if the phone is too full to forget them, after a test ended with the app closed', async () => {
  const app = createTestStore();
  const { dispatch } = app.store;
  const session = (await dispatch(enrollForQuiz({ quizId: tests.inviteOnly, language: 1 })))?.data;
  const sessionUid = session?.uid ?? '';
  const queue = new AnswerQueue(
    { sessionUid },
    {
      sendOne: async () => ({ failure: { message: '', status: undefined } }),
      readSaved: async () => ({ data: new Map() }),
    },
  );
  const [arrived, lost] =
    session?.questions.map((question) =>
      question.answerWith({ attempt_list: [question.answers[0]?.uid ?? ''] }),
    ) ?? [];
  for (const answer of [arrived, lost]) if (answer) queue.put(answer);
  await queue.send();
  queue.dispose();
  if (arrived) await dispatch(submitAnswerTestSeries({ sessionUid, answer: arrived }));
  await dispatch(finishQuiz(sessionUid));

  vi.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('The phone is full'));
  const { message, sent } = await openIntro(tests.inviteOnly, app);
  await expect.poll(message).toBe('1 answer could not be sent in time and may not be marked.');
  act(() => void dispatch(clearError()));
  const { length } = sent('response');
  await act(() => dispatch(loadQuiz(tests.inviteOnly)));
  await storage.get('unsent_test_answers');
  expect([message(), sent('response').length]).toEqual([undefined, length]);
});

it('reloads a live test’s remaining time when the phone wakes up', async () => {
  const { sent } = await openIntro(fixtures.openTest.uid);
  await screen.findByText('test instructions');
  act(() => setAppCovered(true));
  act(() => setAppCovered(false));
  await expect.poll(() => sent(`${fixtures.openTest.uid}/details`)).toHaveLength(2);
});

it('opens the results when only the response to the finish request was lost', async () => {
  const { service, openRoutes } = await start(tests.inviteOnly);
  service.faults.add({ path: 'finish_quiz', response: 'cut' });
  await finish();
  await expect.poll(openRoutes).toEqual(['Main', 'TestSeriesInstructions']);
  await screen.findByText('0 / 400');
});

it.each([
  ['a course’s quiz to the older results', 'QUZ0001005', 'QuizResultOld'],
  ['a live test back to its intro', fixtures.openTest.uid, 'TestSeriesInstructions'],
])('opens the right page from %s', async (_, quizId, route) => {
  const { openRoutes } = await start(quizId);
  await finish();
  await expect.poll(() => openRoutes().at(-1)).toBe(route);
  expect(hostCalls.some(({ name }) => name === 'Activity.gotoTestResultScreen')).toBe(false);
});

it.each([
  ['a passage at once', false],
  ['a class once the learner leaves it', true],
])('hands in when the time is up, and shows the results in place of %s', async (_, isBusy) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, openRoutes, sent, store } = await start('QUZ0001005');
  await open('Comprehension');
  const { visit } = store.getState().nav.routes.at(-1) ?? {};
  act(() => void store.dispatch({ type: SET_BUSY, visit, isBusy }));
  const seconds = selectQuiz(store.getState(), 'QUZ0001005')?.durationSeconds ?? 0;
  await act(() => vi.advanceTimersByTimeAsync((seconds + 1) * 1000));
  await expect.poll(() => sent('finish_quiz')).toHaveLength(1);
  if (isBusy) {
    await act(() => vi.advanceTimersByTimeAsync(1000));
    expect(openRoutes().at(-1)).toBe('Comprehension');
    act(() => void store.dispatch(back()));
  }
  await expect.poll(() => openRoutes().at(-1)).toBe('QuizResultOld');
});

it('keeps a report’s text while another screen covers the test', async () => {
  const { open, store, sent } = await start(tests.short);
  tap(screen.getByLabelText('Report question'));
  fireEvent.change(await screen.findByPlaceholderText('Write your feedback'), {
    target: { value: 'No unit' },
  });
  await open('Comprehension');
  act(() => void store.dispatch(back()));
  await screen.findByDisplayValue('No unit');
  await tapText('Report');
  await screen.findByText('Question Reported');
  expect(sent('FBQUESTION').at(-1)?.body).toMatchObject({ others: 'No unit' });
});

it('keeps the report form after a failure, and the review mark unchanged', async () => {
  const { service, message } = await start(tests.short);
  service.faults.add({ path: 'mark_unmark', response: 500 });
  tap(screen.getByLabelText('Mark for review'));
  await expect.poll(message).toBe('Error on marking/unmarking');
  tap(screen.getByLabelText('Report question'));
  await tapText('Bad translation');
  service.faults.add({ path: 'FBQUESTION', response: 400, times: 1 });
  await tapText('Report');
  await screen.findByText('This failure was asked for');
  await tapText('Report');
  await screen.findByText('Question Reported');
  expect(screen.queryByLabelText('Unmark question')).toBeNull();
});

it.each([
  ['that it was', undefined, 'Test submitted'],
  ['what never arrived', 'lost', '1 answer could not be sent in time and may not be marked.'],
  ['what was refused', 400, /^Your answer to question 1 was not accepted/],
] as const)('says of a test that is handed in when its time is up %s', async (_, response, expected) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { service, sent, store, message } = await start('QUZ0001005');
  const seconds = selectQuiz(store.getState(), 'QUZ0001005')?.durationSeconds ?? 0;
  await act(() => vi.advanceTimersByTimeAsync((seconds - 1) * 1000));
  service.faults.add({ path: 'question_response', response, delay: 2000 });
  tap(screen.getAllByRole('radio')[0]);
  await act(() => vi.advanceTimersByTimeAsync(40_000));
  await expect.poll(() => sent('finish_quiz')).toHaveLength(1);
  await expect.poll(message).toEqual(expect.stringMatching(expected));
});
