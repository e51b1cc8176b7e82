import { back } from '@kovani/app/router/actions';
import { goalHomeRoutes } from '@kovani/app/screens/GoalHome/routes';
import { onboardingTestRoutes } from '@kovani/app/screens/OnboardingTest/routes';
import { testAttemptRoutes } from '@kovani/app/screens/TestAttempt/routes';
import { enrollForQuiz, fetchD7TestSeriesQuestions } from '@kovani/app/store/slices/quiz';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { fixtures } from '@kovani/sample/service/fixtures';
import { tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';

const { goal, specialGoal, tests } = fixtures;

it('keeps the goal of open pages, and of what they open, when a link leads to the home of another', async () => {
  const routes = {
    ...goalHomeRoutes,
    ...onboardingTestRoutes,
    ...testAttemptRoutes,
    ZelraUnsubscribedHome: emptyPage,
  };
  const { open, openRoutes, store } = await openTestApp(routes, createTestStore({ learner: 'nursing' }));
  const goBack = () => act(async () => void store.dispatch(back()));
  await store.dispatch(fetchD7TestSeriesQuestions(specialGoal.uid));
  await store.dispatch(enrollForQuiz({ quizId: tests.short, language: 1 }));

  await open('D7TestSeriesQA');
  await screen.findByText('Question 1');
  await open('TestSeriesQA', { quizId: tests.short });
  await screen.findByLabelText('Lab values');
  await open('GoalHome', { goalId: goal.uid });
  await expect.poll(() => store.getState().nav.currentRoute).toBe('ZelraUnsubscribedHome');
  expect(selectCurrentGoal(store.getState())?.uid).toBe(goal.uid);

  await goBack();
  expect(openRoutes().at(-1)).toBe('TestSeriesQA');
  screen.getByLabelText('Lab values');
  await goBack();
  expect(openRoutes().at(-1)).toBe('D7TestSeriesQA');
  screen.getByText('Question 1');
  act(pressBack);
  await tapText('Finish Test');
  await tapText('Finish anyway');
  await screen.findByText(`${specialGoal.name} Test`);
});
