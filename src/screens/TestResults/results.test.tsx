import { LIVE_QUIZ_ATTEMPTED_IDS, storage } from '@kovani/app/services/storage';
import { enrollForQuiz, finishQuiz } from '@kovani/app/store/slices/quiz';
import { landmarks } from '@kovani/sample/service';
import { tapButton } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { testResultsRoutes } from './routes';

async function afterAttempt(quizId: string, app = createTestStore()) {
  const session = await app.store.dispatch(enrollForQuiz({ quizId }));
  await app.store.dispatch(finishQuiz(session?.data.uid ?? ''));
  return openTestApp(testResultsRoutes, app);
}

const quizId = landmarks.tests.short;

it('shows the analysis once a failed report is retried', async () => {
  const { open, service } = await afterAttempt(quizId);
  service.faults.add({ path: 'elastic_analytics', answer: 400, times: 1 });
  await open('NewTestResults', { quizId });
  await tapButton('Try Again');
  await screen.findByText('No correct answers');
  await screen.findByText('See full leaderboard');
});

it.each([
  [[], true],
  [[quizId], false],
])('locks the analysis without a plan, unless the test was taken live (%j)', async (liveIds, isLocked) => {
  const { open } = await afterAttempt(quizId, createTestStore({ learner: 'expired' }));
  await storage.set(LIVE_QUIZ_ATTEMPTED_IDS, JSON.stringify(liveIds));
  await open('NewTestResults', { quizId });
  await screen.findByText('View solutions');
  expect(screen.queryAllByText('View plans').length > 0).toBe(isLocked);
  expect(screen.queryByText(/^You were ranked/) === null).toBe(isLocked);
});

it('shows the scholarship that was won', async () => {
  const { scholarship } = landmarks.tests;
  const { open } = await afterAttempt(scholarship);
  await open('ScholarshipTestResultScreen', { quizId: scholarship });
  await screen.findByText('MEERA20');
  screen.getByText('Get your scholarship now');
});
