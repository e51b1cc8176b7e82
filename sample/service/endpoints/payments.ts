import * as api from '@kovani/app/services/endpoints/payments';
import { nodeRecord } from '../records/goals';
import { bundleRecord, discountRecord, planRecord } from '../records/plans';
import { DAY, iso } from '../world/clock';
import { GOAL_UIDS, goals } from '../world/goals';
import { PLAN_TYPES } from '../world/learners';
import {
  DEFAULT_CODE,
  discountCodes,
  EXPIRED_CODE,
  findPlan,
  type Plan,
  plansOf,
  RATE_LIMITED_CODE,
} from '../world/plans';
import { partsOf } from '../world/purchases';
import { STATES } from '../world/states';
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from './endpoint';
import { goalIn } from './goals';

const { main, premium, light } = PLAN_TYPES;

function plansForSale(request: ApiRequest): Plan[] {
  const goal = goalIn(request);
  const types = request.query('sorvex') === 'true' ? [main, premium, light] : [main, light];
  return types.flatMap((type) => plansOf(goal, type));
}

/** A bundle is bought through its own uid, which begins with that of the main plan. */
const planIn = (request: ApiRequest) => {
  const uid = request.value('plan').replace(/^BDL/, '').replace(/-.*$/, '');
  return found(findPlan(uid), request.value('plan'));
};

/** What is still unpaid for a goal or plan, or for another plan that stands in the way of buying it. */
function partPayment({ state: { learner } }: ApiRequest, uid: string) {
  const isClash = uid === learner.clashing_goal_uid;
  const belongsTo = (planUid?: string | null) => {
    const plan = findPlan(planUid ?? '');
    return plan && (isClash || [plan.uid, plan.goal.uid].includes(uid)) ? plan : undefined;
  };
  const refunded = belongsTo(learner.plan_refunded);
  const plan = belongsTo(learner.plan_paid_in_parts) ?? refunded;
  const status = {
    // Stays set while the parts are being refunded.
    is_active_part_set: plan !== undefined,
    has_ongoing_cash_payment: belongsTo(learner.plan_paid_in_cash) !== undefined,
    show_refund_screen: refunded !== undefined,
    subscription_uid: plan?.uid ?? '',
  };
  const clash_details = isClash && plan ? { uid: plan.goal.uid } : null;
  return { status, clash_details, plan: isClash ? undefined : plan };
}

/** The discount of a code in a request; an unknown code fails. */
function discountIn(code: string) {
  if (code === RATE_LIMITED_CODE) throw new Refusal(429, 'Too many attempts. Please try again in a minute.');
  const discount = Object.hasOwn(discountCodes, code) ? discountCodes[code] : undefined;
  if (!discount) throw new Refusal(400, `The code ${code} is not valid`);
  return discount;
}

const ORDER_FIELDS = {
  renew: 'flag?',
  referral: 'text?',
  scheme: 'number',
  use_credits: 'flag?',
  phone: 'text?',
  gateway: 'number',
  payment_method: 'text or number?',
  payment_method_type: 'text or number?',
  emi_data: 'record?',
  upgrade: 'flag',
  is_partial: 'flag?',
  no_of_installments: 'number?',
  bank_name: 'text?',
} as const;

