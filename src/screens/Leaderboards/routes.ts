import type { FeatureRoutes } from '@kovani/app/navigation/types';

/** Both screens draw their own headers, which hold a goal or subject picker. */
export const leaderboardRoutes: FeatureRoutes = {
  LeaderBoard: { load: () => import('./LeaderBoardScreen'), navigationOptions: { header: null } },
  EducatorLeaderboard: {
    load: () => import('./EducatorLeaderboardScreen'),
    page: ['goalId', 'topicId'],
    navigationOptions: { header: null },
  },
};
