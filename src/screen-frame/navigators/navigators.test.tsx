import { createAppNavigator } from '@kovani/app/navigation/createAppNavigator';
import type { FeatureRoutes, Navigation, ScreenProps, ScreenRoute } from '@kovani/app/navigation/types';
import { back, navigate } from '@kovani/app/router/actions';
import { EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { setAppRouter } from '@kovani/app/store/store';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { installHost } from '@kovani/platform/host';
import { createTestStore } from '@kovani/sample/testStore';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { App } from './App';

afterEach(cleanup);

/** Every page that was drawn, by its key; twice when it was drawn twice. */
let drawn: string[] = [];
const navigations = new Map<string, Navigation>();

function Page({ navigation }: ScreenProps) {
  const { key } = navigation.state;
  drawn.push(key);
  navigations.set(key, navigation);
  return <P text={`page ${key}`} />;
}

const page: ScreenRoute = { load: async () => ({ default: Page }) };

async function openApp(routes: FeatureRoutes) {
  drawn = [];
  const { store } = createTestStore();
  const navigator = createAppNavigator({ Main: page, ...routes });
  setAppRouter(navigator);
  const go = (routeName: string, key = routeName, params = {}) =>
    act(async () => void store.dispatch(navigate({ routeName, key, params })));
  await act(async () => {
    render(
      <Provider store={store}>
        <App navigator={navigator} />
      </Provider>,
    );
  });
  return { store, go, goBack: () => act(async () => void store.dispatch(back())) };
}

const isVisible = (text: string) => {
  const element = screen.queryByText(text);
  return element !== null && element.closest('[style*="display: none"]') === null;
};

it('keeps covered screens, and draws none of them again', async () => {
  const { go, goBack } = await openApp({ List: page });
  await go('List', 'A');
  await go('List', 'B');
  expect([isVisible('page A'), isVisible('page B')]).toEqual([false, true]);
  await goBack();
  expect([isVisible('page A'), screen.queryByText('page B')]).toEqual([true, null]);
  expect(drawn).toEqual(['Main', 'A', 'B']);
});

it('redraws only the header when a screen sets its parameters', async () => {
  const { go } = await openApp({ List: page, Lists: { ...page, navigationOptions: { title: 'Lists' } } });
  await go('Lists');
  await go('List', 'A');
  drawn = [];
  await act(async () => navigations.get('A')?.setParams({ title: 'Optics' }));
  expect(screen.getByRole('heading', { name: 'Optics' })).toBeTruthy();
  expect(drawn).toEqual([]);
});

it.each([
  ['ZelraTopicCourseList', { type: 'upcoming' }, 'Upcoming Courses', false],
  ['ZelraTopicCourseList', { type: 'saved', title: 'Optics' }, 'Optics - Ongoing Courses', false],
  ['EnrolledZelraList', { type: 'test_series' }, 'Courses', true],
  ['EnrolledZelraList', { type: 'saved', title: 'Saved' }, 'Saved', false],
] as const)('heads %s with %j', async (routeName, params, title, hasSearch) => {
  const { go } = await openApp({ [routeName]: page });
  await go(routeName, 'A', params);
  expect(screen.getByRole('heading', { name: title })).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Search' }) !== null).toBe(hasSearch);
});

it('goes back by the arrow as the screen wants it', async () => {
  const { go } = await openApp({ List: page });
  await go('List', 'A');
  const goBack = vi.fn();
  await act(async () => navigations.get('A')?.setParams({ goBack }));
  fireEvent.click(screen.getAllByRole('button', { name: 'Back' }).at(-1) as HTMLElement);
  expect(goBack).toHaveBeenCalledOnce();
});

it('tries again when a screen could not be loaded', async () => {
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
  expect([isVisible('page A'), isVisible('page sheet'), isVisible('page Main')]).toEqual([true, true, false]);
});

it('lays the phone on its side for as long as the class is in front', async () => {
  const { go, goBack } = await openApp({
    List: page,
    LiveClass: { ...page, isFullScreen: true, isLandscape: true },
  });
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
  expect(turns).toEqual(['landscape', 'portrait', 'landscape', 'portrait']);
});

it('chooses tabs, builds each when it is first seen, and tells which are not there yet', async () => {
  const { go } = await openApp({ Schedule: page, Updates: page });
  await go('ZelraDrawer');
  expect(drawn).toEqual(['Main', 'Schedule']);
  await act(async () => navigations.get('Schedule')?.setParams({ tabBarBadge: 3 }));
  await act(async () => fireEvent.click(screen.getByRole('tab', { name: 'Updates' })));
  expect([isVisible('page Schedule'), isVisible('page Updates')]).toEqual([false, true]);
  expect(screen.getByRole('tab', { name: 'Schedule, 3 new' }).getAttribute('aria-selected')).toBe('false');
  fireEvent.click(screen.getByRole('tab', { name: 'Tests' }));
  expect(screen.getByText("This page isn't available in the app yet.")).toBeTruthy();
});

it('opens the drawer with the goals, and leads to the home of the chosen one', async () => {
  const { go } = await openApp({ Schedule: page, GoalHome: page });
  await go('ZelraDrawer');
  await act(async () => eventBus.publish(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE));
  const [, other] = screen.getAllByRole('radio');
  await act(async () => fireEvent.click(other as HTMLElement));
  expect(navigations.get('navigation_reset')?.getParam('goalId')).toMatch(/\w+/);
});
