import { entryOf } from '../../sliceTools';
import type { UserState } from './types';

export interface UserRootState {
  readonly user: UserState;
}

export const selectUser = ({ user }: UserRootState) => user.data;
export const selectLaunchProperties = ({ user }: UserRootState) => user.auth;
export const selectCurrentGoal = ({ user }: UserRootState) => user.currentGoal;
export const selectAccessControl = ({ user }: UserRootState, goalUid: string) =>
  entryOf(user.accessControl, goalUid);
/** The learner's variation of an experiment; "Control" until one is known. */
export const selectVariation = ({ user }: UserRootState, experimentKey: string) =>
  entryOf(user.experiments, experimentKey) ?? 'Control';
export const selectTalkStatus = ({ user }: UserRootState, goalUid: string) => entryOf(user.talk, goalUid);
export const selectTalkQuestions = ({ user }: UserRootState, goalUid: string) =>
  entryOf(user.talkQuestions, goalUid);
export const selectOnboardingPreferences = ({ user }: UserRootState, goalUid: string) =>
  entryOf(user.onboardingPreferences, goalUid);
export const selectSpecialClassLimit = ({ user }: UserRootState, goalUid: string) =>
  entryOf(user.specialClassLimit, goalUid);
