import { goalAccess } from '@kovani/app/models/goalAccess';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type User from '@kovani/app/models/User';

type Learner = User | null | undefined;

export const planGoalOf = (quiz: Quiz) => quiz.collection.programme.goal.uid || quiz.goalUid;

/** The test is paid, and no running plan of the learner covers it. */
export function isPlanMissing(quiz: Quiz, user: Learner): boolean {
  const { for_zelra, programme } = quiz.collection;
  if (programme.is_special || !for_zelra) return false;
  const { isSubscribed, isLight, isPremium, isExpired } = goalAccess(user, planGoalOf(quiz));
  return isExpired || !(programme.is_sorvex ? isPremium : isSubscribed || isLight);
}

/** The light edition doesn't include this test. */
export const needsUpgrade = (quiz: Quiz, user: Learner) =>
  !quiz.isEnabledForTesk && goalAccess(user, planGoalOf(quiz)).isLight;

/** What stands between the learner and the attempt. */
export function startGate(quiz: Quiz, user: Learner, isGtpGoal: boolean) {
  const lacksPlan = isPlanMissing(quiz, user);
  if (lacksPlan && isGtpGoal) return 'subscriptionSheet';
  if (!user || user.isAnonymous) return 'login';
  if (lacksPlan) return 'plans';
  return user.platform_unlock?.is_platform_unlocked === false ? 'inviteCode' : 'none';
}
