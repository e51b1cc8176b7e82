import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import type { SubscriptionEntry } from './SubscriptionEntry';
import type { SubscriptionPlan } from './SubscriptionPlan';
import {
  BUNDLE_TYPE,
  BUSINESS_PLATFORM_VALUES,
  DISABLE_STATE,
  PLATFORM_TYPE,
  SORVEX_TYPE,
  SWITCH_CENTRE,
  SWITCH_SORVEX,
  SWITCH_TESK,
  SWITCH_ZELRA,
  TESK_TYPE,
  ZELRA_TYPE,
} from './subscriptionTypes';

/** Labels for plans, goals and payment methods, used by screens and analytics. */

const TYPE_TEXTS: Readonly<Record<number, string>> = {
  [ZELRA_TYPE]: 'Zelra',
  [SORVEX_TYPE]: 'Sorvex',
  [BUNDLE_TYPE]: 'Combo',
  [TESK_TYPE]: 'Tesk',
  [PLATFORM_TYPE]: 'Platform',
};

const TAB_TEXTS: Readonly<Record<number, string>> = {
  [SWITCH_ZELRA]: 'Zelra',
  [SWITCH_SORVEX]: 'Sorvex',
  [SWITCH_TESK]: 'Tesk',
  [SWITCH_CENTRE]: 'CENTRE',
};

export const getSubscriptionTypeText = (planType?: number) =>
  TYPE_TEXTS[planType ?? 0] ?? DEFAULT_EVENT_VALUE;

export const getSubscriptionTabType = (tab?: number) => TAB_TEXTS[tab ?? -1] ?? DEFAULT_EVENT_VALUE;

export const getBusinessPlatform = (planType?: number) =>
  planType === PLATFORM_TYPE ? BUSINESS_PLATFORM_VALUES.KV_PLATFORM : BUSINESS_PLATFORM_VALUES.KOVANI;

/** The goal's name, or the product's title if the subscription covers more than a goal. */
export function getGoalName(
  { type, title, value }: Pick<SubscriptionEntry['subscription'], 'type' | 'title' | 'value'>,
  goal: { readonly name: string },
): string {
  if (type === PLATFORM_TYPE) return value.title;
  return type === SORVEX_TYPE || type === TESK_TYPE ? title : goal.name;
}

/**
 * "A - Zelra, B - Zelra and C - Sorvex " (with the trailing space), or the current subscription's name if
 * there are no plans.
 */
export function getBundlePlansText(
  plans: readonly { readonly name: string; readonly type: string }[] | null | undefined,
  current?: SubscriptionEntry | null,
  withoutEdition = false,
): string {
  if (!plans?.length) return current?.subscription.name ?? '';
  return plans
    .map(({ name, type }, index) => {
      const edition = type === 'Sorvex' ? ' - Sorvex' : withoutEdition ? '' : ' - Zelra';
      const followers = plans.length - 1 - index;
      return `${name}${edition}${followers === 0 ? '' : followers === 1 ? ' and' : ','} `;
    })
    .join('');
}

/** A benefit of subscribing, and the editions that include it. */
export interface ValueProp {
  readonly name: string;
  readonly isTesk?: boolean;
  readonly isZelra?: boolean;
  readonly isSorvex?: boolean;
}

const DEFAULT_VALUE_PROPS: readonly ValueProp[] = [
  { name: 'Access to curated test series', isTesk: true },
  { name: 'Daily practice questions', isTesk: true },
  { name: "India's best educators", isZelra: true, isSorvex: true },
  { name: 'Interactive live classes', isZelra: true, isSorvex: true },
  { name: '1:1 Live mentorship', isSorvex: true },
  { name: 'Live doubt solving', isSorvex: true },
];

/** Picks up to two benefits each for the light, main and (if sold) premium edition. */
export function filterValueProps(
  valueProps: readonly ValueProp[] | null | undefined,
  withPremium: boolean,
): {
  readonly first: readonly ValueProp[];
  readonly second: readonly ValueProp[];
  readonly third?: readonly ValueProp[];
} {
  const all = valueProps ?? DEFAULT_VALUE_PROPS;
  const others = all.filter(({ isTesk }) => !isTesk);
  const groups = {
    first: all.filter(({ isTesk }) => isTesk).slice(0, 2),
    second: others.filter(({ isZelra, isSorvex }) => isZelra && (isSorvex || !withPremium)).slice(0, 2),
  };
  if (!withPremium) return groups;
  return { ...groups, third: others.filter(({ isZelra, isSorvex }) => isSorvex && !isZelra).slice(0, 2) };
}

/** The first word of each available wallet's name: "A, B & C", or "A, B, C & more" for four or more. */
export function getWalletsSubHeading(
  wallets: readonly { readonly payment_method: string; readonly description: string }[],
  states: Readonly<Record<string, number | undefined>>,
): string {
  const names = wallets
    .filter(({ payment_method }) => states[payment_method] !== DISABLE_STATE)
    .map(({ description }) => description.split(' ', 1)[0] ?? '');
  const [shown, last] = names.length > 3 ? [names.slice(0, 3), 'more'] : [names.slice(0, -1), names.at(-1)];
  return [shown.join(', '), last].filter(Boolean).join(' & ');
}

/** Whether the server still sells the plan that the learner chose, at the same price. */
export const isLocalAndApiPaymentDataSame = (
  chosen: Pick<SubscriptionPlan, 'uid' | 'price' | 'redeemable_credit_amount'>,
  plans: readonly SubscriptionPlan[],
) =>
  plans.some(
    ({ uid, price, redeemable_credit_amount }) =>
      uid === chosen.uid &&
      price === chosen.price &&
      redeemable_credit_amount === chosen.redeemable_credit_amount,
  );

export const getDefaultReferralDiscountString = (
  offer?: { readonly referral_code?: string; readonly discount_percent?: string | number } | null,
) =>
  offer?.referral_code && offer.discount_percent
    ? `Code invalid. Use ‘${offer.referral_code}’ to get ${offer.discount_percent} OFF`
    : 'Code invalid. Use ‘KOVANI’ for discount';
