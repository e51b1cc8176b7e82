/*
 * Serves what follows an attempt: summaries, reports, solutions, rankings and the scholarship
 * result. Most handlers start from `finishedAttemptIn`, which refuses attempts that are still
 * running. Question lists go through `filtered`, which narrows a test by section, topic and
 * verdict against a given answer sheet. The leaderboard and the rank share `rankingIn`, so a
 * learner's place is the same in both. Nothing is stored here, apart from overdue attempts being
 * closed when `attemptIn` loads them.
 */
import * as api from '@kovani/app/services/endpoints/tests';
import { solvedQuestionRecord } from '../records/questions';
import { newReport, olderReport, outlineOf, ranking, standingRecord } from '../records/testReports';
import { attemptedQuestion, sessionSummary } from '../records/tests';
import { DAY, iso } from '../world/clock';
import { mark, type Sheet, verdictOf } from '../world/marking';
import { discountCodes, SCHOLARSHIP_CODES } from '../world/plans';
import { questionsOf } from '../world/questions';
import { phaseOf, type ScheduleItem } from '../world/schedule';
import { type ApiRequest, type Endpoint, get, page, Refusal } from './endpoint';
import { goalIn } from './goals';
import { attemptIn, scholarshipTestOf, testIn } from './testAttempts';

/**
 * The opposite of `runningAttemptIn`. As `attemptIn` closes overdue attempts first, a learner
 * whose time ran out gets a report without having pressed finish.
 */
function finishedAttemptIn(request: ApiRequest) {
  const attempt = attemptIn(request);
  if (!attempt.session.finished) throw new Refusal(400, 'This attempt is still running');
  return attempt;
}

/** Only the first attempt is ranked. */
const rankedSession = ({ state }: ApiRequest, test: ScheduleItem, isLive = false) =>
  [...state.sessions.values()].find(
    (session) => session.quiz_uid === test.uid && session.finished && (session.isLive || !isLive),
  );

function rankingIn(request: ApiRequest) {
  // Any value but "1" asks for the general ranking, where the first finished attempt counts
  // whether or not it was live. With "1", it must have been a live one.
  const [test, isLive] = [testIn(request), request.query('is_live') === '1'];
  return ranking(request, test, isLive, rankedSession(request, test, isLive));
}

function leaderboard(request: ApiRequest) {
  // The rank is the position in the full standings, not on the page, so the first row of a later
  // page doesn't start again at 1. `indexOf` needs `page` to hand over the same objects.
  const { standings } = rankingIn(request);
  return page(request, standings, (standing) =>
    standingRecord(request, standing, standings.indexOf(standing) + 1),
  );
}

/** The share of the marks that wins a scholarship, in any attempt. */
const PASS_MARK = 0.4;

const VERDICTS: Readonly<Record<string, string>> = { 1: 'correct', 2: 'incorrect', 3: 'skipped' };

/** Filters the questions by the query's section, topic and attempt type. */
function filtered(request: ApiRequest, test: ScheduleItem, sheet: Sheet) {
  // A missing or unknown code gives undefined, which lets questions with any verdict through.
  const verdict = VERDICTS[request.query('attempt_type')];
  // Builds a test for sections and topics alike. An empty parameter and the text "null" both mean
  // no filter; otherwise the uid must match.
  const fits = (parameter: string) => (part: { readonly uid: string }) =>
    ['', 'null', part.uid].includes(request.query(parameter));
  // Going through sections and topics groups the questions by topic, so the final sort restores
  // the order of their ranks. It sorts the new array made by `filter`, not the shared question
  // list.
  return outlineOf(questionsOf(test))
    .filter(fits('section_uid'))
    .flatMap(({ topics }) => topics.filter(fits('topic_uid')))
    .flatMap(({ questions }) => questions)
    .filter((question) => !verdict || verdictOf(question, sheet) === verdict)
    .sort((one, other) => one.rank - other.rank);
}

