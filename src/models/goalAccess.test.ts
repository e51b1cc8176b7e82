/*
 * Checks what goalAccess concludes from a user's subscriptions and a pending payment about one
 * goal. The table compares the flags that hold and the label for the plans; the second test moves
 * a fake clock past the end of some plans, to show that access is worked out at each call and not
 * fixed when the user is read.
 */
import { expect, it, vi } from 'vitest';
import { goalAccess } from './goalAccess';
import { readPendingPaymentStatus } from './subscription/PendingPaymentStatus';
import User from './User';

/**
 * The first plan's date stays in 2030 in each row, so it is the negative time_remaining that marks
 * it as ended. nextType adds a second plan for the same goal that expires a year later.
 */
const learner = (type: number, time_remaining: number, nextType?: number) => {
  const plan = { subscription: { type, value: { uid: 'G' } }, time_remaining, expired_at: '2030-01-01' };
  const next = { ...plan, subscription: { ...plan.subscription, type: nextType }, expired_at: '2031-01-01' };
  return new User({ latest_user_subscriptions_type_wise: nextType ? [plan, next] : [plan] });
};
const due = readPendingPaymentStatus({ data: { is_active_part_set: true } });
/**
 * Differs from due only in the refund flag, which is enough to stop the payment from counting as
 * due.
 */
const refunded = readPendingPaymentStatus({ data: { is_active_part_set: true, show_refund_screen: true } });

it.each([
  ['nobody', null, undefined, [], 'View plans'],
  ['a new learner', new User({}), undefined, [], 'View plans'],
  ['a subscriber', learner(1, 9), undefined, ['hasPlan', 'hasFullPlan'], 'View plans'],
  ['a premium subscriber', learner(5, 9), undefined, ['hasPlan', 'hasFullPlan', 'isPremium'], 'View plans'],
  ['a learner on trial', learner(2, 9), undefined, ['hasPlan', 'hasFullPlan', 'isTrial'], 'View plans'],
  ['a learner of the light edition', learner(7, 9), undefined, ['hasPlan', 'isLight'], 'View plans'],
  ['one who moved up from it', learner(7, 9, 1), undefined, ['hasPlan', 'hasFullPlan'], 'View plans'],
  ['a learner whose plan ended', learner(1, -9), undefined, ['isExpired'], 'Renew subscription'],
  ['one who still pays', learner(1, -9), due, ['isExpired', 'isPaymentDue'], 'Complete Payment'],
  ['one whose parts are refunded', learner(1, -9), refunded, ['isExpired'], 'Renew subscription'],
])('determines the access of %s to a goal', (_, user, payment, expected, label) => {
  // The rest pattern collects whatever else goalAccess returns, so a new flag that holds shows up
  // in the comparison below and must be added to the rows.
  const { plansLabel, expiresAt, ...flags } = goalAccess(user, 'G', payment);
  // Keeps the names of the flags that hold, in the order of the object's keys, so the expected
  // lists must follow that order.
  expect(Object.entries(flags).flatMap(([name, holds]) => (holds ? [name] : []))).toEqual(expected);
  expect(plansLabel).toBe(label);
  expect(goalAccess(user, 'OTHER')).toMatchObject({ hasPlan: false, isExpired: false, expiresAt: '' });
});

it('ends a plan at its date, also for a user who was read before', () => {
  // Date stands still from here until setSystemTime moves it.
  vi.useFakeTimers({ toFake: ['Date'] });
  const until = (expired_at: unknown, time_remaining: unknown) =>
    new User({
      current_epoch: Date.now() - 60_000,
      latest_user_subscriptions_type_wise: [
        { subscription: { type: 1, value: { uid: 'G' } }, expired_at, time_remaining },
      ],
    });
  const inAMinute = new Date(Date.now() + 60_000).toISOString();
  // Each plan ends in 60 seconds: the first by its date despite the larger count, the second by
  // its date alone, the third because 120 seconds were left a minute ago.
  const users = [until(inAMinute, 9999), until(inAMinute, null), until(null, 120)];
  const hasPlan = () => users.map((user) => goalAccess(user, 'G').hasPlan);
  expect(hasPlan()).toEqual([true, true, true]);
  // One second past the end of the three plans, with the same User objects as before.
  vi.setSystemTime(Date.now() + 61_000);
  expect(hasPlan()).toEqual([false, false, false]);
});
