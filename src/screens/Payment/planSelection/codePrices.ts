import {
  amountText,
  canBeSold,
  isPurchaseAllowed,
  isTrialPlan,
  lengthOf,
  totalOf,
} from '@kovani/app/models/subscription/planPrices';
import type { SubscriptionPlan } from '@kovani/app/models/subscription/SubscriptionPlan';
import { getSubscriptionTypeText } from '@kovani/app/models/subscription/subscriptionTexts';
import { DISCOUNT_TYPE_1, DISCOUNT_TYPE_2 } from '@kovani/app/models/subscription/subscriptionTypes';
import type { ReferralPlan } from '@kovani/app/store/slices/zelra';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readNumber } from '@kovani/platform/read';
import { getPlansWithType, type Tab, typeOfTab } from './plans';

export interface CodePlan extends ReferralPlan {
  readonly code: string;
  /** "₹1,500" or "20%"; empty if the code doesn't make the plan cheaper. */
  readonly discount: string;
}

/** A validated code and the plans that it covers. */
export interface AppliedCode {
  readonly code: string;
  readonly entries: readonly CodePlan[];
}

function discountOf(referral: ReferralPlan['referral'], plain: SubscriptionPlan, priced: SubscriptionPlan) {
  const flat = readNumber(referral.discount_value);
  const percent = readNumber(referral.discount_percent);
  const type = readNumber(referral.discount_type);
  if (type === DISCOUNT_TYPE_2 && percent > 0) return `${percent}%`;
  // The server can also lower a price without saying how.
  const lowered = type === DISCOUNT_TYPE_1 && flat > 0 ? flat : totalOf(plain) - totalOf(priced);
  return lowered > 0 ? amountText(Math.round(lowered), plain.currency) : '';
}

/** Takes only the prices from a validation; the rest comes from the goal's plan list. */
export function applyCode(
  code: string,
  priced: readonly ReferralPlan[],
  plans: readonly SubscriptionPlan[],
): AppliedCode {
  const entries = priced.flatMap(({ referral, subscription }) => {
    const { uid, price, tax_breakdown, display_data_v2, upgrade_refund, redeemable_credit_amount } =
      subscription;
    const plan = plans.find((own) => own.uid === uid);
    // An entry without its prices would show the plan as free.
    const lacksUnitPrice = plan && !isTrialPlan(plan) && !display_data_v2?.unit_price?.value;
    if (!plan || !canBeSold(subscription) || lacksUnitPrice) return [];
    const prices = { price, tax_breakdown, display_data_v2, upgrade_refund, redeemable_credit_amount };
    const priced = { ...plan, ...prices };
    return [{ code, referral, subscription: priced, discount: discountOf(referral, plan, priced) }];
  });
  return { code, entries };
}

/** A plan as a tab shows it and passes it to the payment. */
export interface Offer {
  /** Without a code. */
  readonly plan: SubscriptionPlan;
  /** With the code, if that covers it. */
  readonly priced: SubscriptionPlan;
  readonly entry: ReferralPlan | undefined;
  /** Empty unless the applied code covers the plan. */
  readonly code: string;
  /** Empty unless the applied code makes the plan cheaper. */
  readonly discount: string;
  readonly total: number;
  readonly saving: number;
  readonly isOfTab: boolean;
  readonly isAvailable: boolean;
}

export function offersOf(
  plans: readonly SubscriptionPlan[],
  tab: Tab,
  applied: Pick<AppliedCode, 'entries'> | undefined,
  isSubscribedToGoal: boolean,
): readonly Offer[] {
  return getPlansWithType(plans, tab).map((plan) => {
    const entry = applied?.entries.find(({ subscription }) => subscription.uid === plan.uid);
    const priced = entry?.subscription ?? plan;
    const isOfTab = plan.type === typeOfTab(tab);
    return {
      plan,
      priced,
      entry,
      code: entry?.code ?? '',
      discount: entry?.discount ?? '',
      total: totalOf(priced),
      saving: totalOf(plan) - totalOf(priced),
      isOfTab,
      isAvailable: isOfTab && isPurchaseAllowed(plan, isSubscribedToGoal),
    };
  });
}

/** The dark layout's wording; empty without a discount. */
export const getDiscountText = ({ discount }: Offer) =>
  discount && `${discount} ${discount.endsWith('%') ? 'OFF' : 'off'}`;

export const getDiscountTextPlanWise = (offer: Offer | undefined) =>
  offer?.discount ? `${offer.discount} off applied` : 'Code not applicable';

/** What the tab's 30-day plan costs with the code; 0 if there is none or the code doesn't cover it. */
export const getOneMonthPriceWithReferral = (offers: readonly Offer[]) =>
  offers.find(({ plan, entry }) => entry && plan.duration === 30)?.total ?? 0;

/** "6 months plan" or "7 day, 3 and 12 month plans" */
function lengthsText(offers: readonly Offer[]): string {
  const lengths = offers.map(({ plan }) => lengthOf(plan));
  const [first] = lengths;
  if (first && lengths.length === 1) return `${formatUtils.pluralize(...first)} plan`;
  const names = lengths.map(([count, unit], at) =>
    unit === lengths[at + 1]?.[1] ? count : `${count} ${unit}`,
  );
  return `${names.slice(0, -1).join(', ')} and ${names.at(-1)} plans`;
}

/** Says which of a tab's plans a code has made cheaper. */
export function getReferralSuccessInfo(offers: readonly Offer[], { entries }: AppliedCode) {
  const cheaper = offers.filter(({ discount, isOfTab }) => discount && isOfTab);
  const [first] = cheaper;
  if (!first) {
    const other = entries.find(({ discount }) => discount)?.subscription;
    const edition = other && getSubscriptionTypeText(other.type).toUpperCase();
    return { title: '', subtitle: edition ? `Discount applied on ${edition} plans` : 'Code not applicable' };
  }
  return {
    title: `${first.discount} off`,
    subtitle: `applied on ${cheaper.length === offers.length ? 'all plans' : lengthsText(cheaper)}`,
  };
}
