/*
 * Expands a compact list of people into the full learner records that can be signed in. Each entry
 * states only what sets its learner apart; the mapping at the end derives the identity from
 * position and first name, fills in defaults and lays the entry's own changes on top. Days are
 * relative to today, negative for the past, so plans stay current or lapsed whenever the service
 * runs. The records are the fixed starting point: startLearner builds the changing state from
 * them.
 */
import type { Moment } from './clock';
import { GOAL_UIDS } from './goals';
import type { Person } from './people';

/** Kinds of plan, as the server numbers them. */
export const PLAN_TYPES = {
  main: 1,
  trial: 2,
  premium: 5,
  bundle: 6,
  light: 7,
  platform: 8,
  centre: 20,
} as const;

/**
 * The union of the numbers above, not of their names. It relies on "as const", without which it
 * would widen to number.
 */
export type PlanType = (typeof PLAN_TYPES)[keyof typeof PLAN_TYPES];

export interface Subscription {
  readonly goal_uid: string;
  readonly type: PlanType;
  readonly started: Moment;
  /**
   * startLearner compares this with the clock to see whether a plan still runs. It also reads the
   * day as the last day of the plan's courses, and takes 0, today, for a moment that has no day.
   */
  readonly expires: Moment;
}

/** A learner who can be signed in. */
export interface Learner extends Person {
  readonly is_anonymous: boolean;
  readonly email: string;
  readonly phone: string;
  readonly state: string;
  /**
   * A moment without a day means that the learner has just joined, and secondsWatchedEarlier then
   * finds nothing watched before.
   */
  readonly joined: Moment;
  /**
   * May name goals without a subscription: Asha has four goals and a plan for one.
   */
  readonly goal_uids: readonly string[];
  /**
   * Lapsed plans stay in the list, since any entry at all gives the learner a history in
   * startLearner. Empty for a learner who never had a plan.
   */
  readonly subscriptions: readonly Subscription[];
  /**
   * The opening balance. Later changes go to the credits of LearnerState, not here.
   */
  readonly credits: number;
  /** A plan that the learner still pays in parts. */
  readonly plan_paid_in_parts: string | null;
  /** A plan whose part payment lapsed, until the learner has seen the refund. */
  readonly plan_refunded?: string;
  readonly plan_paid_in_cash?: string;
  /** A goal that can't be bought until one of these payments is settled. */
  readonly clashing_goal_uid?: string;
  /** Above 1 the app folds a screen's requests into one. */
  readonly batching_threshold: number;
  /**
   * Read by startLearner together with the history: only a learner without subscriptions starts
   * with an unlock code because of it.
   */
  readonly is_platform_unlocked: boolean;
  /** Minutes of special classes that are left for today without a plan. */
  readonly free_minutes: number;
  /** Everybody in this learner's world writes Hindi and Urdu. */
  readonly reads_other_scripts?: boolean;
  /** May publish posts. */
  readonly has_channel?: boolean;
}

/**
 * Both days count from today, and the plan runs until 23:30 on its last day. From -120 to 245 is a
 * plan of 365 days with 245 still to go; from -395 to -30 is one that lapsed 30 days ago.
 */
function subscription(goal_uid: string, type: PlanType, fromDay: number, toDay: number): Subscription {
  return { goal_uid, type, started: { day: fromDay, hour: 10 }, expires: { day: toDay, hour: 23.5 } };
}

interface LearnerPlan {
  readonly first: string;
  readonly last: string;
  readonly goals: readonly string[];
  /**
   * Counted as a positive number and negated later. 0 stands for half an hour ago.
   */
  readonly joinedDaysAgo: number;
  readonly subscriptions?: readonly Subscription[];
  readonly credits?: number;
  /**
   * Applied last, so it overrides defaults and derived values alike, even the uid.
   */
  readonly changes?: Partial<Learner>;
}

const { main, trial, premium, light, centre } = PLAN_TYPES;
const { medical, engineering, civilServices, banks, coding, defence } = GOAL_UIDS;

/**
 * Append new entries at the end: the position sets the uid, username and phone number, so an
 * insertion would renumber those after it. The last four fix their own uid and username, but their
 * phone numbers still follow the position.
 */
