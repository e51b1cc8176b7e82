import { back } from '@kovani/app/router/actions';
import { readQuizParams, saveQuizParams } from '@kovani/app/services/liveQuizResume';
import { getCurrentEpoch, selectTimeDiffServer } from '@kovani/app/store/slices/liveQuiz';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { pressBack } from '@kovani/platform/device/backHandlers';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { runQuizCommand } from '@kovani/sample/service/world/live/commands';
import { tap } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { liveQuizRoutes } from './routes';

const goalUid = fixtures.goal.uid;

/** Lets time pass in small steps, so that responses arrive and screens render between timers. */
async function advanceTime(milliseconds = 500) {
  for (let left = milliseconds; left > 0; left -= 100) {
    await act(async () => {
      await vi.advanceTimersByTimeAsync(100);
      await vi.dynamicImportSettled();
    });
  }
}

async function press(name: string | RegExp, role = 'button') {
  tap(screen.getAllByRole(role, { name }).at(-1));
  await advanceTime();
}

async function type(label: string, value: string) {
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
  await advanceTime(100);
}

async function start(learner?: keyof typeof fixtures.learners) {
  const app = await openTestApp(
    { ...liveQuizRoutes, NavigationResetScreen: emptyPage },
    createTestStore({ learner }),
  );
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
  });
  const sent = (part: string) => app.service.requests.filter(({ url }) => url.includes(part));
  async function home() {
    await app.open('LiveQuiz', { goalUid });
    await advanceTime();
  }
  return {
    ...app,
    sent,
    faults: app.service.faults,
    run: (command: string, details?: object) => runQuizCommand(app.service.world, { command, ...details }),
    home,
    /** Fills in the form for a quiz of one's own. */
    async fillForm() {
      await home();
      await press('Host quiz');
      await press(/^Physics/);
      await press(/Concepts/, 'checkbox');
      await press('Next');
      await type('Title', 'Class test');
    },
    async join(quizId = 'ABC123') {
      await app.open('LiveQuizSetupScreen', { quizId, goalUid });
      await advanceTime();
      // The practice has only one language.
      if (quizId !== 'PRA456') await press('English', 'radio');
    },
  };
}

const sees = (text: string | RegExp) => expect(screen.queryAllByText(text)).not.toHaveLength(0);

it('follows a quiz by its own timers from the lobby to the summary, and then stops polling', async () => {
  const { run, join, service, faults, sent, openRoutes } = await start();
  run('pace', { seconds: 6 });
  await join();
  sees('2 joined');
  run('start');
  await advanceTime(3000);
  sees('Starting in...');
  await advanceTime(6000);
  sees('Q1 of 2');
  await advanceTime(6000);
  sees('Oops, you missed this one!');
  await advanceTime(6000);
  sees('You');
  await advanceTime(6000);
  sees('Q2 of 2');
  screen.getByLabelText('Players: 2');
  faults.add({ path: '/leaderboard', delay: 2000, times: 1 });
  await advanceTime(9500);
  // The standing after the first question would be wrong by now.
  expect(screen.queryByText('You')).toBeNull();
  await advanceTime(2000);
  sees('You');
  await advanceTime(9500);
  sees('Friday night physics');
  sees('0.00');
  expect(openRoutes()).toEqual(['Main', 'QuizGamificationSummaryScreen']);
  expect(await readQuizParams(fixtures.learners.subscribed.uid)).toBeUndefined();
  const count = service.requests.length;
  await advanceTime(3000);
  expect(service.requests).toHaveLength(count);
  expect([sent('/userCurrentAnswerStats'), sent('/currentAnswerStats')].map(({ length }) => length)).toEqual([
    2, 2,
  ]);
}, 30_000);

it('measures the server’s clock on a slow network, too', async () => {
  const { run, faults, store } = await start();
  run('shift', { seconds: 1 });
  faults.add({ path: 'epoch', delay: 5000 });
  store.dispatch(getCurrentEpoch());
  await advanceTime(6000);
  expect(selectTimeDiffServer(store.getState())).toBe(1000);
});

it('shows a guest the first question when it begins, however late the lobby heard of the start', async () => {
  const { run, join } = await start();
  run('startIn', { seconds: 600 });
  await join();
  await advanceTime(1000);
  run('start');
  // The countdown takes 5 s.
  await advanceTime(5500);
  sees('Q1 of 2');
});

