import * as at from '@kovani/app/services/endpoints/tests';
import { readRecords, readText, readTexts } from '@kovani/platform/read';
import { solvedQuestionRecord, testLanguages } from '../records/questions';
import {
  attemptedQuestion,
  INSTRUCTIONS,
  ongoingSectionRecord,
  sessionDetails,
  sessionSummary,
  testDetails,
} from '../records/tests';
import { testSeries } from '../world/courses';
import { drawQuestions, POINTS_PER_QUESTION, questionsOf, sectionsOf } from '../world/questions';
import { findScheduleItem, phaseOf, type ScheduleItem, scheduleOf } from '../world/schedule';
import { TEST_UIDS } from '../world/testPlans';
import { closeIfOverdue, finishSession, ongoingSectionOf, startSession } from '../world/testSessions';
import { type Ask, type Endpoint, found, get, post, Refusal } from './endpoint';
import { goalIn } from './goals';

export function testIn(ask: Ask<unknown>): ScheduleItem {
  const test = found(findScheduleItem(ask.value('test')), ask.value('test'));
  if (test.type !== 'quiz') throw new Refusal(404, `${test.uid} is no test`);
  return test;
}

/** The attempt that the address names, with its test. */
export function attemptIn(ask: Ask<unknown>) {
  const session = found(ask.state.sessions.get(ask.value('session')), ask.value('session'));
  const test = found(findScheduleItem(session.quiz_uid), session.quiz_uid);
  closeIfOverdue(test, session, ask.world.clock);
  return { test, session };
}

function runningAttemptIn(ask: Ask<unknown>) {
  const attempt = attemptIn(ask);
  if (attempt.session.finished) throw new Refusal(400, 'This attempt is over');
  return attempt;
}

function runningSession({ state, world }: Ask<unknown>, test: ScheduleItem) {
  const sessions = [...state.sessions.values()].filter(({ quiz_uid }) => quiz_uid === test.uid);
  for (const session of sessions) closeIfOverdue(test, session, world.clock);
  return sessions.find(({ finished }) => !finished);
}

/** Begins an attempt, or gives the one that runs. */
export function enrol(ask: Ask<{ readonly language?: number | null }>) {
  const test = testIn(ask);
  const { state, world, body } = ask;
  const phase = phaseOf(test, world.clock);
  if (phase === 'toCome') throw new Refusal(400, 'This test has not started yet');
  const session =
    runningSession(ask, test) ??
    startSession(
      test,
      state.sessions.size + 1,
      world.clock.now(),
      phase === 'live',
      body.language ?? undefined,
    );
  state.sessions.set(session.uid, session);
  return sessionDetails(ask, test, session);
}

function questionIn(test: ScheduleItem, uid: string) {
  return found(
    questionsOf(test).find((question) => question.uid === uid),
    uid,
  );
}

/** Stores all of the answers or none. */
function save(ask: Ask<unknown>, answers: readonly (readonly [string, readonly string[]])[]) {
  const { test, session } = runningAttemptIn(ask);
  const sheet = new Map([...session.choices, ...answers]);
  const ongoing = ongoingSectionOf(test, session);
  for (const [uid, given] of answers) {
    const { type, answers: options, section } = questionIn(test, uid);
    const isOffered = type === 3 || given.every((choice) => options.some((option) => option.uid === choice));
    if (!isOffered || (type !== 2 && given.length > 1))
      throw new Refusal(400, 'This answer does not fit its question');
    if (ongoing && section?.uid !== ongoing.uid) throw new Refusal(400, 'This section is not open');
    const answered = questionsOf(test).filter(
      (each) => each.section === section && sheet.get(each.uid)?.length,
    );
    if (section?.limit && answered.length > section.limit)
      throw new Refusal(400, 'Too many answers in this section');
  }
  for (const [uid, given] of answers) session.choices.set(uid, given);
  return { success: true };
}

/** Finishing again is allowed, because the first response may have been lost. */
function finish(ask: Ask<unknown>) {
  const { test, session } = attemptIn(ask);
  finishSession(test, session, ask.world.clock);
  return sessionSummary(ask, test, session);
}

export function scholarshipTestOf(goalUid: string): ScheduleItem {
  const tests = testSeries.filter(({ goal }) => goal.uid === goalUid).flatMap(scheduleOf);
  return found(tests.find(({ uid }) => uid === TEST_UIDS.scholarship) ?? tests[0], goalUid);
}

