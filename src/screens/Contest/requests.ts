/*
 * Defines the requests for a past contest's results, its solutions and the feedback form on them.
 * Each pairs an address with a reader that turns the response into the values its screen works
 * with.
 */
import { contestSolutionFeedbackPath, contestSolutionsPath } from '@kovani/app/services/endpoints/contests';
import { endedQuizPath } from '@kovani/app/services/endpoints/quizHosting';
import { defineRequest } from '@kovani/app/store/defineRequest';
import { readFeedbackForm } from '@kovani/app/store/slices/zelra';
import { readPastResults } from './results/resultValues';
import { readEndedSolutions } from './solutions/solutionRecords';

// Each of these serves one screen, which keeps the response.

/** Takes the uid of the contest's live quiz. */
export const fetchPastContestSummary = defineRequest('contest/FETCH_PAST_CONTEST_SUMMARY_DATA', {
  url: endedQuizPath,
  read: readPastResults,
});

export const fetchContestEndedSolution = defineRequest('contest/FETCH_ENDED_QUESTION_SOLUTION', {
  url: contestSolutionsPath,
  read: readEndedSolutions,
});

export const fetchContestSolutionFeedback = defineRequest('contest/FETCH_CONTEST_SOLUTION_FEEDBACK', {
  // The wrapper takes no parameters, so nothing the request is called with can reach the path
  // function.
  url: () => contestSolutionFeedbackPath(),
  read: readFeedbackForm,
});
