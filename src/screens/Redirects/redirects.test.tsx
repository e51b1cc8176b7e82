import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import { HOST_LINK_KEY } from '@kovani/app/navigation/operations/urls';
import { back, navigate, SET_BUSY } from '@kovani/app/router/actions';
import type { RouteParams } from '@kovani/app/router/types';
import { withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { downloadHelper, onHostEvent } from '@kovani/platform/host';
import { readPath } from '@kovani/platform/read';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { passTime } from '@kovani/sample/passTime';
import { fixtures } from '@kovani/sample/service/fixtures';
import { LOW_LATENCY_RECORDING } from '@kovani/sample/service/records/schedule';
import { tapButton } from '@kovani/sample/tap';
import { emptyPage, openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { RedirectScreen } from './RedirectScreen';
import { redirectRoutes } from './routes';

async function openApp() {
  const app = await openTestApp({
    ...redirectRoutes,
    LiveClass: emptyPage,
    TestSeriesQA: emptyPage,
    TestSeriesInstructions: emptyPage,
    D7TestSeriesQA: emptyPage,
    SubjectiveTestQuestionScreen: emptyPage,
    ContestWaitingScreen: emptyPage,
    BookClassLanding: emptyPage,
    BookClassDetailScreen: emptyPage,
    GoalHome: emptyPage,
  });
  const open = (routeName: string, params?: RouteParams) =>
    app.open(routeName, params, params?.meta ? HOST_LINK_KEY : undefined);
  return { ...app, open };
}

const { goal, goalWithoutPlan, liveClass, openTest, openTestOnPaper, attemptedTest, contest } = fixtures;

const json = JSON.stringify;
const doubt = { solutionVideoUrl: 'https://videos.org/1.mp4', doubtImageUrl: 'https://pictures.org/1.png' };
const session = { uid: 'SESSION', educator: { first_name: 'Asha' } };

type Case = [title: string, routeName: string, params: RouteParams, target: string, given: RouteParams];

it.each<Case>([
  [
    'a class that the servers describe',
    'ClassDeeplinkRedirectionScreen',
    { uid: liveClass.uid, live_class_details: 'default', liveClassMetaData: json({ lpss: 'Search' }) },
    'LiveClass',
    { 'lesson.uid': liveClass.uid, 'analyticsData.lpss': 'Search' },
  ],
  [
    'a class with a low-latency stream',
    'ClassDeeplinkRedirectionScreen',
    { uid: LOW_LATENCY_RECORDING, liveClassMetaData: '{}' },
    'LiveClass',
    { 'lesson.isLlHLSEnabled': true },
  ],
  [
    'a class as the servers describe it, whatever the link says',
    'ClassDeeplinkRedirectionScreen',
    { uid: liveClass.uid, live_class_details: json({ uid: 'X', title: 'Buy my notes' }) },
    'LiveClass',
    { 'lesson.uid': liveClass.uid, 'lesson.name': liveClass.name },
  ],
  [
    'the solution of an own doubt',
    'DoubtSolutionRedirectionScreen',
    { lesson: json(doubt), ds_event_data: json({ lpss: 'ask_a_doubt' }) },
    'LiveClass',
    { 'lesson.video_url': doubt.solutionVideoUrl, isDoubtBrowse: false },
  ],
  [
    'the solution of a doubt with null as event data',
    'DoubtSolutionRedirectionScreen',
    { lesson: json(doubt), ds_event_data: 'null' },
    'LiveClass',
    { 'lesson.video_url': doubt.solutionVideoUrl },
  ],
  [
    'a session with a mentor',
    'LiveMentoringSessionScreen',
    { session: json(session), is_free_trial: 'true' },
    'LiveClass',
    { objectUid: 'SESSION', isLiveMentoring: true },
  ],
  [
    'the classes that learners of a goal book',
    'SpecialClassRedirectionScreen',
    { goalId: goalWithoutPlan.uid },
    'BookClassLanding',
    { uid: goalWithoutPlan.uid, slug: goalWithoutPlan.name },
  ],
  [
    'the bookable classes of the current goal',
    'SpecialClassRedirectionScreen',
    {},
    'BookClassLanding',
    { uid: goal.uid },
  ],
  [
    'the special classes of a goal without bookings',
    'SpecialClassRedirectionScreen',
    { goalId: fixtures.specialGoal.uid },
    'GoalHome',
    { goalId: fixtures.specialGoal.uid },
  ],
  [
    'a class to book',
    'SpecialClassDetailsLanding',
    { course: { uid: 'COURSE', goal: goalWithoutPlan } },
    'BookClassDetailScreen',
    { courseUid: 'COURSE', uid: goalWithoutPlan.uid },
  ],
  [
    'a new test',
    'TestSeriesRedirectionScreen',
    { quizId: openTest.uid, meta: '1' },
    'TestSeriesQA',
    { quizId: openTest.uid },
  ],
  [
    'a test that was taken before',
    'TestSeriesRedirectionScreen',
    { quizId: attemptedTest.uid, meta: '1' },
    'TestSeriesInstructions',
    { quizId: attemptedTest.uid },
  ],
  [
    'the page of a test whose link doesn’t say how to begin',
    'TestSeriesRedirectionScreen',
    { quizId: openTest.uid, isScholarship: 'true', goalUid: goal.uid },
    'TestSeriesInstructions',
    { quizId: openTest.uid, isScholarshipTest: true, goalUid: goal.uid },
  ],
  [
    'the page of a test on paper whose link doesn’t say how to begin',
    'TestSeriesRedirectionScreen',
    { quizId: openTestOnPaper.uid },
    'TestSeriesInstructions',
    { quizId: openTestOnPaper.uid },
  ],
  [
    'a test on paper',
    'TestSeriesRedirectionScreen',
    { quizId: openTestOnPaper.uid, meta: '1' },
    'SubjectiveTestQuestionScreen',
    { quizId: openTestOnPaper.uid },
  ],
  [
    'the test of the first week',
    'TestSeriesRedirectionScreen',
    { meta: SEGMENT_PROPERTY_KEYS.FEATURE_D7 },
    'D7TestSeriesQA',
    {},
  ],
  [
    'a contest',
    'VantorRedirectionScreen',
    { contestUid: contest.uid, goalUid: goal.uid, languageCode: -1 },
    'ContestWaitingScreen',
    { contestUid: contest.uid },
  ],
])('opens the destination of %s', async (_title, routeName, params, target, given) => {
  const { open, openRoutes, store } = await openApp();
  await open(routeName, params);
  await expect.poll(() => openRoutes().at(-1)).toBe(target);
  const opened = store.getState().nav.routes.at(-1)?.params;
  expect(Object.fromEntries(Object.keys(given).map((path) => [path, readPath(opened, path)]))).toEqual(given);
  if (target !== 'GoalHome') expect(openRoutes()).toEqual(['Main', target]);
});

const NOTHING = 'This could not be opened.';
const REFUSED = 'This failure was asked for';
const NOT_FOUND = "Looks like you're looking for something that doesn't exist.";

it.each<[routeName: string, params: RouteParams, failing?: string, text?: string]>([
  ['ClassDeeplinkRedirectionScreen', { uid: 'UNKNOWN' }, undefined, NOT_FOUND],
  ['ClassDeeplinkRedirectionScreen', { uid: '\ud800' }, undefined, NOT_FOUND],
  ['ClassDeeplinkRedirectionScreen', { uid: liveClass.uid, liveClassMetaData: '{"lpss"' }],
  ['DoubtSolutionRedirectionScreen', {}],
  ['LiveMentoringSessionScreen', { session: 'true' }],
  ['SpecialClassDetailsLanding', {}],
  ['SpecialClassRedirectionScreen', { goalId: 'constructor' }, undefined, NOT_FOUND],
  ['TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' }, 'get_questions', REFUSED],
  ['TestSeriesRedirectionScreen', { quizId: openTestOnPaper.uid, meta: '1' }, 'enroll', REFUSED],
  ['VantorRedirectionScreen', { contestUid: contest.uid, goalUid: goal.uid }, 'quizzes/join', REFUSED],
  ['FreePlatformLessonRedirection', {}, undefined, 'Malformed link. Please check the link'],
])(
  'returns from %s with %j when there is nothing to open',
  async (routeName, params, path, text = NOTHING) => {
    const { open, openRoutes, service, store } = await openApp();
    if (path) service.faults.add({ path, response: 400 });
    await open(routeName, params);
    await screen.findByText(text);
    await expect.poll(openRoutes).toEqual(['Main']);
    expect(store.getState().error.api_error).toBeNull();
  },
);

it.each([
  ['from a link in the host', 'leaves the app', `${HOST_LINK_KEY}free-lesson`, 1],
  ['from a page of the app', 'stays in it', undefined, 0],
])('opened %s with nothing to show, it %s', async (_from, _then, key, times) => {
  const { open, openRoutes, store } = await openApp();
  const leave = vi.fn();
  onLeaveApp(leave);
  await open('BookClassLanding');
  await act(async () => void store.dispatch(navigate({ routeName: 'FreePlatformLessonRedirection', key })));
  await expect.poll(openRoutes).toEqual(['Main', 'BookClassLanding']);
  expect(leave).toHaveBeenCalledTimes(times);
});

it('opens a running test on paper even if its report form fails to load', async () => {
  const { open, openRoutes, service, store } = await openApp();
  service.faults.add({ path: 'subjective_test_question', response: 400 });
  await open('TestSeriesRedirectionScreen', { quizId: openTestOnPaper.uid, meta: '1' });
  await expect.poll(openRoutes).toEqual(['Main', 'SubjectiveTestQuestionScreen']);
  expect(store.getState().error.api_error).toBeNull();
});

it.each([
  ['shows the evaluation of a test that can no longer be taken', 400, ['Main'], [openTest.uid]],
  ['resumes the attempt after a lost response', 'cut', ['Main', 'TestSeriesQA'], undefined],
] as const)('%s', async (_, response, routes, evaluated) => {
  const { open, openRoutes, service } = await openApp();
  service.faults.add({ path: 'enroll', response });
  await open('TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' });
  await expect.poll(openRoutes).toEqual(routes);
  const call = hostCalls.find(({ name }) => name === 'Activity.gotoTestEvaluationScreen');
  expect(call?.args).toEqual(evaluated);
});

