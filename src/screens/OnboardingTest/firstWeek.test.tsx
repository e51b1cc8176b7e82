/*
 * Plays the first-week test in a whole test app with a fake clock. One test covers sleep and a
 * clock that is set back, the other a restart of the app in the middle of the test.
 */
import { fetchD7TestSeriesQuestions } from '@kovani/app/store/slices/quiz';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { fixtures } from '@kovani/sample/service';
import { tap, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, cleanup, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { onboardingTestRoutes } from './routes';

/** Only the phone's clock moves, as in deep sleep. */
function sleep(minutes: number) {
  // The clock has to jump between covering and uncovering the app, since that gap is what counts
  // as sleep. `setSystemTime` moves the date without firing timers.
  act(() => setAppCovered(true));
  vi.setSystemTime(Date.now() + minutes * 60_000);
  act(() => setAppCovered(false));
}

it('counts the time that the phone slept, and ignores a clock that was set back', async () => {
  const { open, openRoutes, store } = await openTestApp({
    ...onboardingTestRoutes,
    Comprehension: emptyPage,
  });
  const test = await store.dispatch(fetchD7TestSeriesQuestions(fixtures.goal.uid));
  const minutes = test?.data.durationMinutes ?? 0;
  vi.useFakeTimers({ shouldAdvanceTime: true });
  await open('D7TestSeriesQA');
  await tapText('Submit');
  await tapText('Submit');
  screen.getByText('Question 2');
  // Setting the clock back by an hour must not add time. The sleep after it leaves a minute and a
  // half, so the pattern accepts 1:00 to 1:39 and tolerates some seconds of running time.
  sleep(-60);
  sleep(minutes - 1.5);
  expect(screen.getByText(/^0?1:[0-3]\d$/)).toBeTruthy();
  await open('Comprehension');
  // Two minutes are more than what is left, so the test has to end although another page covers
  // it.
  sleep(2);
  await act(() => vi.advanceTimersByTimeAsync(1000));
  await screen.findByText('View solutions');
  expect(openRoutes()).not.toContain('Comprehension');
});

it('goes on where the app was closed, with the answers and the time that is left', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  async function start() {
    const app = await openTestApp(onboardingTestRoutes);
    await app.store.dispatch(fetchD7TestSeriesQuestions(fixtures.goal.uid));
    await app.open('D7TestSeriesQA');
  }
  await start();
  tap((await screen.findAllByRole('checkbox'))[0]);
  await tapText('Submit');
  // Unmounts the app while its storage stays, like closing it on a phone.
  cleanup();
  vi.setSystemTime(Date.now() + 5 * 60_000);

  await start();
  await screen.findByText('Question 2');
  await tapText('2 of 5');
  screen.getByLabelText(/^Question 1.*answered/i);
  // The five minutes away count against the test: 4 or 5 minutes remain, not the full time.
  expect(screen.getByText(/^0?[45]:\d\d$/)).toBeTruthy();
});
