import { selectAttemptedGoals } from '@kovani/app/store/slices/contest';
import type { RootState } from '@kovani/app/store/store';

/** The goal whose contest rating the profile shows: the page's one if the learner has competed in it. */
export function selectVantorGoal(state: RootState, pageGoalUid: string | undefined) {
  const goals = selectAttemptedGoals(state) ?? [];
  return goals.find(({ uid }) => uid === pageGoalUid) ?? goals[0];
}
