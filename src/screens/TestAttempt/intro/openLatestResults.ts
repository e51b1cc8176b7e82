/*
 * Picks one of four destinations for the "show results" click and opens it. The order of the
 * branches matters: the analytics flag of the latest attempt comes first, then the programme type,
 * then whether there is an attempt at all. Each branch first reports the click with the load name
 * of the screen it is about to open, so the event and the destination must be changed together.
 */
import { TestResultsLPSS } from '@kovani/app/analytics/catalogues/testAnalytics';
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { type LoadName, SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import type { Navigation } from '@kovani/app/navigation/types';
import { THEME_CONSTANTS as T } from '@kovani/app/theme/tokens';

/** Opens the results of the learner's latest attempt, in the form that the test has them. */
export function openLatestResults(navigation: Navigation, quiz: Quiz, screenName: string): void {
  // Relies on previousSessions having the newest attempt first; latest is undefined when the list
  // is empty.
  const [latest] = quiz.previousSessions;
  const track = (interactionType: LoadName) =>
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_TEST_SHOW_RESULTS_CLICK, {
      screenName,
      interactionType,
      waitingForNetworkResponse: false,
    });
  if (latest?.is_es_analytics) {
    track(SCREEN_LOAD_NAMES.NEW_TEST_RESULTS_SCREEN_LOAD);
    openRoute(navigation, 'NewTestResults', {
      quizId: quiz.uid,
      sessionId: latest.uid,
      lastPrimarySourceSection: TestResultsLPSS.TestResults,
    });
  } else if (quiz.collection.programme.programme_type !== T.TEST) {
    // Needs only the quiz id, so this branch also serves a learner without a listed attempt.
    track(SCREEN_LOAD_NAMES.OLD_QUIZ_RESULTS_SCREEN_LOAD);
    navigationHelper.gotoQuizResultOldScreen(navigation, quiz.uid, {
      lastPrimarySourceSection: TestResultsLPSS.TestResults,
    });
  } else if (latest) {
    track(SCREEN_LOAD_NAMES.TEST_RESULTS_SCREEN_LOAD);
    navigationHelper.gotoTestResultsScreen(navigation, quiz.uid, latest.uid);
  } else {
    // A test without a listed attempt has no session id to show results for, so the wait screen
    // opens.
    track(SCREEN_LOAD_NAMES.TEST_RESULTS_WAIT_SCREEN_LOAD);
    navigationHelper.goToWaitScreen(navigation, quiz.uid);
  }
}
