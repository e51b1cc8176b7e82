import * as liveAt from '@kovani/app/services/endpoints/liveQuizzes';
import * as at from '@kovani/app/services/endpoints/tests';
import { isOnPaper, sessionDetails, testDetails } from '../records/tests';
import { contests } from '../world/contests';
import { testSeries } from '../world/courses';
import { languages } from '../world/languages';
import type { TestSession } from '../world/learnerState';
import { findScheduleItem, type ScheduleItem, scheduleOf } from '../world/schedule';
import { type Ask, type Endpoint, found, get, post, Refusal } from './endpoint';
import { feedbackForm } from './feedbackForms';
import { goalIn } from './goals';

function testIn(ask: Ask): ScheduleItem {
  const test = found(findScheduleItem(ask.value('test')), ask.value('test'));
  if (test.type !== 'quiz') throw new Refusal(404, `${test.uid} is no test`);
  return test;
}

/** Begins an attempt, or gives the one that runs. */
function enrol(ask: Ask<{ readonly language?: number | null }>) {
  const test = testIn(ask);
  const { clock } = ask.world;
  if (clock.at(test.begins) > clock.now()) throw new Refusal(400, 'This test has not started yet');
  const session = runningSession(ask, test) ?? newSession(ask, test, ask.body.language);
  ask.state.sessions.set(session.uid, session);
  return sessionDetails(ask, test, session);
}

const runningSession = ({ state }: Ask, test: ScheduleItem) =>
  [...state.sessions.values()].find((session) => session.quiz_uid === test.uid && !session.finished);

const newSession = ({ state, world }: Ask, test: ScheduleItem, language?: number | null): TestSession => ({
  uid: `SES${test.uid.slice(3)}${String(state.sessions.size + 1).padStart(3, '0')}`,
  quiz_uid: test.uid,
  language: language ?? 1,
  started: world.clock.now(),
  choices: new Map(),
  finished: false,
});

function firstTest(ask: Ask): ScheduleItem {
  const series = testSeries.find((course) => course.goal === goalIn(ask));
  return found(series && scheduleOf(series)[0], ask.value('goal'));
}

const contestIn = (ask: Ask) => {
  const contest = contests.find(({ uid }) => uid === ask.value('contest'));
  return found(contest?.goal === goalIn(ask) ? contest : undefined, ask.value('contest'));
};

const LANGUAGE = { language: 'number?' } as const;

export const testEndpoints: readonly Endpoint[] = [
  get(at.testDetailsPath(':test'), (ask) => testDetails(ask, testIn(ask))),
  get(at.testAttemptsPath(':test'), (ask) => testDetails(ask, testIn(ask))),
  get(at.testQuestionsPath(':test'), (ask) => {
    const test = testIn(ask);
    const session = runningSession(ask, test);
    if (!session) throw new Refusal(400, 'You have no running attempt of this test');
    return sessionDetails(ask, test, session);
  }),
  post(at.testEnrolmentPath(':test'), LANGUAGE, enrol),

  post(at.paperTestEnrolmentPath(':test'), LANGUAGE, (ask) => {
    if (!isOnPaper(testIn(ask))) throw new Refusal(400, 'This test is not answered on paper');
    return enrol(ask);
  }),
  get(at.paperTestQuestionsPath(':session'), (ask) => {
    const session = found(ask.state.sessions.get(ask.value('session')), ask.value('session'));
    return sessionDetails(ask, found(findScheduleItem(session.quiz_uid), session.quiz_uid), session);
  }),
  get(at.scholarshipTestPath(':goal'), (ask) => testDetails(ask, firstTest(ask))),
  get(at.firstWeekTestPath(':goal'), (ask) => {
    const test = firstTest(ask);
    return {
      test_detail: testDetails(ask, test),
      question_detail: sessionDetails(ask, test, newSession(ask, test)).question_with_user_choices,
    };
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
