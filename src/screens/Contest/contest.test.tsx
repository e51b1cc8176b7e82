import { back } from '@kovani/app/router/actions';
import {
  fetchUpcomingContest,
  fetchUpcomingContestSummary,
  selectContestGoalUid,
  selectContestLanguageData,
  setContestGoalUid,
} from '@kovani/app/store/slices/contest';
import { enrolInContest } from '@kovani/app/store/slices/contestLearner';
import {
  getCurrentQuestion,
  getMyRank,
  getTopLeaderboard,
  getUserCurrentAnswerStats,
  joinQuiz,
  submitAnswer,
} from '@kovani/app/store/slices/liveQuiz';
import { chooseQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import {
  addCreditsInLocal,
  me,
  selectAccessControl,
  selectUser,
  setLaunchAccessControl,
  updateUserMeFromAndroid,
} from '@kovani/app/store/slices/user';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { contests } from '@kovani/sample/service/world/contests';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { contestLeaderboard } from './lists';
import { contestRoutes } from './routes';

const goalUid = fixtures.goal.uid;
const { code } = fixtures.contest;

async function openContests(learner: keyof typeof fixtures.learners = 'subscribed') {
  const app = await openTestApp(
    { ...contestRoutes, LiveQuestionScreen: emptyPage },
    createTestStore({ learner }),
  );
  const command = (body: object) =>
    app.service.handle(
      new Request('http://127.0.0.1/__quiz', { method: 'POST', body: JSON.stringify({ code, ...body }) }),
    );
  const sent = (part: string) => app.service.requests.filter(({ url }) => url.includes(part));
  async function openHome(startsIn = 3600) {
    await command({ command: 'startIn', seconds: startsIn });
    await app.open('ContestScreen', { goalUid });
    await screen.findByText('Which class are you in?');
    await tapText('Class 12');
    await waitFor(() => expect(sent('contest/upcoming/')).toHaveLength(2));
  }
  async function playFirstQuestion(quizUid: string) {
    const { dispatch } = app.store;
    await dispatch(joinQuiz(code, 1));
    await command({ command: 'skip', to: 'QUESTION' });
    const response = await dispatch(getCurrentQuestion(quizUid));
    const { uid: questionUid = '', choices = [] } = response?.data.currentQuestion ?? {};
    await dispatch(submitAnswer({ quizUid, questionUid, answer: [choices[0]?.uid ?? ''] }));
  }
  return { ...app, command, sent, openHome, playFirstQuestion };
}

const sheetButton = async (label: string) => (await screen.findAllByText(label)).at(-1);

type Fault = Parameters<Awaited<ReturnType<typeof openContests>>['service']['faults']['add']>[0];

const LOST: Fault = { path: '/save/', response: 'cut', times: 1 };

it.each<[string, readonly Fault[]]>([
  ['', []],
  [' and although the response is lost', [LOST]],
  [
    ' and although the server can’t be asked at first',
    [LOST, { path: 'contest/upcoming/', response: 400, times: 1 }],
  ],
])('deducts the credits once, however often the button is tapped%s', async (_, faults) => {
  const { openHome, store, sent, service } = await openContests('lightEdition');
  // As before a live quiz that has just earned the rest.
  store.dispatch(addCreditsInLocal(-45));
  await openHome();
  await tapText('Enroll now');
  await screen.findByText('Enroll using');
  faults.forEach(service.faults.add);
  const button = await sheetButton('Enroll now');
  act(() => {
    tap(button);
    tap(button);
  });
  if (faults.length > 1) {
    await waitFor(() => expect(store.getState().error.api_error).not.toBeNull());
    // The profile on the phone then already lacks the credits.
    await act(async () => void (await store.dispatch(me(true))));
    tap(await sheetButton('Enroll now'));
  }
  await screen.findByText(/Awesome, You’re in!/);
  expect(sent('/save/')).toHaveLength(1);
  expect(selectUser(store.getState())?.credits).toBe(40);
  screen.getByText('Enrolled');
});

it('asks a first-timer for a code until one is accepted, and then never again', async () => {
  const { openHome, store } = await openContests('new');
  await openHome();
  await tapText('Enroll now');
  const field = await screen.findByPlaceholderText('Enter invite code');
  act(() => store.dispatch(addCreditsInLocal(70)));
  fireEvent.change(field, { target: { value: 'NOPE' } });
  tap(await sheetButton('Enroll now'));
  await screen.findByText('This invite code is not valid');
  fireEvent.change(field, { target: { value: ' MEERA20 ' } });
  tap(await sheetButton('Enroll now'));
  await screen.findByText(/Awesome, You’re in!/);
  expect(selectAccessControl(store.getState(), goalUid)?.is_first_contest).toBe(false);
  expect(selectUser(store.getState())?.credits).toBe(70);
});

it('shows a new class at once until it is refused, and asks the server for it after a restart', async () => {
  const { openHome, open, store, service } = await openContests();
  await openHome();
  const choose = async (name: string) => {
    await tapText('Class 12');
    await tapText(name);
    expect(screen.queryByText('Class 12')).toBeNull();
    screen.getByText(name);
  };
  service.faults.add({ path: 'preference', response: 400, times: 1 });
  await choose('Repeater');
  await screen.findByText('Class 12');
  await choose('Class 11');

  act(() => void store.dispatch(back()));
  act(() => void store.dispatch(setLaunchAccessControl(goalUid, { tesk_sub_exists: true })));
  await open('ContestScreen', { goalUid });
  await screen.findByText('Class 11');
  expect(screen.queryByText('Which class are you in?')).toBeNull();
});

it('offers a subscription to a learner whose plan has expired and who lacks credits', async () => {
  const { openHome, sent, service } = await openContests('expired');
  await openHome();
  service.faults.add({ path: 'user/me', response: 500 });
  await tapText('Enroll now');
  await screen.findByText('50 to enroll in this vantor');
  expect(sent('/save/')).toHaveLength(0);
});

it('keeps the place of a leader without an account, who has no profile to open', async () => {
  const { open, openRoutes, store } = await openTestApp({ ...contestRoutes, Profile: emptyPage });
  const leaders = ['Asha', '', 'Ravi', '', 'Meera'].map((name, index) => ({
    rating: 1900 - index,
    user: name ? { uid: name, username: name, first_name: name } : { first_name: 'Nobody' },
  }));
  store.dispatch(contestLeaderboard.expect(goalUid));
  store.dispatch(contestLeaderboard.receive({ results: leaders }, goalUid));
  await open('ContestLeaderboardScreen', { goalUid });
  expect((await screen.findByText('#5')).parentElement?.textContent).toContain('Meera');
  tap(screen.getAllByText('Nobody').at(-1));
  expect(openRoutes()).toEqual(['Main', 'ContestLeaderboardScreen']);
});

it('offers the next contest when one ends', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { openHome, sent } = await openContests();
  await openHome(10);
  await screen.findByText('Start');
  await act(() => vi.advanceTimersByTimeAsync(140_000));
  await screen.findByText(/Starts in/);
  screen.getByText('Upcoming Vantor');
  expect(sent('contest/upcoming/')).toHaveLength(3);
});

