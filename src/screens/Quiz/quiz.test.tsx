import { setAppCovered } from '@kovani/platform/device/appState';
import { landmarks } from '@kovani/sample/service';
import { tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { quizRoutes } from './routes';

async function answerWhileSavesFail() {
  const app = await openTestApp({ ...quizRoutes, QuizResultOld: emptyPage, Comprehension: emptyPage });
  await app.open('QuizAttempt', { quizId: landmarks.tests.short });
  app.service.faults.add({ path: 'question_response', answer: 400 });
  await tapText('60 m');
  await tapText('Continue');
  const finishes = () => app.service.requests.filter(({ address }) => address.includes('finish_quiz'));
  return { ...app, finishes, message: () => app.store.getState().error.api_error?.message };
}

it("doesn't hand in while an answer is unsent", async () => {
  const { message, finishes } = await answerWhileSavesFail();
  await tapText('Finish Quiz');
  await screen.findByText('You have 4 remaining questions.');
  await tapText('Finish quiz');
  await expect.poll(message).toMatch(/couldn't be submitted/);
  expect(finishes()).toHaveLength(0);
});

it('takes the server’s time after the phone has slept', async () => {
  vi.useFakeTimers({ toFake: ['Date'], shouldAdvanceTime: true });
  await answerWhileSavesFail();
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + 20 * 60_000);
  act(() => setAppCovered(false));
  await screen.findByText(/^(10|09):\d\d\s+remaining$/);
});

it('hands in when the time is up, also from under another screen, and says what was lost', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { message, finishes, open, openRoutes } = await answerWhileSavesFail();
  await open('Comprehension');
  await act(() => vi.advanceTimersByTimeAsync(1_801_000));
  await expect.poll(message).toBe("1 answer couldn't be sent in time");
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(finishes()).toHaveLength(1);
  expect(openRoutes().at(-1)).toBe('QuizResultOld');
});

it('offers a retry when the session comes without questions', async () => {
  const { open, service } = await openTestApp(quizRoutes);
  service.faults.add({ path: 'enroll', answer: 'half', times: 1 });
  await open('QuizAttempt', { quizId: landmarks.tests.short });
  await tapText('Try Again');
  await screen.findByText('60 m');
});
