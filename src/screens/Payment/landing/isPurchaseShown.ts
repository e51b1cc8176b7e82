import { goalAccess } from '@kovani/app/models/goalAccess';
import { hasBoughtSince } from '@kovani/app/models/subscription/purchases';
import type { Thunk } from '@kovani/app/store/requestAction';
import { readNewestProfile, type UserRootState } from '@kovani/app/store/slices/user';

/** Whether the learner has been at a home with all that they have bought for the goal. */
export const isPurchaseShown =
  (goalUid: string): Thunk<Promise<boolean>, UserRootState> =>
  async (dispatch, getState) => {
    const { homeUser } = getState().user;
    const user = await dispatch(readNewestProfile());
    if (!user || !homeUser) return false;
    return goalAccess(homeUser, goalUid).hasPlan && !hasBoughtSince(homeUser, user, goalUid);
  };
