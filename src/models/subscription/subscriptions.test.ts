/*
 * Tests how a learner's held subscriptions decide the kind of purchase, upgrades, extensions and
 * renewals, and then the texts and benefit groups shown for plans. The first half mostly works on
 * one shared learner, so changing an entry there can affect several tests. The extension cases
 * build their own learners, because they depend on the days left from now.
 */
import { expect, it } from 'vitest';
import {
  genericRenewalGoal,
  isUpgradeFor,
  planEndToExtend,
  purchaseState,
  subscriptionStart,
} from '../learnerGoals';
import User from '../User';
import * as texts from './subscriptionTexts';
import { FREE_TRIAL, SORVEX_TYPE, TESK_TYPE, ZELRA_TYPE } from './subscriptionTypes';

const entry = (uid: string, type: number, time_remaining: number, started_at: string) => ({
  subscription: { type, value: { uid } },
  time_remaining,
  started_at,
});

/**
 * LIGHT must be the one offered for renewal although three entries start later: OLD has no time
 * left, COMING starts in 2999, and KDLIR is a goal with its own renewal.
 */
const learner = new User({
  uid: 'U1',
  latest_user_subscriptions_type_wise: [
    entry('MAIN', ZELRA_TYPE, 9, '2024-01-01'),
    entry('LIGHT', TESK_TYPE, 9, '2024-02-01'),
    entry('OLD', ZELRA_TYPE, 0, '2025-01-01'),
    entry('KDLIR', ZELRA_TYPE, 9, '2025-01-01'),
    entry('COMING', ZELRA_TYPE, 9, '2999-01-01'),
  ],
});

it('describes a purchase as new, renewal or upgrade', () => {
  const states = ['MAIN', 'OLD', 'OTHER'].map((goal) => purchaseState(learner, goal));
  expect(states).toEqual(['Extension', 'Renewal', 'New Purchase']);
  // No learner at all and a user built from nothing are told apart: the first is a new purchase,
  // the second gives 'NA'.
  expect([purchaseState(null, 'MAIN'), purchaseState(new User(), 'MAIN')]).toEqual(['New Purchase', 'NA']);
});

// Going from Tesk to Zelra or from Zelra to Sorvex is an upgrade, and Zelra to Tesk is not. The
// codes are 7, 1 and 5, so they can't be compared by size.
it.each([
  ['MAIN', SORVEX_TYPE, true],
  ['MAIN', TESK_TYPE, false],
  ['LIGHT', ZELRA_TYPE, true],
  ['LIGHT', 0, false],
  ['OTHER', SORVEX_TYPE, false],
])('checks whether %s is upgraded by a plan of type %i', (goal, planType, expected) => {
  expect(isUpgradeFor(learner, goal, planType)).toBe(expected);
});

// Each row has the held plans with their days left, the goals being bought, and the days left on
// the plan to extend. Goal 'a' matches uid 'A', and 'Goal A' matches by name. The same purchase
// extends a plan with 90 days left but is a renewal at 20; no row pins down the limit between
// them.
it.each([
  ['another plan for the goal', { A: [ZELRA_TYPE, 90] }, [{ goal: 'a', type: ZELRA_TYPE }], 90],
  ['a plan that is yet to be chosen', { A: [TESK_TYPE, 90] }, [{ goal: 'A' }], 90],
  ['a lower edition', { A: [ZELRA_TYPE, 90] }, [{ goal: 'A', type: TESK_TYPE }], 90],
  ['the further goal of a combo', { A: [ZELRA_TYPE, 90] }, [{ goal: 'B' }, { goal: 'Goal A' }], 90],
  ['a higher edition', { A: [ZELRA_TYPE, 90] }, [{ goal: 'A', type: SORVEX_TYPE }], undefined],
  ['a trial', { A: [ZELRA_TYPE, 90] }, [{ goal: 'A', type: FREE_TRIAL }], undefined],
  ['a plan after a trial', { A: [FREE_TRIAL, 90] }, [{ goal: 'A', type: ZELRA_TYPE }], undefined],
  ['a renewal', { A: [ZELRA_TYPE, 20] }, [{ goal: 'A', type: ZELRA_TYPE }], undefined],
  ['a plan for another goal', { A: [ZELRA_TYPE, 90] }, [{ goal: 'B', type: ZELRA_TYPE }], undefined],
] as const)('knows which plan is extended by %s', (_, held, purchase, days) => {
  // Read once, so that subtracting it from the end gives whole days: 90 days are 7,776,000,000 ms.
  const now = Date.now();
  const plans = Object.entries(held).map(([uid, [type, daysLeft]]) => ({
    subscription: { type, value: { uid, name: `Goal ${uid}` } },
    expired_at: now + daysLeft * 86_400_000,
  }));
  const end = planEndToExtend(new User({ latest_user_subscriptions_type_wise: plans }), purchase);
  // An undefined end passes straight through; subtracting from it would give NaN and fail the rows
  // that expect no extension.
  expect(end && (end - now) / 86_400_000).toBe(days);
});