it('keeps polling while covered, but renders only when visible again', async () => {
  const { run, join, sent, open, store } = await start();
  run('startIn', { seconds: 600, code: 'PRA456' });
  await join('PRA456');
  await advanceTime(2000);
  await open('NavigationResetScreen');
  await advanceTime(1000);
  const count = sent('/screen/').length;
  const lobby = () => screen.getAllByText(/ joined$/).map(({ textContent }) => textContent);
  const before = lobby();
  run('fill', { players: 30, code: 'PRA456' });
  await advanceTime(6000);
  expect(sent('/screen/').length).toBeGreaterThan(count + 1);
  expect(lobby()).toEqual(before);
  act(() => void store.dispatch(back()));
  sees('31 joined');
});

it('returns to the open quiz by its link, and stays under other pages', async () => {
  const { run, join, open, openRoutes } = await start();
  run('skip', { to: 'QUESTION' });
  await join();
  const question = screen.getByText('Q1 of 2');
  await open('NavigationResetScreen');
  await open('LiveQuizSetupScreen', { quizId: 'ABC123', goalUid });
  await advanceTime();
  expect(openRoutes()).toEqual(['Main', 'LiveQuestionScreen']);
  expect(screen.getByText('Q1 of 2')).toBe(question);
});

it('keeps the language to which a learner switches, up to the solutions', async () => {
  const { run, join, open } = await start();
  run('skip', { to: 'QUESTION' });
  await join();
  await press('Change language');
  await press('Hindi', 'radio');
  expect(screen.getByLabelText('Change language').textContent).toContain('Hindi');
  run('skip', { to: 'SUMMARY' });
  await open('QuizGamificationSummaryScreen', { quizUid: 'LQZABC123R1', userType: 1 });
  await advanceTime();
  // The header names the language, above the question's page.
  expect(screen.getAllByText('Hindi')).toHaveLength(2);
});

it.each([
  ['says so once', 'is refused', 1, 400],
  ['tries again after each poll', 'gets no response', 6, 'lost'],
] as const)('%s if a host’s own join %s', async (_, _why, count, response) => {
  const { open, faults, sent, run, store } = await start();
  run('startIn', { seconds: 600 });
  faults.add({ path: 'quizzes/join', response });
  let hasToldHost = false;
  store.subscribe(() => {
    hasToldHost ||= store.getState().error.api_error !== null;
  });
  await open('QuizWaitingScreen', { quizUid: 'LQZABC123R1', quizId: 'ABC123', userType: 3 });
  await advanceTime(10_000);
  expect(sent('quizzes/join')).toHaveLength(count);
  expect(hasToldHost).toBe(response === 400);
  // Another visit begins anew.
  faults.clear();
  act(() => void store.dispatch(back()));
  await open('QuizWaitingScreen', { quizUid: 'LQZABC123R1', quizId: 'ABC123', userType: 3 });
  await advanceTime();
  expect(sent('quizzes/join').at(-1)?.status).toBe(200);
});

it('lets a host play whose join fails until the first question, and shows the answer that arrived', async () => {
  const { open, faults, run, sent } = await start();
  run('startIn', { seconds: 600 });
  faults.add({ path: 'quizzes/join', response: 'lost' });
  await open('QuizWaitingScreen', { quizUid: 'LQZABC123R1', quizId: 'ABC123', userType: 3 });
  await advanceTime();
  run('skip', { to: 'QUESTION' });
  await advanceTime(3000);
  sees('Q1 of 2');
  faults.clear();
  faults.add({ path: '/answer', response: 'cut', times: 1 });
  faults.add({ path: '/userCurrentQuestionStatus', response: 'lost', times: 1 });
  await press(/^A/, 'radio');
  await press('Submit');
  sees('Submit');
  await press(/^B/, 'radio');
  await press('Submit');
  sees('Submitted');
  expect(sent('/answer')).toHaveLength(2);
  expect(screen.getByRole('radio', { name: /^A/ }).getAttribute('aria-checked')).toBe('true');
});

it('offers quizzes while the statistics fail, and loads them on request', async () => {
  const { home, faults } = await start();
  faults.add({ path: 'host/stats', response: 400, times: 1 });
  await home();
  expect(screen.getAllByRole('button', { name: 'Join quiz' })).not.toHaveLength(0);
  await press('Try Again');
  sees('Credits earned');
});