it('offers a contest also if the server’s clock can only be read hours after the page has opened', async () => {
  const { open, command, sent, service, store } = await openContests();
  service.faults.add({ path: 'epoch', response: 'lost', times: 1 });
  await command({ command: 'startIn', seconds: 9 * 3600 - 60 });
  await open('ContestScreen', { goalUid });
  await screen.findByText('Upcoming Vantor');
  await open('MyContestRatingScreen', { goalUid });
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  act(() => void store.dispatch(back()));
  await waitFor(() => expect(sent('epoch')).toMatchObject([{}, { status: 200 }]));
  await screen.findByText(/Starts in 5\dm/);
});

it('says why the details of a contest failed to load', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { openHome, service } = await openContests();
  await openHome();
  const message = 'The syllabus follows tomorrow';
  service.faults.add({ path: 'detail', response: 400, message });
  await tapText('Starts in 1 hour');
  await screen.findByText('Try Again');
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  screen.getByText(message);
});

it('says why the leaderboard failed to load', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, service } = await openContests();
  const message = 'Ranks are being counted';
  service.faults.add({ path: 'contest/leaderboard/', response: 400, message });
  await open('ContestLeaderboardScreen', { goalUid });
  await screen.findByText('Try Again');
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  screen.getByText(message);
});

