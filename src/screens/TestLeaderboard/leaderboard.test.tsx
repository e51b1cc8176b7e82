/*
 * Checks the leaderboard routes in a sample app, and the list slice by itself. The first two tests
 * open a screen, tap something on it and then look at the recorded host calls or the store. The
 * last one dispatches straight to a store and needs no screen.
 */
import { enrollForQuiz, finishQuiz, getUserTestRank } from '@kovani/app/store/slices/quiz';
import { quizNewLeaderboard } from '@kovani/app/store/slices/quiz/lists';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tap } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { testLeaderboardRoutes } from './routes';

it('opens a topper’s sheet, and pins an expired attempt without its rank', async () => {
  const quizId = fixtures.openTestOnPaper.uid;
  const { open, store } = await openTestApp(testLeaderboardRoutes);
  // Enrolling returns the session that has to be finished next.
  const session = await store.dispatch(enrollForQuiz({ quizId }));
  await store.dispatch(finishQuiz(session?.data.uid ?? ''));
  // Rank type 0 belongs to the overall tab, the one that opens when isLive is not passed. Fetching
  // it first gives the screen an own rank to pin.
  await store.dispatch(getUserTestRank({ quizId, rankType: 0 }));
  await open('TestLeaderboardScreenV2', { quizId, showRankNA: true });
  tap((await screen.findAllByText('View Solution'))[0]);
  const call = hostCalls.find(({ name }) => name === 'Activity.openPDFViewActivityWithoutEvent');
  expect(call?.args[1]).toMatch(/'s Solution $/);
  expect(screen.getAllByText('NA')).toHaveLength(2);
});

it('loads the profile of a leader on the podium', async () => {
  const quizId = fixtures.attemptedTest.uid;
  const { open, store } = await openTestApp(testLeaderboardRoutes);
  await open('TestLeaderboardScreen', { quizId });
  // Waiting for a row of the list ensures that the results have arrived before the store is read.
  await screen.findAllByText('#4');
  const [winner] = quizNewLeaderboard.select(store.getState(), quizId, 0, false).results;
  await tap((await screen.findAllByText(winner?.fullName ?? ''))[0]);
  expect(store.getState().leaderboardActions.openProfile).toBe(winner?.username);
});

it('keeps the row of a leader whose account is gone, so that the others keep their places', () => {
  const { store } = createTestStore();
  const args = ['QUIZ', 0, false] as const;
  // Covers both a null user and one that is absent altogether.
  const results = [{ rank: 1, user: { uid: 'USR1' } }, { rank: 2, user: null }, { rank: 3 }];
  // The same arguments address expect, receive and select, so all three work on one list.
  store.dispatch(quizNewLeaderboard.expect(...args));
  store.dispatch(quizNewLeaderboard.receive({ results }, ...args));
  expect(quizNewLeaderboard.select(store.getState(), ...args).results).toHaveLength(3);
});
