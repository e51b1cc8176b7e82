import type { UserState } from './slices/user/types';

export interface LearnerRootState {
  readonly user: Pick<UserState, 'auth' | 'data'>;
}

/** Who is signed in; the empty text before that is known. */
export const selectLearnerUid = ({ user }: LearnerRootState): string => user.data?.uid || user.auth.uid || '';

/** Whether what belongs to the earlier learner must not reach the present one. */
export const isOtherLearner = (earlier: LearnerRootState, present: LearnerRootState): boolean => {
  const uid = selectLearnerUid(earlier);
  return uid !== '' && uid !== selectLearnerUid(present);
};
