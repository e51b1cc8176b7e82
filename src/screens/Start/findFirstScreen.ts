import type User from '@kovani/app/models/User';
import { goalHomeParams, resolveUrl } from '@kovani/app/navigation/resolveUrl';
import type { Destination } from '@kovani/app/navigation/types';

/**
 * The first screen for a launch URL. Unknown URLs open the goal's home; otherwise the learner would be stuck
 * on the blank splash route.
 */
export function findFirstScreen(url: string, user: User | null, goalUid: string): Destination {
  const { home, page } = resolveUrl(url) ?? {};
  if (home) return { routeName: 'GoalHome', params: goalHomeParams(home, user, goalUid) };
  return page ?? { routeName: 'GoalHome', params: { goalId: goalUid } };
}
