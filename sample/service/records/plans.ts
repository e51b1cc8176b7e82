/*
 * Describes plans for the checkout, alone or bundled with an add-on. Prices, refunds and
 * permission to buy come from world/purchases; the code here splits the tax out of the total,
 * works out the dates and words the lengths. bundleRecord calls planRecord with the discount for
 * the plan itself, then once more without it for each add-on, and replaces the fields that a
 * bundle changes. Credits and the clock enter the result, so it holds for the moment of the call.
 */
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { DAY } from '../world/clock';
import { PLAN_TYPES } from '../world/learners';
import { type Discount, discountCodes, type Plan } from '../world/plans';
import {
  addOnPrice,
  bundleUid,
  mayBuy,
  priceAfter,
  refundFor,
  refusesCodes,
  runningSubscriptions,
  totalFor,
} from '../world/purchases';
import type { Viewer } from './viewer';

/**
 * A percentage of the net price, not of the total that already contains it.
 */
const TAX_PERCENT = 18;

function lengthText(days: number): string {
  // A month counts as 30 days and the rest is dropped: 29 days stay "29 days", 45 become "1 month"
  // and 365 become "12 months".
  const months = Math.floor(days / 30);
  if (months === 0) return `${days} days`;
  return months === 1 ? '1 month' : `${months} months`;
}

/** A plan as it is sold, with a discount code's price where one is given. */
export function planRecord(viewer: Viewer, plan: Plan, discount?: Discount) {
  const { world, state } = viewer;
  const price = priceAfter(plan, discount);
  const total = totalFor(viewer, plan, discount);
  const refund = refundFor(viewer, plan);
  // Takes the tax back out of the total: 1180 gives 1000 net and 180 tax. The tax is then total
  // minus net, so rounding can't make the two parts miss the total.
  const net = Math.round((total * 100) / (100 + TAX_PERCENT));
  const [running] = runningSubscriptions(viewer, plan);
  // A plan bought while another runs starts when that one expires, unless a refund is given for
  // it; then, or with none running, it starts now.
  const begins = running && refund === 0 ? world.clock.at(running.expires) : world.clock.now();
  const dates = {
    starts_at: DateTimeUtils.formatDate(begins),
    ends_at: DateTimeUtils.formatDate(begins + plan.days * DAY),
  };
  // Zero for plans under 30 days, which get no unit price, as the division below needs at least
  // one month.
  const months = Math.floor(plan.days / 30);
  return {
    uid: plan.uid,
    title: plan.title,
    name: plan.title,
    type: plan.type,
    sub_type: null,
    duration: plan.days,
    display_duration: lengthText(plan.days),
    price,
    currency: 'INR',
    redeemable_credit_amount: Math.min(state.credits, Math.round(price / 10)),
    bundle_saved_amount: 0,
    tax_breakdown: [
      { label: 'Plan', amount: plan.price },
      { label: 'Discount', amount: price - plan.price },
      { label: `GST (${TAX_PERCENT}%, included)`, amount: total - net },
      ...(refund > 0 ? [{ label: 'Refund', amount: -refund }] : []),
      { label: 'Total', amount: total },
    ],
    checkout_dates: dates,
    checkout_dates_with_benefits: null,
    display_data_v2: {
      display_duration: lengthText(plan.days),
      unit_price: months === 0 ? null : { value: String(Math.round(total / months)), unit: '/month' },
      percent_less: plan.percent_less > 0 ? `${plan.percent_less}% less` : '',
    },
    is_default: plan.is_default,
    is_purchase_allowed: mayBuy(viewer, plan) ? 1 : 0,
    sorvex_allowed: plan.goal.offer.is_sorvex_available,
    content_type_id: 120,
    upgrade_refund: refund || null,
    external_apps: null,
    available_offer: null,
    processor_name: 'juspay',
    gateway: 2,
    country_code: 'IN',
    in_app_product: null,
  };
}

export const discountRecord = (
  { discount_type, discount_value, discount_percent }: Discount,
  code: string,
) => ({
  code,
  discount_type,
  discount_value,
  discount_percent,
});

/** Add-ons of a plan: the same length of another goal, bought together at half the price. */
export function bundleRecord(viewer: Viewer, plan: Plan, others: readonly Plan[], code: string) {
  // An unknown code finds nothing, and the bundle is then priced without a discount and with a
  // null referral.
  const discount = discountCodes[code];
  const referral = discount ? discountRecord(discount, code) : null;
  return {
    subscription: planRecord(viewer, plan, discount),
    referral,
    bundle_add_ons: others.map((other) => {
      const add_for = addOnPrice(other, discount);
      // The whole bundle's total: 1000 for the plan and 300 for the add-on make 1300, while
      // add_for stays 300.
      const price = totalFor(viewer, plan, discount) + add_for;
      // Falsy without a discount or a refusal, and spreading that below adds no keys.
      const refusal = discount &&
        refusesCodes(other) && {
          is_referral_invalid: true,
          referral_error_message: 'Your code doesn’t apply to this add-on',
          detailed_referral_error_message: `${code} can’t be used with the ${other.goal.name} add-on`,
        };
      // The plan's record is the base, so the dates and duration are those of the plan; the keys
      // after the spread have to follow it to take effect.
      return {
        subscription: {
          ...planRecord(viewer, plan),
          uid: bundleUid(plan, other),
          type: PLAN_TYPES.bundle,
          price,
          tax_breakdown: [{ label: 'Total', amount: price }],
        },
        topology_details: [{ name: other.goal.name, title: other.title, type: other.title.split(' ')[0] }],
        originally_for: other.price,
        add_for,
        referral,
        ...refusal,
      };
    }),
  };
}