it('offers to load the learner’s figures after three failures', async () => {
  const { run, join, faults } = await start();
  run('skip', { to: 'QUESTION' });
  await join();
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const message = 'Your figures are still being counted';
  faults.add({ path: '/userSummary', response: 400, message, times: 3 });
  run('skip', { to: 'SUMMARY' });
  await advanceTime(60_000);
  expect(screen.queryByText('Accuracy')).toBeNull();
  sees(message);
  await press('Try Again');
  sees('Accuracy');
}, 30_000);

it('lets a guest join by a link at once, and asks for the login only if the server does', async () => {
  const { join, faults, open } = await start('guest');
  const logins = () => hostCalls.filter(({ args }) => String(args[0]).includes('/login'));
  await join();
  sees('2 joined');
  expect(logins()).toHaveLength(0);
  faults.add({ path: 'quizzes/join', response: 403 });
  await open('LiveQuizSetupScreen', { quizId: 'PRA456', goalUid });
  await advanceTime();
  sees('Log in to join this quiz');
  expect(logins()).toHaveLength(1);
});

it.each([
  [
    'a multiple-choice question',
    1,
    async () => {
      for (const option of [/^C/, /^B/, /^A/, /^B/]) await press(option, 'checkbox');
    },
    [expect.stringMatching(/A1$/), expect.stringMatching(/A3$/)],
  ],
  ['a numeric question', 2, () => type('Your answer', '42'), '42'],
])(
  'sends the answer to %s, and detects that it arrived although the response was lost',
  async (_, index, answerIt, answer) => {
    const { run, join, faults, sent } = await start();
    for (let skipped = 0; skipped <= index; skipped++) run('skip', { code: 'PRA456', to: 'QUESTION' });
    await join('PRA456');
    sees('Exit practice');
    await answerIt();
    faults.add({ path: '/answer', response: 'cut' });
    await press('Submit');
    sees('Submitted');
    expect(sent('/answer').map(({ body }) => body)).toMatchObject([{ answer }]);
  },
);

it('retries failed statistics, also in the leaderboard section', async () => {
  const { run, join, faults } = await start();
  run('skip', { to: 'LEADERBOARD' });
  faults.add({ path: '/currentAnswerStats', response: 500, times: 1 });
  faults.add({ path: '/userCurrentAnswerStats', response: 500, times: 1 });
  await join();
  await advanceTime(1500);
  sees('Oops, you missed this one!');
  sees('You');
});

it('shows the result of this question although a later request for it is stuck', async () => {
  const { run, join, faults } = await start();
  run('skip', { to: 'ANSWER' });
  await join();
  sees('Oops, you missed this one!');
  run('pace', { seconds: 20 });
  run('skip', { to: 'QUESTION' });
  await advanceTime(10_000);
  await press(/^A/, 'radio');
  await press('Submit');
  faults.add({ path: '/currentAnswerStats', response: 500, times: 1 });
  faults.add({ path: '/userCurrentAnswerStats', delay: 3000, times: 1 });
  faults.add({ path: '/userCurrentAnswerStats', response: 'silent' });
  run('skip');
  await advanceTime(20_000);
  sees(/^You chose option A/);
});

it('takes no time from a learner on a quick network because the question itself came slowly', async () => {
  const { run, join, faults } = await start();
  run('pace', { seconds: 20 });
  run('skip', { to: 'QUESTION' });
  faults.add({ path: '/currentQuestion', delay: 7000, times: 1 });
  await join();
  await advanceTime(8000);
  const shown = Number.parseInt(screen.getByText(/^\d+s$/).textContent, 10);
  const left = JSON.parse(run('show').text).timeRemaining / 1000;
  expect(left - shown).toBeGreaterThanOrEqual(0);
  expect(left - shown).toBeLessThan(2);
});

it.each([
  ['over, although the first response is late', { path: '/screen/', delay: 3000, times: 1 }, -58, /^Oops/],
  ['in a quiz that the server has forgotten', { path: '/screen/', response: 422 }, -600, /^Friday night/],
])('after a sleep, leaves a question that is %s', async (_, fault, seconds, shown) => {
  const { run, join, faults } = await start();
  run('pace', { seconds: 20 });
  run('skip', { to: 'QUESTION' });
  await join();
  sees('Q1 of 2');
  act(() => setAppCovered(true));
  run('startIn', { seconds });
  faults.add(fault);
  act(() => setAppCovered(false));
  await advanceTime(6000);
  sees(shown);
});

