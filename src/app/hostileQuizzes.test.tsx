import { contestRoutes } from '@kovani/app/screens/Contest/routes';
import { liveQuizRoutes } from '@kovani/app/screens/QuizGamification/routes';
import { getCurrentQuestion, joinQuiz, submitAnswer } from '@kovani/app/store/slices/liveQuiz';
import { passTime } from '@kovani/sample/passTime';
import { fixtures } from '@kovani/sample/service';
import { runQuizCommand } from '@kovani/sample/service/world/live/commands';
import { tap } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { screen } from '@testing-library/react';
import { describe, expect, it, vi } from 'vitest';

const GAMES = [
  {
    game: 'a live quiz',
    code: 'ABC123',
    lobby: 'QuizWaitingScreen',
    params: { quizUid: 'LQZABC123R1', quizId: 'ABC123' },
    inLobby: '2 joined',
    atTheEnd: 'Friday night physics',
  },
  {
    game: 'a contest',
    code: fixtures.contest.code,
    lobby: 'ContestWaitingScreen',
    params: { quizUid: `LQZ${fixtures.goal.uid}1`, contestUid: fixtures.contest.uid },
    inLobby: '42 live',
    atTheEnd: 'How did you perform in each subject?',
  },
];

const CARD = '🚫 Internet connection is unstable';

/** Small steps let responses arrive and screens render between timers. */
async function advanceUntil(text: string | RegExp, seconds = 120) {
  for (let step = 0; step < 10 * seconds && !screen.queryByText(text); step += 1) {
    await passTime(100);
  }
  expect(screen.queryAllByText(text)).not.toHaveLength(0);
}

describe.each(GAMES)('in $game', ({ code, lobby, params, inLobby, atTheEnd }) => {
  async function openLobby() {
    const app = await openTestApp({ ...liveQuizRoutes, ...contestRoutes });
    await app.store.dispatch(joinQuiz(code, 1));
    vi.useFakeTimers({
      toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
    });
    const run = (command: string, details?: object) =>
      runQuizCommand(app.service.world, { command, code, ...details });
    run('pace', { seconds: 20 });
    run('startIn', { seconds: 600 });
    const open = (route = lobby) => app.open(route, { userType: 1, ...params });
    const answers = () => app.service.requests.filter(({ url }) => url.endsWith('/answer'));
    return { ...app, faults: app.service.faults, run, open, answers };
  }

  async function answerAt(clock: string) {
    await advanceUntil(/^Q1 of/);
    tap(screen.getAllByRole('radio')[0]);
    await advanceUntil(clock);
    tap(screen.getByRole('button', { name: 'Submit' }));
  }

  it.each([2000, 5000])('accepts an answer at "0s" although each request takes %i ms', async (delay) => {
    const { faults, run, open, answers } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    faults.add({ delay });
    run('startIn', { seconds: 2 });
    await answerAt('0s');
    await advanceUntil(/^You chose option A$/);
    expect(answers()).toMatchObject([{ status: 200 }]);
  });

  it('shows a question in time although the first request for it is stuck', async () => {
    const { faults, run, open } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    run('startIn', { seconds: 2 });
    faults.add({ path: '/currentQuestion', response: 'silent', times: 1 });
    // The question begins after 22 s.
    await advanceUntil(/^Q1 of/, 27);
  });

  it.each([
    ['2s', ['silent']],
    ['12s', ['silent', 503]],
  ] as const)('sends an answer at "%s" again beside a request that is stuck', async (clock, failures) => {
    const { faults, run, open, answers } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    run('startIn', { seconds: 2 });
    for (const response of failures) faults.add({ path: '/answer', response, times: 1 });
    await answerAt(clock);
    await advanceUntil(/^You chose option A$/);
    expect(answers().at(-1)).toMatchObject({ status: 200 });
    expect(answers()).toHaveLength(failures.length + 1);
  });

  it('sends an answer ever less often while the service hangs', async () => {
    const { faults, run, open, answers } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    run('startIn', { seconds: 2 });
    faults.add({ path: '/answer', response: 'silent' });
    await answerAt('16s');
    await advanceUntil('0s');
    expect(answers().length).toBeLessThan(5);
  });

  it('shows an answer given before a restart, although the first request for it fails', async () => {
    const { faults, run, open, store } = await openLobby();
    const { quizUid } = params;
    run('skip', { to: 'QUESTION' });
    const { uid: questionUid = '', choices = [] } =
      (await store.dispatch(getCurrentQuestion(quizUid)))?.data.currentQuestion ?? {};
    await store.dispatch(submitAnswer({ quizUid, questionUid, answer: [choices[0]?.uid ?? ''] }));
    faults.add({ path: 'userCurrentQuestionStatus', response: 500, times: 1 });
    await open('LiveQuestionScreen');
    await advanceUntil('Submitted', 10);
  });

  it('says that an answer came too late', async () => {
    const { faults, run, open } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    run('startIn', { seconds: 2 });
    faults.add({ path: '/answer', delay: 6000 });
    await answerAt('1s');
    await advanceUntil('Sorry, your answer didn’t reach us in time');
  });

  it.each(['html', 'nothing'] as const)(
    'names the connection where "%s" comes from a network, and goes on by itself',
    async (response) => {
      const { faults, run, open } = await openLobby();
      faults.add({ response });
      await open();
      await advanceUntil(CARD, 10);
      faults.clear();
      await advanceUntil(inLobby, 5);
      run('startIn', { seconds: 2 });
      await advanceUntil(/^Q1 of/);
      faults.add({ response });
      await advanceUntil(CARD, 30);
      faults.clear();
      run('skip', { to: 'QUESTION' });
      await advanceUntil(/^Q2 of/, 5);
    },
  );

  it('keeps its lobby if the service hangs for a moment', async () => {
    const { faults, open } = await openLobby();
    await open();
    await advanceUntil(inLobby);
    faults.add({ response: 'silent' });
    await passTime(15_000);
    faults.clear();
    for (let second = 0; second < 10; second += 1) {
      await passTime(1000);
      expect(screen.queryByText(CARD)).toBeNull();
    }
  });

  it('is played to its end although every request fails at first', async () => {
    const { faults, run, open, answers } = await openLobby();
    const fail = () => {
      for (const path of ['/screen/', '/currentQuestion', '/answer', 'Stats', '/leaderboard', '/myRank'])
        faults.add({ path, response: 500, times: 2 });
    };
    fail();
    await open();
    await advanceUntil(inLobby);
    run('startIn', { seconds: 2 });
    await answerAt('12s');
    for (const clock of ['10s', '8s']) {
      await advanceUntil(clock);
      tap(screen.getByRole('button', { name: 'Submit' }));
    }
    await advanceUntil(/^You chose option A$/);
    expect(answers().map(({ status }) => status)).toEqual([500, 500, 200]);
    fail();
    await advanceUntil(atTheEnd, 300);
  });
});
