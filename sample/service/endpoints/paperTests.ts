/*
 * Takes a learner through a test answered on paper: enrolling, marking which questions were
 * attempted, finishing, and handing in files or having the upload rejected. The order is enforced
 * by two guards: `runningAttempt` admits changes only before the session is finished, and `settle`
 * accepts a hand-in only afterwards, and once. All paper tests draw on the same `paperQuestions`,
 * so what differs between attempts is kept in the session and its hand-in.
 */
import * as api from '@kovani/app/services/endpoints/subjectiveTests';
import * as tests from '@kovani/app/services/endpoints/tests';
import { readText } from '@kovani/platform/read';
import { signUpload, uploadedFile } from '../classroom/uploads';
import { paperQuestionRecord, paperReport, paperSession, paperStandings } from '../records/paperTests';
import { isOnPaper } from '../records/tests';
import { attemptedIn, handInOf, PAPER_SECTIONS, paperQuestions, scoreIn } from '../world/paperTests';
import { finishSession } from '../world/testSessions';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { attemptIn, enrol, testIn } from './testAttempts';

const questionIn = (uid: string) =>
  found(
    paperQuestions.find((question) => question.uid === uid),
    uid,
  );

function withQuestions(request: ApiRequest<unknown>, { test, session }: ReturnType<typeof attemptIn>) {
  const question_with_user_choices = paperQuestions.map((question) =>
    paperQuestionRecord(request, session, question),
  );
  return { ...paperSession(request, test, session), question_with_user_choices };
}

/**
 * Guards marking, bookmarking and finishing, so a second finish is refused as well.
 */
function runningAttempt(request: ApiRequest<unknown>) {
  const attempt = attemptIn(request);
  if (attempt.session.finished) throw new Refusal(400, 'This attempt is over');
  return attempt;
}

/**
 * A hand-in waits in state 1 and moves to 2 with files or to 3 without any. Neither leads back, so
 * a second upload, or one after a rejection, gets a 400.
 */
function settle(request: ApiRequest<unknown>, state: 2 | 3, urls: readonly string[] = []) {
  const { session } = attemptIn(request);
  const handIn = handInOf(session);
  if (!session.finished || handIn.state !== 1) throw new Refusal(400, 'No answers are awaited');
  // Changes the object in place, which lasts only because `handInOf` is expected to give the
  // session's own hand-in and not a copy.
  Object.assign(handIn, { state, urls });
  return { success: true };
}

export const paperTestEndpoints: readonly Endpoint[] = [
  post(api.paperTestEnrolmentPath(':test'), { language: 'number?' }, (request) => {
    const test = testIn(request);
    // Checked before `enrol`, so that a test of another kind is refused without starting a
    // session.
    if (!isOnPaper(test)) throw new Refusal(400, 'This test is not answered on paper');
    const { uid } = enrol(request);
    return withQuestions(request, { test, session: found(request.state.sessions.get(uid), uid) });
  }),
  get(api.paperTestQuestionsPath(':session'), (request) => withQuestions(request, attemptIn(request))),
  get(api.paperTestFeedbackPath(), (request) => feedbackForm(request, 'CU5W4GSM')),
  post(api.markAttemptedPath(':session'), { question_uid: 'text', attempt_list: 'list' }, (request) => {
    const { session } = runningAttempt(request);
    const { uid, section } = questionIn(request.body.question_uid);
    const mark = readText(request.body.attempt_list[0]);
    // The question itself is left out of the count, so marking it again is possible even when its
    // section is full. With a limit of 5 and five others attempted, a '1' for a sixth is refused,
    // while any other mark passes.
    const others = attemptedIn(session).filter((other) => other.section === section && other.uid !== uid);
    if (mark === '1' && others.length === section.limit)
      throw new Refusal(400, 'Too many answers in this section');
    // Replaces the earlier mark, so the latest one counts.
    session.choices.set(uid, [mark]);
    return { success: true };
  }),
  post(api.bookmarkQuestionPath(':session'), { q_uid: 'text', is_marked: 'number' }, (request) => {
    const { marked } = runningAttempt(request).session;
    // Zero removes the bookmark and any other number sets it. An unknown question fails in
    // `questionIn` before the set changes.
    marked[request.body.is_marked ? 'add' : 'delete'](questionIn(request.body.q_uid).uid);
    return { success: true };
  }),
  post(api.finishPaperTestPath(':session'), {}, (request) => {
    const { test, session } = runningAttempt(request);
    // Must come before `paperSession`, so that the reply describes the finished session.
    finishSession(test, session, request.world.clock);
    return paperSession(request, test, session);
  }),
  get(api.paperSessionPath(':session'), (request) => {
    const { test, session } = attemptIn(request);
    return paperSession(request, test, session);
  }),

  get(api.signAnswerFilePath(':name', ':type', ':session'), (request) => {
    // Called only for its check: without a matching attempt nothing is signed.
    attemptIn(request);
    return signUpload(request, request.value('name'), request.value('type'));
  }),
  post(api.uploadAnswersPath(':session'), { s3url_list: 'text' }, (request) => {
    // The addresses arrive as one text with commas between them. An empty text splits into one
    // empty entry, not none, so it still has to pass the check below.
    const urls = request.body.s3url_list.split(',');
    // One unknown file refuses the whole hand-in, which then stays open for another try.
    if (!urls.every((url) => uploadedFile(request.world, url)))
      throw new Refusal(400, 'One of these files was not uploaded');
    return settle(request, 2, urls);
  }),
  post(api.rejectUploadPath(':session'), {}, (request) => settle(request, 3)),

  get(api.paperReportPath(':session'), (request) => {
    const { test, session } = attemptIn(request);
    return paperReport(request, test, session);
  }),
  // Nobody writes on the sheet here, so its first file comes back as it is.
  get(api.evaluatedSheetPath(':session'), (request) => ({
    message: handInOf(attemptIn(request).session).urls[0] ?? '',
  })),
  get(api.paperFiltersPath(':session'), () =>
    PAPER_SECTIONS.map(({ uid, title }) => ({ type: 'section', uid, title })),
  ),
  get(tests.sessionSolutionsPath(':session', true, ':section', ':topic', ':type'), (request) => {
    const { session } = attemptIn(request);
    // A section of 'null' and a type of '0' let everything through.
    const fitting = paperQuestions.filter((question) => {
      // Only a missing score gives '3'; a score of 0 is still a score and gives '5'.
      const type = scoreIn(session, question) === undefined ? '3' : '5';
      return (
        ['null', question.section.uid].includes(request.value('section')) &&
        ['0', type].includes(request.value('type'))
      );
    });
    return page(request, fitting, (question) => paperQuestionRecord(request, session, question));
  }),
  get(tests.testLeaderboardPath(':test', ':live', true), (request) =>
    page(request, paperStandings(request, testIn(request)), (row) => row),
  ),
  get(
    tests.testRankPath(':test', ':live', true),
    (request) =>
      paperStandings(request, testIn(request)).find(({ user }) => user.uid === request.state.learner.uid) ??
      {},
  ),
];
