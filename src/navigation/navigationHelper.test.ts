import { EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, eventBus } from '@kovani/app/services/eventBus';
import { navigationMiddleware, navReducer, setAppRouter } from '@kovani/app/store/slices/nav';
import { userReducer } from '@kovani/app/store/slices/user';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { type ActivityModule, installHost } from '@kovani/platform/host';
import { readText } from '@kovani/platform/read';
import { applyMiddleware, combineReducers, legacy_createStore as createStore } from 'redux';
import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest';
import { createAppNavigator } from './createAppNavigator';
import { createNavigation } from './createNavigation';
import {
  getTabIndexForUrl,
  getTabRouteNameForFree,
  getTabRouteNameForZelra,
  goalHomeTarget,
} from './homeTabs';
import { navigationHelper } from './navigationHelper';
import { openRoute, opens } from './operations/opens';
import { paramsReader } from './paramsReader';
import type { Navigation, ScreenRoute } from './types';

const screen: ScreenRoute = { load: () => new Promise(() => {}) };

beforeAll(() =>
  setAppRouter(
    createAppNavigator({
      Main: screen,
      List: { ...screen, path: 'list/:slug/:uid' },
      Schedule: screen,
      Updates: screen,
      StoryComments: screen,
      BundlePlansSelectionScreen: screen,
      QuizResultOld: screen,
      LiveClass: screen,
      LiveQuestionScreen: screen,
      ZelraCourseLandingScreen: screen,
    }),
  ),
);

afterEach(() => {
  installHost({});
  document.body.replaceChildren();
});

/** Creates a store; `front` returns the navigation object of its top route. */
function openApp() {
  const store = createStore(
    combineReducers({ nav: navReducer, user: userReducer }),
    applyMiddleware(navigationMiddleware),
  );
  const routes = () => store.getState().nav.routes;
  const front = (): Navigation => {
    const route = routes().at(-1);
    if (!route) throw new Error('Nothing is open');
    return createNavigation(store, route);
  };
  return { routes, front, names: () => routes().map(({ routeName }) => routeName) };
}

const toast = () => document.querySelector('[role=status]')?.textContent;

it('shows a toast for a route that is not registered', () => {
  const { front, names } = openApp();
  expect(navigationHelper.gotoInvite(front(), 'Get_Credits')).toBe(false);
  expect(toast()).toBe("This page isn't available in the app yet.");
  expect(names()).toEqual(['Main']);
});

it('refuses unknown route names', () => {
  const navigation = openApp().front();
  // @ts-expect-error Not a route name.
  expect(navigation.navigate('NoSuchRoute')).toBe(false);
  // @ts-expect-error Not a route name.
  expect(navigation.replace('NoSuchRoute')).toBe(false);
  // @ts-expect-error Not a route name.
  expect(navigation.reset([{ routeName: 'NoSuchRoute' }])).toBe(false);
});

it('compiles only with parameters that the route has', () => {
  const navigation = openApp().front();
  const misspelt = { uid: 'U1', typ: 'courses' };
  // @ts-expect-error The parameter is called "type".
  navigation.navigate('Report', { uid: 'U1', typ: 'courses' });
  // @ts-expect-error Misspelt in a spread object.
  openRoute(navigation, 'Report', { ...misspelt, type: 'user' });
  // @ts-expect-error Misspelt in an operation.
  opens('Report', (uid: string) => ({ uid, type: 'user', typ: 'courses' }));
  // @ts-expect-error Misspelt in a screen.
  paramsReader('Report', { typ: readText });
  // @ts-expect-error Required.
  openRoute(navigation, 'Report', { uid: 'U1' });
});

it.each<[string, (navigation: Navigation) => unknown, object]>([
  [
    'a story has its own key',
    (navigation) => navigationHelper.gotoStory(navigation, { uid: 'S1' }),
    { key: 'StoryComments_S1', params: { storyId: 'S1', storyIndex: 0 } },
  ],
  [
    'a list has its own key',
    (navigation) => navigationHelper.gotoList(navigation, 'L1'),
    { key: 'list_L1', params: { uid: 'L1', slug: '', isFromMyLibrary: false } },
  ],
  [
    'an old quiz result is pushed',
    (navigation) => navigationHelper.gotoQuizResultOldScreen(navigation, 'Q1'),
    { key: 'QuizResultsOldScreen_Q1' },
  ],
  [
    'an old quiz result replaces the quiz just taken',
    (navigation) => navigationHelper.gotoQuizResultOldScreen(navigation, 'Q1', { comingAfterQuiz: true }),
    { routeName: 'QuizResultOld', type: 'ReplaceCurrentScreen' },
  ],
  [
    'a live question replaces unless told not to',
    (navigation) => navigationHelper.gotoLiveQuestionScreen(navigation, 1, 'Q1'),
    { type: 'ReplaceCurrentScreen', params: { userType: 1, quizUid: 'Q1' } },
  ],
])('%s', (_, open, route) => {
  const { front, routes } = openApp();
  open(front());
  expect(routes().at(-1)).toMatchObject(route);
});

