import * as at from '@kovani/app/services/endpoints/payments';
import { nodeRecord } from '../records/goals';
import { bundleRecord, discountRecord, planRecord } from '../records/plans';
import { DAY, iso } from '../world/clock';
import { goals } from '../world/goals';
import { PLAN_TYPES } from '../world/learners';
import { DEFAULT_CODE, discountCodes, findPlan, type Plan, plansOf } from '../world/plans';
import { type Ask, type Endpoint, found, get, post, Refusal } from './endpoint';
import { goalIn } from './goals';

const { main, premium, light } = PLAN_TYPES;

function plansForSale(ask: Ask): Plan[] {
  const goal = goalIn(ask);
  const types = ask.query('sorvex') === 'true' ? [main, premium, light] : [main, light];
  return types.flatMap((type) => plansOf(goal, type));
}

/** A bundle is bought through its own uid, which begins with that of the main plan. */
const planIn = (ask: Ask) => {
  const uid = ask.value('plan').replace(/^BDL/, '').replace(/-.*$/, '');
  return found(findPlan(uid), ask.value('plan'));
};

/** What is still to be paid for a goal or plan. Whoever pays one plan in parts can't buy another meanwhile. */
function partPayment({ state }: Ask, uid: string) {
  const plan = findPlan(state.learner.plan_paid_in_parts ?? '');
  const isPaying = plan !== undefined && [plan.uid, plan.goal.uid].includes(uid);
  const status = {
    is_active_part_set: isPaying,
    has_ongoing_cash_payment: false,
    show_refund_screen: false,
    subscription_uid: isPaying ? plan.uid : '',
  };
  return { status, clash_details: plan && !isPaying ? { uid: plan.uid } : null };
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

const STATES =
  'Assam, Bihar, Delhi, Gujarat, Karnataka, Kerala, Maharashtra, Tamil Nadu, Uttar Pradesh, West Bengal';

export const paymentEndpoints: readonly Endpoint[] = [
  get(at.goalPlansPath(':goal'), (ask) => ({
    goal: nodeRecord(ask, goalIn(ask)),
    subscriptions: plansForSale(ask).map((plan) => planRecord(ask, plan)),
  })),
  get(at.referralPlansPath(':code', ':goal'), (ask) => {
    const code = ask.value('code').toUpperCase();
    const discount = discountCodes[code];
    if (!discount) return { error_code: 'E001', message: `The code ${code} is not valid` };
    return plansForSale(ask)
      .filter(({ type }) => discount.types.includes(type))
      .map((plan) => ({
        subscription: planRecord(ask, plan, discount),
        referral: discountRecord(discount, code),
      }));
  }),
  get(at.bundleAddOnsPath(':plan'), (ask) => {
    const plan = planIn(ask);
    const others = goals
      .filter((goal) => goal !== plan.goal && goal.offer.is_zelra_available)
      .flatMap((goal) => plansOf(goal, main).filter(({ days }) => days === plan.days));
    return bundleRecord(ask, plan, others.slice(0, 3));
  }),
  get(at.goalBundlePath(':goal'), (ask) => {
    const goal = goalIn(ask);
    if (!goal.offer.tesk_sub_exists) throw new Refusal(400, `${goal.name} is not sold as a bundle`);
    return { goal_uid: goal.uid, subscriptions: plansOf(goal, main).map((plan) => planRecord(ask, plan)) };
  }),
  get(at.batchPlanPath(':goal'), (ask) => {
    const [plan] = plansOf(goalIn(ask), premium);
    if (!plan) throw new Refusal(400, 'This goal has no premium batches');
    return { subscription: planRecord(ask, plan) };
  }),
  get(at.paymentMethodsPath(':plan', ':status'), (ask) => ({
    subscription_uid: planIn(ask).uid,
    payment_methods: ['UPI', 'CARD', 'NB', 'WALLET'].map((type, rank) => ({ type, rank, is_enabled: true })),
  })),
  post(at.planOrderPath(':plan'), ORDER_FIELDS, (ask) => ({
    order_uid: `ORD${planIn(ask).uid}`,
    amount: planIn(ask).price,
    currency: 'INR',
    gateway: ask.body.gateway,
  })),

  get(at.couponsPath(':plan'), (ask) => {
    planIn(ask);
    const valid_till = (days: number) => iso(ask.world.clock.now() + days * DAY);
    return [
      { code: 'OLD40', discount_percent: 40, valid_till: valid_till(-3) },
      { code: 'MEERA20', discount_percent: 20, valid_till: valid_till(12) },
      { code: DEFAULT_CODE, discount_percent: 10, valid_till: valid_till(200) },
    ];
  }),
  get(at.defaultReferralPath(), () => ({ referral_code: DEFAULT_CODE, discount_percent: '10%' })),
  get(at.referralDetailPath(), ({ state }) => ({
    referral_counts: state.learner.subscriptions.length > 0 ? 2 : 0,
    referral_code: `${state.learner.first_name.toUpperCase()}10`,
  })),
  get(at.purchasedItemsPath(), ({ state }) => ({
    user_subscriptions: state.learner.subscriptions.map(({ goal_uid, type }) => ({ goal_uid, type })),
  })),
  post(at.browserTokenPath(), null, ({ state }) => ({
    token_details: { value: `browser-${state.learner.uid}` },
  })),
  get(at.statesPath(':country'), () =>
    STATES.split(', ').map((name) => ({ name, code: name.slice(0, 2).toUpperCase() })),
  ),
  post(
    at.instalmentEligibilityPath(),
    { phone: 'text', bank_id: 'text or number', amount: 'number' },
    ({ body }) => {
      if (body.phone.endsWith('0')) throw new Refusal(400, 'Your card can’t be used for instalments');
      return { is_eligible: true, plans: [3, 6, 12].map((months) => ({ months, interest_percent: 14 })) };
    },
  ),

  get(at.pendingPaymentPath(':goal'), (ask) => {
    const { uid } = goalIn(ask);
    const { status, clash_details } = partPayment(ask, uid);
    return { goal_uid: uid, data: status, clash_details };
  }),
  get(at.partPaymentsPath(':uid', 1), (ask) => {
    const { status, clash_details } = partPayment(ask, ask.value('uid'));
    return { ...status, clash_details };
  }),
  get(at.cashReceiptPath(':uid'), () => ({ has_ongoing_cash_payment: false, clash_details: null })),
  post(at.refundViewedPath(':plan'), null, () => ({ success: true })),
];
