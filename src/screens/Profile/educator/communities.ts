import { selectCommunityGoals } from '@kovani/app/store/slices/profile';
import type { RootState } from '@kovani/app/store/store';

/** The goals of the educator's communities that are the page's or that the learner follows. */
export function getLearnerEducatorCommunitiesGoalsIntersection(
  state: RootState,
  educatorUid: string,
  pageGoalUid: string | undefined,
) {
  const { allFollowedGoals, followedObjectives } = state.explore;
  const followed = allFollowedGoals ?? followedObjectives ?? [];
  return selectCommunityGoals(state, educatorUid).filter(
    ({ uid }) => uid === pageGoalUid || followed.some((goal) => goal.uid === uid),
  );
}

interface Choice {
  readonly communities: readonly string[];
  readonly shared: readonly string[];
  readonly currentGoal?: string;
  /** The goal of the educator's level; empty without one. */
  readonly levelGoal: string;
}

/** Takes and returns goal uids. Undefined means that the learner must first add the educator's goal. */
export function communityToOpen({ communities, shared, currentGoal, levelGoal }: Choice): string | undefined {
  if (shared.length === 0) return levelGoal ? undefined : communities[0];
  if (shared.length === 1) return shared[0];
  return [currentGoal, levelGoal].find((uid) => uid && shared.includes(uid)) ?? communities[0];
}