it('stacks the plan selection each time', () => {
  vi.useFakeTimers();
  const { front, names } = openApp();
  navigationHelper.gotoBundlePlansSelectionScreen(front(), 'P1', 'G1');
  vi.advanceTimersByTime(1);
  navigationHelper.gotoBundlePlansSelectionScreen(front(), 'P1', 'G1');
  expect(names()).toEqual(['Main', 'BundlePlansSelectionScreen', 'BundlePlansSelectionScreen']);
});

describe('the class player', () => {
  const item = { lpss: 'home', properties: { uid: 'C1', title: 'Waves', author: { uid: 'E1' } } };
  const openZelraLesson = vi.fn((...[, , , , , opened]: readonly unknown[]) => {
    if (typeof opened === 'function') opened(true, '/classes', false, { size: 1 }, {});
  });

  it('opens with the download details from the host', async () => {
    installHost({ Activity: { openZelraLesson } });
    const { front, routes } = openApp();
    navigationHelper.goToZelraLesson(front(), item, 'COURSE', 'GOAL');
    await vi.waitFor(() => expect(routes()).toHaveLength(2));
    expect(routes()[1]).toMatchObject({
      routeName: 'LiveClass',
      params: {
        sessionUid: 'C1',
        courseId: 'COURSE',
        lesson: { name: 'Waves' },
        isDownloaded: true,
        analyticsData: { lpss: 'home' },
      },
    });
  });

  it.each([
    ['its own page', { properties: { uid: 'C1', llhls: { is_enabled: true } } }, true],
    ['a schedule', { is_llhls_enabled: true, properties: { uid: 'C1', isLlHLSEnabled: false } }, true],
    ['a card', { properties: { uid: 'C1', isLlHLSEnabled: true } }, true],
    ['an ordinary class', { is_llhls_enabled: false, properties: { uid: 'C1', llhls: {} } }, false],
  ])('knows a low-latency stream from %s', async (_, given, isLlHLSEnabled) => {
    const { front, routes } = openApp();
    await navigationHelper.goToZelraLesson(front(), given, 'COURSE', 'GOAL');
    expect(routes().at(-1)?.params).toMatchObject({ lesson: { isLlHLSEnabled } });
  });

  it.each<[string, ActivityModule]>([
    ['never responds', { openZelraLesson() {}, openDoubtsLesson() {} }],
    ['lacks the methods', {}],
  ])('streams the class if the host %s', async (_, Activity) => {
    vi.useFakeTimers();
    installHost({ Activity });
    const openings = [
      (navigation: Navigation) => navigationHelper.goToZelraLesson(navigation, item, 'COURSE', 'GOAL'),
      (navigation: Navigation) => navigationHelper.goToDoubtSolutionVideo(navigation, 'solution.mp4'),
    ];
    for (const open of openings) {
      const { front, routes } = openApp();
      open(front());
      await vi.advanceTimersByTimeAsync(5000);
      expect(routes().at(-1)).toMatchObject({ routeName: 'LiveClass' });
      expect(routes().at(-1)?.params?.isDownloaded).toBeFalsy();
    }
  });

  it('stays closed if the learner goes elsewhere before the host responds', async () => {
    vi.useFakeTimers();
    installHost({ Activity: { openZelraLesson() {} } });
    const { front, names } = openApp();
    const opening = navigationHelper.goToZelraLesson(front(), item, 'COURSE', 'GOAL');
    front().navigate('Updates');
    await vi.advanceTimersByTimeAsync(5000);
    expect([await opening, names()]).toEqual([false, ['Main', 'Updates']]);
  });

  it('says so if the host doesn’t allow the class to open, nor forbid it', async () => {
    vi.useFakeTimers();
    installHost({
      OpenHouseModule: { proceedIfOpenHouseNotRunning: () => new Promise(() => {}) },
    });
    navigationHelper.gotoLiveScreen(openApp().front(), 'COURSE', {});
    await vi.advanceTimersByTimeAsync(10_000);
    expect(document.body.textContent).toContain('The class hasn’t opened yet');
  });

  it('stays closed while the learner stays in an audio room', async () => {
    installHost({
      Activity: { openZelraLesson },
      OpenHouseModule: { proceedIfOpenHouseNotRunning: () => Promise.reject(new Error('A room is running')) },
    });
    const { front, names } = openApp();
    expect(await navigationHelper.gotoLiveScreen(front(), 'COURSE', {})).toBe(false);
    expect(names()).toEqual(['Main']);
  });
});

const firstPost = { uid: 'P1', video_type: 1, distribution_key: 'K1' };

