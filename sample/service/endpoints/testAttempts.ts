/*
 * Runs test attempts from enrolment through answers, marks and sections to the finish. Attempts
 * live in `state.sessions` under their uid, and handlers change these objects in place, so a
 * response built after a change shows it. `enrol` adds an attempt; later requests find it with
 * `attemptIn`, or with `runningAttemptIn` where it must still be open. The three ways of answering
 * all end in `save`. Time limits are applied on access: overdue attempts are closed before
 * `finished` is read.
 */
import * as api from '@kovani/app/services/endpoints/tests';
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
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from './endpoint';
import { goalIn } from './goals';

/**
 * Finds the test that the URL names. Schedule items have other types too, so an item that exists
 * but isn't a quiz is refused with 404.
 */
export function testIn(request: ApiRequest<unknown>): ScheduleItem {
  const test = found(findScheduleItem(request.value('test')), request.value('test'));
  if (test.type !== 'quiz') throw new Refusal(404, `${test.uid} is no test`);
  return test;
}

/** The attempt from the URL, with its test. */
export function attemptIn(request: ApiRequest<unknown>) {
  const session = found(request.state.sessions.get(request.value('session')), request.value('session'));
  const test = found(findScheduleItem(session.quiz_uid), session.quiz_uid);
  // Must come before callers read `finished`; otherwise an attempt whose time has run out would
  // still accept answers and get no report.
  closeIfOverdue(test, session, request.world.clock);
  return { test, session };
}

/**
 * The entry point for requests that change an attempt. Requests that just read use `attemptIn`,
 * which also returns finished ones.
 */
function runningAttemptIn(request: ApiRequest<unknown>) {
  const attempt = attemptIn(request);
  if (attempt.session.finished) throw new Refusal(400, 'This attempt is over');
  return attempt;
}

/**
 * Finds the learner's open attempt of this test, or undefined. All attempts of the test are closed
 * if overdue before the search, or an expired one would block a new enrolment.
 */
function runningSession({ state, world }: ApiRequest<unknown>, test: ScheduleItem) {
  const sessions = [...state.sessions.values()].filter(({ quiz_uid }) => quiz_uid === test.uid);
  for (const session of sessions) closeIfOverdue(test, session, world.clock);
  return sessions.find(({ finished }) => !finished);
}

/** Begins an attempt. */
export function enrol(request: ApiRequest<{ readonly language?: number | null }>) {
  const test = testIn(request);
  const { state, world, body } = request;
  // A test that is over can still be taken, but the attempt is then not started as a live one.
  const phase = phaseOf(test, world.clock);
  if (phase === 'toCome') throw new Refusal(400, 'This test has not started yet');
  if (runningSession(request, test)) throw new Refusal(400, 'You have already started this test');
  // The number counts attempts at all tests, not just this one: with two stored, the next gets 3.
  // A language of null is passed on as undefined, like a missing one.
  const session = startSession(
    test,
    state.sessions.size + 1,
    world.clock.now(),
    phase === 'live',
    body.language ?? undefined,
  );
  // The map keeps insertion order, and the ranking relies on it to find the first finished
  // attempt.
  state.sessions.set(session.uid, session);
  return sessionDetails(request, test, session);
}

function questionIn(test: ScheduleItem, uid: string) {
  return found(
    questionsOf(test).find((question) => question.uid === uid),
    uid,
  );
}

/** Stores all of the answers or none. */
function save(request: ApiRequest<unknown>, answers: readonly (readonly [string, readonly string[]])[]) {
  const { test, session } = runningAttemptIn(request);
  // The answers as they would be after saving, with new ones replacing stored ones. The section
  // limit is checked against this copy, so `session.choices` stays untouched until everything has
  // passed.
  const sheet = new Map([...session.choices, ...answers]);
  // Undefined means that no section is singled out, and the check for the open section is then
  // skipped.
  const ongoing = ongoingSectionOf(test, session);
  for (const [uid, given] of answers) {
    const { type, answers: options, section } = questionIn(test, uid);
    // Type 3 accepts any text, while other types need uids of offered options. An empty list
    // passes as well, which is how an answer is cleared. More than one choice is accepted for type
    // 2 alone.
    const isOffered = type === 3 || given.every((choice) => options.some((option) => option.uid === choice));
    if (!isOffered || (type !== 2 && given.length > 1))
      throw new Refusal(400, 'This answer does not fit its question');
    if (ongoing && section?.uid !== ongoing.uid) throw new Refusal(400, 'This section is not open');
    // Counts answers with at least one choice, so cleared ones free their place. With a limit of 5
    // and five answered, changing one still gives 5 and passes, while a sixth is refused unless
    // the same batch clears another.
    const answered = questionsOf(test).filter(
      (each) => each.section === section && sheet.get(each.uid)?.length,
    );
    if (section?.limit && answered.length > section.limit)
      throw new Refusal(400, 'Too many answers in this section');
  }
  // Runs after the whole loop, so one bad answer in a batch leaves the attempt as it was. A
  // cleared answer keeps its key with an empty list.
  for (const [uid, given] of answers) session.choices.set(uid, given);
  return { success: true };
}

/**
 * Finishing twice is refused by `runningAttemptIn`. The summary is built after the attempt is
 * closed, so it describes the finished state.
 */
function finish(request: ApiRequest<unknown>) {
  const { test, session } = runningAttemptIn(request);
  finishSession(test, session, request.world.clock);
  return sessionSummary(request, test, session);
}