it.each([
  ['a few minutes later', () => act(() => vi.advanceTimersByTimeAsync(240_000))],
  ['after it has refused an enrolment', () => tapText('Enroll now')],
])('shows that an open page’s contest was postponed, %s', async (_, wait) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { openHome, command, service } = await openContests();
  await openHome();
  await screen.findByText('Starts in 1 hour');
  await command({ command: 'startIn', seconds: 7200 });
  service.faults.add({ path: '/save/', response: 400, times: 1 });
  await wait();
  await screen.findByText('Starts in 2 hours');
});

it('tells a learner in the lobby why the server refuses to go on', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, command, service, store } = await openContests();
  await command({ command: 'startIn', seconds: 600 });
  await store.dispatch(joinQuiz(code, 1));
  const message = 'This contest was cancelled';
  await open('ContestWaitingScreen', { quizUid: `LQZ${goalUid}1`, contestUid: fixtures.contest.uid });
  const failWith = async (response: number) => {
    service.faults.clear();
    service.faults.add({ path: '/screen/', response, message });
    await act(() => vi.advanceTimersByTimeAsync(10_000));
  };
  await failWith(503);
  screen.getByText('🚫 Internet connection is unstable');
  await failWith(400);
  screen.getByText(message);
  await failWith(503);
  screen.getByText(message);
});

it('uses the plan that another phone has just bought', async () => {
  const { openHome, store, sent } = await openContests();
  await openHome();
  const old = { uid: selectUser(store.getState())?.uid, latest_user_subscriptions_type_wise: [] };
  act(() => store.dispatch(updateUserMeFromAndroid(old)));
  await tapText('Enroll now');
  await screen.findByText(/Awesome, You’re in!/);
  expect(sent('/save/')).toHaveLength(1);
});

it('offers the contest without the access control, and the rest once that arrives', async () => {
  const { open, service, store } = await openContests();
  service.faults.add({ path: 'access_control', response: 500 });
  await open('ContestScreen', { goalUid });
  await screen.findByText('Upcoming Vantor');
  expect(screen.queryByText('Which class are you in?')).toBeNull();
  expect(store.getState().error.api_error).toBeNull();
  service.faults.clear();
  await open('MyContestRatingScreen', { goalUid });
  vi.setSystemTime(Date.now() + 86_400_000);
  act(() => void store.dispatch(back()));
  await screen.findByText('Which class are you in?');
});

it('keeps an accepted enrolment when the response to an earlier refresh arrives after it', async () => {
  const { openHome, service, store } = await openContests('lightEdition');
  await openHome();
  const handle = service.handle;
  const deliveries: (() => void)[] = [];
  vi.spyOn(service, 'handle').mockImplementation(async (request) => {
    const response = await handle(request);
    if (request.url.includes('contest/upcoming/') && deliveries.length === 0)
      await new Promise<void>((resolve) => deliveries.push(resolve));
    return response;
  });
  const refresh = store.dispatch(fetchUpcomingContest(goalUid));
  await waitFor(() => expect(deliveries).toHaveLength(1));
  await tapText('Enroll now');
  await screen.findByText('Enroll using');
  tap(await sheetButton('Enroll now'));
  await screen.findByText(/Awesome, You’re in!/);
  await act(async () => {
    deliveries[0]?.();
    await refresh;
  });
  screen.getByText(/Awesome, You’re in!/);
  screen.getByText('Enrolled');
});

it('retries a failed first load', async () => {
  const { open, service } = await openContests();
  service.faults.add({ path: 'kzelra/contest/', response: 400 });
  await open('ContestScreen', { goalUid });
  await screen.findByText('Try Again');
  service.faults.clear();
  await tapButton('Try Again');
  await screen.findByText('My rating');
});