export const paymentEndpoints: readonly Endpoint[] = [
  get(api.goalPlansPath(':goal'), (request) => ({
    goal: nodeRecord(request, goalIn(request)),
    subscriptions: plansForSale(request).map((plan) => planRecord(request, plan)),
  })),
  get(api.referralPlansPath(':code', ':goal'), (request) => {
    const code = request.value('code').toUpperCase();
    if (code === EXPIRED_CODE) return { error_code: 'E001', message: `The code ${code} has expired` };
    const discount = discountIn(code);
    return plansForSale(request)
      .filter(({ type }) => discount.types.includes(type))
      .map((plan) => ({
        subscription: planRecord(request, plan, discount),
        referral: discountRecord(discount, code),
      }));
  }),
  get(api.bundleAddOnsPath(':plan'), (request) => {
    const plan = planIn(request);
    const others = goals
      .filter((goal) => goal !== plan.goal && goal.offer.is_zelra_available)
      .flatMap((goal) => plansOf(goal, main).filter(({ days }) => days === plan.days));
    const code = request.query('referral').toUpperCase();
    if (code) discountIn(code);
    const hasAddOns = plan.type === main && plan.days >= 365;
    return bundleRecord(request, plan, hasAddOns ? others.slice(0, 3) : [], code);
  }),
  get(api.goalBundlePath(':goal'), (request) => {
    const goal = goalIn(request);
    if (goal.uid !== GOAL_UIDS.english) throw new Refusal(400, `${goal.name} is not sold as a bundle`);
    return {
      goal_uid: goal.uid,
      subscriptions: plansOf(goal, main).map((plan) => planRecord(request, plan)),
    };
  }),
  get(api.batchPlanPath(':goal'), (request) => {
    const [plan] = plansOf(goalIn(request), premium);
    if (!plan) throw new Refusal(400, 'This goal has no premium batches');
    return { subscription: { ...planRecord(request, plan), type: PLAN_TYPES.platform } };
  }),
  get(api.paymentMethodsPath(':plan', ':status'), (request) => ({
    subscription_uid: planIn(request).uid,
    payment_methods: ['UPI', 'CARD', 'NB', 'WALLET'].map((type, rank) => ({ type, rank, is_enabled: true })),
  })),
  post(api.planOrderPath(':plan'), ORDER_FIELDS, (request) => ({
    order_uid: `ORD${planIn(request).uid}`,
    amount: planIn(request).price,
    currency: 'INR',
    gateway: request.body.gateway,
  })),

  get(api.couponsPath(':plan'), (request) => {
    planIn(request);
    const valid_till = (days: number) => iso(request.world.clock.began + days * DAY);
    return [
      { code: EXPIRED_CODE, discount_percent: 40, valid_till: valid_till(-3) },
      { code: 'MEERA20', discount_percent: 20, valid_till: valid_till(12) },
      { code: DEFAULT_CODE, discount_percent: 10, valid_till: valid_till(200) },
    ];
  }),
  get(api.defaultReferralPath(), () => ({ referral_code: DEFAULT_CODE, discount_percent: '10%' })),
  get(api.referralDetailPath(), ({ state }) => ({
    referral_counts: state.hasHistory ? 2 : 0,
    referral_code: `${state.learner.first_name.toUpperCase()}10`,
  })),
  get(api.purchasedItemsPath(), ({ state }) => ({
    user_subscriptions: state.learner.subscriptions.map(({ goal_uid, type }) => ({ goal_uid, type })),
  })),
  post(api.browserTokenPath(), null, ({ state }) => ({
    token_details: { value: `browser-${state.learner.uid}` },
  })),
  get(api.statesPath(':country'), () => Object.entries(STATES).map(([code, name]) => ({ name, code }))),
  post(
    api.instalmentEligibilityPath(),
    { phone: 'text', bank_id: 'text or number', amount: 'number' },
    ({ body }) => {
      if (body.phone.endsWith('0')) throw new Refusal(400, 'Your card can’t be used for instalments');
      return { is_eligible: true, plans: [3, 6, 12].map((months) => ({ months, interest_percent: 14 })) };
    },
  ),

  get(api.pendingPaymentPath(':goal'), (request) => {
    const { uid } = goalIn(request);
    const { status, clash_details } = partPayment(request, uid);
    return { goal_uid: uid, data: status, clash_details };
  }),
  get(api.partPaymentsPath(':uid', 1), (request) => {
    const { status, clash_details, plan } = partPayment(request, request.value('uid'));
    const parts = plan && {
      subscription: planRecord(request, plan),
      part_payments: partsOf(request, plan, status.show_refund_screen),
    };
    return { ...status, clash_details, ...parts };
  }),
  get(api.cashReceiptPath(':uid'), () => ({ has_ongoing_cash_payment: false, clash_details: null })),
  post(api.refundViewedPath(':plan'), null, (request) => {
    const { state } = request;
    if (planIn(request).uid !== state.learner.plan_refunded)
      throw new Refusal(400, 'This plan is not being refunded');
    state.learner = { ...state.learner, plan_refunded: undefined };
    return { success: true };
  }),
  post(api.externalActivationPath(), null, () => ({ is_activated: true })),
];
