/*
 * Checks the router through its public methods, with one small tree of navigators. Most tests fold
 * a list of actions over the same start state and compare a drawing of the open routes, or look up
 * a screen by its visit number. That number tells whether a screen was kept or opened anew, which
 * a route name can't show. Two tests feed in pseudo-random actions or paths from a fixed seed, so
 * a failure repeats on the next run.
 */
import { describe, expect, it } from 'vitest';
import { back, type NavAction, navigate, OPEN_DRAWER, RESET, SET_BUSY, show } from './actions';
import { createRouter } from './createRouter';
import { findVisit, getActiveRouteName } from './levels';
import type { NavState, RouteLevel, RouterNavigator } from './types';

/**
 * The first name is the route that the stack opens with, as no initial route is set.
 */
const stack = (...names: readonly string[]): RouterNavigator => ({
  kind: 'stack',
  routes: Object.fromEntries(names.map((name) => [name, {}])),
});

const tabs: RouterNavigator = {
  kind: 'tabs',
  routes: {
    ScheduleHome: { navigator: stack('Schedule') },
    SyllabusHome: { navigator: stack('Groups', 'Topic') },
  },
};

/**
 * Main comes first and so is the initial route. Course counts as the same page whenever `uid`
 * matches, while Test, without `page`, compares all its parameters. Test is declared before
 * AllTests although "test/:uid" also fits "test/all", so the link tests depend on the sorting of
 * patterns and not on this order.
 */
const router = createRouter({
  kind: 'stack',
  routes: {
    Main: {},
    Home: { navigator: { kind: 'drawer', routes: { Tabs: { navigator: tabs } } } },
    Course: { path: 'course/:slug/:uid', linkParams: ['source'], page: ['uid'] },
    Test: { path: ['test/:uid', 'test/:uid/results'] },
    AllTests: { path: 'test/all' },
    Profile: {},
  },
});

/**
 * No state is passed, so the type of the action doesn't matter: the result is Main alone, with
 * visit 1.
 */
const start = router.getStateForAction({ type: 'start' });

const next = (state: NavState, action: NavAction) => router.getStateForAction(action, state);

/**
 * Can share `start` between tests because the router copies what it changes and leaves the old
 * state as it was.
 */
const after = (...actions: readonly NavAction[]) => actions.reduce(next, start);

/** The open routes from the bottom up, such as "Main Home(Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups)))". */
function draw({ routes, index }: RouteLevel): string {
  const names = routes.map((route, place) => {
    const inner =
      route.routes && route.index !== undefined
        ? `(${draw({ routes: route.routes, index: route.index })})`
        : '';
    // The star marks the active route of each level, so a nested drawing has several. The focused
    // screen is the one reached by following the stars inwards from the outer level.
    return `${place === index ? '*' : ''}${route.routeName}${inner}`;
  });
  return names.join(' ');
}

const course = (uid: string | number, more = {}) =>
  navigate({ routeName: 'Course', params: { uid, ...more } });
/**
 * The `uid` is the one that `course('A')` uses, so replacing by Course asks for a page that may
 * already be open.
 */
const replaceWith = (routeName: string) =>
  ({ type: 'ReplaceCurrentScreen', routeName, params: { uid: 'A' } }) as const;
const popMany = (numberOfPops?: number) =>
  ({ type: 'PopToScreen', routeName: 'Main', index: 0, params: { numberOfPops } }) as const;
const home = navigate({ routeName: 'Home' });
const HOME_ON_TEST = 'Test *Home(*Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups)))';
const topic = navigate({ routeName: 'Topic', params: { uid: 'T' } });

