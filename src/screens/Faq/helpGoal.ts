import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';

/** Its knowledge base serves learners who have no current goal. */
const DEFAULT_GOAL_UID = 'KSCGY';

export const selectHelpGoalUid = (state: RootState) => selectCurrentGoal(state)?.uid || DEFAULT_GOAL_UID;
