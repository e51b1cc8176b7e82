import { openUserProfile } from '@kovani/app/store/slices/leaderboardActions';
import { selectNav, setAppRouter } from '@kovani/app/store/slices/nav';
import { expect, it, onTestFinished } from 'vitest';
import { store } from './appStore';
import { watchLeaderProfiles } from './leaderProfiles';

it("opens a leader's profile once and forgets the request", () => {
  setAppRouter({ kind: 'stack', routes: { Main: {}, Profile: {} } });
  onTestFinished(watchLeaderProfiles().remove);
  store.dispatch(openUserProfile('kavya12'));
  const profiles = selectNav(store.getState()).routes.filter(({ routeName }) => routeName === 'Profile');
  expect(profiles).toMatchObject([{ params: { username: 'kavya12' } }]);
  expect(store.getState().leaderboardActions.openProfile).toBeNull();
});
