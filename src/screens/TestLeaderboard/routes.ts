/*
 * Gives both leaderboard routes one shared definition, whose screen module is imported only when
 * load is called.
 */
import { showTitle } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';

const leaderboard = {
  load: () => import('./TestLeaderboardScreen'),
  page: ['quizId'],
  navigationOptions: showTitle('Leaderboard'),
} as const;

export const testLeaderboardRoutes: FeatureRoutes = {
  TestLeaderboardScreen: leaderboard,
  TestLeaderboardScreenV2: leaderboard,
};
