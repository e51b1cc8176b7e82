import { entryOf } from '../../sliceTools';
import type { UserState } from './types';

export interface UserRootState {
  readonly user: UserState;
}

/** The learner's newest profile, also for what their plans unlock. */
export const selectUser = ({ user }: UserRootState) => user.data;
export const selectLaunchProperties = ({ user }: UserRootState) => user.auth;
/** For homes and what follows them. Any other page stays with its own goal: see `selectPageGoal`. */
export const selectCurrentGoal = ({ user }: UserRootState) => user.currentGoal;
/** A goal that is current or has been. */
export const selectGoal = ({ user }: UserRootState, goalUid = '') =>
  user.currentGoal?.uid === goalUid ? user.currentGoal : entryOf(user.goals, goalUid);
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