describe('open routes', () => {
  // Rows that name a visit rely on the order of opening. In "replacing a covered page", Main is 1,
  // Course A 2, Test 3 and Course B 4. Visit 3 asks for Course A, which is open already, so Test
  // just closes and Course B stays focused.
  it.each<[string, readonly NavAction[], string]>([
    ['two courses on top of each other', [course('A'), course('B')], 'Main Course *Course'],
    ['the first course again: back to it', [course('A'), course('B'), course('A')], 'Main *Course'],
    ['a double tap', [course('A'), course('A')], 'Main *Course'],
    [
      'a page from a card, then from a link: back to it',
      [course('7', { title: 'Optics', onClose() {} }), home, course(7, { slug: 'optics' })],
      'Main *Course',
    ],
    [
      'two pages of a route that names no parameters',
      [navigate({ routeName: 'Test', params: { part: 1 } }), navigate({ routeName: 'Test' })],
      'Main Test *Test',
    ],
    ['an unknown route', [navigate({ routeName: 'constructor' })], '*Main'],
    ['replacing the only route', [replaceWith('Test')], '*Test'],
    [
      'replacing by a page that is open below: back to it',
      [course('A'), course('B'), navigate({ routeName: 'Test' }), replaceWith('Course')],
      'Main *Course',
    ],
    [
      'replacing a covered page by one that is open',
      [course('A'), navigate({ routeName: 'Test' }), course('B'), { ...replaceWith('Course'), visit: 3 }],
      'Main Course *Course',
    ],
    ['replacing by an unknown route', [course('A'), replaceWith('Nowhere')], 'Main *Course'],
    ['popping two', [course('A'), course('B'), popMany(2)], '*Main'],
    ['popping more than there are', [course('A'), popMany(7)], '*Main'],
    ['popping none', [course('A'), popMany(0), popMany()], 'Main *Course'],
    ['back', [course('A'), course('B'), back()], 'Main *Course'],
    ['back on a replaced route', [course('A'), replaceWith('Test'), back()], '*Main'],
    ['back on the first route', [back()], '*Main'],
    [
      'resetting, without unknown routes',
      [course('A'), { type: 'Navigation/RESET', routes: [{ routeName: 'Gone' }, { routeName: 'Profile' }] }],
      '*Profile',
    ],
    ['resetting to nothing', [course('A'), { type: 'Navigation/RESET', routes: [] }], 'Main *Course'],
    ['a home', [home], 'Main *Home(*Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups)))'],
    [
      'a screen of another tab',
      [home, topic],
      'Main *Home(*Tabs(ScheduleHome(*Schedule) *SyllabusHome(Groups *Topic)))',
    ],
    [
      'back inside a tab',
      [home, topic, back()],
      'Main *Home(*Tabs(ScheduleHome(*Schedule) *SyllabusHome(*Groups)))',
    ],
    [
      'back on another tab',
      [home, topic, back(), back()],
      'Main *Home(*Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups)))',
    ],
    ['back on the first tab', [home, back()], '*Main'],
    [
      'a tab from a screen above the home',
      [home, course('A'), navigate({ routeName: 'SyllabusHome' })],
      'Main *Home(*Tabs(ScheduleHome(*Schedule) *SyllabusHome(*Groups)))',
    ],
    [
      'a home opened at a tab',
      [navigate({ routeName: 'Home', action: { routeName: 'SyllabusHome' } })],
      'Main *Home(*Tabs(ScheduleHome(*Schedule) *SyllabusHome(*Groups)))',
    ],
    [
      'replacing inside a tab',
      [home, topic, replaceWith('Groups')],
      'Main *Home(*Tabs(ScheduleHome(*Schedule) *SyllabusHome(Groups *Groups)))',
    ],
  ])('%s', (_, actions, open) => {
    expect(draw(after(...actions))).toBe(open);
  });
});

