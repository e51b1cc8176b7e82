/*
 * Times the navigation reducer and the look-up of a path with a router of more than 150 pages. The
 * router is set first; the state is then built by reducing real actions: a start, the drawer and
 * 13 opened courses.
 */
import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import type { ScreenRoute } from '@kovani/app/navigation/types';
import { back, navigate } from '@kovani/app/router/actions';
import type { NavState } from '@kovani/app/router/types';
import { getAppRouter, navReducer, setAppRouter } from '@kovani/app/store/slices/nav';
import { compare } from '../compare';

/**
 * The promise never settles, so no screen can finish loading during the measurements.
 */
const page: ScreenRoute = { load: () => new Promise(() => {}), path: 'list/:slug/:uid' };
const otherPages = Object.fromEntries(
  Array.from({ length: 150 }, (_, index) => [`Page${index}`, { ...page, path: `page${index}/:slug/:uid` }]),
);
setAppRouter(createAppNavigator({ ...otherPages, Main: page, List: page, Schedule: page, Updates: page }));

const openCourse = (uid: string) =>
  navigate({
    routeName: 'List',
    key: `list_${uid}`,
    params: { uid, title: 'Waves', extraEventsData: { source: 'home' } },
  });

const start = navReducer(undefined, { type: 'start' });
const home = navReducer(start, navigate({ routeName: 'ZelraDrawer' }));
const deep = Array.from({ length: 13 }, (_, index) => openCourse(`L${index}`)).reduce<NavState>(
  navReducer,
  home,
);

/**
 * Repeats the work so that a short job fills a call, and returns the last result. The work runs
 * once even for a count of 0.
 */
const times = <Result>(count: number, work: () => Result) => {
  let result = work();
  for (let done = 1; done < count; done++) result = work();
  return result;
};

const otherAction = { type: 'user/LOAD_ME_SUCCESS', result: {} };
const types = new Set(['a', 'b', 'c']);

compare('1,000 actions that concern no route, against 1,000 look-ups in a set', {
  run: () => times(1000, () => navReducer(deep, otherAction)),
  // The set lacks this type, so the look-up fails and deep comes back uncopied.
  baseline: () => times(1000, () => (types.has(otherAction.type) ? { ...deep } : deep)),
});

compare('a page opened and left above 15 routes, against copying the routes twice', {
  // Each repetition starts from the same deep state, so the stack doesn't grow over the rounds.
  run: () => times(100, () => navReducer(navReducer(deep, openCourse('NEW')), back())),
  baseline: () =>
    times(100, () => {
      const opened = { ...deep, routes: [...deep.routes, { ...openCourse('NEW') }] };
      return { ...opened, routes: opened.routes.slice(0, -1) };
    }),
});

compare('a link found among 150 routes, against splitting it', {
  // Fits list/:slug/:uid with physics as the slug and L1 as the uid; the 150 other paths start
  // with page0 to page149 and can't match.
  run: () => times(100, () => getAppRouter().getActionForPathAndParams('list/physics/L1')),
  baseline: () => times(100, () => 'list/physics/L1'.split('/').map(decodeURIComponent)),
});
