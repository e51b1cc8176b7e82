import { navigateTo } from '@kovani/app/navigation/navigateTo';
import { resetOpenUserProfile } from '@kovani/app/store/slices/leaderboardActions';
import type { Subscription } from '@kovani/platform/types';
import { store } from './appStore';

/** Opens the profile that a leaderboard asks for through the store. */
export const watchLeaderProfiles = (): Subscription => ({
  remove: store.subscribe(() => {
    const username = store.getState().leaderboardActions.openProfile;
    if (!username) return;
    store.dispatch(resetOpenUserProfile());
    store.dispatch(navigateTo({ routeName: 'Profile', params: { username, fromScreen: 'Leaderboard' } }));
  }),
});
