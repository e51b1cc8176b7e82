import { ROUTE_NAMES, type RouteName } from '@kovani/app/navigation/routeNames';
import type { Navigator } from '@kovani/app/navigation/types';
import { navigate } from '@kovani/app/router/actions';
import { createRouter } from '@kovani/app/router/createRouter';
import { pathParamsOf } from '@kovani/app/router/paths';
import { expect, it } from 'vitest';
import { AppNavigator } from './navigator';

/** The host app shows these steps of a payment. */
const HOST_SCREENS: readonly RouteName[] = [
  'PaymentSelection',
  'CashPaymentStatusScreen',
  'CompletePartPaymentScreen',
];

/** Screens that are shown under another route: the feed as `Explore`, the answers as a tab of the solutions. */
const EMBEDDED_SCREENS: readonly RouteName[] = ['UserHomeFeed', 'MyAnswers'];

it('ignores link parameters about what the learner owns or has done', () => {
  const claims = [
    'isSubscribed',
    'isZelra',
    'isSubscriptionPlansPreFetched',
    'isNewlyEnrolled',
    'comingAfterQuiz',
    'isTestFinished',
    'mode',
    'myProfile',
  ];
  const accepted = Object.values(AppNavigator.routes).flatMap(({ linkParams = [] }) => linkParams);
  expect(claims.filter((name) => accepted.includes(name))).toEqual([]);
});

it('tells pages apart by nothing that only some links to them have', () => {
  const telling = Object.entries(AppNavigator.routes).flatMap(([name, route]) =>
    (route.page ?? [...pathParamsOf(route), ...(route.linkParams ?? [])]).map((param) => `${name}: ${param}`),
  );
  expect(telling.filter((entry) => /slug|source|lpss|title|colou?r/i.test(entry))).toEqual([]);
});

it.each([
  ['StoryComments', { storyId: 'S1', parentScreen: 'Home' }, { storyId: 'S1', focusInput: true }],
  ['EnrolledZelraList', { title: 'My courses' }, {}],
  ['SavedItems', { goalId: 'G1', entityType: 1 }, { goalId: 'G1', goalSlug: 'neet', entityType: '1' }],
])('opens %s once, wherever it is opened from', (routeName, params, others) => {
  const router = createRouter(AppNavigator);
  const open = [params, others].map((given) => navigate({ routeName, params: given }));
  const state = open.reduce(
    (before, action) => router.getStateForAction(action, before),
    router.getStateForAction({ type: 'start' }),
  );
  expect(state.routes.map((route) => route.routeName)).toEqual(['Main', routeName]);
});

const namesIn = ({ routes }: Navigator): string[] =>
  Object.entries(routes).flatMap(([name, route]) =>
    route.navigator ? [name, ...namesIn(route.navigator)] : name,
  );

it('has a screen or a navigator for every route name, except those shown elsewhere', () => {
  const registered = new Set(namesIn(AppNavigator));
  expect(ROUTE_NAMES.filter((name) => !registered.has(name)).sort()).toEqual(
    [...HOST_SCREENS, ...EMBEDDED_SCREENS].sort(),
  );
});