describe('a busy screen', () => {
  // Opened third, after Main and its page.
  const profile = navigate({ routeName: 'Profile' });
  // Acts on the screen with this visit number, focused or not. An unknown number changes nothing.
  const busy = (visit: number, isBusy = true) => ({ type: SET_BUSY, visit, isBusy }) as const;
  // Each row below continues from here: Main is 1, Course A 2 and the busy Test 3. The next screen
  // to open gets 4, which is why `busy(4)` means Profile.
  const test = [course('A'), navigate({ routeName: 'Test' }), busy(3)];

  // In "leaves its place to a busy one", Course B takes over the busy mark of Test, under Profile.
  // Opening Course A then pops both, and only Course B is put back, below Course A. Without the
  // mark the drawing would be "Main *Course". In "comes back before a home", going back from Home
  // moves it below Test instead of closing it, so Home is there when Test is left.
  it.each<[string, readonly NavAction[], string]>([
    ['stays under a page opened further down', [course('A')], 'Main Test *Course'],
    ['comes to the front as it is', [profile, navigate({ routeName: 'Test' })], 'Main Course *Test'],
    ['comes to the front by its number', [profile, show(3)], 'Main Course *Test'],
    ['stays under a new home', [profile, { type: RESET, routes: [{ routeName: 'Home' }] }], HOME_ON_TEST],
    [
      'comes back before a home that covers it, which then lies below',
      [{ type: RESET, routes: [{ routeName: 'Home' }] }, back()],
      'Home(*Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups))) *Test',
    ],
    [
      'comes back from a link in the same way',
      [{ type: RESET, routes: [{ routeName: 'Home' }] }, profile, navigate({ routeName: 'Test' })],
      'Home(*Tabs(*ScheduleHome(*Schedule) SyllabusHome(*Groups))) *Test',
    ],
    ['stays when a page below it closes', [back({ visit: 2 })], 'Main *Test'],
    [
      'stays when a page below it is replaced',
      [{ ...replaceWith('Profile'), visit: 2 }],
      'Main Profile *Test',
    ],
    ['closes itself, but not the page above it', [profile, back({ visit: 3 })], 'Main Course *Profile'],
    [
      'leaves its place to a busy one, though covered',
      [profile, { ...replaceWith('Course'), params: { uid: 'B' }, visit: 3 }, course('A')],
      'Main Course *Course',
    ],
    ['closes by the back key', [back()], 'Main *Course'],
    ['closes like any other afterwards', [busy(3, false), course('A')], 'Main *Course'],
    ['keeps its place under another one', [profile, busy(4), course('A')], 'Main Test Profile *Course'],
  ])('%s', (_, actions, expected) => {
    const state = after(...test, ...actions);
    expect(draw(state)).toBe(expected);
    // A name in the drawing could belong to a newly opened Test. Visit 3 shows that it is still
    // the same screen.
    if (expected.includes('Test')) expect(findVisit(state, 3)?.routeName).toBe('Test');
  });
});

it('leads to the page asked for and keeps busy ones, whatever happens', () => {
  let seed = 5;
  // Gives a number from 0 to `below` - 1. The product stays below 2 ** 53, so the arithmetic is
  // exact and the sequence is the same on each run.
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  let state = start;
  for (let count = 0; count < 20_000; count++) {
    const target = { routeName: ['Course', 'Test', 'Profile'][random(3)] ?? '', params: { uid: random(4) } };
    const visit = state.routes[random(state.routes.length)]?.visit ?? 0;
    // The whole list is built on each pass before one entry is picked, so a pass takes five random
    // numbers whichever action it runs. A `closing` of 0 means that no screen is meant to close,
    // as visit numbers start at 1.
    const { action, closing } = [
      { action: navigate(target), closing: 0 },
      { action: { type: 'ReplaceCurrentScreen', ...target, visit } as const, closing: visit },
      { action: { type: RESET, routes: [target] } as const, closing: 0 },
      { action: back({ visit }), closing: visit },
      { action: { type: SET_BUSY, visit, isBusy: random(2) > 0 } as const, closing: 0 },
    ][random(5)] ?? { action: home, closing: 0 };
    const before = state;
    state = next(before, action);
    const isOpen = (wanted: number) => state.routes.some((route) => route.visit === wanted);
    // A busy route may disappear only if the action named it. Each new state is checked against
    // the one just before it.
    expect(
      before.routes.filter((route) => route.isBusy && route.visit !== closing && !isOpen(route.visit)),
    ).toEqual([]);
    const pages = state.routes.map((route) => `${route.routeName} ${route.params.uid}`);
    // Route name and `uid` together identify a page here, so a repeated text would mean that the
    // same page is open twice.
    expect(new Set(pages).size).toBe(pages.length);
    if (action.type === 'Navigation/NAVIGATE') expect(state.routes.at(-1)).toMatchObject(target);
  }
});

describe('a screen remounts', () => {
  // A new visit number stands for a remount, since a reused route keeps its number.
  const topVisit = (state: NavState) => state.routes.at(-1)?.visit;

  // The last column tells whether a new number is expected. Each action asks for Course A, which
  // is open already, so the stack keeps two routes either way. Replacing Course by itself gives a
  // new one because the replaced route is left out of the search for an open page.
  it.each<[string, NavAction, boolean]>([
    ['when its parameters ask for something else', course('A', { lesson: { uid: 'L2' } }), true],
    ['but not for equal ones', course('A', { lesson: { uid: 'L1' } }), false],
    ['but not for a new callback', course('A', { lesson: { uid: 'L1' }, onDone: () => 2 }), false],
    ['when it is replaced by itself', replaceWith('Course'), true],
  ])('%s', (_, action, isNew) => {
    const opened = after(course('A', { lesson: { uid: 'L1' }, onDone: () => 1 }));
    const asked = next(opened, action);
    expect(topVisit(asked) !== topVisit(opened)).toBe(isNew);
    // Nothing is left of what it was opened with before.
    if (isNew) expect(action).toMatchObject({ params: asked.routes.at(-1)?.params });
    expect(asked.routes).toHaveLength(2);
  });
});