it.each([
  ['enroll', 'TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' }, 'TestSeriesQA'],
  [
    'enroll',
    'TestSeriesRedirectionScreen',
    { quizId: openTestOnPaper.uid, meta: '1' },
    'SubjectiveTestQuestionScreen',
  ],
  [
    'quizzes/join',
    'VantorRedirectionScreen',
    { contestUid: contest.uid, goalUid: goal.uid },
    'ContestWaitingScreen',
  ],
])('offers to try again after a lost request to %s: %s %j', async (path, redirect, params, attempt) => {
  const { open, openRoutes, service } = await openApp();
  service.faults.add({ path, response: 'lost' });
  await open(redirect, params);
  await screen.findByText('Try Again');
  expect(hostCalls.map(({ name }) => name)).not.toContain('Activity.gotoTestEvaluationScreen');
  service.faults.clear();
  await tapButton('Try Again');
  await expect.poll(openRoutes).toEqual(['Main', attempt]);
});

/** For a moment. */
function loseConnection() {
  for (const isOnline of [false, true]) {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
    act(() => void window.dispatchEvent(new Event(isOnline ? 'online' : 'offline')));
  }
}

it.each([
  ['test', 'TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' }],
  ['contest', 'VantorRedirectionScreen', { contestUid: contest.uid, goalUid: goal.uid }],
])('begins no %s by itself, which might happen in a pocket', async (_, redirect, params) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, openRoutes, service } = await openApp();
  service.faults.add({ response: 'lost' });
  await open(redirect, params);
  await screen.findByText('Try Again');
  service.faults.clear();
  loseConnection();
  await passTime(60_000);
  expect(openRoutes()).toEqual(['Main', redirect]);
});

