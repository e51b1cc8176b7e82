import {
  fetchLevelDetails,
  getNextQuestion,
  setcurrentPracticeSessionGoalId,
} from '@kovani/app/store/slices/practiceSet';
import { findTopologyNode } from '@kovani/app/store/slices/topology';
import { quietly } from '@kovani/app/store/storeHelpers';

/** The actions of every screen that starts a practice in the app. */
export const startActions = {
  findTopologyNode,
  setcurrentPracticeSessionGoalId,
  getNextQuestion,
  loadLevelDetails: (goalUid: string) => quietly(fetchLevelDetails(goalUid)),
};
