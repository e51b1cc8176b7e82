/*
 * Holds what the app has loaded about quizzes, attempts, reports and ranks, in maps by quiz,
 * session, section or goal. A response goes through `put`, which returns a new state and drops the
 * oldest entries of the large maps. Submitted answers, submissions and ranks are merged instead,
 * into a session or report that must have been stored before; otherwise that merge changes
 * nothing. The selectors look entries up by the keys that the reducer has used, so both sides
 * share `rankKey` and `sectionKey`.
 */
import type { TestAnalyticsReport } from '@kovani/app/models/quiz/olderReport';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { Answers } from '@kovani/app/models/quiz/QuizQuestion';
import { QuizSession, type SectionResults } from '@kovani/app/models/quiz/QuizSession';
import type { FilterEntry } from '@kovani/app/models/quiz/solutionFilters';
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import type { TestReport } from '@kovani/app/models/quiz/testReport';
import { type ByKey, entryOf, reducerOf } from '../../sliceTools';
import { fetchTestRevampUserSavedLanguage } from '../zelra/goals';
import { submitAnswer } from './answers';
import * as attempts from './attempts';
import * as firstWeek from './firstWeekTest';
import * as reports from './reports';

interface QuizState {
  // By quiz
  readonly quizzes: ByKey<Quiz>;
  /**
   * Holds one attempt per quiz, so a new attempt takes the place of the former. Compare its uid
   * before merging anything into it.
   */
  readonly userSessions: ByKey<QuizSession>;
  readonly leaderboards: ByKey<readonly TestLeaderboardEntry[]>;
  /** By quiz and rank type. */
  readonly userTestRank: ByKey<TestLeaderboardEntry>;
  // By session
  readonly sessionDetails: ByKey<QuizSession>;
  readonly reportsData: ByKey<TestAnalyticsReport>;
  readonly newReportData: ByKey<TestReport>;
  readonly quizFilter: ByKey<readonly FilterEntry[]>;
  // By session and section
  readonly sectionReportsData: ByKey<TestAnalyticsReport>;
  /**
   * The questions of a section, parted by how they were answered, under the same key as
   * `sectionReportsData`.
   */
  readonly quizResults: ByKey<SectionResults>;
  // By goal
  readonly scholarshipDetails: ByKey<Quiz>;
  readonly d7TestSeriesDetails: ByKey<firstWeek.FirstWeekTest>;
  /**
   * Submitting replaces a goal's whole set, while clearing empties the map for all goals.
   */
  readonly attemptedAnswersForD7TestSeries: ByKey<Answers>;
  readonly startTestDate: ByKey<Date>;
  /** The languages in which the learner takes the goal's tests; none until they have chosen one. */
  readonly userSavedLanguageRevamp: ByKey<readonly unknown[]>;

  /**
   * One flag for all goals. The latest failure of `getInstantDstResult` decides it: a 404 sets it
   * and another status resets it. A success leaves it as it is.
   */
  readonly shouldStopDstPoll: boolean;
}

const initialState: QuizState = {
  quizzes: {},
  userSessions: {},
  leaderboards: {},
  userTestRank: {},
  sessionDetails: {},
  reportsData: {},
  newReportData: {},
  quizFilter: {},
  sectionReportsData: {},
  quizResults: {},
  scholarshipDetails: {},
  d7TestSeriesDetails: {},
  attemptedAnswersForD7TestSeries: {},
  startTestDate: {},
  userSavedLanguageRevamp: {},
  shouldStopDstPoll: false,
};

/**
 * Whatever isn't a map has to be excluded here, or `put` would accept its name.
 */
type MapName = Exclude<keyof QuizState, 'shouldStopDstPoll'>;

/** Sessions and reports are large, so only the latest are kept. */
const MAX_ENTRIES: Partial<Record<MapName, number>> = {
  userSessions: 5,
  reportsData: 10,
  newReportData: 10,
  sectionReportsData: 10,
  quizResults: 5,
  quizFilter: 5,
};