it('begins the next question without the answer to the last, although the server numbers neither', async () => {
  const { run, join, faults } = await start();
  faults.add({ nullField: 'questionIndex' });
  run('skip', { to: 'QUESTION' });
  await join();
  await press(/^A/, 'radio');
  await press('Submit');
  sees('Submitted');
  act(() => setAppCovered(true));
  run('skip', { to: 'QUESTION' });
  act(() => setAppCovered(false));
  await advanceTime(3000);
  expect(screen.queryByText('Submitted')).toBeNull();
  sees('Submit');
});

it('can be left while a question loads, and ignores the late response', async () => {
  const { run, join, faults, openRoutes, service } = await start();
  run('skip', { to: 'QUESTION' });
  faults.add({ path: 'currentQuestion', delay: 3000 });
  await join();
  act(() => void pressBack());
  await advanceTime();
  await press('Yes, exit');
  const count = service.requests.length;
  await advanceTime(4000);
  expect(openRoutes()).toEqual(['Main']);
  expect(service.requests).toHaveLength(count);
  const calls = (name: string) =>
    hostCalls.filter((call) => call.name.endsWith(name)).map(({ args }) => args);
  expect(calls('keepScreenActive')).toEqual([[true], [false]]);
  expect(calls('sendCreditsRedeemedEvent')).toHaveLength(1);
});

it('reports no credits to the host when a learner leaves between two questions', async () => {
  const { run, join } = await start();
  run('skip', { to: 'ANSWER' });
  await join();
  act(() => void pressBack());
  await advanceTime();
  await press('Yes, exit');
  expect(hostCalls.filter(({ name }) => name.endsWith('sendCreditsRedeemedEvent'))).toHaveLength(0);
});

it('returns to the lobby when a slow resync fails after an outage', async () => {
  const { run, join, faults } = await start();
  run('startIn', { seconds: 600 });
  await join();
  await advanceTime(2000);
  const isSheetOpen = () => screen.queryByRole('dialog') !== null;
  expect(isSheetOpen()).toBe(true);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  act(() => void window.dispatchEvent(new Event('offline')));
  await advanceTime(100);
  sees('Retry now');
  expect(isSheetOpen()).toBe(false);
  faults.add({ path: 'resync=true', response: 500, delay: 3000, times: 1 });
  await press('Retry now');
  await advanceTime(5000);
  expect(screen.queryByText('Retry now')).toBeNull();
});

it('sends the quiz ID as typed, and keeps it after a refusal and after a failed first poll', async () => {
  const { home, faults, sent } = await start();
  await home();
  await press('Join quiz');
  await type('Quiz ID', 'aBc123');
  await press('Join quiz');
  sees('😔 There is no quiz with this ID');
  expect(sent('quizzes/join')).toMatchObject([{ body: { code: 'aBc123' } }]);
  await type('Quiz ID', 'ABC123');
  faults.add({ path: '/screen/', response: 500, times: 1 });
  await press('Join quiz');
  await press('English', 'radio');
  await press('Try again');
  sees('2 joined');
});

it('doesn’t open the quiz if the learner left during a slow join', async () => {
  const { home, faults, openRoutes } = await start();
  await home();
  faults.add({ path: 'quizzes/join', delay: 2000 });
  tap(screen.getAllByRole('button', { name: 'Join quiz' })[0]);
  await press('See all quizzes');
  await advanceTime(3000);
  expect(screen.queryByText('What is your preferred language?')).toBeNull();
  expect(openRoutes().at(-1)).toBe('SeeAllQuizStatsScreen');
});

it('asks a learner without access for an invite code before the quiz opens', async () => {
  const { join, sent } = await start('new');
  await join();
  await type('Invite code', fixtures.inviteCode);
  await press('Unlock');
  await advanceTime(3500);
  sees('2 joined');
  expect(sent('platform/unlock')[0]?.body).toMatchObject({ object_type: 2, is_dummy_uid: false });
});