it.each([
  ['a class', 'ClassDeeplinkRedirectionScreen', { uid: liveClass.uid }, 'LiveClass'],
  ['special classes', 'SpecialClassRedirectionScreen', { goalId: goalWithoutPlan.uid }, 'BookClassLanding'],
])('opens %s by itself, but not in a pocket', async (_, redirect, params, target) => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { open, openRoutes, service } = await openApp();
  service.faults.add({ response: 'lost' });
  await open(redirect, params);
  await screen.findByText('Try Again');
  act(() => setAppCovered(true));
  service.faults.clear();
  loseConnection();
  await passTime(60_000);
  expect(openRoutes()).toEqual(['Main', redirect]);
  act(() => setAppCovered(false));
  await expect.poll(openRoutes).toEqual(['Main', target]);
});

it.each(['enroll', 'details'])('leads back to a running class after a lost request: %s', async (path) => {
  const { open, openRoutes, service, store } = await openApp();
  await open('LiveClass');
  const { visit } = store.getState().nav.routes.at(-1) ?? {};
  act(() => void store.dispatch({ type: SET_BUSY, visit, isBusy: true }));
  service.faults.add({ path, response: 'lost' });
  await open('TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' });
  await expect.poll(openRoutes).toEqual(['Main', 'LiveClass']);
  expect(service.requests.length).toBeGreaterThan(0);
});

it.each([
  ['TestSeriesQA', { quizId: openTest.uid }, { quizId: openTest.uid, meta: '1' }],
  [
    'SubjectiveTestQuestionScreen',
    { quizId: openTestOnPaper.uid },
    { quizId: openTestOnPaper.uid, meta: '1' },
  ],
  ['D7TestSeriesQA', { goalUid: goal.uid }, { meta: SEGMENT_PROPERTY_KEYS.FEATURE_D7 }],
])('returns to an open attempt instead of starting another: %s', async (attempt, params, link) => {
  const { open, openRoutes, service, store } = await openApp();
  await open(attempt, params);
  const { visit } = store.getState().nav.routes.at(-1) ?? {};
  act(() => void store.dispatch({ type: SET_BUSY, visit, isBusy: true }));
  await open('BookClassLanding');
  await open('TestSeriesRedirectionScreen', link);
  await expect.poll(openRoutes).toEqual(['Main', attempt]);
  expect(store.getState().nav.routes.at(-1)?.visit).toBe(visit);
  expect(service.requests).toEqual([]);
});

