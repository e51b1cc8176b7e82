/*
 * Gathers what the results screens share: `selectResults` reads the store into props,
 * `resultsActions` fills that store, and the helpers decide from those props what to lock, report
 * or load. The attempt comes from the route or else from the quiz, so without a `sessionId` the
 * quiz has to be loaded before an attempt can be named; `showAttempt` then writes it back to the
 * route. Session details come next, because `useRanking` waits for them before it asks for the
 * leaderboard and the rank.
 */
import {
  EVENT_TEST_REPORT_VIEWED,
  type TestData,
  TestResultsLPSS,
  testAnalytics,
} from '@kovani/app/analytics/catalogues/testAnalytics';
import { handleEvent } from '@kovani/app/analytics/handleEvent';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { SUBJECTIVE_TEST } from '@kovani/app/models/quiz/Quiz';
import { isPlanMissing } from '@kovani/app/models/quiz/testAccess';
import { openRoute } from '@kovani/app/navigation/operations/opens';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { Navigation, ScreenProps } from '@kovani/app/navigation/types';
import type { ConnectedProps } from '@kovani/app/screen-frame/connectScreen';
import { LIVE_QUIZ_ATTEMPTED_IDS, storage } from '@kovani/app/services/storage';
import {
  fetchNewTestReport,
  fetchSessionDetails,
  getUserTestRank,
  loadOrKeepQuiz,
  logBugSnagErrorForAttemptIfRequired,
  selectNewReport,
  selectSessionDetails,
} from '@kovani/app/store/slices/quiz';
import { quizNewLeaderboard } from '@kovani/app/store/slices/quiz/lists';
import { selectAccessControl, selectLaunchProperties, selectUser } from '@kovani/app/store/slices/user';
import {
  getZelraTestFeedbackOptions,
  selectCashReceipt,
  selectPartPaymentStatus,
} from '@kovani/app/store/slices/zelra';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { parseJson, readText, readTexts } from '@kovani/platform/read';
import { useEffect } from 'react';
import { attemptTitle } from '../AttemptsSheet';
import { selectAttempt, sessionOf } from '../attemptData';

const readParams = paramsReader(['NewTestResults', 'ScholarshipTestResultScreen'], {
  lastPrimarySourceSection: readText,
  slug: readText,
});

export const resultsActions = {
  loadOrKeepQuiz,
  fetchSessionDetails,
  fetchNewTestReport,
  getUserTestRank,
  getZelraTestFeedbackOptions,
  handleEvent,
  // `rankType` has to match the one `selectResults` reads with: 1 for a live session, otherwise 0.
  getQuizNewLeaderboard: (quizId: string, rankType: number) =>
    quietly(quizNewLeaderboard.refresh(quizId, rankType)),
};

/**
 * A cash payment counts only if the goal's access control asks for the check and the receipt has
 * one under way; an active part payment or a pending payment at launch is enough by itself. An
 * empty `goalUid` gives false, even with `pending_payment` set.
 */
function shouldShowCompletePayment(state: RootState, goalUid: string): boolean {
  const isCashDue =
    selectAccessControl(state, goalUid)?.check_cash_payment_status &&
    selectCashReceipt(state, goalUid)?.has_ongoing_cash_payment;
  const isPartDue = selectPartPaymentStatus(state, goalUid)?.is_active_part_set;
  return Boolean(goalUid && (isCashDue || isPartDue || selectLaunchProperties(state).pending_payment));
}

export function selectResults(state: RootState, { navigation }: ScreenProps) {
  const attempt = selectAttempt(state, navigation);
  // Until the session is in the store, `isLive` is undefined and the leaderboard is read under
  // rank type 0.
  const session = selectSessionDetails(state, attempt.sessionUid);
  return {
    ...attempt,
    session,
    report: selectNewReport(state, attempt.sessionUid),
    leaders: quizNewLeaderboard.select(state, attempt.quizId, session?.isLive ? 1 : 0).results,
    user: selectUser(state),
    auth: selectLaunchProperties(state),
    isPaymentDue: shouldShowCompletePayment(state, attempt.quiz?.goalUid ?? ''),
  };
}

/** What the screens of a test's and a scholarship test's results share. */
export type ResultsProps = ConnectedProps<typeof selectResults, typeof resultsActions>;

/**
 * Takes the last entry of `previousSessions` as the first attempt, so the list has to run from
 * newest to oldest. An empty list matches no uid.
 */
