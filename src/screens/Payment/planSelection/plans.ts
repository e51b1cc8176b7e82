import { isTrialPlan, monthsOf } from '@kovani/app/models/subscription/planPrices';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import {
  BUNDLE_TYPE,
  FREE_TRIAL,
  PLATFORM_TYPE,
  SORVEX_TYPE,
  SWITCH_CENTRE,
  SWITCH_SORVEX,
  SWITCH_TESK,
  SWITCH_ZELRA,
  TESK_TYPE,
  ZELRA_TYPE,
} from '@kovani/app/models/subscription/subscriptionTypes';

export type Tab = typeof SWITCH_ZELRA | typeof SWITCH_SORVEX | typeof SWITCH_TESK | typeof SWITCH_CENTRE;

type Plans = readonly SubscriptionPlan[];

const EDITION_TABS = [SWITCH_ZELRA, SWITCH_SORVEX, SWITCH_TESK] as const;

export const typeOfTab = (tab: Tab) =>
  tab === SWITCH_ZELRA ? ZELRA_TYPE : tab === SWITCH_TESK ? TESK_TYPE : SORVEX_TYPE;

/** The premium tab also lists the lengths that it doesn't sell, as plans of other editions. */
export function getPlansWithType(plans: Plans, tab: Tab): Plans {
  if (tab === SWITCH_CENTRE) return [];
  const own = plans.filter(({ type }) => type === typeOfTab(tab));
  if (tab !== SWITCH_SORVEX || own.length === 0) return own;
  const shortest = Math.min(...own.map(({ duration }) => duration));
  return plans.filter(({ type, duration }) => type === SORVEX_TYPE || duration < shortest);
}

/** The current selection. Every price shown and the payment request derive from it. */
export interface Selection {
  readonly tab: Tab;
  readonly planUid: string | undefined;
}

export interface Wishes {
  readonly sorvex?: boolean;
  readonly default_tesk?: boolean;
  /** Months. */
  readonly duration?: number;
  readonly selectHighestSubscriptionPlan?: boolean;
  /** The plan that was chosen before a login. */
  readonly savedUid?: string;
}

export function firstSelection(plans: Plans, wishes: Wishes): Selection {
  const saved = plans.find(({ uid }) => uid === wishes.savedUid);
  const savedTab = EDITION_TABS.find((tab) => typeOfTab(tab) === saved?.type);
  if (savedTab !== undefined) return { tab: savedTab, planUid: saved?.uid };

  const wished = wishes.sorvex ? SWITCH_SORVEX : wishes.default_tesk ? SWITCH_TESK : SWITCH_ZELRA;
  const tab =
    ([wished, ...EDITION_TABS] as const).find((one) => getPlansWithType(plans, one).length > 0) ?? wished;
  const own = plans.filter(({ type }) => type === typeOfTab(tab));
  const usual = tab === SWITCH_ZELRA ? own.find(({ is_default }) => is_default) : undefined;
  const plan =
    own.find((one) => monthsOf(one) === wishes.duration) ??
    (wishes.selectHighestSubscriptionPlan ? own.at(-1) : usual) ??
    own[0];
  return { tab, planUid: plan?.uid };
}

/** The new tab opens at the same position, or at its last plan. */
export function withTab(plans: Plans, current: Selection, tab: Tab): Selection {
  const index = getPlansWithType(plans, current.tab).findIndex(({ uid }) => uid === current.planUid);
  const listed = getPlansWithType(plans, tab);
  return { tab, planUid: (listed[Math.max(0, index)] ?? listed.at(-1))?.uid };
}

/** These plans have no add-ons. */
export const shouldDirectlyGotoPaymentSelection = (plan: SubscriptionPlan) =>
  isTrialPlan(plan) || [FREE_TRIAL, PLATFORM_TYPE, BUNDLE_TYPE].includes(plan.type);

const ROWS_AT_FIRST = 4;
const MAX_MONTHS_AT_FIRST = 48;

/** The rows of the dark list before "View all plans". */
export const firstRows = <Row extends { readonly plan: SubscriptionPlan }>(rows: readonly Row[]) =>
  rows.filter(({ plan }) => monthsOf(plan) <= MAX_MONTHS_AT_FIRST).slice(0, ROWS_AT_FIRST);

/** A light plan has instalments if a main plan of its length does. */
export function hasNoCostEmi(plan: SubscriptionPlan, plans: Plans): boolean {
  const type = plan.type === SORVEX_TYPE ? SORVEX_TYPE : ZELRA_TYPE;
  return plans.some(
    (other) => other.type === type && other.duration >= 180 && monthsOf(other) === monthsOf(plan),
  );
}