it('reports a join whose poll fails, and joins in the chosen language on the next try', async () => {
  const { openHome, service, store, openRoutes } = await openContests();
  await openHome(29);
  await tapText('Start');
  service.faults.add({ path: '/screen/', response: 500, times: 1 });
  await tapText('Hindi');
  await waitFor(() => expect(store.getState().error.api_error).not.toBeNull());
  await tapText('Start');
  await screen.findByText('42 live');
  expect(openRoutes()).toEqual(['Main', 'ContestScreen', 'ContestWaitingScreen']);
  expect(selectContestLanguageData(store.getState(), `LQZ${goalUid}1`)?.selectedLanguage).toBe(2);
  expect(selectContestGoalUid(store.getState())).toBe(goalUid);
});

it.each([
  ['starts although its first poll failed and the server is five minutes ahead', false, 'LiveQuestionScreen'],
  ['opens nothing for a learner who has left', true, 'Main'],
])('the lobby %s', async (_, leaves, lastRoute) => {
  const { open, service, store, command, openRoutes } = await openContests();
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  const advanceTime = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
  await command({ command: 'startIn', seconds: 9 });
  await command({ command: 'shift', seconds: 300 });
  service.faults.add({ path: '/screen/', response: 500, times: 1 });
  await open('ContestWaitingScreen', { quizUid: `LQZ${goalUid}1`, contestUid: fixtures.contest.uid });
  for (let second = 0; second < 8; second += 1) await advanceTime(1000);
  expect(openRoutes().at(-1)).toBe('ContestWaitingScreen');
  if (leaves) act(() => void store.dispatch(back()));
  await advanceTime(1500);
  expect(service.faults.list()).toEqual([]);
  expect(openRoutes().at(-1)).toBe(lastRoute);
});

it('shows a round’s score although the first request for it fails', async () => {
  const { open, service, command, playFirstQuestion } = await openContests();
  const quizUid = `LQZ${goalUid}1`;
  await playFirstQuestion(quizUid);
  await command({ command: 'skip', to: 'ROUND_SUMMARY' });
  service.faults.add({ path: 'userCurrentAnswerStats', response: 500, times: 1 });
  await open('RoundSummary', { quizUid, contestUid: fixtures.contest.uid });
  await screen.findByText('-');
  await screen.findByText('Your score from Round 1');
  await waitFor(() => expect(screen.queryByText('-')).toBeNull(), { timeout: 3000 });
});

it('asks for the rating again after a contest', async () => {
  const { open, sent, store } = await openContests();
  await open('ContestScreen', { goalUid });
  await screen.findByText('My rating');
  const count = sent('my_rating').length;
  await open('ContestWaitingScreen', { quizUid: `LQZ${goalUid}1`, contestUid: fixtures.contest.uid });
  act(() => void store.dispatch(back()));
  await waitFor(() => expect(sent('my_rating')).toHaveLength(count + 1));
});

it('reports a finished contest once, although the learner leaves its results at once', async () => {
  const { open, store, command } = await openContests();
  await command({ command: 'skip', to: 'SUMMARY' });
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  await open('ContestResultsScreen', {
    contestUid: `LQZ${goalUid}1`,
    contestUidEvent: fixtures.contest.uid,
  });
  act(() => void store.dispatch(back()));
  await waitFor(() =>
    expect(hostCalls.filter(({ args }) => args[0] === 'Vantor - Finished')).toHaveLength(1),
  );
});

it('ranks a learner as the leaderboard does when the statistics of the last questions are missing', async () => {
  const { open, store, command, playFirstQuestion } = await openContests();
  const quizUid = `LQZ${goalUid}1`;
  await playFirstQuestion(quizUid);
  await command({ command: 'skip', to: 'ANSWER' });
  const earlier = (await store.dispatch(getUserCurrentAnswerStats(quizUid)))?.data.rankInfo.rank;
  await command({ command: 'skip', to: 'SUMMARY' });
  await store.dispatch(getTopLeaderboard(quizUid));
  vi.spyOn(Math, 'random').mockReturnValue(0.99);
  await open('ContestResultsScreen', { contestUid: quizUid });
  await screen.findByText('Leaderboard');
  const shown = screen.getAllByText('Rank')[0]?.parentElement?.textContent;
  const own = (await store.dispatch(getMyRank(quizUid)))?.data.rank;
  expect(own).not.toBe(earlier);
  expect(shown).toBe(`${own}Rank`);
});