export const testResultEndpoints: readonly Endpoint[] = [
  get(api.sessionDetailsPath(':session'), (request) => {
    const { test, session } = attemptIn(request);
    return sessionSummary(request, test, session);
  }),
  get(api.newReportPath(':session'), (request) => {
    const { test, session } = finishedAttemptIn(request);
    return newReport(request, test, session);
  }),
  get(api.reportPath(':session'), (request) => {
    const { test, session } = finishedAttemptIn(request);
    // While the test is live, the client gets just the flag, without any of the report.
    const isWithheld = phaseOf(test, request.world.clock) === 'live';
    return isWithheld ? { show_analytics: false } : olderReport(request, test, session);
  }),
  get(api.sectionReportPath(':session', ':section'), (request) => {
    const { test, session } = finishedAttemptIn(request);
    return olderReport(request, test, session, request.value('section'));
  }),
  get(api.sectionResultsPath(':session', ':section?'), (request) => {
    const { test, session } = finishedAttemptIn(request);
    return {
      ...sessionSummary(request, test, session),
      question_with_user_choices_correct_ans: filtered(request, test, session.choices).map(
        attemptedQuestion(request, session),
      ),
    };
  }),
  get(api.sessionFiltersPath(':session'), (request) => {
    // Uses `attemptIn`, so the filters are available during a running attempt too. The first
    // question decides the type for all entries: if it has no section, they are all called topics.
    const questions = questionsOf(attemptIn(request).test);
    return outlineOf(questions).map(({ uid, title, topics }) => ({
      type: questions[0]?.section ? 'section' : 'topic',
      uid,
      title,
      topics: topics.map((topic) => ({ uid: topic.uid, title: topic.title })),
    }));
  }),
  get(api.attemptedQuestionsPath(':session', '', ''), (request) => {
    const { test, session } = finishedAttemptIn(request);
    return page(request, filtered(request, test, session.choices), attemptedQuestion(request, session));
  }),
  get(api.testSolutionsPath(':test', '', null, ''), (request) => {
    const test = testIn(request);
    // Solutions are refused both before and during the test, because they would give the answers
    // away.
    if (phaseOf(test, request.world.clock) !== 'over')
      throw new Refusal(400, 'Solutions follow after the test');
    // Solutions belong to a test, not an attempt, so verdicts are judged against an empty sheet.
    return page(request, filtered(request, test, new Map()), (question) => ({
      ...solvedQuestionRecord(question),
      is_saved: request.state.saved.has(question.uid),
    }));
  }),
  get(api.testLeaderboardPath(':test', ':live'), leaderboard),
  get(api.quizLeaderboardPath(':test'), leaderboard),
  get(api.testRankPath(':test', ':live'), (request) => {
    const { own, rank, percentile } = rankingIn(request);
    // Without a ranked attempt the response is an empty record rather than an error.
    return own ? { ...standingRecord(request, own, rank), session_percentile: percentile } : {};
  }),
  get(api.instantScholarshipResultPath(':goal'), (request) => {
    const test = scholarshipTestOf(goalIn(request).uid);
    // Unlike the ranking, this marks every finished attempt, so a later one can still win the
    // scholarship.
    const marks = [...request.state.sessions.values()]
      .filter((session) => session.quiz_uid === test.uid && session.finished)
      .map((session) => mark(questionsOf(test), session.choices));
    if (marks.length === 0) throw new Refusal(404, 'No scholarship result');
    // Reaching the mark exactly is enough: of 200 marks, 80 pass and 79 don't. One such attempt
    // suffices, even if others failed.
    const hasPassed = marks.some(({ score, total }) => score >= PASS_MARK * total);
    const code = hasPassed ? SCHOLARSHIP_CODES.won : SCHOLARSHIP_CODES.tried;
    // The validity counts from when the clock began, not from now, so asking again doesn't extend
    // it.
    const scholarship_code_details = {
      code,
      discount_percentage: discountCodes[code]?.discount_percent,
      valid_till: iso(request.world.clock.began + 3 * DAY),
    };
    if (!hasPassed) {
      // The 40% in this text is written out, so a change to `PASS_MARK` must be made here too.
      return {
        data: [{ state: 2, scholarship_code_details }],
        extra_block_info: {
          header: 'No scholarship this time',
          sub_header: '40% of the marks win one. Try again, or use this discount.',
          cta_list: [{ label: 'Discount' }, { label: 'Again', meta: { class_preference: 'Class 12' } }],
        },
      };
    }
    // The 20% is fixed text as well, while `discount_percentage` comes from `discountCodes`; the
    // two have to be changed together.
    return {
      data: [{ state: 1, scholarship_code_details }],
      extra_block_info: {
        header: 'You won a 20% scholarship',
        sub_header: 'Use the code on any plan of this goal',
        cta_list: [{ label: '' }],
      },
    };
  }),
];