it.each([
  ['Test1', { lessonsWatched: 0, video_data: { distribution_key: 'K', post: 'P' } }, [], ['course', 'C1']],
  [
    'Test1',
    { lessonsWatched: 2, video_data: { distribution_key: 'K', post: 'P' } },
    [],
    ['lesson', 'P', 'K'],
  ],
  ['Control', { video_data: { distribution_key: 'K', post: 'P' } }, [], ['lesson', 'P', 'K']],
  ['Control', {}, [firstPost], ['lesson', firstPost, 'K1']],
  ['Control', {}, [{ video_type: 2, distribution_key: 'K' }], ['course', 'C1']],
])('a free course in the variation %s with %j', (variation, progress, posts, opened) => {
  const calls: unknown[] = [];
  installHost({
    Activity: {
      gotoCourse: (uid) => void calls.push(['course', uid]),
      gotoLessonWithDistributionAndExtraData: (post, key) => void calls.push(['lesson', post, key]),
    },
  });
  const experiment = eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (callback) =>
    callback(variation),
  );
  navigationHelper.gotoCourse(openApp().front(), { uid: 'C1', progress, posts });
  experiment.remove();
  expect(calls).toEqual([opened]);
});

describe('URLs', () => {
  it.each([
    ['https://kovani.example/list/physics/L1?source=mail', 'list/physics/L1?source=mail'],
    ['https://kovani.example/list/physics/L1#notes', 'list/physics/L1'],
    ['https://kovani.example/practice?color=#F00&goal=K', 'practice?color=#F00&goal=K'],
    ['https://www.kovani.example', ''],
    ['https://elsewhere.example/list/physics/L1', undefined],
    ['https://kovani.example@elsewhere.example/list/physics/L1', undefined],
    ['list/physics/L1', undefined],
    ['', undefined],
  ])('the path of %s', (url, path) => {
    expect(navigationHelper.getPath(url)).toBe(path);
  });

  it('open the route that they name, and set nothing else', () => {
    const { front, routes } = openApp();
    const url = 'https://kovani.example/list/physics/L1?uid=L2&goBack=now&slug';
    expect(navigationHelper.openScreenBasedOnUrl(front(), url)).toBe(true);
    expect(routes().at(-1)).toMatchObject({ routeName: 'List', params: { slug: 'physics', uid: 'L2' } });
    expect(routes().at(-1)?.params).not.toHaveProperty('goBack');
    expect(navigationHelper.openScreenBasedOnUrl(front(), 'https://kovani.example/unknown')).toBe(false);
  });

  it.each([
    ['https://kovani.example/goal/neet/KSCGY?change_tab=practice', 3],
    ['https://kovani.example/goal/neet/KSCGY/syllabus', 1],
    ['https://kovani.example/goal/neet/KSCGY/syllabus/topic/KSCGY3T4', 1],
    ['https://kovani.example/library', 1],
    ['https://kovani.example/goal/neet/KSCGY', 0],
    ['nonsense', 0],
  ])('%s means the tab %i', (url, index) => {
    expect(getTabIndexForUrl(url)).toBe(index);
  });
});

describe('home tabs', () => {
  const subscribed = { isSubscribed: true };

  it.each([
    [1, subscribed, 'SyllabusHome'],
    [0, subscribed, undefined],
    [3, subscribed, undefined],
    [5, subscribed, undefined],
    [3, { ...subscribed, isNonTestPrep: true }, 'UpdatesHome'],
    [1, { isNonTestPrep: true }, 'Subscription'],
    [3, undefined, 'Subscription'],
  ])('the number %i of %j is %s', (index, goal, name) => {
    expect(getTabRouteNameForZelra(index, goal)).toBe(name);
  });

  it('the free home has three', () => {
    expect([2, 3].map(getTabRouteNameForFree)).toEqual(['AccountHome', undefined]);
  });

  it.each([
    [subscribed, 'ZelraDrawer', 1, 'ZelraDrawer', 'SyllabusHome'],
    [{ isNonTestPrep: true }, undefined, 0, 'ZelraMainNonExam', undefined],
    [{ isZelraAvailable: false }, 'FreeDrawer', 1, 'NoZelra', 'LibraryHome'],
    [subscribed, '__proto__', 99, 'ZelraDrawer', undefined],
  ])('the home of %j in %s at %i', (goal, drawer, index, routeName, tab) => {
    expect(goalHomeTarget(goal, drawer, index)).toEqual({ routeName, action: tab && { routeName: tab } });
  });
});

describe('a screen', () => {
  it('exits the app only at the root', () => {
    const leave = vi.fn();
    onLeaveApp(leave);
    const { front, names } = openApp();
    navigationHelper.gotoList(front(), 'L1');
    front().replace('QuizResultOld', { quizId: 'Q1' });
    const result = front();
    navigationHelper.handleBackListeners({ navigation: result });
    navigationHelper.handleBackListeners({ navigation: result });
    expect([names(), leave.mock.calls.length]).toEqual([['Main'], 0]);
    navigationHelper.handleBackListeners({ navigation: front() });
    expect(leave).toHaveBeenCalledOnce();
  });

  it('gets blur and focus events', () => {
    const { front } = openApp();
    navigationHelper.gotoList(front(), 'L1');
    const list = front();
    const events: string[] = [];
    list.addListener('focus', () => events.push('focus'));
    const blur = list.addListener('blur', () => events.push('blur'));
    navigationHelper.gotoList(front(), 'L2');
    navigationHelper.gotoList(front(), 'L3');
    front().pop(2);
    blur.remove();
    list.goBack();
    expect(events).toEqual(['focus', 'blur', 'focus']);
  });
});
