import { loadQuestion } from '@kovani/app/components/practice/launchPractice';
import { fetchLevelDetails, setcurrentPracticeSessionGoalId } from '@kovani/app/store/slices/practiceSet';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { quietly } from '@kovani/app/store/storeHelpers';

/** The actions of every screen that starts a practice in the app. */
export const startActions = {
  findTopologyNode,
  setcurrentPracticeSessionGoalId,
  getNextQuestion: loadQuestion,
  loadLevelDetails: (goalUid: string) => quietly(fetchLevelDetails(goalUid)),
};