export const testAttemptEndpoints: readonly Endpoint[] = [
  get(at.testDetailsPath(':test'), (ask) => {
    const details = testDetails(ask, testIn(ask));
    const withheld = {
      previous_sessions: undefined,
      latest_session: undefined,
      user_active_session: undefined,
    };
    return details.is_whitelisted ? { ...details, ...withheld } : details;
  }),
  get(at.testAttemptsPath(':test'), (ask) => testDetails(ask, testIn(ask))),
  post(at.testEnrolmentPath(':test'), { language: 'number?' }, enrol),
  get(at.testQuestionsPath(':test'), (ask) => {
    const test = testIn(ask);
    const session = runningSession(ask, test);
    if (!session) throw new Refusal(400, 'You have no running attempt of this test');
    return sessionDetails(ask, test, session);
  }),
  get(at.sessionQuestionsPath(':session'), (ask) => {
    const { test, session } = attemptIn(ask);
    return sessionDetails(ask, test, session).question_with_user_choices;
  }),
  get(at.submissionsPath(':session'), (ask) => {
    const { test, session } = attemptIn(ask);
    const touched = questionsOf(test).filter(
      ({ uid }) => session.choices.has(uid) || session.marked.has(uid),
    );
    return {
      ...sessionSummary(ask, test, session),
      question_with_user_choices: touched.map(attemptedQuestion(ask, session)),
    };
  }),

  post(
    at.answerPath(':session'),
    { question_uid: 'text', section_uid: 'text?', attempt_list: 'list' },
    (ask) => save(ask, [[ask.body.question_uid, readTexts(ask.body.attempt_list)]]),
  ),
  post(at.bulkAnswersPath(':session'), { responses: 'list' }, (ask) => {
    const responses = readRecords(ask.body.responses);
    if (responses.length > 5) throw new Refusal(400, 'At most five answers at a time');
    return save(
      ask,
      responses.map((each) => [readText(each.question_uid), readTexts(each.attempt_list)]),
    );
  }),
  post(at.choicePath(':session'), { question_uid: 'text', answer_rank: 'number' }, (ask) => {
    const { test, session } = attemptIn(ask);
    const question = questionIn(test, ask.body.question_uid);
    const chosen = question.answers.filter(({ rank }) => rank === ask.body.answer_rank);
    save(ask, [[question.uid, chosen.map(({ uid }) => uid)]]);
    return {
      question_with_user_choices: attemptedQuestion(ask, session)(question),
      time_remaining: sessionSummary(ask, test, session).time_remaining,
    };
  }),
  post(at.markQuestionPath(':session'), { q_uid: 'text', is_marked: 'number' }, (ask) => {
    const { test, session } = runningAttemptIn(ask);
    const { uid } = questionIn(test, ask.body.q_uid);
    if (ask.body.is_marked) session.marked.add(uid);
    else session.marked.delete(uid);
    return { success: true };
  }),
  post(at.viewQuestionPath(':session'), { question_uid: 'text' }, (ask) => ({
    uid: questionIn(attemptIn(ask).test, ask.body.question_uid).uid,
  })),
  post(at.finishSectionPath(':session'), { section_uid: 'text' }, (ask) => {
    const { test, session } = runningAttemptIn(ask);
    const next = session.section.index + 1;
    if (ongoingSectionOf(test, session)?.uid === ask.body.section_uid) {
      if (next === sectionsOf(test).length) throw new Refusal(400, 'This is the last section');
      session.section = { index: next, started: ask.world.clock.now() };
    }
    return ongoingSectionRecord(ask, test, session);
  }),
  post(at.finishQuizPath(':session'), {}, finish),
  post(at.finishScholarshipPath(':session'), {}, finish),

  get(at.scholarshipTestPath(':goal'), (ask) => testDetails(ask, scholarshipTestOf(goalIn(ask).uid))),
  post(at.createScholarshipTestPath(), { goal_uid: 'text' }, (ask) =>
    testDetails(ask, scholarshipTestOf(ask.body.goal_uid)),
  ),

  get(at.firstWeekTestPath(':goal'), (ask) => {
    const questions = drawQuestions(`D7${goalIn(ask).uid}`, 5);
    return {
      test_detail: {
        duration: 10,
        available_language: testLanguages,
        instructions: INSTRUCTIONS,
        num_questions: questions.length,
        total_score: questions.length * POINTS_PER_QUESTION,
      },
      question_detail: questions.map((question) => solvedQuestionRecord(question)),
    };
  }),
  post(at.firstWeekOnboardingPath(), { user_uid: 'text', goal_uid: 'text' }, () => ({ success: true })),
];
