import { resetState, saveState } from '@kovani/class-player/storage/persistentState';

/** Forgets why and how the learner came to raise a hand. */
export function clearRaiseContext(): void {
  saveState('IS_RAH_AWARENESS_FLOW', false);
  resetState('RAH_CONTEXT_ID');
  resetState('RAH_REASON');
  resetState('RAH_RERAISE');
}