/**
 * Prefers the test with the scholarship uid among the goal's series and otherwise takes the first
 * scheduled item, so a goal without its own scholarship test still gets one if it has any item.
 */
export function scholarshipTestOf(goalUid: string): ScheduleItem {
  const tests = testSeries.filter(({ goal }) => goal.uid === goalUid).flatMap(scheduleOf);
  return found(tests.find(({ uid }) => uid === TEST_UIDS.scholarship) ?? tests[0], goalUid);
}

export const testAttemptEndpoints: readonly Endpoint[] = [
  get(api.testDetailsPath(':test'), (request) => {
    const details = testDetails(request, testIn(request));
    // Spread last, these undefined values override the attempts in the details, and JSON leaves
    // such keys out. The attempts path below returns the details in full.
    const withheld = {
      previous_sessions: undefined,
      latest_session: undefined,
      user_active_session: undefined,
    };
    return details.is_whitelisted ? { ...details, ...withheld } : details;
  }),
  get(api.testAttemptsPath(':test'), (request) => testDetails(request, testIn(request))),
  post(api.testEnrolmentPath(':test'), { language: 'number?' }, enrol),
  get(api.testQuestionsPath(':test'), (request) => {
    const test = testIn(request);
    const session = runningSession(request, test);
    if (!session) throw new Refusal(400, 'You have no running attempt of this test');
    return sessionDetails(request, test, session);
  }),
  get(api.sessionQuestionsPath(':session'), (request) => {
    const { test, session } = attemptIn(request);
    return sessionDetails(request, test, session).question_with_user_choices;
  }),
  get(api.submissionsPath(':session'), (request) => {
    const { test, session } = attemptIn(request);
    // A question counts as touched if it has a stored answer, even a cleared one, or a mark.
    const touched = questionsOf(test).filter(
      ({ uid }) => session.choices.has(uid) || session.marked.has(uid),
    );
    return {
      ...sessionSummary(request, test, session),
      question_with_user_choices: touched.map(attemptedQuestion(request, session)),
    };
  }),

  post(
    api.answerPath(':session'),
    { question_uid: 'text', section_uid: 'text?', attempt_list: 'list' },
    (request) => save(request, [[request.body.question_uid, readTexts(request.body.attempt_list)]]),
  ),
  post(api.bulkAnswersPath(':session'), { responses: 'list' }, (request) => {
    const responses = readRecords(request.body.responses);
    // Checked before saving, so a batch of six stores nothing rather than its first five.
    if (responses.length > 5) throw new Refusal(400, 'At most five answers at a time');
    return save(
      request,
      responses.map((each) => [readText(each.question_uid), readTexts(each.attempt_list)]),
    );
  }),
  post(api.choicePath(':session'), { question_uid: 'text', answer_rank: 'number' }, (request) => {
    const { test, session } = attemptIn(request);
    const question = questionIn(test, request.body.question_uid);
    // Turns the rank into option uids, the form that `save` expects. A rank that no option has
    // gives an empty list, which clears the answer.
    const chosen = question.answers.filter(({ rank }) => rank === request.body.answer_rank);
    // `save` also makes the check that the attempt is still running. It changes the same session
    // object, so the response below already includes the new choice.
    save(request, [[question.uid, chosen.map(({ uid }) => uid)]]);
    return {
      question_with_user_choices: attemptedQuestion(request, session)(question),
      time_remaining: sessionSummary(request, test, session).time_remaining,
    };
  }),
  post(api.markQuestionPath(':session'), { q_uid: 'text', is_marked: 'number' }, (request) => {
    const { test, session } = runningAttemptIn(request);
    const { uid } = questionIn(test, request.body.q_uid);
    // Zero removes the mark. Repeating either request changes nothing further.
    if (request.body.is_marked) session.marked.add(uid);
    else session.marked.delete(uid);
    return { success: true };
  }),
  post(api.viewQuestionPath(':session'), { question_uid: 'text' }, (request) => ({
    uid: questionIn(attemptIn(request).test, request.body.question_uid).uid,
  })),
  post(api.finishSectionPath(':session'), { section_uid: 'text' }, (request) => {
    const { test, session } = runningAttemptIn(request);
    const next = session.section.index + 1;
    // The client must name the section that is open, so a repeated request can't skip the
    // following one. A test without an open section is refused here too.
    if (ongoingSectionOf(test, session)?.uid !== request.body.section_uid)
      throw new Refusal(400, 'This section is not open');
    // With three sections, index 1 may move on to 2, but index 2 would give 3, the length, and is
    // refused. The last section ends by finishing the attempt.
    if (next === sectionsOf(test).length) throw new Refusal(400, 'This is the last section');
    session.section = { index: next, started: request.world.clock.now() };
    return ongoingSectionRecord(request, test, session);
  }),
  post(api.finishQuizPath(':session'), {}, finish),
  post(api.finishScholarshipPath(':session'), {}, finish),

  get(api.scholarshipTestPath(':goal'), (request) =>
    testDetails(request, scholarshipTestOf(goalIn(request).uid)),
  ),
  post(api.createScholarshipTestPath(), { goal_uid: 'text' }, (request) =>
    testDetails(request, scholarshipTestOf(request.body.goal_uid)),
  ),

  get(api.firstWeekTestPath(':goal'), (request) => {
    // The count and total below are taken from the questions drawn, so they stay consistent with
    // the list.
    const questions = drawQuestions(`D7${goalIn(request).uid}`, 5);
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
  post(api.firstWeekOnboardingPath(), { user_uid: 'text', goal_uid: 'text' }, () => ({ success: true })),
];
