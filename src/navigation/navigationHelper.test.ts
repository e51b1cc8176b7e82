import { EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, eventBus } from '@kovani/app/services/eventBus';
import { navigationMiddleware, navReducer, setAppRouter } from '@kovani/app/store/slices/nav';
import { onLeaveApp } from '@kovani/platform/device/backKey';
import { installHost } from '@kovani/platform/host';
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

/** The navigation object of the route in front, on a store of its own. */
function openApp() {
  const store = createStore(combineReducers({ nav: navReducer }), applyMiddleware(navigationMiddleware));
  const routes = () => store.getState().nav.routes;
  const front = (): Navigation => {
    const route = routes().at(-1);
    if (!route) throw new Error('Nothing is open');
    return createNavigation(store, route);
  };
  return { routes, front, names: () => routes().map(({ routeName }) => routeName) };
}

const toast = () => document.querySelector('[role=status]')?.textContent;

it('says so when a page is not there yet', () => {
  const { front, names } = openApp();
  expect(navigationHelper.gotoInvite(front(), 'Get_Credits')).toBe(false);
  expect(toast()).toBe("This page isn't available in the app yet.");
  expect(names()).toEqual(['Main']);
});

it.each<[string, (navigation: Navigation) => unknown, object]>([
  [
    'a story counts more than an id',
    (navigation) => navigationHelper.gotoStory(navigation, { uid: 'S1' }, 'S2'),
    { key: 'StoryComments_S1', params: { storyId: 'S1', storyIndex: 0 } },
  ],
  [
    'a list has its own key',
    (navigation) => navigationHelper.gotoList(navigation, 'L1'),
    { key: 'list_L1', params: { uid: 'L1', slug: '', isFromMyLibrary: false } },
  ],
  [
    'an old quiz result stands above',
    (navigation) => navigationHelper.gotoQuizResultOldScreen(navigation, 'Q1'),
    { key: 'QuizResultsOldScreen_Q1' },
  ],
  [
    'but takes the place of the quiz',
    (navigation) => navigationHelper.gotoQuizResultOldScreen(navigation, 'Q1', true),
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
  vi.useRealTimers();
  expect(names()).toEqual(['Main', 'BundlePlansSelectionScreen', 'BundlePlansSelectionScreen']);
});

describe('the class player', () => {
  const item = { lpss: 'home', properties: { uid: 'C1', title: 'Waves', author: { uid: 'E1' } } };
  const openZelraLesson = vi.fn((...[, , , , , opened]: readonly unknown[]) => {
    if (typeof opened === 'function') opened(true, '/classes', false, { size: 1 }, {});
  });

  it('opens with what the host knows of the class', async () => {
    installHost({ Activity: { openZelraLesson } });
    const { front, routes } = openApp();
    navigationHelper.goToZelraLesson(front(), item, 'COURSE', 'GOAL');
    await vi.waitFor(() => expect(routes()).toHaveLength(2));
    expect(routes()[1]).toMatchObject({
      routeName: 'LiveClass',
      key: 'zelra_live_class',
      params: {
        courseId: 'COURSE',
        lesson: { name: 'Waves' },
        isDownloaded: true,
        analyticsData: { lpss: 'home' },
      },
    });
  });

  it('holds one session at a time, which knows nothing of the last one', async () => {
    const { front, routes } = openApp();
    await navigationHelper.gotoLiveScreen(front(), 'COURSE', {});
    front().navigate('Updates');
    await navigationHelper.gotoLiveMentoringLiveClassScreen(front(), { uid: 'TALK' }, {}, 'GOAL', true);
    expect(routes()).toHaveLength(2);
    expect(routes()[1]?.params).toMatchObject({ objectUid: 'TALK', courseId: undefined });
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

it.each([
  ['Test1', { lessonsWatched: 0, video_data: { distribution_key: 'K', post: 'P' } }, [], 'gotoCourse'],
  ['Test1', { lessonsWatched: 2, video_data: { distribution_key: 'K', post: 'P' } }, [], 'lesson P'],
  ['Control', { video_data: { distribution_key: 'K', post: 'P' } }, [], 'lesson P'],
  ['Control', {}, [{ video_type: 1, distribution_key: 'K' }], 'lesson [object Object]'],
  ['Control', {}, [{ video_type: 2, distribution_key: 'K' }], 'gotoCourse'],
])('a free course in the variation %s with %j', (variation, progress, posts, opened) => {
  const calls: string[] = [];
  installHost({
    Activity: {
      gotoCourse: () => void calls.push('gotoCourse'),
      gotoLessonWithDistributionAndExtraData: (post) => void calls.push(`lesson ${post}`),
    },
  });
  const answering = eventBus.subscribe(EVENT_BUS_COURSE_LESSON_EXPERIMENT_1_CALLBACK, (answer) =>
    answer(variation),
  );
  navigationHelper.gotoCourse(openApp().front(), { uid: 'C1', progress, posts });
  answering.remove();
  expect(calls).toEqual([opened]);
});

describe('addresses', () => {
  it.each([
    ['https://kovani.example/list/physics/L1?source=mail', 'list/physics/L1?source=mail'],
    ['https://www.kovani.example', ''],
    ['https://elsewhere.example/list/physics/L1', undefined],
    ['https://kovani.example@elsewhere.example/list/physics/L1', undefined],
    ['list/physics/L1', undefined],
    ['', undefined],
  ])('the path of %s', (address, path) => {
    expect(navigationHelper.getPath(address)).toBe(path);
  });

  it('open the route that they name, and set nothing else', () => {
    const { front, routes } = openApp();
    const address = 'https://kovani.example/list/physics/L1?uid=L2&goBack=now&slug';
    expect(navigationHelper.openScreenBasedOnUrl(front(), address)).toBe(true);
    expect(routes().at(-1)).toMatchObject({ key: `List_${address}`, params: { slug: 'physics', uid: 'L2' } });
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
  ])('%s means the tab %i', (address, index) => {
    expect(getTabIndexForUrl(address)).toBe(index);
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

  it('of the free home are three', () => {
    expect([2, 3].map(getTabRouteNameForFree)).toEqual(['AccountHome', undefined]);
  });

  it.each([
    [subscribed, 'ZelraDrawer', 1, 'ZelraDrawer', 'SyllabusHome'],
    [{ isNonTestPrep: true }, undefined, 0, 'ZelraMainNonExam', 'ZelraBrowseUnsubscribed'],
    [subscribed, '__proto__', 99, 'ZelraDrawer', undefined],
  ])('the home of %j in %s at %i', (goal, drawer, index, routeName, tab) => {
    expect(goalHomeTarget(goal, drawer, index)).toEqual({ routeName, action: tab && { routeName: tab } });
  });
});

describe('a screen', () => {
  it('leaves the app only when nothing lies beneath', () => {
    const leave = vi.fn();
    onLeaveApp(leave);
    const { front, names } = openApp();
    navigationHelper.gotoList(front(), 'L1');
    front().replace('QuizResultOld');
    const result = front();
    navigationHelper.handleBackListeners({ navigation: result });
    navigationHelper.handleBackListeners({ navigation: result });
    expect([names(), leave.mock.calls.length]).toEqual([['Main'], 0]);
    navigationHelper.handleBackListeners({ navigation: front() });
    expect(leave).toHaveBeenCalledOnce();
  });

  it('is told when it is covered and when it is back in front', () => {
    const { front } = openApp();
    navigationHelper.gotoList(front(), 'L1');
    const list = front();
    const heard: string[] = [];
    list.addListener('focus', () => heard.push('focus'));
    const blur = list.addListener('blur', () => heard.push('blur'));
    navigationHelper.gotoList(front(), 'L2');
    navigationHelper.gotoList(front(), 'L3');
    front().pop(2);
    blur.remove();
    list.goBack();
    expect(heard).toEqual(['focus', 'blur', 'focus']);
  });
});
