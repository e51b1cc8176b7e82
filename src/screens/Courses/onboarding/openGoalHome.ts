import { goalAccess } from '@kovani/app/models/goalAccess';
import type User from '@kovani/app/models/User';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';

/** Ends the steps that follow a purchase. */
export const openGoalHome = (navigation: Navigation, user: User | null | undefined, goalUid: string) =>
  navigationHelper.gotoNavigationResetScreen(navigation, goalUid, {
    isSubscribed: goalAccess(user, goalUid).hasPlan,
  });