it('keeps every route but the one whose parameters change', () => {
  const opened = after(home, course('A'), course('B'));
  // Looked up by place, because Home also uses up numbers for the routes inside it: Home is 2, its
  // inner routes 3 to 7, and Course A 8.
  const visit = opened.routes[2]?.visit ?? 0;
  const changed = next(opened, { type: 'Navigation/SET_PARAMS', visit, params: { title: 'Optics' } });
  expect(findVisit(changed, visit)?.params).toEqual({ uid: 'A', title: 'Optics' });
  // Compares by identity. Only Course A, at index 2, becomes a new record; an equal copy of
  // another route would fail here.
  expect(changed.routes.map((route, index) => route === opened.routes[index])).toEqual([
    true,
    true,
    false,
    true,
  ]);
});

it('opens the active home’s drawer, and closes it on back or navigate', () => {
  // Home lies directly on Main, at index 1, and its flag can be read there even while Course
  // covers it.
  const isOpen = (...actions: readonly NavAction[]) =>
    after(home, ...actions).routes[1]?.isDrawerOpen ?? false;
  const open = { type: OPEN_DRAWER } as const;
  // In the last case Course is in front and has no navigator inside, so the request to open a
  // drawer changes nothing.
  expect([isOpen(open), isOpen(open, back()), isOpen(open, course('A')), isOpen(course('A'), open)]).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

it('returns the same state for an unrelated action', () => {
  // `toBe` asks for the very same object, so an equal copy wouldn't pass.
  expect(router.getStateForAction({ type: 'app/UPDATE_DARK_MODE' }, start)).toBe(start);
});

describe('links', () => {
  // "C%2F1" stays one segment because the path is split before decoding, and "50%", which isn't a
  // valid escape, is kept as text. "course/optics" has two segments where the pattern needs three,
  // so it leads nowhere.
  it.each([
    ['course/optics/C1', 'Course', { slug: 'optics', uid: 'C1' }],
    ['/course/a%20b/C%2F1/', 'Course', { slug: 'a b', uid: 'C/1' }],
    ['course/50%/C1', 'Course', { slug: '50%', uid: 'C1' }],
    ['test/all', 'AllTests', {}],
    ['test/T1/results', 'Test', { uid: 'T1' }],
    ['course/optics', undefined, undefined],
    ['', undefined, undefined],
  ])('%s', (path, routeName, params) => {
    expect(router.getActionForPathAndParams(path)).toEqual(
      routeName && { type: 'Navigation/NAVIGATE', routeName, params },
    );
  });

  it('set only what the route declares for them', () => {
    // `__proto__` in an object literal sets the prototype, so `slug` is inherited here. Course
    // does accept a `slug`, but only own keys of the query are taken. `goBack` is an own key that
    // the route doesn't declare.
    const query = { uid: 'C2', source: 'mail', goBack: 'alert()', __proto__: { slug: 'inherited' } };
    expect(router.pickLinkParams('Course', query)).toEqual({ uid: 'C2', source: 'mail' });
  });

  it('resolve to a known route or to nothing, for any input', () => {
    // Mixes real segments with broken escapes, names that plain objects inherit, and pieces that
    // add extra slashes.
    const pieces = [
      'course',
      'test',
      'all',
      'results',
      '..',
      '%',
      '%E0%A4%A',
      ':uid',
      '__proto__',
      'constructor',
      '?',
      '#',
      '\0',
      '😀',
      '/',
      '',
    ];
    let seed = 7;
    const random = (below: number) => {
      seed = (seed * 48271) % 2147483647;
      return seed % below;
    };
    const known = new Set([undefined, 'Course', 'Test', 'AllTests']);
    for (let count = 0; count < 3000; count++) {
      // Joins up to five pieces; with none, the path is empty.
      const path = Array.from({ length: random(6) }, () => pieces[random(pieces.length)]).join('/');
      const action = router.getActionForPathAndParams(path);
      expect(known).toContain(action?.routeName);
      // Resolving isn't enough: the action must also bring its route to the front when run from
      // the start state.
      if (action) expect(getActiveRouteName(after(action))).toBe(action.routeName);
    }
  });
});