export const isFirstAttempt = (quiz: Quiz, sessionUid: string) =>
  quiz.previousSessions.at(-1)?.uid === sessionUid;

/** Where the learner came from, for analytics; undefined if the route doesn't say. */
export function reportSource(navigation: Navigation): string | undefined {
  const { slug, lastPrimarySourceSection } = readParams(navigation);
  // A slug wins if both are given, and an empty section becomes undefined.
  return slug ? TestResultsLPSS.DeepLink : lastPrimarySourceSection || undefined;
}

export function sendQuizReportViewedEvent(navigation: Navigation, quiz: Quiz, details?: TestData): void {
  const lastPrimarySourceSection = reportSource(navigation);
  // The source comes after the spread, so it replaces one given in `details`.
  testAnalytics.sendQuizEvent(EVENT_TEST_REPORT_VIEWED, quiz, { ...details, lastPrimarySourceSection });
}

export async function loadResultsQuiz(props: ResultsProps): Promise<Quiz | undefined> {
  const quiz = await props.loadOrKeepQuiz(props.quizId);
  if (quiz?.isWhiteListed) logBugSnagErrorForAttemptIfRequired(quiz, quiz, 'NewTestSeriesResultsScreen');
  return quiz;
}

/** The results of a test that was taken live stay open without a plan. */
export const shouldLockTestResult = ({ quiz, user }: ResultsProps, wasTakenLive = false) =>
  quiz !== undefined && isPlanMissing(quiz, user) && !wasTakenLive;

/**
 * The ids come from storage, not from the state, so the answer arrives later;
 * `shouldLockTestResult` assumes false until it is told otherwise.
 */
export const wasQuizTakenLive = async (quizId: string) =>
  readTexts(parseJson(await storage.get(LIVE_QUIZ_ATTEMPTED_IDS))).includes(quizId);

/** Names the attempt in the header, or moves on to the results of a test that was answered on paper. */
export function showAttempt(navigation: Navigation, quiz: Quiz): void {
  const sessionUid = sessionOf(navigation, quiz);
  // Without an attempt there is nothing to name or open, so the route stays as it is.
  if (!sessionUid) return;
  if (quiz.quizType === SUBJECTIVE_TEST)
    openRoute(navigation, 'SubjectiveResultScreen', {
      replace: true,
      quizId: quiz.uid,
      sessionId: sessionUid,
      lastPrimarySourceSection: TestResultsLPSS.DeepLink,
    });
  // Pins the attempt, or a re-attempt would take the place of this one as the latest.
  else navigation.setParams({ sessionId: sessionUid, selectionTitle: attemptTitle(quiz, sessionUid) });
}

/** Loads the attempt's details and, if the page shows them, the leaderboard and the learner's rank. */
export function useRanking(props: ResultsProps, quiz: Quiz, isShown: boolean): void {
  const { sessionUid, session, report } = props;
  const rankType = session?.isLive ? 1 : 0;
  // A re-attempt gets no rank: the request below is made for the first attempt alone.
  const isRankShown = isShown && session !== undefined && isFirstAttempt(quiz, sessionUid);
  const { fetchSessionDetails, getQuizNewLeaderboard, getUserTestRank } = props;

  // `void` keeps the call's result from React, which would take a returned value for a cleanup
  // function.
  useEffect(() => void fetchSessionDetails(sessionUid), [fetchSessionDetails, sessionUid]);

  // A flag as the dependency, so that a new session object with the same facts doesn't fetch the
  // leaderboard again.
  const hasSession = session !== undefined;
  useEffect(() => {
    if (isShown && hasSession) getQuizNewLeaderboard(quiz.uid, rankType);
  }, [isShown, hasSession, quiz.uid, rankType, getQuizNewLeaderboard]);

  // The rank is written into the report. All learners of a live test arrive here at the same moment, so their
  // requests are spread out.
  const isRankDue = isRankShown && report !== undefined;
  // With a `minRankApiDelay` of 30 the wait falls between 0 and 30,000 ms. The boolean `isRankDue`
  // stays true when the rank changes the report, so that change starts no second timer. The
  // cleanup drops a waiting request if the attempt changes or the page closes.
  useEffect(() => {
    if (!isRankDue) return undefined;
    const timer = setTimeout(
      () => getUserTestRank({ quizId: quiz.uid, rankType, sessionUid }),
      1000 * quiz.minRankApiDelay * Math.random(),
    );
    return () => clearTimeout(timer);
  }, [isRankDue, quiz.uid, quiz.minRankApiDelay, rankType, sessionUid, getUserTestRank]);
}