it.each([
  ['its own running quiz', 'LQZABC123R1', 'subscribed', 'Resume quiz', true],
  ['a quiz without its learner', 'LQZABC123R1', undefined, 'Resume quiz', true],
  ['another learner’s quiz', 'LQZABC123R1', 'expired', /Enter a Quiz ID/, true],
  ['a quiz that the server has forgotten', 'GONE', 'subscribed', /Enter a Quiz ID/, false],
  ['a quiz that the server refuses', 'REFUSED', 'subscribed', /Enter a Quiz ID/, true],
] as const)('on the home, handles a record of %s', async (_, quizUid, owner, offer, isKept) => {
  const { home, run, faults } = await start();
  faults.add({ path: 'REFUSED/screen/', response: 404 });
  const userUid = owner ? fixtures.learners[owner].uid : '';
  run('start');
  saveQuizParams({ quizUid, userType: 1, quizId: 'ABC123', quizTitle: '', quizTopic: '', userUid });
  await home();
  await press('Join quiz');
  sees(offer);
  const stored = readQuizParams(userUid);
  await advanceTime(100);
  expect((await stored) !== undefined).toBe(isKept);
});

async function leaveRunningQuiz() {
  const quiz = await start();
  quiz.run('skip', { to: 'QUESTION' });
  const userUid = fixtures.learners.subscribed.uid;
  saveQuizParams({
    quizUid: 'LQZABC123R1',
    userType: 1,
    quizId: 'ABC123',
    quizTitle: '',
    quizTopic: '',
    userUid,
  });
  return quiz;
}

it('says why the server refuses to let a learner resume a quiz', async () => {
  const { home, faults, store } = await leaveRunningQuiz();
  await home();
  await press('Join quiz');
  const message = 'The host has closed this quiz';
  faults.add({ path: '/screen/', response: 403, message });
  await press('Resume quiz');
  expect(store.getState().error.api_error).toMatchObject({ message });
});

it('offers to resume a quiz of which the server can’t say how it stands', async () => {
  const { home, faults, openRoutes } = await leaveRunningQuiz();
  faults.add({ path: '/screen/', response: 503 });
  await home();
  await press('Join quiz');
  await press('Resume quiz');
  faults.clear();
  await press('Join quiz');
  await press('Resume quiz');
  expect(openRoutes().at(-1)).toBe('LiveQuestionScreen');
});

it.each(['subscribed', 'educator'] as const)(
  'lets a host start the quiz who comes back by the invitation, once the server has responded: %s',
  async (learner) => {
    const { fillForm, open, faults, store } = await start(learner);
    await fillForm();
    await press('Create quiz');
    const quizId = screen.getAllByText(/^HQ\d+$/)[0]?.textContent;
    act(() => void store.dispatch(back()));
    await open('LiveQuizSetupScreen', { quizId, goalUid });
    await advanceTime();
    // A learner has joined their own quiz already.
    if (learner === 'educator') await press('English', 'radio');
    faults.add({ path: 'host/start', response: 'text', times: 1 });
    await press('Start quiz');
    await advanceTime(3000);
    await press('Start quiz');
    sees('Starting in...');
  },
);

it('lists past quizzes, and opens one with only its leaderboard', async () => {
  const { home } = await start();
  await home();
  await press('See all quizzes');
  tap(screen.getByText('Joined'));
  await advanceTime();
  await press(/Ten minutes before dinner/);
  sees('Awesome! 🙌🏻 Your rank is');
  sees('Learners');
  expect(screen.queryByText('Solutions')).toBeNull();
});

it('lets an educator publish a quiz after a failed attempt, and host it without playing', async () => {
  const { fillForm, faults, sent, openRoutes } = await start('educator');
  await fillForm();
  await press('Preview questions');
  faults.add({ path: 'change_question', response: 'cut', times: 1 });
  await press('Replace question 2');
  await press('Replace question 2');
  expect(sent('change_question')).toMatchObject([{ status: 200 }, { status: 200 }]);
  await press(/back/i);

  await press('Questions: 3');
  sees(/new questions instead of those you previewed/);
  await press('5', 'radio');
  faults.add({ path: 'host/create', response: 400, times: 1 });
  await press('Save');
  await press('Create quiz');
  await press('Start quiz');
  await advanceTime(6000);
  sees('Q1 of 5');
  expect(screen.queryByText('Submit')).toBeNull();
  await advanceTime(15_000);
  sees(/Keep it going|You guys are good|on a roll/);

  act(() => void pressBack());
  await advanceTime();
  await press('Yes, exit');
  expect(openRoutes().at(-1)).toBe('NavigationResetScreen');
}, 30_000);
