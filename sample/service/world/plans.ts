import { GOAL_UIDS, type Goal, goals } from './goals';
import { PLAN_TYPES, type PlanType } from './learners';

/** A priced plan of a goal. */
export interface Plan {
  readonly uid: string;
  readonly goal: Goal;
  readonly type: PlanType;
  readonly title: string;
  readonly days: number;
  readonly price: number;
  readonly percent_less: number;
  readonly is_default: boolean;
}

const { main, premium, light } = PLAN_TYPES;

const EDITIONS = [
  { type: main, title: 'Zelra', factor: 1, lengths: [30, 90, 180, 365, 730] },
  { type: premium, title: 'Sorvex', factor: 2, lengths: [180, 365, 730] },
  { type: light, title: 'Tesk', factor: 0.3, lengths: [90, 180, 365] },
] as const;

/** The longer a plan, the less a month of it costs. */
const PERCENT_LESS: Readonly<Record<number, number>> = { 90: 12, 180: 25, 365: 42, 730: 55 };

function offers(goal: Goal, type: PlanType): boolean {
  if (type === premium) return goal.offer.is_sorvex_available;
  return type === light ? goal.offer.tesk_sub_exists : goal.offer.is_zelra_available;
}

const hasTrial = (goal: Goal, type: PlanType) => goal.uid === GOAL_UIDS.banks && type === main;

const plans: readonly Plan[] = goals.flatMap((goal) =>
  EDITIONS.filter(({ type }) => offers(goal, type)).flatMap(({ type, title, factor, lengths }) =>
    [...(hasTrial(goal, type) ? [7] : []), ...lengths].map((days) => {
      const percent_less = PERCENT_LESS[days] ?? 0;
      const full = (goal.monthly_price * factor * days) / 30;
      return {
        uid: `PLN${goal.uid}${type}${days}`,
        goal,
        type,
        title: `${title} ${goal.short_name || goal.name}`,
        days,
        price: Math.round((full * (100 - percent_less)) / 100),
        percent_less,
        is_default: days === 365,
      };
    }),
  ),
);

export const findPlan = (uid: string) => plans.find((plan) => plan.uid === uid);

/** Plans of a goal in the order in which they are sold; the light edition has a list of its own. */
export const plansOf = (goal: Goal, type: PlanType) =>
  plans.filter((plan) => plan.goal === goal && plan.type === type);

/** How a discount code lowers a price: by a flat amount or by a percentage. */
export interface Discount {
  readonly discount_type: 1 | 2;
  readonly discount_value: number;
  readonly discount_percent: number;
  readonly types: readonly PlanType[];
}

export const DEFAULT_CODE = 'KOVANI';
/** Has been tried too often. */
export const RATE_LIMITED_CODE = 'RUSH50';
/** Was valid once; the server says so, whereas an unknown code just fails. */
export const EXPIRED_CODE = 'OLD40';

/** For passing the scholarship test, and for taking it. */
export const SCHOLARSHIP_CODES = { won: 'SCHOLAR20', tried: 'SCHOLAR10' } as const;

export const discountCodes: Readonly<Record<string, Discount>> = {
  [DEFAULT_CODE]: {
    discount_type: 2,
    discount_value: 0,
    discount_percent: 10,
    types: [main, premium, light],
  },
  [SCHOLARSHIP_CODES.won]: { discount_type: 2, discount_value: 0, discount_percent: 20, types: [main] },
  [SCHOLARSHIP_CODES.tried]: { discount_type: 2, discount_value: 0, discount_percent: 10, types: [main] },
  MEERA20: { discount_type: 2, discount_value: 0, discount_percent: 20, types: [main] },
  FLAT1500: { discount_type: 1, discount_value: 1500, discount_percent: 0, types: [premium] },
};
