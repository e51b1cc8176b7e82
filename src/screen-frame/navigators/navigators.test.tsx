/*
 * Runs the whole app against a test store, with stub pages in place of real screens. Tests move by
 * dispatching router actions or by clicking, then check three things: which page texts are in
 * view, which pages rendered, and what the header or tab bar offers. The stub page records its
 * renders and its navigation object under the route key, which lets a test act on behalf of a
 * page.
 */
import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import type { FeatureRoutes, Navigation, ScreenProps, ScreenRoute } from '@kovani/app/navigation/types';
import { back, navigate } from '@kovani/app/router/actions';
import { EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { setAppRouter } from '@kovani/app/store/store';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { installHost } from '@kovani/platform/host';
import { tapButton } from '@kovani/sample/tap';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { homeTabHeader } from '../headers/homeTabHeader';
import { App } from './App';

/** The key of each page, once per render. */
let rendered: string[] = [];
/**
 * The latest navigation object of each page, by route key. It isn't emptied between tests, so look
 * up only keys that the current test has opened.
 */
const navigations = new Map<string, Navigation>();

/**
 * The key appears in the text too, so two pages of the same route can be told apart.
 */
function Page({ navigation }: ScreenProps) {
  const { key } = navigation.state;
  rendered.push(key);
  navigations.set(key, navigation);
  return <P text={`page ${key}`} />;
}

/**
 * Spreading this into another route keeps the same `load` function, and loaded screens are cached
 * by that function. After its first load, the stub therefore renders without a placeholder.
 */
const page: ScreenRoute = { load: async () => ({ default: Page }) };

/**
 * `Main` is registered for every test and is the page the app starts on. The router is set before
 * rendering because later dispatches need it.
 */
async function openApp(routes: FeatureRoutes) {
  // Emptied before rendering, so a test's list starts with its own first page.
  rendered = [];
  const { store } = createTestStore();
  const navigator = createAppNavigator({ Main: page, ...routes });
  setAppRouter(navigator);
  // The key defaults to the route name, so `go('List')` shows "page List". Opening the same route
  // twice needs two keys.
  const go = (routeName: string, key = routeName, params = {}) =>
    act(async () => void store.dispatch(navigate({ routeName, key, params: { uid: key, ...params } })));
  // The async `act` also lets the stub's `load` promise settle before the test goes on.
  await act(async () => {
    render(
      <Provider store={store}>
        <App navigator={navigator} />
      </Provider>,
    );
  });
  return { store, go, goBack: () => act(async () => void store.dispatch(back())) };
}

/**
 * Covered pages stay in the document, so finding the text isn't enough: no element around it may
 * have `display: none`.
 */
const isVisible = (text: string) => {
  const element = screen.queryByText(text);
  return element !== null && element.closest('[style*="display: none"]') === null;
};

it('keeps covered screens mounted without re-rendering them', async () => {
  const { go, goBack } = await openApp({ List: page });
  await go('List', 'A');
  await go('List', 'B');
  expect([isVisible('page A'), isVisible('page B')]).toEqual([false, true]);
  await goBack();
  // Going back unmounts the page that was left, hence null for B, while A was only hidden.
  expect([isVisible('page A'), screen.queryByText('page B')]).toEqual([true, null]);
  // One render per page: neither covering A nor returning to it adds another.
  expect(rendered).toEqual(['Main', 'A', 'B']);
});

it('hides the dialog of a covered screen until that screen returns', async () => {
  const Asking = () => (
    <CustomModal showModal>
      <P text="Leave?" />
    </CustomModal>
  );
  const { go, goBack } = await openApp({ List: page, Lists: { load: async () => ({ default: Asking }) } });
  await go('Lists');
  await go('List');
  expect(isVisible('Leave?')).toBe(false);
  await goBack();
  expect(isVisible('Leave?')).toBe(true);
});

it('re-renders only the header when a screen sets its parameters', async () => {
  const { go } = await openApp({ List: page, Lists: { ...page, navigationOptions: { title: 'Lists' } } });
  await go('Lists');
  await go('List', 'A');
  // Drops the renders from opening the pages, so whatever is listed afterwards was caused by
  // `setParams`.
  rendered = [];
  await act(async () => navigations.get('A')?.setParams({ title: 'Optics' }));
  expect(screen.getByRole('heading', { name: 'Optics' })).toBeTruthy();
  expect(rendered).toEqual([]);
});

it('lets a screen override the back arrow', async () => {
  const { go } = await openApp({ List: page });
  await go('List', 'A');
  const goBack = vi.fn();
  await act(async () => navigations.get('A')?.setParams({ goBack }));
  // Scenes are drawn in route order, so the last button belongs to the top page.
  fireEvent.click(screen.getAllByRole('button', { name: 'Back' }).at(-1) as HTMLElement);
  expect(goBack).toHaveBeenCalledOnce();
});

it('tries again when a screen could not be loaded', async () => {
  // The wrapper is a new function, so the cache has no screen for it. The first call rejects, and
  // the retry falls through to the real loader.
  const load = vi.fn(page.load).mockRejectedValueOnce(new Error('No connection'));
  const { go } = await openApp({ List: { load } });
  await go('List', 'A');
  expect(screen.queryByText('page A')).toBeNull();
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Try Again' })));
  expect(isVisible('page A')).toBe(true);
});

it('leaves the screen beneath a sheet in view', async () => {
  const { go } = await openApp({ List: page, SubscriptionBSScreen: { ...page, isSheet: true } });
  await go('List', 'A');
  await go('SubscriptionBSScreen', 'sheet');
  // The sheet lets A show through, but A itself is opaque and hides Main.
  expect([isVisible('page A'), isVisible('page sheet'), isVisible('page Main')]).toEqual([true, true, false]);
});

it('locks to landscape while the class is focused', async () => {
  const { go, goBack } = await openApp({
    List: page,
    LiveClass: { ...page, isFullScreen: true, isLandscape: true },
  });
  // Records each lock in order, so a missing or repeated one fails the comparison.
  const turns: string[] = [];
  installHost({
    OrientationLocker: {
      lockToLandscape: () => void turns.push('landscape'),
      lockToPortrait: () => void turns.push('portrait'),
    },
  });
  await go('LiveClass');
  await go('List', 'A');
  await goBack();
  await goBack();
  // In order: the class opens, the list covers it, the class returns, the class closes.
  expect(turns).toEqual(['landscape', 'portrait', 'landscape', 'portrait']);
});

it('mounts tabs lazily and shows a toast for unregistered ones', async () => {
  const { go } = await openApp({ Schedule: page, Updates: page });
  await go('ZelraDrawer');
  // Updates is registered too, but isn't rendered until its tab is chosen.
  expect(rendered).toEqual(['Main', 'Schedule']);
  await act(async () => navigations.get('Schedule')?.setParams({ tabBarBadge: 3 }));
  await act(async () => fireEvent.click(screen.getByRole('tab', { name: 'Updates' })));
  expect([isVisible('page Schedule'), isVisible('page Updates')]).toEqual([false, true]);
  expect(screen.getByRole('tab', { name: 'Schedule, 3 new' }).getAttribute('aria-selected')).toBe('false');
  // No Tests screen was registered for this app, so its tab has no route and the press ends in the
  // message.
  fireEvent.click(screen.getByRole('tab', { name: 'Tests' }));
  expect(screen.getByText("This page isn't available in the app yet.")).toBeTruthy();
});

it('shows no back arrow on the first screen of a tab, and no menu outside a home', async () => {
  const { go } = await openApp({
    Schedule: page,
    PracticeTab: { ...page, navigationOptions: { title: 'Practice' } },
    TestsTabScreen: { ...page, navigationOptions: homeTabHeader('Tests', { headingWithoutGoal: 'Tests' }) },
  });
  // Lists the names that are present. Role queries skip hidden elements, so buttons of covered
  // pages don't count.
  const buttons = () => ['Back', 'Menu'].filter((name) => screen.queryByRole('button', { name }));
  // Opened on the root stack here and as a tab further down: the same screen has a back arrow
  // first and a menu button later.
  await go('TestsTabScreen');
  expect(buttons()).toEqual(['Back']);
  await go('ZelraDrawer');
  await go('PracticeHome');
  expect(buttons()).toEqual([]);
  await go('TestsHome');
  expect(buttons()).toEqual(['Menu']);
});

it('names the goal, and opens the drawer, while the screen is still loading', async () => {
  // Never settles, which holds the screen in its loading state for the whole test.
  const load = () => new Promise<never>(() => {});
  const getPlaceholder = () => () => 'skeleton';
  const navigationOptions = homeTabHeader('Schedule', { headingWithoutGoal: 'Schedule' });
  const { go, store } = await openApp({ Schedule: { load, getPlaceholder, navigationOptions } });
  await go('ZelraDrawer');
  screen.getByText(selectCurrentGoal(store.getState())?.name ?? '');
  screen.getByText('skeleton');
  await tapButton('Menu');
  await screen.findByText('Free live classes');
  expect(screen.queryByRole('button', { name: 'Menu' })).toBeNull();
});

it('closes the drawer and opens the help from it', async () => {
  const { go, store } = await openApp({ Schedule: page, FaqScreen: page });
  await go('ZelraDrawer');
  await act(async () => eventBus.publish(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE));
  await act(async () => fireEvent.click(screen.getByText('Help and support')));
  expect(isVisible('page FaqScreen')).toBe(true);
  // Searches the whole serialized state, so it holds at whichever level the drawer flag is kept.
  expect(JSON.stringify(store.getState().nav)).not.toContain('"isDrawerOpen":true');
});

it('opens the drawer with the goals, and opens the home of the selected one', async () => {
  const { go } = await openApp({ Schedule: page, GoalHome: page });
  await go('ZelraDrawer');
  await act(async () => eventBus.publish(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE));
  // Skips the first goal and takes the second.
  const [, other] = screen.getAllByRole('radio');
  await act(async () => fireEvent.click(other as HTMLElement));
  // The home opened by the choice has this fixed key, and its goal id must not be empty.
  expect(navigations.get('navigation_reset')?.state.params.goalId).toMatch(/\w+/);
});