it('offers to load the rounds after three failures', async () => {
  const { open, command, service } = await openContests();
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await command({ command: 'skip', to: 'SUMMARY' });
  const message = 'Your rounds are still being counted';
  service.faults.add({ path: '/userSummary', response: 400, message, times: 3 });
  await open('ContestResultsScreen', { contestUid: `LQZ${goalUid}1` });
  await screen.findByText('Leaderboard');
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  screen.getByText(message);
  await tapButton('Try Again');
  await waitFor(() => expect(screen.queryByText('Try Again')).toBeNull());
});

it('marks the first contest as played also when it was joined by a link', async () => {
  const { open, store, command, playFirstQuestion } = await openContests('new');
  await open('ContestScreen', { goalUid });
  await screen.findByText('Which class are you in?');
  const quizUid = `LQZ${goalUid}1`;
  await playFirstQuestion(quizUid);
  await command({ command: 'skip', to: 'SUMMARY' });
  await open('ContestResultsScreen', { contestUid: quizUid });
  await screen.findByText('Leaderboard');
  await tapButton('Back');
  expect(selectAccessControl(store.getState(), goalUid)).toMatchObject({
    is_first_contest: false,
    has_attempted_contest: true,
  });
});

it('retries past results that failed, and shows a question as saved only after the server’s response', async () => {
  const { openHome, service, store } = await openContests();
  await openHome();
  service.faults.add({ path: 'ended_quiz_details', response: 400, times: 1 });
  await tapText(/^All India Mega Vantor/);
  await tapButton('Try Again');
  await tapText('View solutions');
  service.faults.add({ path: 'add_to_saved', response: 400, times: 1 });
  await tapButton('Save');
  await waitFor(() => expect(service.faults.list()).toEqual([]));
  await act(async () => {});
  expect(screen.queryByText('Saved')).toBeNull();
  await waitFor(async () => {
    await tapButton('Save');
    screen.getByText('Saved');
  });
  // If they can't be loaded again, both pages show what they had.
  act(() => void store.dispatch(back()));
  act(() => void store.dispatch(back()));
  service.faults.add({ response: 400 });
  await tapText(/^All India Mega Vantor/);
  await tapText('View solutions');
  await screen.findByText('Saved');
});

it('shows solutions in the language chosen for this contest, not for another one', async () => {
  const { openHome, store } = await openContests();
  const choose = (uid?: string) => act(() => store.dispatch(chooseQuestionLanguage('contest', uid, 2)));
  const textsInHindi = () => document.body.textContent?.match(/\p{Script=Devanagari}+/gu)?.length ?? 0;
  await openHome();
  await tapText(/^All India Mega Vantor/);
  await tapText('View solutions');
  await screen.findAllByText('Save');
  const before = textsInHindi();
  choose('OTHER');
  expect(textsInHindi()).toBe(before);
  choose(`CON${goalUid}4`);
  expect(textsInHindi()).toBeGreaterThan(before);
});

it('reports an issue with a solution, also after the reasons failed to load at first', async () => {
  const { openHome, service, sent } = await openContests();
  await openHome();
  await tapText(/^All India Mega Vantor/);
  service.faults.add({ path: 'test_question_solution', response: 400, times: 1 });
  await tapText('View solutions');
  await tapButton('More options');
  await tapText('Report an issue');
  await tapText('The answer is wrong');
  service.faults.add({ path: 'FBSOLUTION', response: 400, times: 1 });
  await tapButton('Report');
  await screen.findByText('This failure was asked for');
  await tapButton('Report');
  await waitFor(() => expect(screen.queryByText('What seems to be the problem?')).toBeNull());
  expect(screen.queryByText('Question Reported')).toBeNull();
  expect(sent('FBSOLUTION').map(({ status }) => status)).toEqual([400, 200]);
  const event = hostCalls.find(({ args }) => args[0] === 'Vantor - Question Reported');
  expect(JSON.stringify(event?.args)).toContain('The answer is wrong');
});

