import type { UserState } from './types';

export interface LearnerRootState {
  readonly user: Pick<UserState, 'auth' | 'data'>;
}

/** The signed-in learner's uid; empty until it is known. */
export const selectLearnerUid = ({ user }: LearnerRootState): string => user.data?.uid || user.auth.uid || '';

export const isGuest = ({ data, auth }: LearnerRootState['user']): boolean =>
  data?.isAnonymous ?? auth.is_anonymous ?? false;

/** Whether the learner changed between two states. The first sign-in is no change. */
export const isOtherLearner = (earlier: LearnerRootState, present: LearnerRootState): boolean => {
  const uid = selectLearnerUid(earlier);
  return uid !== '' && uid !== selectLearnerUid(present);
};
