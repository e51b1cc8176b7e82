import User from '@kovani/app/models/User';
import type { Navigation } from '@kovani/app/navigation/types';
import { expect, it } from 'vitest';
import { PurchaseWatch } from './PurchaseWatch';

const GOAL = 'GOAL1';

const plan = (uid: string, expired_at: string, goal = GOAL) => ({
  subscription: { uid, value: { uid: goal } },
  expired_at,
});

const learner = (plans?: readonly object[], uid = 'ASHA', is_anonymous = false) =>
  new User({ uid, is_anonymous, latest_user_subscriptions_type_wise: plans });

const light = plan('LIGHT', '2027-01-31T00:00:00Z');
const plus = plan('PLUS', '2027-06-30T00:00:00Z');

it.each([
  ['nothing', 'the same plans in another order', learner([light, plus]), learner([plus, light])],
  ['nothing', 'one plan less', learner([light, plus]), learner([plus])],
  [
    'nothing',
    'the same date written differently',
    learner([light]),
    learner([plan('LIGHT', '2027-01-31T05:30:00+05:30')]),
  ],
  [
    'nothing',
    'a plan of another goal',
    learner([]),
    learner([plan('LIGHT', '2027-01-31T00:00:00Z', 'GOAL2')]),
  ],
  ['nothing', 'the plans that the host’s profile lacked', learner(), learner([light])],
  ['nothing', 'the plans of who has just logged in', learner([], 'GUEST', true), learner([light])],
  ['bought', 'a new plan', learner([light]), learner([light, plus])],
  ['bought', 'a plan that lasts longer', learner([light]), learner([plan('LIGHT', '2028-01-31T00:00:00Z')])],
])('reports "%s" for %s', async (expected, _, user, newest) => {
  const navigation = { isFocused: () => false } as Navigation;
  const watch = new PurchaseWatch({ navigation, goalUid: GOAL, user, loadNewestProfile: async () => newest });
  expect(await watch.check()).toBe(expected);
});
