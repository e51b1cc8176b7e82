import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readNumber } from '@kovani/platform/read';
import type { SubscriptionPlan } from './SubscriptionPlan';

const { commasIndianSystem, decimals, getSymbolForCurrency } = formatUtils;

export const totalRowOf = (plan: SubscriptionPlan) =>
  plan.tax_breakdown.find(({ label }) => label === 'Total');

/** Undefined if it didn't arrive. The plain price is the amount to pay only if nothing changes it. */
function readTotal(plan: SubscriptionPlan): number | undefined {
  const isPlain = plan.tax_breakdown.length === 0 && refundOf(plan) === 0;
  return isPlain ? plan.price : totalRowOf(plan)?.amount;
}

/** The amount to pay. */
export const totalOf = (plan: SubscriptionPlan) => readTotal(plan) ?? 0;

/** Without its price, a plan would be shown as free. */
export const canBeSold = (plan: SubscriptionPlan) => plan.uid !== '' && readTotal(plan) !== undefined;

export const unitPriceOf = (plan: SubscriptionPlan) => readNumber(plan.display_data_v2?.unit_price?.value);

export const getUnit = (plan: SubscriptionPlan) => plan.display_data_v2?.unit_price?.unit ?? '';

export const isTrialPlan = (plan: SubscriptionPlan) => unitPriceOf(plan) === 0;

/** What an upgrade gives back for the rest of the current subscription. */
export const refundOf = (plan: SubscriptionPlan) => readNumber(plan.upgrade_refund);

export const monthsOf = ({ duration }: Pick<SubscriptionPlan, 'duration'>) => Math.floor(duration / 30);

/** How long a plan lasts: `[7, 'day']` or `[12, 'month']`. */
export const lengthOf = (plan: Pick<SubscriptionPlan, 'duration'>): readonly [number, string] =>
  plan.duration < 30 ? [plan.duration, 'day'] : [monthsOf(plan), 'month'];

export const durationTextOf = (plan: SubscriptionPlan) =>
  plan.display_data_v2?.display_duration || plan.display_duration;

export const isPurchaseAllowed = (plan: SubscriptionPlan, isSubscribedToGoal: boolean) =>
  plan.is_purchase_allowed || !isSubscribedToGoal;

/** Each date falls back on its own; empty if unknown. */
export const datesOf = ({
  checkout_dates: plain,
  checkout_dates_with_benefits: extended,
}: SubscriptionPlan) => ({
  start: extended?.starts_at || plain?.starts_at || '',
  end: extended?.ends_at || plain?.ends_at || '',
});

/** "₹1,23,457" or "₹1,234.50". Rounded to rupees, the rows of a sum might not add up. */
export const amountText = (amount: number, currency?: string) =>
  getSymbolForCurrency(currency) + commasIndianSystem(decimals(amount));

/** "₹1,234.50/month" */
export const unitPriceText = (amount: number, plan: SubscriptionPlan) =>
  amountText(amount, plan.currency) + getUnit(plan);