it('offers to renew the latest subscription, except goals with their own renewal', () => {
  expect(genericRenewalGoal(learner)).toBe('LIGHT');
  expect(genericRenewalGoal(null)).toBeNull();
  // Expects midnight in local time. Parsing the bare date with the Date constructor would give
  // midnight UTC, which differs in other time zones.
  expect(subscriptionStart(learner, 'OLD')).toBe(new Date(2025, 0, 1).getTime());
  expect(subscriptionStart(learner, 'OTHER')).toBe(0);
});

const plans = (...names: string[]) =>
  names.map((name) => ({ name, type: name === 'P' ? 'Sorvex' : 'Zelra' }));
const wallets = (...names: string[]) =>
  names.map((name) => ({ payment_method: name, description: `${name} wallet` }));

// Type 2, the free trial, has no label and gives 'NA'. In the second wallet row, state 0 removes B
// while state 1 keeps C; the three names left are too few for "more".
it.each([
  [texts.getSubscriptionTypeText(6), 'Combo'],
  [texts.getSubscriptionTypeText(2), 'NA'],
  [texts.getSubscriptionTabType(0), 'Zelra'],
  [texts.getSubscriptionTabType(), 'NA'],
  [texts.getBundlePlansText(plans('A', 'B', 'C')), 'A - Zelra, B - Zelra and C - Zelra '],
  [texts.getBundlePlansText(plans('A', 'P'), null, true), 'A and P - Sorvex '],
  [texts.getBundlePlansText([]), ''],
  [texts.getWalletsSubHeading(wallets('A', 'B', 'C', 'D', 'E'), {}), 'A, B, C & more'],
  [texts.getWalletsSubHeading(wallets('A', 'B', 'C', 'D'), { B: 0, C: 1 }), 'A, C & D'],
  [texts.getWalletsSubHeading(wallets('A'), {}), 'A'],
  [texts.getWalletsSubHeading([], {}), ''],
  [
    texts.getDefaultReferralDiscountString({ referral_code: 'ASHA', discount_percent: '10%' }),
    'Code invalid. Use ‘ASHA’ to get 10% OFF',
  ],
  [texts.getDefaultReferralDiscountString({}), 'Code invalid. Use ‘KOVANI’ for discount'],
])('writes "%s"', (text, expected) => {
  expect(text).toBe(expected);
});

it('groups the editions’ features in pairs', () => {
  // Shortens each benefit to its first letter. The groups come in the order light, main, premium,
  // and the last is absent without premium.
  const names = (withPremium: boolean, list?: readonly texts.ValueProp[]) =>
    Object.values(texts.filterValueProps(list, withPremium)).map((group) => group.map(({ name }) => name[0]));
  expect(names(true)).toEqual([
    ['A', 'D'],
    ['I', 'I'],
    ['1', 'L'],
  ]);
  // The entry 'all' may appear only in the light group, because the other groups leave out
  // whatever is marked isTesk.
  const offers = [
    { name: 'premium', isSorvex: true },
    { name: 'main', isZelra: true },
    { name: 'both', isZelra: true, isSorvex: true },
    { name: 'all', isTesk: true, isZelra: true, isSorvex: true },
  ];
  expect(names(true, offers)).toEqual([['a'], ['b'], ['p']]);
  // Without premium, 'main' joins 'both' in the second group, and 'premium' appears nowhere.
  expect(names(false, offers)).toEqual([['a'], ['m', 'b']]);
});