/**
 * Stores a value as the newest entry of a map and leaves the given state unchanged. Writing a key
 * again makes it the newest; reading it doesn't. This relies on objects keeping the order of
 * insertion, which doesn't hold for keys that are whole numbers.
 */
function put<Name extends MapName>(
  state: QuizState,
  name: Name,
  key: string,
  value: QuizState[Name][string],
): QuizState {
  // Takes the key out first. Otherwise a rewritten entry would keep its old place and be dropped
  // too early.
  const others = Object.entries(state[name]).filter(([other]) => other !== key);
  // With a limit of 5 and the keys a to f, `slice(-5)` drops a. Maps without a limit get
  // `-Infinity`, which keeps all entries.
  const entries = [...others, [key, value]].slice(-(MAX_ENTRIES[name] ?? Number.POSITIVE_INFINITY));
  return { ...state, [name]: Object.fromEntries(entries) };
}

/** Ignores a response for another attempt than the one stored. */
function changeSession(
  state: QuizState,
  { quizId, sessionUid }: { readonly quizId: string; readonly sessionUid: string },
  change: (session: QuizSession) => QuizSession,
): QuizState {
  const session = entryOf(state.userSessions, quizId);
  // Without a stored session the uids differ as well, and the same state object is returned.
  return session?.uid === sessionUid ? put(state, 'userSessions', quizId, change(session)) : state;
}

/**
 * Quiz Q has the keys "Q_0" and "Q_1", so its overall rank and its live rank don't overwrite each
 * other.
 */
const rankKey = (quizId: string, rankType: number) => `${quizId}_${rankType}`;

/** Merges a part of a report into the one stored. */
function changeReport(state: QuizState, sessionUid: string, part: Partial<TestReport>): QuizState {
  const report = entryOf(state.newReportData, sessionUid);
  // A part that comes before its report is dropped. A key in `part` wins even if its value is
  // undefined, so leave out what isn't known.
  return report ? put(state, 'newReportData', sessionUid, { ...report, ...part }) : state;
}

/**
 * A handler gets the state, the argument with which the request was dispatched, and the result.
 * The key comes from the argument, so it doesn't depend on what the response contains.
 */
