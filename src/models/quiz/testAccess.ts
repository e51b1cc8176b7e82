import { goalAccess } from '../goalAccess';
import type User from '../User';
import type { Quiz } from './Quiz';

export const planGoalOf = (quiz: Quiz) => quiz.collection.programme.goal.uid || quiz.goalUid;

/** The test is paid, and no running plan of the learner covers it. */
export function isPlanMissing(quiz: Quiz, user: User | null | undefined): boolean {
  const { for_zelra, programme } = quiz.collection;
  if (programme.is_special || !for_zelra) return false;
  const { hasPlan, isPremium, isExpired } = goalAccess(user, planGoalOf(quiz));
  return isExpired || !(programme.is_sorvex ? isPremium : hasPlan);
}
