import { ROUTE_NAMES, type RouteName } from '@kovani/app/navigation/routeNames';
import type { Navigator } from '@kovani/app/navigation/types';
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
