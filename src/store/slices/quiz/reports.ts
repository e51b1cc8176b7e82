/*
 * Describes the requests for what comes out of an attempt: its details, reports, results by
 * section, solution filters, leaderboard and rank, and also a goal's scholarship result. A request
 * pairs a path built from its parameters with a reader that turns the response into a model. The
 * quiz reducer takes most of these models and stores them under keys made from the same
 * parameters.
 */
import { readOlderReport } from '@kovani/app/models/quiz/olderReport';
import { partitionAnswers, readSession } from '@kovani/app/models/quiz/QuizSession';
import { readScholarshipResult } from '@kovani/app/models/quiz/scholarshipResult';
import { readFilterEntry } from '@kovani/app/models/quiz/solutionFilters';
import { readLeader } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { readReportPart, readTestReport } from '@kovani/app/models/quiz/testReport';
import * as api from '@kovani/app/services/endpoints/tests';
import { readOptionalNumber, readRecord } from '@kovani/platform/read';
import { defineAction, defineRequest } from '../../defineRequest';
import { rowsOf } from '../../sliceTools';

export const fetchSessionDetails = defineRequest('quiz/FETCH_SESSION_DETAILS', {
  url: (sessionUid: string) => api.sessionDetailsPath(sessionUid),
  read: readSession,
  quiet: true,
});

/** The older form of an attempt's report. */
export const fetchTestAnalyticsReport = defineRequest('quiz/FETCH_REPORT', {
  url: (sessionUid: string) => api.reportPath(sessionUid),
  read: readOlderReport,
});

/** The report of an attempt with `is_es_analytics`. */
export const fetchNewTestReport = defineRequest('quiz/FETCH_NEW_REPORT', {
  url: (sessionUid: string) => api.newReportPath(sessionUid),
  read: readTestReport,
});

export interface SessionSection {
  readonly sessionUid: string;
  readonly sectionUid: string;
}

/**
 * Session S and section T give "S_T". The reducer stores under this key and the selector looks it
 * up, so a change here reaches both.
 */
export const sectionKey = ({ sessionUid, sectionUid }: SessionSection) => `${sessionUid}_${sectionUid}`;

export const fetchTestSectionAnalyticsReport = defineRequest('quiz/FETCH_SECTION_REPORT', {
  url: ({ sessionUid, sectionUid }: SessionSection) => api.sectionReportPath(sessionUid, sectionUid),
  read: readOlderReport,
});

export const fetchSectionWiseResults = defineRequest('quiz/FETCH_SECTION_RESULTS', {
  url: ({ sessionUid, sectionUid }: SessionSection) => api.sectionResultsPath(sessionUid, sectionUid),
  // The response has the form of a session, so it is read as one before its questions are parted
  // into correct, incorrect and unattempted.
  read: (response) => partitionAnswers(readSession(response)),
  quiet: true,
});

export const getQuizFilters = defineRequest('quiz/GET_FILTERS', {
  url: (sessionUid: string) => api.sessionFiltersPath(sessionUid),
  read: (response) => rowsOf(response).map(readFilterEntry),
  quiet: true,
});

/**
 * Uses the same path function as the paged `quizLeaderboard`, but its rows replace the stored ones
 * as a whole.
 */
export const fetchLeaderBoardAll = defineRequest('quiz/FETCH_LEADERBOARD', {
  url: (quizId: string) => api.quizLeaderboardPath(quizId),
  read: (response) => rowsOf(response).map(readLeader),
  quiet: true,
});

interface RankParams {
  readonly quizId: string;
  /** 1 among the live attempts, 0 overall. */
  readonly rankType: 0 | 1;
  /**
   * May be undefined, and is passed on to the path as it is.
   */
  readonly isSubjective?: boolean;
  /** Also merges the response into this attempt's newer report. */
  readonly sessionUid?: string;
}

export const getUserTestRank = defineRequest('quiz/GET_USER_RANK', {
  url: ({ quizId, rankType, isSubjective }: RankParams) => api.testRankPath(quizId, rankType, isSubjective),
  // Reads one response in three ways: as a leaderboard row, for the percentile, and as a part of a
  // report. The percentile stays undefined if it is missing, so that the reducer can tell that
  // from a real 0.
  read: (response) => ({
    entry: readLeader(response),
    percentile: readOptionalNumber(readRecord(response).session_percentile),
    reportPart: readReportPart(response),
  }),
  quiet: true,
});

/** Resolves to the learner's scholarship result. A 404 sets `shouldStopDstPoll`. */
export const getInstantDstResult = defineRequest('quiz/GET_INSTANT_DST_RESULT', {
  // The quiz reducer handles just the failure of this request, so callers take the result from the
  // promise.
  url: (goalUid: string) => api.instantScholarshipResultPath(goalUid),
  read: readScholarshipResult,
  quiet: true,
});

/**
 * Resets `shouldStopDstPoll` for all goals. It is needed before polling again after a 404, because
 * a success doesn't reset the flag.
 */
export const clearDstFailed = defineAction('quiz/CLEAR_DST_FAILED');
