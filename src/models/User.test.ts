/*
 * Checks what the User model derives from a server record: names and analytics id, course counts,
 * onboarding flags and, above all, the subscription lists. Two small helpers build the
 * subscription input, and the cases then read both fields set in the constructor and methods that
 * look up one goal. Running plans end far in the future, so the results don't hinge on the day the
 * tests run.
 */
import { expect, it } from 'vitest';
import User from './User';

/**
 * The goal goes into subscription.value.uid, which is where User finds the key it groups by.
 */
const entry = (goal: string, type: number, time_remaining: number, expired_at: string) => ({
  subscription: { type, value: { uid: goal } },
  time_remaining,
  expired_at,
});

const learner = (...entries: object[]) => new User({ latest_user_subscriptions_type_wise: entries });

/**
 * The type numbers are written out here rather than imported, so a changed constant in the model
 * shows up as a failure.
 */
const ZELRA = 1;
const SORVEX = 5;
const TESK = 7;
const CENTRE = 20;

// Without a first name the full name is only the joining space, while the name becomes
// 'Anonymous'. A missing last name leaves a trailing space, as in 'Mary-ann '.
it.each([
  [{ username: 'asha', uid: 'U1' }, 'Anonymous', ' ', 'asha [U1]'],
  [
    { first_name: 'aNA maria', last_name: 'de Souza', uid: 'U1' },
    'Ana Maria de Souza',
    'Ana Maria de Souza',
    ' [U1]',
  ],
  [{ first_name: 'mary-ANN', uid: 'U1', is_anonymous: true }, 'Mary-ann ', 'Mary-ann ', 'guest U1'],
])('describes %j', (json, name, fullName, analyticsId) => {
  const user = new User(json);
  expect([user.name, user.fullName, user.analyticsId]).toEqual([name, fullName, analyticsId]);
});

it('counts the completed courses of the topic, also when there are none', () => {
  // Zero is a real answer here; a fallback on falsy values would give 5.
  expect(new User({ courses_completed_count: 5, topic_courses_completed_count: 0 }).courseCompleted).toBe(0);
});

it('starts the onboarding at its first step and the tutorial at its third', () => {
  const at = (...steps: boolean[]) => {
    const user = new User({ boarding_steps_v3: steps.map((completed) => ({ completed })) });
    return [user.startOnboarding, user.tutorialShown];
  };
  expect(at()).toEqual([false, true]);
  // The only step is open, so onboarding starts, and there is no third step that could count as
  // completed.
  expect(at(false)).toEqual([true, false]);
  expect(at(true, true, true)).toEqual([false, true]);
});

it.each([
  ['the first to expire of two running ones', [100, '2087-06-01'], [50, '2087-03-01'], 'second'],
  ['the running one beside an expired one', [0, '2024-03-01'], [50, '2087-06-01'], 'second'],
  ['the first to expire of two expired ones', [-1, '2024-01-01'], [-1, '2024-02-01'], 'first'],
  ['the earlier entry when both expire together', [7, '2087-01-01'], [50, '2087-01-01'], 'first'],
  ['the entry whose end is known', [7, '2087-01-01'], [7, 'soon'], 'first'],
] as const)('keeps one subscription per goal: %s', (_name, first, second, kept) => {
  // Both entries share G1, so the type of the remaining one tells which entry won.
  const user = learner(entry('G1', ZELRA, first[0], first[1]), entry('G1', TESK, second[0], second[1]));
  expect(user.zelraSubscriptions?.map(({ subscription }) => subscription.type)).toEqual([
    kept === 'first' ? ZELRA : TESK,
  ]);
});

it('groups the goals by the learner’s plan', () => {
  const user = learner(
    entry('RUNNING', ZELRA, 10, '2087-01-01'),
    entry('EXPIRED', ZELRA, 0, '2020-01-01'),
    entry('LIGHT', TESK, 10, '2087-01-01'),
    entry('LIGHT', SORVEX, 10, '2088-01-01'),
    entry('CENTRE', CENTRE, 10, '2087-01-01'),
    entry('PREMIUM', SORVEX, 0, '2020-01-01'),
    { time_remaining: 10 },
  );
  // LIGHT has two running plans, and its TESK one ends first, in 2087 against 2088, so that one is
  // kept. This is why LIGHT is absent from the list without TESK below.
  expect(user.zelraSubscriptionUids).toEqual(['RUNNING', 'LIGHT', 'CENTRE']);
  expect(user.expiredSubscriptionGoalIds).toEqual(['EXPIRED', 'PREMIUM']);
  expect(user.nonTeskZelraSubscriptionIds).toEqual(['RUNNING', 'CENTRE']);
  // Built from the entries before they are reduced to one per goal, so LIGHT still appears.
  expect(user.sorvexSubscriptions).toEqual({ LIGHT: { hasExpired: false }, PREMIUM: { hasExpired: true } });
  expect([user.isTeskUser('LIGHT'), user.isTeskUser('light'), user.isTeskUser('RUNNING')]).toEqual([
    true,
    false,
    false,
  ]);
  expect(user.isSorvexAvailableInAllSubscriptionsForGoal('LIGHT')).toBe(true);
  expect(user.isSorvexAvailableInAllSubscriptionsForGoal('PREMIUM')).toBe(false);
  expect(user.isOfflineCentreLearner('CENTRE')).toBe(true);
  expect(Object.keys(user.getLatestSubscriptionWithTypesForGoal('LIGHT') ?? {}).sort()).toEqual([
    'sorvex',
    'zelra',
  ]);
  // The goal has a plan, but this lookup returns running ones only.
  expect(user.getSubscriptionDetailsForGoal('EXPIRED')).toBeNull();
});

it('works without subscriptions and without a profile', () => {
  for (const user of [new User(), new User({ latest_user_subscriptions_type_wise: [] })]) {
    expect(user.zelraSubscriptions).toBeNull();
    expect(user.zelraSubscriptionUids).toEqual([]);
    expect(user.getLatestSubscriptionWithTypesForGoal('G1')).toBeNull();
    expect(user.getPublicUserObjectForNative().followers_count).toBeNull();
  }
});
