import { enrollForQuiz, finishQuiz } from '@kovani/app/store/slices/quiz';
import { fixtures } from '@kovani/sample/service';
import { pressBack, tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { quizRoutes } from './routes';

const routes = { ...quizRoutes, QuizResultOld: emptyPage, Comprehension: emptyPage };

async function openQuiz(quizId: string = fixtures.tests.short) {
  const app = await openTestApp(routes);
  await app.open('QuizAttempt', { quizId });
  const sent = (path: string) => app.service.requests.filter(({ url }) => url.includes(path));
  return { ...app, sent, message: () => app.store.getState().error.api_error?.message };
}

async function start(quizId?: string) {
  const app = await openQuiz(quizId);
  await tapText('Start quiz');
  await screen.findByText('Question 1');
  return app;
}

async function finish() {
  await tapText('Finish Quiz');
  await tapText('Finish quiz');
}

it('starts and leaves an attempt only after a question, and later resumes it with the unconfirmed choice', async () => {
  const { open, openRoutes, sent } = await openQuiz();
  await screen.findByText('Start quiz');
  pressBack();
  expect([openRoutes(), sent('enroll')]).toEqual([['Main'], []]);
  await open('QuizAttempt', { quizId: fixtures.tests.short });
  await tapText('Start quiz');
  await tapText('60 m');
  await tapText('Continue');
  await screen.findByText('1 ANSWERED, 0 SKIPPED, 4 REMAINING');
  expect(document.activeElement?.textContent).toBe('Question 2');
  await tapText('Torque');
  pressBack();
  expect(openRoutes()).toEqual(['Main']);
  await screen.findByText(/time runs on/);
  await open('QuizAttempt', { quizId: fixtures.tests.short });
  await screen.findByText('1 ANSWERED, 0 SKIPPED, 4 REMAINING');
  await tapText('Continue');
  await expect.poll(() => screen.queryByRole('radio', { checked: true })?.textContent).toContain('Torque');
  expect([sent('enroll').length, sent('question_response').length]).toEqual([1, 1]);
});

it.each([
  ['lost', '1 answer could not be sent. Check your connection', 'Finish quiz'],
  [500, 'Your answer to question 1 could not be saved yet', 'Finish without it'],
  // An expired login, which the host renews.
  [401, '1 answer could not be sent. Try again in a minute', 'Finish quiz'],
] as const)(
  'finishes the quiz once every answer has arrived, and opens the results (%s)',
  async (failure, reason, button) => {
    const { service, sent, openRoutes } = await start();
    service.faults.add({ path: 'question_response', response: failure });
    await tapText('60 m');
    await tapText('Continue');
    await finish();
    await screen.findByText(new RegExp(`^${reason}.* You have 4 remaining questions\\.$`));
    expect(sent('finish_quiz')).toHaveLength(0);
    service.faults.clear();
    await tapText(button);
    await expect.poll(() => openRoutes().at(-1)).toBe('QuizResultOld');
  },
);

it('lets the learner answer a question again after its answer was refused', async () => {
  const { service, message } = await start();
  service.faults.add({ path: 'question_response', response: 400, times: 1 });
  await tapText('60 m');
  await tapText('Continue');
  await expect.poll(message).toBe('Your answer to question 1 was not accepted. This failure was asked for');
  await screen.findByText('0 ANSWERED, 0 SKIPPED, 5 REMAINING');
});

it('skips one question when the learner taps twice', async () => {
  await start();
  tap(screen.getByText('Skip for now'));
  tap(screen.getByText('Skip for now'));
  await screen.findByText('0 ANSWERED, 1 SKIPPED, 4 REMAINING');
});

it('shows that a live quiz is finished until its results are published', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { openRoutes, service } = await start(fixtures.openTest.uid);
  service.faults.add({ path: 'finish_quiz', response: 'nulls' });
  await finish();
  await screen.findByText('Quiz finished');
  expect(openRoutes().at(-1)).toBe('QuizAttempt');
  await act(() => vi.advanceTimersByTimeAsync(4 * 3_600_000));
  expect(openRoutes().at(-1)).toBe('QuizResultOld');
});

it('opens the results a second after the time is up, also while another screen covers the quiz', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, openRoutes, sent, service, message } = await start();
  service.faults.add({ path: 'question_response', response: 'lost' });
  await tapText('60 m');
  await tapText('Continue');
  await open('Comprehension');
  await act(() => vi.advanceTimersByTimeAsync(1_801_000));
  await expect.poll(message).toBe('Still sending 1 answer. Please stay online.');
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect([openRoutes().at(-1), sent('finish_quiz')]).toEqual(['QuizResultOld', []]);
});

it('shows the results of a quiz whose time ran out as soon as it is marked', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open } = await openTestApp(quizRoutes);
  await open('QuizAttempt', { quizId: fixtures.tests.short });
  await tapText('Start quiz');
  await screen.findByText('Question 1');
  await act(() => vi.advanceTimersByTimeAsync(1_802_000));
  await screen.findByText('Results will be available soon');
  await act(() => vi.advanceTimersByTimeAsync(330_000));
  await screen.findByText('You scored 0 out of 20');
});

it('shows the leaderboard when the results fail, and the results after a retry', async () => {
  const { open, service, store } = await openTestApp(quizRoutes);
  const quizId = 'QUZ0001005';
  const session = await store.dispatch(enrollForQuiz({ quizId }));
  await store.dispatch(finishQuiz(session?.data.uid ?? ''));
  const message = 'Your answers are still being read';
  service.faults.add({ path: 'get_submissions', response: 400, message, times: 1 });
  await open('QuizResultOld', { quizId });
  await screen.findByText('Leaderboard');
  await screen.findByText(message);
  await tapText('Try Again');
  await screen.findByText(/^You scored/);
});

it('offers a retry when the session has no questions', async () => {
  const { service } = await openQuiz();
  service.faults.add({ path: 'enroll', response: 'half', times: 1 });
  await tapText('Start quiz');
  await tapText('Try Again');
  await screen.findByText('60 m');
});