export const quizReducer = reducerOf<QuizState>(initialState, {
  ...attempts.fetchQuizDetails.on({
    // The attempts of an invite-only test may fail to follow, so its details don't take their place.
    success: (state, quizId, quiz) =>
      quiz.hasAttemptsData || !entryOf(state.quizzes, quizId) ? put(state, 'quizzes', quizId, quiz) : state,
  }),
  ...attempts.fetchMyAttempts.on({ success: (state, { uid }, quiz) => put(state, 'quizzes', uid, quiz) }),
  ...attempts.fetchScholarshipQuizDetails.on({
    success: (state, goalUid, quiz) => put(state, 'scholarshipDetails', goalUid, quiz),
  }),
  ...attempts.createScholarShipTest.on({
    // A test that was just created takes the place of the details fetched earlier for the goal.
    success: (state, goalUid, quiz) => put(state, 'scholarshipDetails', goalUid, quiz),
  }),
  ...attempts.enrollForQuiz.on({
    // Enrolling touches two maps: the session is stored, and a quiz that is already loaded learns
    // the uid of its active session.
    success(state, { quizId }, session) {
      const next = put(state, 'userSessions', quizId, session);
      const quiz = entryOf(state.quizzes, quizId);
      // Builds on `next`, not on `state`, which would lose the session that was just stored.
      return quiz ? put(next, 'quizzes', quizId, quiz.withActiveSession(session.uid)) : next;
    },
  }),
  ...attempts.fetchQuizQuestions.on({
    // Replaces the stored session whole, even if it belongs to another attempt.
    success: (state, quizId, session) => put(state, 'userSessions', quizId, session),
  }),
  ...attempts.getQuestions.on({
    success(state, { quizId, sessionUid }, questionWithUserChoices) {
      const stored = entryOf(state.userSessions, quizId);
      // Questions must not end up in a session of another attempt. If that is what is stored, or
      // nothing is, a new session starts with just its two uids. A stored session of the same
      // attempt keeps its other values.
      const session =
        stored?.uid === sessionUid ? stored : new QuizSession({ uid: sessionUid, quiz_uid: quizId });
      return put(state, 'userSessions', quizId, session.with({ questionWithUserChoices }));
    },
  }),
  ...attempts.getSubmissions.on({
    success: (state, params, submissions) =>
      changeSession(state, params, (session) => session.withSubmissions(submissions)),
  }),
  ...submitAnswer.on({
    // Shows the choice at once, before the server has responded.
    request: (state, params) =>
      changeSession(state, params, (session) =>
        session.withQuestion(params.questionUid, { user_choice: params.rank }),
      ),
    // The response's `question` updates that question. Its remaining fields, collected in `time`,
    // belong to the session as a whole.
    success: (state, params, { question, ...time }) =>
      changeSession(state, params, (session) =>
        session.withQuestion(params.questionUid, question).with(time),
      ),
  }),

  ...reports.fetchSessionDetails.on({
    success: (state, sessionUid, details) => put(state, 'sessionDetails', sessionUid, details),
  }),
  ...reports.fetchTestAnalyticsReport.on({
    success: (state, sessionUid, report) => put(state, 'reportsData', sessionUid, report),
  }),
  ...reports.fetchNewTestReport.on({
    success: (state, sessionUid, report) => put(state, 'newReportData', sessionUid, report),
  }),
  ...reports.fetchTestSectionAnalyticsReport.on({
    // Needs the same key as `selectSectionReport`, so both call `sectionKey`.
    success: (state, params, report) => put(state, 'sectionReportsData', reports.sectionKey(params), report),
  }),
  ...reports.fetchSectionWiseResults.on({
    success: (state, params, results) => put(state, 'quizResults', reports.sectionKey(params), results),
  }),
  ...reports.getQuizFilters.on({
    success: (state, sessionUid, filters) => put(state, 'quizFilter', sessionUid, filters),
  }),
  ...reports.fetchLeaderBoardAll.on({
    success: (state, quizId, rows) => put(state, 'leaderboards', quizId, rows),
  }),
  ...reports.getUserTestRank.on({
    // Serves two purposes: it stores the learner's entry by quiz and rank type, and merges the
    // rest into an attempt's report. Without a `sessionUid` no report is found, and only the entry
    // is stored.
    success: (state, { quizId, rankType, sessionUid = '' }, { entry, percentile, reportPart }) => {
      // A learner who isn't ranked gets an empty record.
      const own = entry.rank > 0 || entry.uid ? entry : undefined;
      // The percentile is added only if the response has one; as undefined it would wipe out the
      // stored value.
      const standing = { rank: entry.rank, ...(percentile !== undefined && { percentile }) };
      // `standing` comes last, so it wins over `reportPart`. A response with rank 2 and percentile
      // 98 sets both. With rank 0, `standing` is left out and the report keeps its own rank and
      // percentile.
      const merged = changeReport(state, sessionUid, {
        ...reportPart,
        ...(own && entry.rank > 0 && standing),
      });
      // Starts from `merged` to keep the changed report. For a learner without a rank it puts
      // undefined, which takes the place of an earlier entry.
      return put(merged, 'userTestRank', rankKey(quizId, rankType), own);
    },
  }),
  ...reports.getInstantDstResult.on({
    failure: (state, _goalUid, { status }) => ({ ...state, shouldStopDstPoll: status === 404 }),
  }),
  ...reports.clearDstFailed.on((state) => ({ ...state, shouldStopDstPoll: false })),

  ...firstWeek.fetchD7TestSeriesQuestions.on({
    // The questions are stored apart from the answers, so fetching them again doesn't touch what
    // the learner has given.
    success: (state, goalUid, test) => put(state, 'd7TestSeriesDetails', goalUid, test),
  }),
  ...firstWeek.submitAttemptedAnswersForD7Feature.on((state, { goalUid, answers }) =>
    put(state, 'attemptedAnswersForD7TestSeries', goalUid, answers),
  ),
  ...firstWeek.clearAttemptedAnswersForD7Feature.on((state) => ({
    ...state,
    attemptedAnswersForD7TestSeries: {},
  })),
  ...firstWeek.saveStartTestDateForD7Feature.on((state, { goalUid, date }) =>
    put(state, 'startTestDate', goalUid, date),
  ),
  ...fetchTestRevampUserSavedLanguage.on({
    // The request belongs to the goals slice, but its result is kept here, by goal.
    success: (state, goalUid, languages) => put(state, 'userSavedLanguageRevamp', goalUid, languages),
  }),
});

