import type { Moment } from './clock';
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

export type PlanType = (typeof PLAN_TYPES)[keyof typeof PLAN_TYPES];

export interface Subscription {
  readonly goal_uid: string;
  readonly type: PlanType;
  readonly started: Moment;
  readonly expires: Moment;
}

/** A learner who can be signed in. */
export interface Learner extends Person {
  readonly is_anonymous: boolean;
  readonly email: string;
  readonly phone: string;
  readonly state: string;
  readonly joined: Moment;
  readonly goal_uids: readonly string[];
  readonly subscriptions: readonly Subscription[];
  readonly credits: number;
  /** Above 1 the app folds a screen's requests into one. */
  readonly batching_threshold: number;
  readonly is_platform_unlocked: boolean;
}

function subscription(goal_uid: string, type: PlanType, fromDay: number, toDay: number): Subscription {
  return { goal_uid, type, started: { day: fromDay, hour: 10 }, expires: { day: toDay, hour: 23.5 } };
}

interface LearnerPlan {
  readonly first: string;
  readonly last: string;
  readonly goals: readonly string[];
  readonly joinedDaysAgo: number;
  readonly subscriptions?: readonly Subscription[];
  readonly credits?: number;
  readonly changes?: Partial<Learner>;
}

const { main, trial, premium, light, centre } = PLAN_TYPES;

const LEARNERS: readonly LearnerPlan[] = [
  {
    first: 'Asha',
    last: 'Menon',
    goals: ['MEDUG', 'BANKS', 'CIVIL', 'DEFNC'],
    joinedDaysAgo: 400,
    subscriptions: [subscription('MEDUG', trial, -130, -123), subscription('MEDUG', main, -120, 245)],
    credits: 340,
  },
  {
    first: 'Rohan',
    last: 'Verma',
    goals: ['MEDUG', 'ENGUG'],
    joinedDaysAgo: 500,
    subscriptions: [subscription('MEDUG', main, -395, -30)],
    credits: 25,
  },
  {
    first: 'Priya',
    last: 'Nair',
    goals: ['BANKS', 'MEDUG'],
    joinedDaysAgo: 60,
    subscriptions: [subscription('BANKS', light, -40, 140)],
    credits: 90,
  },
  {
    first: 'Karthik',
    last: 'Subramaniam',
    goals: ['ENGUG', 'MEDUG', 'CODER'],
    joinedDaysAgo: 220,
    subscriptions: [subscription('ENGUG', main, -200, 165), subscription('ENGUG', premium, -200, 165)],
    credits: 1250,
    changes: { batching_threshold: 3 },
  },
  {
    first: 'Zoya',
    last: 'Ansari',
    goals: ['MEDUG'],
    joinedDaysAgo: 0,
    changes: { is_platform_unlocked: false, state: '', email: '' },
  },
  {
    first: '',
    last: '',
    goals: ['MEDUG'],
    joinedDaysAgo: 0,
    changes: { is_anonymous: true, is_platform_unlocked: false, state: '', email: '', phone: '' },
  },
  {
    first: 'Devendra',
    last: 'Chauhan',
    goals: ['MEDUG'],
    joinedDaysAgo: 150,
    subscriptions: [subscription('MEDUG', centre, -100, 260)],
  },
];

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
    batching_threshold: 0,
    is_platform_unlocked: true,
    ...plan.changes,
  };
});

/** The two tokens of a learner: the host app's own, and the one that comes with the profile. */
export const accessToken = (uid: string) => `access-${uid}`;
export const profileToken = (uid: string) => `profile-${uid}`;

export function learnerOfToken(token: string): Learner | undefined {
  return learners.find(({ uid }) => token === accessToken(uid) || token === profileToken(uid));
}
