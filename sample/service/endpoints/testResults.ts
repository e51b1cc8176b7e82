import * as at from '@kovani/app/services/endpoints/tests';
import { solvedQuestionRecord } from '../records/questions';
import { newReport, olderReport, outlineOf, ranking, standingRecord } from '../records/testReports';
import { attemptedQuestion, sessionSummary } from '../records/tests';
import { DAY, iso } from '../world/clock';
import { mark, type Sheet, verdictOf } from '../world/marking';
import { discountCodes, SCHOLARSHIP_CODES } from '../world/plans';
import { questionsOf } from '../world/questions';
import { phaseOf, type ScheduleItem } from '../world/schedule';
import { type Ask, type Endpoint, get, page, Refusal } from './endpoint';
import { goalIn } from './goals';
import { attemptIn, scholarshipTestOf, testIn } from './testAttempts';

function finishedAttemptIn(ask: Ask) {
  const attempt = attemptIn(ask);
  if (!attempt.session.finished) throw new Refusal(400, 'This attempt is still running');
  return attempt;
}

/** Only the first attempt is ranked. */
const rankedSession = ({ state }: Ask, test: ScheduleItem, isLive = false) =>
  [...state.sessions.values()].find(
    (session) => session.quiz_uid === test.uid && session.finished && (session.isLive || !isLive),
  );

function rankingIn(ask: Ask) {
  const [test, isLive] = [testIn(ask), ask.query('is_live') === '1'];
  return ranking(ask, test, isLive, rankedSession(ask, test, isLive));
}

function leaderboard(ask: Ask) {
  const { standings } = rankingIn(ask);
  return page(ask, standings, (standing) => standingRecord(ask, standing, standings.indexOf(standing) + 1));
}

/** The share of the marks that wins a scholarship. */
const PASS_MARK = 0.4;

const VERDICTS: Readonly<Record<string, string>> = { 1: 'correct', 2: 'incorrect', 3: 'skipped' };

/** Filters the questions by the query's section, topic and attempt type. */
function filtered(ask: Ask, test: ScheduleItem, sheet: Sheet) {
  const verdict = VERDICTS[ask.query('attempt_type')];
  const fits = (parameter: string) => (part: { readonly uid: string }) =>
    ['', 'null', part.uid].includes(ask.query(parameter));
  return outlineOf(questionsOf(test))
    .filter(fits('section_uid'))
    .flatMap(({ topics }) => topics.filter(fits('topic_uid')))
    .flatMap(({ questions }) => questions)
    .filter((question) => !verdict || verdictOf(question, sheet) === verdict)
    .sort((one, other) => one.rank - other.rank);
}

export const testResultEndpoints: readonly Endpoint[] = [
  get(at.sessionDetailsPath(':session'), (ask) => {
    const { test, session } = attemptIn(ask);
    return sessionSummary(ask, test, session);
  }),
  get(at.newReportPath(':session'), (ask) => {
    const { test, session } = finishedAttemptIn(ask);
    return newReport(ask, test, session);
  }),
  get(at.reportPath(':session'), (ask) => {
    const { test, session } = finishedAttemptIn(ask);
    const isWithheld = phaseOf(test, ask.world.clock) === 'live';
    return isWithheld ? { show_analytics: false } : olderReport(ask, test, session);
  }),
  get(at.sectionReportPath(':session', ':section'), (ask) => {
    const { test, session } = finishedAttemptIn(ask);
    return olderReport(ask, test, session, ask.value('section'));
  }),
  get(at.sectionResultsPath(':session', ':section?'), (ask) => {
    const { test, session } = finishedAttemptIn(ask);
    return {
      ...sessionSummary(ask, test, session),
      question_with_user_choices_correct_ans: filtered(ask, test, session.choices).map(
        attemptedQuestion(ask, session),
      ),
    };
  }),
  get(at.sessionFiltersPath(':session'), (ask) => {
    const questions = questionsOf(attemptIn(ask).test);
    return outlineOf(questions).map(({ uid, title, topics }) => ({
      type: questions[0]?.section ? 'section' : 'topic',
      uid,
      title,
      topics: topics.map((topic) => ({ uid: topic.uid, title: topic.title })),
    }));
  }),
  get(at.attemptedQuestionsPath(':session', '', ''), (ask) => {
    const { test, session } = finishedAttemptIn(ask);
    return page(ask, filtered(ask, test, session.choices), attemptedQuestion(ask, session));
  }),
  get(at.testSolutionsPath(':test', '', null, ''), (ask) => {
    const test = testIn(ask);
    if (phaseOf(test, ask.world.clock) !== 'over') throw new Refusal(400, 'Solutions follow after the test');
    return page(ask, filtered(ask, test, new Map()), (question) => ({
      ...solvedQuestionRecord(question),
      is_saved: ask.state.saved.has(question.uid),
    }));
  }),
  get(at.testLeaderboardPath(':test', ':live'), leaderboard),
  get(at.quizLeaderboardPath(':test'), leaderboard),
  get(at.testRankPath(':test', ':live'), (ask) => {
    const { own, rank, percentile } = rankingIn(ask);
    return own ? { ...standingRecord(ask, own, rank), session_percentile: percentile } : {};
  }),
  get(at.instantScholarshipResultPath(':goal'), (ask) => {
    const test = scholarshipTestOf(goalIn(ask).uid);
    const session = rankedSession(ask, test);
    if (!session) throw new Refusal(404, 'No scholarship result');
    const { score, total } = mark(questionsOf(test), session.choices);
    const hasPassed = score >= PASS_MARK * total;
    const code = hasPassed ? SCHOLARSHIP_CODES.won : SCHOLARSHIP_CODES.tried;
    const scholarship_code_details = {
      code,
      discount_percentage: discountCodes[code]?.discount_percent,
      valid_till: iso(ask.world.clock.now() + 3 * DAY),
    };
    if (!hasPassed) {
      return {
        data: [{ state: 2, scholarship_code_details }],
        extra_block_info: {
          header: 'You earned a discount',
          sub_header: 'Take the test again to win a scholarship',
          cta_list: [{ label: 'Discount' }, { label: 'Again', meta: { class_preference: 'Class 12' } }],
        },
      };
    }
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