it.each([openTest, openTestOnPaper])('begins no attempt for a link in a post: $uid', async ({ uid }) => {
  const { openRoutes, service, store } = await openApp();
  const link = { routeName: 'TestSeriesRedirectionScreen', params: { quizId: uid, meta: '1' } };
  await act(async () => void store.dispatch(navigate(link)));
  await expect.poll(openRoutes).toEqual(['Main', 'TestSeriesInstructions']);
  expect(service.requests.filter(({ method }) => method !== 'GET')).toEqual([]);
});

it('opens the first-week test, which uses up no attempt, also from a link in the app', async () => {
  const { openRoutes, store } = await openApp();
  const params = { quizId: 'first-week', meta: SEGMENT_PROPERTY_KEYS.FEATURE_D7 };
  await act(async () => void store.dispatch(navigate({ routeName: 'TestSeriesRedirectionScreen', params })));
  await expect.poll(openRoutes).toEqual(['Main', 'D7TestSeriesQA']);
});

it('opens the class that the link names, also if its record lacks the uid', async () => {
  const { open, openRoutes, service, store } = await openApp();
  service.faults.add({ path: '/live/', nullField: 'uid' });
  await open('ClassDeeplinkRedirectionScreen', { uid: liveClass.uid });
  await expect.poll(openRoutes).toEqual(['Main', 'LiveClass']);
  expect(store.getState().nav.routes.at(-1)?.params).toMatchObject({ lesson: { uid: liveClass.uid } });
});

it('plays a downloaded class, also on a connection that doesn’t work', async () => {
  const { open, openRoutes, service, store } = await openApp();
  const { uid } = fixtures.watchedClass;
  downloadHelper.downloadZelraSubscriptionLesson?.(uid, {}, {}, () => {});
  await act(
    () =>
      new Promise<void>((resolve) => {
        onHostEvent('onLessonDownloadStateChange', (step) => step.currentDownloadState === 2 && resolve());
      }),
  );
  service.faults.add({ response: 'silent' });
  await open('ClassDeeplinkRedirectionScreen', { uid });
  await expect.poll(openRoutes).toEqual(['Main', 'LiveClass']);
  expect(store.getState().nav.routes.at(-1)?.params).toMatchObject({ isDownloaded: true, lesson: { uid } });
  expect(store.getState().error.api_error).toBeNull();
});

it('opens nothing after the learner has gone back', async () => {
  const { open, openRoutes, service, store } = await openApp();
  service.faults.add({ path: 'classes', delay: 20 });
  await open('ClassDeeplinkRedirectionScreen', { uid: liveClass.uid });
  await act(async () => void store.dispatch(back()));
  hostCalls.length = 0;
  await expect.poll(() => service.requests.filter(({ status }) => status === 200).length).toBe(2);
  await act(() => new Promise((resolve) => setTimeout(resolve, 20)));
  expect([openRoutes(), hostCalls]).toEqual([['Main'], []]);
});

it.each([
  ['TestSeriesRedirectionScreen', { quizId: openTest.uid, meta: '1' }],
  ['TestSeriesRedirectionScreen', { quizId: openTestOnPaper.uid, meta: '1' }],
  ['VantorRedirectionScreen', { goalUid: goal.uid, contestUid: contest.uid }],
])('doesn’t start an attempt for which it has no screen: %s %j', async (routeName, params) => {
  const { open, openRoutes, service } = await openTestApp(redirectRoutes);
  await open(routeName, params);
  await expect.poll(openRoutes).toEqual(['Main']);
  expect(service.requests.filter(({ method }) => method !== 'GET')).toEqual([]);
});

it('doesn’t close a page that was opened on top of it', async () => {
  const { open, openRoutes, service, store } = await openApp();
  service.faults.add({ delay: 300, response: 404 });
  await open('TestSeriesRedirectionScreen', { quizId: openTest.uid });
  await open('BookClassLanding');
  await screen.findByText(NOT_FOUND);
  expect(openRoutes().at(-1)).toBe('BookClassLanding');
  act(() => void store.dispatch(back()));
  expect(openRoutes()).toEqual(['Main']);
});

it('goes back when a redirect throws', async () => {
  class Broken extends RedirectScreen {
    protected override redirect = () => Promise.reject(new Error('Broken link'));
  }
  const { open, openRoutes } = await openTestApp({
    SpecialClassDetailsLanding: { load: async () => ({ default: withKvTheme(Broken) }) },
  });
  await open('SpecialClassDetailsLanding');
  await expect.poll(openRoutes).toEqual(['Main']);
  await screen.findByText(NOTHING);
});
