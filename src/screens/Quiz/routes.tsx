import { callParam } from '@kovani/app/navigation/callParam';
import { quizTitleHeader } from '@kovani/app/navigation/showTitle';
import type { FeatureRoutes } from '@kovani/app/navigation/types';
import { KvTouchable, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { readFlag } from '@kovani/platform/read';

export const quizRoutes: FeatureRoutes = {
  QuizAttempt: {
    load: () => import('./QuizAttemptScreen'),
    path: 'quiz-attempt/:quizId',
    navigationOptions: (context) => ({
      ...quizTitleHeader(context),
      isHeaderElevated: false,
      headerRight: readFlag(context.navigation.state.params.showFinishQuiz) && (
        <KvTouchable
          style={{ padding: T.SPACING_SMALL }}
          onPress={() => callParam(context.navigation, 'finishQuiz')}
        >
          <H3 text="Finish Quiz" style={{ color: context.theme.colors.success }} />
        </KvTouchable>
      ),
    }),
  },
  QuizResultOld: {
    load: () => import('./QuizResultsOldScreen'),
    path: 'quiz-results/:quizId',
    page: ['quizId', 'sessionId'],
    linkParams: ['sessionId', 'slug'],
    navigationOptions: quizTitleHeader,
  },
  QuizLeaderboard: { load: () => import('./QuizLeaderboardScreen'), navigationOptions: quizTitleHeader },
};
