import * as at from '@kovani/app/services/endpoints/subjectiveTests';
import * as tests from '@kovani/app/services/endpoints/tests';
import { readText } from '@kovani/platform/read';
import { signUpload, uploadedFile } from '../classroom/uploads';
import { paperQuestionRecord, paperReport, paperSession, paperStandings } from '../records/paperTests';
import { isOnPaper } from '../records/tests';
import { attemptedIn, handInOf, PAPER_SECTIONS, paperQuestions, scoreIn } from '../world/paperTests';
import { finishSession } from '../world/testSessions';
import { type Ask, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { attemptIn, enrol, testIn } from './testAttempts';

const questionIn = (uid: string) =>
  found(
    paperQuestions.find((question) => question.uid === uid),
    uid,
  );

function withQuestions(ask: Ask<unknown>, { test, session }: ReturnType<typeof attemptIn>) {
  const question_with_user_choices = paperQuestions.map((question) =>
    paperQuestionRecord(ask, session, question),
  );
  return { ...paperSession(ask, test, session), question_with_user_choices };
}

function runningSession(ask: Ask<unknown>) {
  const { session } = attemptIn(ask);
  if (session.finished) throw new Refusal(400, 'This attempt is over');
  return session;
}

/** Repeating a hand-in or a decline is allowed, because the first response may have been lost. */
function settle(ask: Ask<unknown>, state: 2 | 3, urls: readonly string[] = []) {
  const { session } = attemptIn(ask);
  const handIn = handInOf(session);
  if (!session.finished || (handIn.state !== 1 && handIn.state !== state))
    throw new Refusal(400, 'No answers are awaited');
  Object.assign(handIn, { state, urls });
  return { success: true };
}

export const paperTestEndpoints: readonly Endpoint[] = [
  post(at.paperTestEnrolmentPath(':test'), { language: 'number?' }, (ask) => {
    const test = testIn(ask);
    if (!isOnPaper(test)) throw new Refusal(400, 'This test is not answered on paper');
    const { uid } = enrol(ask);
    return withQuestions(ask, { test, session: found(ask.state.sessions.get(uid), uid) });
  }),
  get(at.paperTestQuestionsPath(':session'), (ask) => withQuestions(ask, attemptIn(ask))),
  get(at.paperTestFeedbackPath(), (ask) => feedbackForm(ask, 'CU5W4GSM')),
  post(at.markAttemptedPath(':session'), { question_uid: 'text', attempt_list: 'list' }, (ask) => {
    const [session, { uid, section }] = [runningSession(ask), questionIn(ask.body.question_uid)];
    const mark = readText(ask.body.attempt_list[0]);
    const others = attemptedIn(session).filter((other) => other.section === section && other.uid !== uid);
    if (mark === '1' && others.length === section.limit)
      throw new Refusal(400, 'Too many answers in this section');
    session.choices.set(uid, [mark]);
    return { success: true };
  }),
  post(at.bookmarkQuestionPath(':session'), { q_uid: 'text', is_marked: 'number' }, (ask) => {
    runningSession(ask).marked[ask.body.is_marked ? 'add' : 'delete'](questionIn(ask.body.q_uid).uid);
    return { success: true };
  }),
  post(at.finishPaperTestPath(':session'), {}, (ask) => {
    const { test, session } = attemptIn(ask);
    finishSession(test, session, ask.world.clock);
    return paperSession(ask, test, session);
  }),
  get(at.paperSessionPath(':session'), (ask) => {
    const { test, session } = attemptIn(ask);
    return paperSession(ask, test, session);
  }),

  get(at.signAnswerFilePath(':name', ':type', ':session'), (ask) => {
    attemptIn(ask);
    return signUpload(ask, ask.value('name'), ask.value('type'));
  }),
  post(at.uploadAnswersPath(':session'), { s3url_list: 'text' }, (ask) => {
    const urls = ask.body.s3url_list.split(',');
    if (!urls.every((url) => uploadedFile(ask.world, url)))
      throw new Refusal(400, 'One of these files was not uploaded');
    return settle(ask, 2, urls);
  }),
  post(at.rejectUploadPath(':session'), {}, (ask) => settle(ask, 3)),

  get(at.paperReportPath(':session'), (ask) => {
    const { test, session } = attemptIn(ask);
    return paperReport(ask, test, session);
  }),
  // Nobody writes on the sheet here, so its first file comes back as it is.
  get(at.evaluatedSheetPath(':session'), (ask) => ({
    message: handInOf(attemptIn(ask).session).urls[0] ?? '',
  })),
  get(at.paperFiltersPath(':session'), () =>
    PAPER_SECTIONS.map(({ uid, title }) => ({ type: 'section', uid, title })),
  ),
  get(tests.sessionSolutionsPath(':session', true, ':section', ':topic', ':type'), (ask) => {
    const { session } = attemptIn(ask);
    const fitting = paperQuestions.filter((question) => {
      const type = scoreIn(session, question) === undefined ? '3' : '5';
      return (
        ['null', question.section.uid].includes(ask.value('section')) &&
        ['0', type].includes(ask.value('type'))
      );
    });
    return page(ask, fitting, (question) => paperQuestionRecord(ask, session, question));
  }),
  get(tests.testLeaderboardPath(':test', ':live', true), (ask) =>
    page(ask, paperStandings(ask, testIn(ask)), (row) => row),
  ),
  get(
    tests.testRankPath(':test', ':live', true),
    (ask) => paperStandings(ask, testIn(ask)).find(({ user }) => user.uid === ask.state.learner.uid) ?? {},
  ),
];
