import { titled } from '@kovani/app/navigation/titled';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

const leaderboard = {
  load: () => import('./TestLeaderboardScreen'),
  navigationOptions: titled('Leaderboard'),
};

export const testLeaderboardRoutes: FeatureRoutes = {
  TestLeaderboardScreen: leaderboard,
  TestLeaderboardScreenV2: leaderboard,
};
