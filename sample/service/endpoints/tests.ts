/*
 * Adds paper tests, contest details and the way into a live quiz to the test endpoints. Paper
 * tests reuse `enrol` and the same stored sessions as other tests, with one extra check in front.
 * Contests are found in three ways: by uid within a goal, by the code a learner types, and by quiz
 * uid. Joining by code returns the quiz uid, which the screen request then uses.
 */
import * as liveAt from '@kovani/app/services/endpoints/liveQuizzes';
import * as at from '@kovani/app/services/endpoints/tests';
import { isOnPaper, sessionDetails } from '../records/tests';
import { contests } from '../world/contests';
import { languages } from '../world/languages';
import { findScheduleItem } from '../world/schedule';
import { type Ask, type Endpoint, found, get, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';
import { enrol, testIn } from './testAttempts';

/**
 * A contest of another goal is treated like an unknown one, so a valid contest uid under the wrong
 * goal isn't served.
 */
const contestIn = (ask: Ask) => {
  const contest = contests.find(({ uid }) => uid === ask.value('contest'));
  return found(contest?.goal === goalIn(ask) ? contest : undefined, ask.value('contest'));
};

/**
 * `as const` keeps the literal type "number?", which would otherwise widen to string and tell
 * `post` nothing about the body.
 */
const LANGUAGE = { language: 'number?' } as const;

export const testEndpoints: readonly Endpoint[] = [
  post(at.paperTestEnrolmentPath(':test'), LANGUAGE, (ask) => {
    // Checked before `enrol`, so a refusal leaves no attempt behind.
    if (!isOnPaper(testIn(ask))) throw new Refusal(400, 'This test is not answered on paper');
    return enrol(ask);
  }),
  get(at.paperTestQuestionsPath(':session'), (ask) => {
    // Reads the session directly instead of through `attemptIn`, so fetching the questions doesn't
    // close an overdue attempt.
    const session = found(ask.state.sessions.get(ask.value('session')), ask.value('session'));
    return sessionDetails(ask, found(findScheduleItem(session.quiz_uid), session.quiz_uid), session);
  }),
  get(at.paperTestFeedbackPath(), (ask) => feedbackForm(ask, 'CU5W4GSM')),

  get(liveAt.contestInfoPath(':goal', ':contest'), (ask) => {
    const { uid, code, name, begins, seconds } = contestIn(ask);
    return {
      uid,
      name,
      contest_details: { uid, code, start_time: ask.world.clock.at(begins), duration: seconds },
    };
  }),
];

const liveQuizLanguages = languages.slice(0, 2).map(({ code, name }) => ({ code, display_name: name }));

/** The live-quiz server: the way into a contest's waiting room. */
export const liveQuizEndpoints: readonly Endpoint[] = [
  get('v1/epoch/', ({ world }) => world.clock.now()),
  post(liveAt.joinQuizPath(), { code: 'text', language: 'number?' }, ({ body }) => {
    // Typed codes may be in lower case: "ab12" becomes "AB12". Codes in `contests` therefore have
    // to be in upper case to be found.
    const contest = contests.find(({ code }) => code === body.code.toUpperCase());
    if (!contest) throw new Refusal(400, 'There is no quiz with this code', { statusCode: 400 });
    return {
      uid: contest.quiz_uid,
      availableLanguages: liveQuizLanguages,
      language: body.language ?? '',
      isPractice: false,
    };
  }),
  get(liveAt.quizScreenPath(':quiz'), (ask) => {
    const contest = found(
      contests.find(({ quiz_uid }) => quiz_uid === ask.value('quiz')),
      ask.value('quiz'),
    );
    // Just the title, start time and goal come from the contest; the other values are the same for
    // each quiz.
    return {
      currentSection: { section: 'POLL' },
      nextSection: { section: 'INIT_TICKER' },
      pollFrequency: 2000,
      numberOfLearnersJoined: 214,
      learnerInfo: [],
      numberOfQuestions: 10,
      timePerQuestion: 30_000,
      availableLanguages: liveQuizLanguages,
      title: contest.name,
      startTime: ask.world.clock.at(contest.begins),
      isScheduled: true,
      goalUid: contest.goal.uid,
    };
  }),
];
