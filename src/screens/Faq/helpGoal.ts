import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import type { Navigation } from '@kovani/app/navigation/types';
import type { RootState } from '@kovani/app/store/store';

/** Its knowledge base serves learners who have no current goal. */
const DEFAULT_GOAL_UID = 'KSCGY';

export const selectHelpGoalUid = (state: RootState, navigation: Navigation) =>
  selectPageGoal(state, navigation)?.uid || DEFAULT_GOAL_UID;