export interface QuizRootState {
  /**
   * The store must hold this slice under `quiz`. Selectors ask for no more of the root state than
   * this.
   */
  readonly quiz: QuizState;
}

export const selectQuiz = ({ quiz }: QuizRootState, quizId: string) => entryOf(quiz.quizzes, quizId);
/**
 * Gives the attempt stored last for the quiz, whichever it is. Callers that mean a certain attempt
 * must compare its uid.
 */
export const selectUserSession = ({ quiz }: QuizRootState, quizId: string) =>
  entryOf(quiz.userSessions, quizId);
export const selectLeaderboard = ({ quiz }: QuizRootState, quizId: string) =>
  entryOf(quiz.leaderboards, quizId);
/**
 * Pass the rank type that was requested, as the other one has its own entry.
 */
export const selectUserTestRank = ({ quiz }: QuizRootState, quizId: string, rankType: number) =>
  entryOf(quiz.userTestRank, rankKey(quizId, rankType));

export const selectSessionDetails = ({ quiz }: QuizRootState, sessionUid: string) =>
  entryOf(quiz.sessionDetails, sessionUid);
export const selectReport = ({ quiz }: QuizRootState, sessionUid: string) =>
  entryOf(quiz.reportsData, sessionUid);
/**
 * The newer form of the report, the one that `getUserTestRank` adds to. `selectReport` reads the
 * older form from a separate map.
 */
export const selectNewReport = ({ quiz }: QuizRootState, sessionUid: string) =>
  entryOf(quiz.newReportData, sessionUid);
export const selectQuizFilters = ({ quiz }: QuizRootState, sessionUid: string) =>
  entryOf(quiz.quizFilter, sessionUid);
export const selectSectionReport = ({ quiz }: QuizRootState, section: reports.SessionSection) =>
  entryOf(quiz.sectionReportsData, reports.sectionKey(section));

export const selectScholarshipQuiz = ({ quiz }: QuizRootState, goalUid: string) =>
  entryOf(quiz.scholarshipDetails, goalUid);
export const selectShouldStopDstPoll = ({ quiz }: QuizRootState) => quiz.shouldStopDstPoll;
export const selectFirstWeekTest = ({ quiz }: QuizRootState, goalUid: string) =>
  entryOf(quiz.d7TestSeriesDetails, goalUid);
export const selectFirstWeekAnswers = ({ quiz }: QuizRootState, goalUid: string) =>
  entryOf(quiz.attemptedAnswersForD7TestSeries, goalUid);
export const selectFirstWeekStart = ({ quiz }: QuizRootState, goalUid: string) =>
  entryOf(quiz.startTestDate, goalUid);
export const selectSavedTestLanguages = ({ quiz }: QuizRootState, goalUid: string) =>
  entryOf(quiz.userSavedLanguageRevamp, goalUid);
