import type User from '@kovani/app/models/User';
import type { Thunk } from './requestAction';
import { readNewestProfile, selectUser, type UserRootState } from './slices/user';

/**
 * Whether the learner's plans or credits are enough for something. Before the answer is no, it reads the newest
 * profile: another phone may have bought the plan, and a live quiz earned the credits. If that can't be read soon, what
 * the app knows decides.
 */
export const isAllowed =
  (rule: (user: User | null) => boolean): Thunk<Promise<boolean>, UserRootState> =>
  async (dispatch, getState) => {
    const user = selectUser(getState());
    // Guests have neither.
    if (rule(user) || !user || user.isAnonymous) return rule(user);
    await dispatch(readNewestProfile());
    return rule(selectUser(getState()));
  };
