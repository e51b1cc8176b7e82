import { DAY, iso } from '../world/clock';
import type { Discount, Plan } from '../world/plans';
import type { Viewer } from './viewer';

const TAX_PERCENT = 18;

function priceAfter(plan: Plan, discount?: Discount): number {
  if (!discount?.types.includes(plan.type)) return plan.price;
  const less = discount.discount_value + (plan.price * discount.discount_percent) / 100;
  return Math.max(0, Math.round(plan.price - less));
}

function lengthText(days: number): string {
  const months = Math.floor(days / 30);
  return months === 1 ? '1 month' : `${months} months`;
}

/** A plan as it is sold, with a discount code's price where one is given. */
export function planRecord({ world, state }: Viewer, plan: Plan, discount?: Discount) {
  const price = priceAfter(plan, discount);
  const net = Math.round((price * 100) / (100 + TAX_PERCENT));
  const running = state.learner.subscriptions.find(
    ({ goal_uid, expires }) => goal_uid === plan.goal.uid && world.clock.at(expires) > world.clock.now(),
  );
  const begins = running ? world.clock.at(running.expires) : world.clock.now();
  const dates = { starts_at: iso(begins), ends_at: iso(begins + plan.days * DAY) };
  const monthly = Math.round((price * 30) / plan.days);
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
      { label: `GST (${TAX_PERCENT}%, included)`, amount: price - net },
      { label: 'Total', amount: price },
    ],
    checkout_dates: dates,
    checkout_dates_with_benefits: null,
    display_data_v2: {
      display_duration: lengthText(plan.days),
      unit_price: { value: String(monthly), unit: '/month' },
      percent_less: plan.percent_less > 0 ? `${plan.percent_less}% less` : '',
    },
    is_default: plan.is_default,
    is_purchase_allowed: 1,
    sorvex_allowed: plan.goal.offer.is_sorvex_available,
    content_type_id: 120,
    upgrade_refund: null,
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
export function bundleRecord(viewer: Viewer, plan: Plan, others: readonly Plan[]) {
  return {
    subscription: planRecord(viewer, plan),
    referral: null,
    bundle_add_ons: others.map((other) => ({
      subscription: { ...planRecord(viewer, other), uid: `BDL${plan.uid}-${other.uid}`, type: 6 },
      topology_details: [plan, other].map(({ goal, title }) => ({
        name: goal.name,
        title: goal.name,
        type: title.split(' ')[0],
      })),
      originally_for: other.price,
      add_for: Math.round(other.price / 2),
      is_referral_invalid: false,
      referral: null,
    })),
  };
}