it('enrols in the next contest of the learner’s class while the goal’s next one is another', async () => {
  const { store, service } = createTestStore({ learner: 'lightEdition' });
  const { handle } = service;
  vi.spyOn(service, 'handle').mockImplementation(async (request) =>
    request.url.includes('contest/upcoming/')
      ? Response.json({ uid: 'OTHER', name: 'For class 11', code: 'OTHER1' })
      : handle(request),
  );
  const { data: contest } = (await store.dispatch(fetchUpcomingContestSummary(goalUid, 'CLASS12'))) ?? {};
  if (!contest) throw new Error('No contest is planned');
  const enrolment = { type: 'CREDITS', screenName: 'ContestResultsScreen' } as const;
  expect(await store.dispatch(enrolInContest(contest, enrolment))).toEqual({ isEnrolled: true });
});

it('retries a free enrolment that failed, and takes no credits for it', async () => {
  const { openHome, service, store, sent } = await openContests('lightEdition');
  await openHome(-86_400);
  service.faults.add({ path: '/save/', response: 400, times: 1 });
  await tapText('Enroll now');
  await waitFor(() => expect(store.getState().error.api_error).not.toBeNull());
  await tapText('Enroll now');
  await screen.findByText(/Awesome, You’re in!/);
  expect(sent('/save/')).toHaveLength(2);
  expect(selectUser(store.getState())?.credits).toBe(90);
});

it('keeps solution feedback that failed to send, and closes once it is sent', async () => {
  const { open, service, store, openRoutes, sent } = await openContests();
  await open('ContestSolutionFeedbackScreen', { questionUid: 'QST1' });
  await tapText('No');
  await tapText('Too fast');
  service.faults.add({ path: 'FBVIDEO', response: 400, times: 1 });
  await tapText('Submit');
  await waitFor(() => expect(store.getState().error.api_error?.message).toBe('This failure was asked for'));
  await tapText('Submit');
  await waitFor(() => expect(openRoutes()).toEqual(['Main']));
  expect(sent('FBVIDEO').at(-1)?.body).toMatchObject({
    choice_id: 2,
    object_id: 'QST1',
    options: [{ name: 'Too fast' }],
  });
});

it('requests each period of the rating once, and the leaderboard once in all', async () => {
  const { open, sent } = await openContests();
  await open('MyContestRatingScreen', { goalUid });
  await screen.findByText('Highest rating');
  await tapButton('Last 30 days');
  await tapText('Last 7 days');
  await tapButton('Last 7 days');
  tap(await screen.findByRole('radio', { name: /Last 30 days/ }));
  await tapText('See leaderboard');
  await screen.findByText('#4');
  expect(sent('contest/leaderboard')).toHaveLength(1);
  expect(sent('time_period=7')).toHaveLength(1);
  // The second is the leaderboard's, for the learner's own row.
  expect(sent('time_period=30')).toHaveLength(2);
});

it('shows the statistics to a learner with any plan, also for a goal that it does not cover', async () => {
  const { open } = await openContests();
  await open('MyContestRatingScreen', { goalUid: fixtures.goalWithoutPlan.uid });
  await screen.findByText('Highest rating');
  expect(screen.queryByLabelText('Locked')).toBeNull();
});

it('opens the next contest on top of the results after the learner has chosen a language', async () => {
  const { open, command, openRoutes, store } = await openContests();
  const [, next] = contests;
  store.dispatch(setContestGoalUid(goalUid));
  await command({ command: 'skip', to: 'SUMMARY' });
  await command({ command: 'startIn', seconds: 100, code: next?.code });
  await open('ContestResultsScreen', { contestUid: `LQZ${goalUid}1` });
  vi.spyOn(Math, 'random').mockReturnValue(0);
  await tapText('Start');
  await tapText('English');
  await screen.findByText(/ live$/);
  expect(openRoutes()).toEqual(['Main', 'ContestResultsScreen', 'ContestWaitingScreen']);
});
