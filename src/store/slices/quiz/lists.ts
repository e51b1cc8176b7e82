/*
 * Sets up four paged lists with `pagedList`, two of solutions and two of leaderboard rows. Each
 * builds its path from the query, and `readRow` turns the rows of a page into models:
 * `QuizQuestion` for solutions, and the result of `readLeader` for leaderboards. The solution
 * lists also share one limit on how many lists are kept.
 */
import { QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import { readLeader } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import * as api from '@kovani/app/services/endpoints/tests';
import { pagedList } from '../../lists/pagedList';

const MAX_SOLUTION_LISTS = 10;

/** An attempt's questions with the learner's answers, by session, section and attempt type. */
export const testResults = pagedList({
  name: 'testResults',
  request: 'quiz/FETCH_PAGINATED_RESULTS',
  url: api.attemptedQuestionsPath,
  readRow: (row) => new QuizQuestion(row),
  maxLists: MAX_SOLUTION_LISTS,
});

interface SolutionsQuery {
  readonly quizId: string;
  /** Empty to list the solutions of a test that wasn't attempted. */
  readonly sessionUid: string;
  readonly sectionUid: string;
  readonly topicUid: string | null;
  readonly attemptType: number | string;
  readonly isSubjective?: boolean;
}

export const newTestResults = pagedList({
  name: 'newTestResults',
  request: 'quiz/FETCH_TEST_RESULTS',
  // With a `sessionUid` the path is that of the attempt. Without one it is built from the quiz,
  // and `isSubjective` plays no part in it.
  url: ({ quizId, sessionUid, sectionUid, topicUid, attemptType, isSubjective = false }: SolutionsQuery) =>
    sessionUid
      ? api.sessionSolutionsPath(sessionUid, isSubjective, sectionUid, topicUid, attemptType)
      : api.testSolutionsPath(quizId, sectionUid, topicUid, attemptType),
  readRow: (row) => new QuizQuestion(row),
  maxLists: MAX_SOLUTION_LISTS,
});

export const quizNewLeaderboard = pagedList({
  name: 'quizNewLeaderboard',
  request: 'quiz/GET_NEW_LEADERBOARD',
  url: api.testLeaderboardPath,
  readRow: readLeader,
});

export const quizLeaderboard = pagedList({
  name: 'quizLeaderboard',
  request: 'quiz/GET_LEADERBOARD',
  url: api.quizLeaderboardPath,
  readRow: readLeader,
});
