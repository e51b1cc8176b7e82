import type { Viewer } from '../records/viewer';
import { DAY, iso } from './clock';
import { GOAL_UIDS } from './goals';
import { PLAN_TYPES, type Subscription } from './learners';
import { type Discount, discountCodes, findPlan, type Plan } from './plans';

const { light, main, premium } = PLAN_TYPES;
const EDITION_RANK: readonly number[] = [light, main, premium];

export function runningSubscriptions({ state, world: { clock } }: Viewer, { goal }: Plan) {
  return state.learner.subscriptions.filter(
    ({ goal_uid, expires }) => goal_uid === goal.uid && clock.at(expires) > clock.now(),
  );
}

const heldRank = (viewer: Viewer, plan: Plan) =>
  Math.max(-1, ...runningSubscriptions(viewer, plan).map(({ type }) => EDITION_RANK.indexOf(type)));

/** Nobody steps down to the light edition. */
export const mayBuy = (viewer: Viewer, plan: Plan) => plan.type !== light || heldRank(viewer, plan) <= 0;

/** An upgrade gives back a part of the running subscription. */
export function refundFor(viewer: Viewer, plan: Plan): number {
  const held = heldRank(viewer, plan);
  const isUpgrade = held >= 0 && held < EDITION_RANK.indexOf(plan.type);
  return isUpgrade ? Math.round(Math.min(plan.price / 5, plan.goal.monthly_price * 1.5)) : 0;
}

export function priceAfter(plan: Plan, discount?: Discount): number {
  if (!discount?.types.includes(plan.type)) return plan.price;
  const less = discount.discount_value + (plan.price * discount.discount_percent) / 100;
  return Math.max(0, Math.round(plan.price - less));
}

export const totalFor = (viewer: Viewer, plan: Plan, discount?: Discount) =>
  priceAfter(plan, discount) - refundFor(viewer, plan);

/** Codes don't apply to this goal as an add-on. */
export const refusesCodes = ({ goal }: Plan) => goal.uid === GOAL_UIDS.civilServices;

/** An add-on costs half its price. */
export const addOnPrice = (addOn: Plan, discount?: Discount) =>
  Math.round(priceAfter(addOn, refusesCodes(addOn) ? undefined : discount) / 2);

export const bundleUid = (plan: Plan, addOn: Plan) => `BDL${plan.uid}-${addOn.uid}`;

/** Three parts, of which the last is unpaid: due soon, or missed if the plan is being refunded. */
export function partsOf({ world }: Viewer, plan: Plan, isLapsed: boolean) {
  const part = Math.floor(plan.price / 3);
  return [-50, -20, 10].map((days, index) => {
    const due = world.clock.began + (days - (isLapsed ? 20 : 0)) * DAY;
    return {
      amount: index === 0 ? plan.price - 2 * part : part,
      due_date: iso(due),
      payment: index < 2 ? { purchased_at: iso(due - DAY) } : null,
    };
  });
}

/** The plans behind a plan's or a bundle's uid, and what they cost with a code. */
export function quote(viewer: Viewer, uid: string, code: string) {
  const [plan, addOn] = uid.replace(/^BDL/, '').split('-').map(findPlan);
  if (!plan) return undefined;
  const discount = discountCodes[code.toUpperCase()];
  const total = totalFor(viewer, plan, discount) + (addOn ? addOnPrice(addOn, discount) : 0);
  return { plans: addOn ? [plan, addOn] : [plan], goal: plan.goal, total };
}

/** Starts each plan, or extends the running subscription of its edition. */
export function subscribe(viewer: Viewer, plans: readonly Plan[]) {
  const { state } = viewer;
  for (const plan of plans) {
    const running = runningSubscriptions(viewer, plan).find(({ type }) => type === plan.type);
    const lastDay = running && 'day' in running.expires ? running.expires.day : 0;
    const bought: Subscription = {
      goal_uid: plan.goal.uid,
      type: plan.type,
      started: running?.started ?? { minutes: -1 },
      expires: { day: lastDay + plan.days, hour: 23.5 },
    };
    const others = state.learner.subscriptions.filter(
      ({ goal_uid, type }) => goal_uid !== bought.goal_uid || type !== bought.type,
    );
    state.learner = { ...state.learner, subscriptions: [...others, bought] };
  }
}
