/*
 * Compares an earlier and a later profile and checks when the difference counts as a purchase. A
 * plan that is new or ends later does; reordered, ended or unrelated plans don't.
 */
import { expect, it } from 'vitest';
import User from '../User';
import { hasBoughtSince } from './purchases';

const GOAL = 'GOAL1';

/**
 * The default time remaining only has to be above 0 for the plan to count as running.
 */
const plan = (uid: string, expired_at: string, goal = GOAL, time_remaining = 9) => ({
  subscription: { uid, value: { uid: goal } },
  expired_at,
  time_remaining,
});

/**
 * Without plans the profile lacks the list, which makes a comparison impossible. An empty list
 * means that the learner had none.
 */
const learner = (plans?: readonly object[], uid = 'ASHA', is_anonymous = false) =>
  new User({ uid, is_anonymous, latest_user_subscriptions_type_wise: plans });

const light = plan('LIGHT', '2027-01-31T00:00:00Z');
const plus = plan('PLUS', '2027-06-30T00:00:00Z');

// In the row with the rewritten date, 05:30 at +05:30 is midnight UTC, so both plans end at the
// same moment.
it.each([
  [false, 'the same plans in another order', learner([light, plus]), learner([plus, light])],
  [false, 'one plan less', learner([light, plus]), learner([plus])],
  [
    false,
    'the same date written differently',
    learner([light]),
    learner([plan('LIGHT', '2027-01-31T05:30:00+05:30')]),
  ],
  [false, 'a plan of another goal', learner([]), learner([plan('LIGHT', '2027-01-31T00:00:00Z', 'GOAL2')])],
  [false, 'a plan that has ended', learner([]), learner([plan('LIGHT', '2026-01-31T00:00:00Z', GOAL, 0)])],
  [false, 'the plans that the host’s profile lacked', learner(), learner([light])],
  [false, 'the plans of who has just logged in', learner([], 'GUEST', true), learner([light])],
  [true, 'a new plan', learner([light]), learner([light, plus])],
  [true, 'a plan that lasts longer', learner([light]), learner([plan('LIGHT', '2028-01-31T00:00:00Z')])],
])('answers %s to whether a purchase brought %s', (expected, _, earlier, now) => {
  expect(hasBoughtSince(earlier, now, GOAL)).toBe(expected);
});
