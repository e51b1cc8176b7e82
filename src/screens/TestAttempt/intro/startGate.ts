/*
 * Decides what stands between a learner and the start of an attempt, as the first obstacle that
 * applies.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { isPlanMissing, planGoalOf } from '@kovani/app/models/quiz/testAccess';
import type User from '@kovani/app/models/User';

type Learner = User | null | undefined;

/** The light edition doesn't include this test. */
export const needsUpgrade = (quiz: Quiz, user: Learner) =>
  !quiz.isEnabledForTesk && goalAccess(user, planGoalOf(quiz)).isLight;

/** Why the attempt can't start. */
export function startGate(quiz: Quiz, user: Learner, isGtpGoal: boolean) {
  // For a GTP goal a missing plan comes before login, so even an anonymous learner gets the
  // subscription sheet. Elsewhere login comes before plans.
  const lacksPlan = isPlanMissing(quiz, user);
  if (lacksPlan && isGtpGoal) return 'subscriptionSheet';
  if (!user || user.isAnonymous) return 'login';
  if (lacksPlan) return 'plans';
  // Only an explicit false asks for a code; a user without platform_unlock passes.
  return user.platform_unlock?.is_platform_unlocked === false ? 'inviteCode' : 'none';
}