const LEARNERS: readonly LearnerPlan[] = [
  {
    first: 'Asha',
    last: 'Menon',
    goals: [medical, banks, civilServices, defence],
    joinedDaysAgo: 400,
    subscriptions: [subscription(medical, trial, -130, -123), subscription(medical, main, -120, 245)],
    credits: 340,
  },
  {
    first: 'Rohan',
    last: 'Verma',
    goals: [medical, engineering],
    joinedDaysAgo: 500,
    subscriptions: [subscription(medical, main, -395, -30)],
    credits: 25,
    changes: { plan_paid_in_parts: `PLN${engineering}${main}365`, clashing_goal_uid: coding },
  },
  {
    first: 'Priya',
    last: 'Nair',
    goals: [banks, medical],
    joinedDaysAgo: 60,
    subscriptions: [subscription(banks, light, -40, 140)],
    credits: 90,
    changes: { state: '', plan_refunded: `PLN${medical}${main}365`, clashing_goal_uid: coding },
  },
  {
    first: 'Karthik',
    last: 'Subramaniam',
    goals: [engineering, medical, coding],
    joinedDaysAgo: 220,
    subscriptions: [
      subscription(engineering, main, -200, 165),
      subscription(engineering, premium, -200, 165),
    ],
    credits: 1250,
    changes: { batching_threshold: 3, plan_paid_in_cash: `PLN${coding}${main}180` },
  },
  {
    first: 'Zoya',
    last: 'Ansari',
    goals: [medical],
    joinedDaysAgo: 0,
    changes: { is_platform_unlocked: false, state: '', email: '' },
  },
  {
    first: '',
    last: '',
    goals: [medical],
    joinedDaysAgo: 0,
    changes: { is_anonymous: true, is_platform_unlocked: false, state: '', email: '', phone: '' },
  },
  {
    first: 'Devendra',
    last: 'Chauhan',
    goals: [medical],
    joinedDaysAgo: 150,
    subscriptions: [subscription(medical, centre, -100, 260)],
    changes: { has_channel: true },
  },
  {
    first: 'Meera',
    last: 'Thomas',
    goals: [GOAL_UIDS.nursing],
    joinedDaysAgo: 90,
    subscriptions: [subscription(GOAL_UIDS.nursing, main, -45, 135)],
  },
  {
    first: 'Nalini',
    last: 'Deshmukh',
    goals: [medical],
    joinedDaysAgo: 700,
    changes: { uid: 'LRN0000090', username: 'nalini90', is_educator: true },
  },
  {
    first: 'Imran',
    last: 'Qureshi',
    goals: [medical],
    joinedDaysAgo: 2,
    subscriptions: [subscription(medical, trial, -2, 5)],
    changes: { uid: 'LRN0000091', username: 'imran91' },
  },
  {
    first: 'Farhan',
    last: 'Siddiqui',
    goals: [medical],
    joinedDaysAgo: 30,
    changes: { uid: 'LRN0000092', username: 'farhan92', free_minutes: 1 },
  },
  {
    first: 'زینب',
    last: 'انصاری 🌙',
    goals: [medical, GOAL_UIDS.nursing],
    joinedDaysAgo: 120,
    subscriptions: [subscription(medical, main, -100, 265), subscription(GOAL_UIDS.nursing, main, -45, 135)],
    credits: 120,
    changes: {
      uid: 'LRN0000093',
      username: 'zainab93',
      email: 'zainab93@mail.example',
      reads_other_scripts: true,
    },
  },
];

/**
 * The fourth entry becomes LRN0000004 with the username karthik4. An empty first name falls back
 * to guest, which makes the sixth guest6, while its e-mail address has to be blanked through the
 * changes.
 */
export const learners: readonly Learner[] = LEARNERS.map((plan, index) => {
  const number = String(index + 1);
  return {
    uid: `LRN${number.padStart(7, '0')}`,
    username: `${plan.first.toLowerCase() || 'guest'}${number}`,
    first_name: plan.first,
    last_name: plan.last,
    bio: '',
    is_educator: false,
    is_anonymous: false,
    email: `${plan.first.toLowerCase()}@mail.example`,
    phone: `98765432${number.padStart(2, '0')}`,
    state: 'Kerala',
    joined: plan.joinedDaysAgo > 0 ? { day: -plan.joinedDaysAgo, hour: 9 } : { minutes: -30 },
    goal_uids: plan.goals,
    subscriptions: plan.subscriptions ?? [],
    credits: plan.credits ?? 0,
    plan_paid_in_parts: null,
    batching_threshold: 0,
    is_platform_unlocked: true,
    free_minutes: 85,
    ...plan.changes,
  };
});

/** The two tokens of a learner: the host app's own, and the one that comes with the profile. */
export const accessToken = (uid: string) => `access-${uid}`;
/**
 * Follows from the uid alone, so it is the same in every run; the prefix keeps it apart from the
 * same learner's access token.
 */
export const profileToken = (uid: string) => `profile-${uid}`;
