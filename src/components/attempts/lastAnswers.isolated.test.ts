import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { fixtures, type SampleService } from '@kovani/sample/service';
import { type Choices, choices } from '@kovani/sample/service/world/random';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Attempt } from './Attempt';
import { isReachable, limitRefusal, shownQuestion } from './attemptState';

/** What becomes of a request. Late ones reach the service long after the phone has given up. */
const NETWORKS = {
  good: ['fine'],
  weak: ['fine', 'slow', 'lost', 'unanswered', 'late', 'silent', 'foreign', 'failing'],
  /** Nobody learns whether the last request arrived, so it doesn't. */
  none: ['lost'],
  /** Nothing reports the end of these. */
  hanging: ['silent'],
  slow: ['takes seconds'],
  overloaded: ['failing'],
  limited: ['limited'],
} as const;

const OUTAGES = ['none', 'hanging', 'overloaded', 'limited'] as const;

type Network = keyof typeof NETWORKS;

const SECOND = 1000;
const MINUTE = 60 * SECOND;

const advance = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** A phone with its own modules, storage and clock. */
async function buyPhone() {
  const clock = { offset: 0, stoodStillAt: undefined as number | undefined };
  const stored = new Map<string, string>();
  vi.resetModules();
  vi.doMock('@kovani/platform/device/steadyNow', () => ({
    steadyNow: () => (clock.stoodStillAt ?? performance.now()) - clock.offset,
  }));
  vi.doMock('@kovani/platform/storage/deviceStorage', () => ({
    getItem: async (key: string) => stored.get(key) ?? null,
    setItem: async (key: string, value: string) => void stored.set(key, value),
    removeItem: async (key: string) => void stored.delete(key),
  }));
  const modules = {
    ...(await import('@kovani/sample/testStore')),
    ...(await import('./Attempt')),
    ...(await import('@kovani/platform/device/appState.web')),
    ...(await import('@kovani/app/store/withOutcome')),
    quizStore: await import('@kovani/app/store/slices/quiz'),
  };
  return { modules, clock, stored };
}

type Phone = Awaited<ReturnType<typeof buyPhone>>;

/**
 * The learner's use of a phone during one test. All phones of a learner share the service. What the network does is
 * chosen apart from what the learner does, which is then the same for every version of the app.
 */
function takePhone(
  { modules, clock, stored }: Phone,
  quizId: string,
  chosen: Choices,
  other?: Pick<SampleService, 'world' | 'faults' | 'handle'>,
  /** An older quiz takes one answer at a time, and the server closes it. */
  isOlderQuiz = false,
) {
  const { Attempt, setAppCovered, quizStore, withOutcome } = modules;
  stored.clear();
  const { store, service: own } = modules.createTestStore();
  const service = other ?? { world: own.world, faults: own.faults, handle: own.handle };
  // Foreign responses do.
  own.faults.haveRemovedFields = () => true;
  const errors: string[] = [];
  let network: Network = 'good';
  let attempt: Attempt | undefined;
  let latest: Attempt | undefined;
  let sessionUid = '';
  const steadyNow = () => (clock.stoodStillAt ?? performance.now()) - clock.offset;
  const isAsleep = () => clock.stoodStillAt !== undefined;
  const latency = chosen.one([20, 150]);

  own.handle = async (request) => {
    const fate = isAsleep() ? 'lost' : chosen.one(NETWORKS[network]);
    await pause(fate === 'slow' ? chosen.integer(500, 4000) : latency);
    const isAborted = () =>
      new Promise<never>((_, reject) => request.signal.addEventListener('abort', reject));
    if (fate === 'takes seconds') await Promise.race([pause(5000), isAborted()]);
    if (fate === 'lost') throw new TypeError('Failed to fetch');
    if (fate === 'failing') return Response.json({ message: 'Try again' }, { status: 503 });
    if (fate === 'limited') return Response.json({ message: 'Too many requests' }, { status: 429 });
    if (fate === 'foreign')
      return request.method === 'GET' ? Response.json({ captive: true }) : new Response('<html></html>');
    if (fate === 'late' || fate === 'silent') {
      if (fate === 'late') setTimeout(() => service.handle(request), chosen.integer(1000, 30_000));
      await isAborted();
    }
    const response = await service.handle(request);
    await pause(latency);
    if (fate === 'unanswered') throw new TypeError('Failed to fetch');
    return response;
  };

  const { dispatch } = store;
  const attemptRef = () => ({ sessionUid, quizId: isOlderQuiz ? quizId : undefined });
  function run(quiz: Quiz, session: QuizSession) {
    sessionUid = session.uid;
    attempt = new Attempt(
      quiz,
      session,
      {
        answers: dispatch(quizStore.openAnswerQueue(attemptRef())),
        readSession: () => dispatch(quizStore.rereadSession({ quizId, sessionUid })),
        finishSection: (sectionUid) =>
          dispatch(withOutcome(quizStore.finishSection)({ sessionUid, sectionUid })),
        finish: () => dispatch(withOutcome(quizStore.finishQuiz)(sessionUid)),
      },
      { onChange() {}, onError: (text) => errors.push(text), onEnd() {} },
      { finishesAtDeadline: !isOlderQuiz },
    );
    latest = attempt;
    return attempt.start();
  }

  const phone = {
    isFirst: other === undefined,
    errors,
    service,
    state: store.getState,
    /** Whether the server had this answer when the phone asked last. */
    hasSeen(uid: string, given: readonly string[]) {
      const question = latest?.state.questions.find((each) => each.uid === uid);
      return choiceText(question?.savedAnswer?.attempt_list) === choiceText(given);
    },
    /** Until the section or the attempt ends. */
    timeLeft: () => Math.max(0, (attempt?.state.deadline ?? 0) - steadyNow()),
    get attempt() {
      return attempt;
    },
    setNetwork(next: Network) {
      const returns = network === 'none' && next !== 'none';
      network = next;
      if (returns) attempt?.sync();
    },
    /** Opens the test, which needs a connection. */
    async open() {
      let isDone = false;
      const load = async () => {
        const quiz = await dispatch(quizStore.loadQuiz(quizId));
        if (!quiz) return;
        const request = quiz.activeSession
          ? quizStore.fetchQuizQuestions(quizId)
          : quizStore.enrollForQuiz({ quizId });
        const session = (await dispatch(request))?.data;
        if (session?.questions.length) await run(quiz, session);
      };
      load().finally(() => {
        isDone = true;
      });
      while (!isDone) await advance(500);
    },
    leave() {
      attempt?.dispose();
      attempt = undefined;
    },
    /** Android ends the app. */
    kill() {
      phone.leave();
      if (sessionUid) dispatch(quizStore.openAnswerQueue(attemptRef())).dispose();
      clock.offset = performance.now();
    },
    launch: () => dispatch(quizStore.resumeAnswerQueues()),
    /** What the app says, wherever the learner is. */
    message: () => String(store.getState().error.api_error?.message ?? ''),
    openResults: () => dispatch(quizStore.loadQuiz(quizId)),
    async sleep(milliseconds: number) {
      setAppCovered(true);
      await advance(100);
      clock.stoodStillAt = performance.now();
      await advance(milliseconds);
      phone.wake();
    },
    fallAsleep() {
      setAppCovered(true);
      clock.stoodStillAt = performance.now();
    },
    wake() {
      clock.offset += performance.now() - (clock.stoodStillAt ?? performance.now());
      clock.stoodStillAt = undefined;
      setAppCovered(false);
    },
  };
  return phone;
}

const sessionIn = ({ world }: Pick<SampleService, 'world'>, quizId: string) =>
  [...world.states.values()]
    .flatMap(({ sessions }) => [...sessions.values()])
    .findLast(({ quiz_uid }) => quiz_uid === quizId);

type Taken = ReturnType<typeof takePhone>;

const choiceText = (list: readonly string[] = []) => [...list].sort().join();

/** Answers or clears the shown question, if its section leaves room. Returns what was chosen. */
function chooseAnswer({ attempt }: Taken, chosen: Choices, other?: Taken) {
  const question = attempt && shownQuestion(attempt.state);
  if (!question || attempt.state.finishing || !isReachable(attempt.state, question)) return undefined;
  const before = choiceText(attempt.state.answers[question.uid]?.attempt_list);
  // Two phones never choose the same, or nobody could tell whose answer it is.
  const isOwn = (rank: number) => !other || rank % 2 === Number(other.isFirst);
  const option = chosen.one([1, 2, 3, 4].filter(isOwn));
  const value = question.answers[option - 1]?.uid ?? String(10 * chosen.integer(1, 9) + option);
  const given = chosen.likely(0.2) || value === before ? [] : [value];
  // Nor can anybody tell a question that was answered and cleared from one that was never touched.
  if (other?.isFirst && given.length === 0) return undefined;
  if (choiceText(given) === before || other?.hasSeen(question.uid, given)) return undefined;
  attempt.answer(question.answerWith({ attempt_list: given, answer_rank: given.length && option }));
  const shown = attempt.state.answers[question.uid]?.attempt_list;
  return choiceText(shown) === choiceText(given) ? { question, given } : undefined;
}

function goElsewhere({ attempt }: Taken, chosen: Choices) {
  const open = attempt?.state.questions.filter((each) => isReachable(attempt.state, each)) ?? [];
  if (open.length > 0) attempt?.goToQuestion(chosen.one(open).uid);
}

const aboutDevices = (errors: readonly string[]) => errors.filter((text) => text.includes('another device'));
const isNamed = (errors: readonly string[], rank: number) =>
  errors.some((text) => new RegExp(`questions? ([\\d, ]* )?${rank}\\b`).test(text));

interface Tally {
  answers: number;
  /** The last answers that don't count, although nobody told the learner. */
  lost: string[];
  /** What the learner hears of another device although its answer isn't newer, and tests that can't be finished. */
  faults: string[];
}

/** One phone, with everything that can happen to it. The connection is back at most 90 seconds after the end. */
async function playAlone(phone: Phone, seed: number, tally: Tally) {
  const chosen = choices(`alone ${seed}`);
  const quizId = chosen.one([fixtures.tests.timed, fixtures.tests.olderReports]);
  const use = takePhone(phone, quizId, choices(`network ${seed}`));
  const wanted = new Map<string, readonly string[]>();
  const answer = () => {
    const choice = chooseAnswer(use, chosen);
    if (!choice) return;
    const { question, given } = choice;
    const quiz = phone.modules.quizStore.selectQuiz(use.state(), quizId);
    if (use.attempt && quiz && limitRefusal(use.attempt.state, quiz)) return;
    wanted.set(question.uid, given);
  };
  await use.open();
  for (let step = 0; step < 25; step++) {
    if (!use.attempt) {
      use.setNetwork('good');
      await use.open();
    }
    const action = chosen.integer(0, 19);
    if (action < 8) answer();
    else if (action < 13) goElsewhere(use, chosen);
    else if (action < 16) use.setNetwork(chosen.one(['good', 'weak', 'weak', chosen.one(OUTAGES)]));
    else if (action === 16) await use.sleep(chosen.integer(1, 3) * MINUTE);
    else if (action === 17) use.leave();
    else if (action === 18) {
      use.kill();
      await advance(chosen.one([1, 30, 90]) * SECOND);
      use.launch();
    } else {
      // Changes an answer while earlier ones are on their way.
      const uid = use.attempt && shownQuestion(use.attempt.state)?.uid;
      for (let count = 0; count < 3; count++) {
        if (uid) use.attempt?.goToQuestion(uid);
        answer();
        goElsewhere(use, chosen);
        await advance(chosen.one([10, 60, 500, 3000]));
      }
    }
    await advance(chosen.one([100, 1000, 6000, 20_000]));
  }
  if (!use.attempt) {
    use.setNetwork('good');
    await use.open();
  }
  const outage = chosen.one(OUTAGES);
  use.setNetwork(outage);
  await advance(chosen.one([35, 120]) * SECOND);
  for (let count = 0; count < 20; count++) {
    answer();
    goElsewhere(use, chosen);
    await advance(chosen.one([0, 0, 3000]));
  }
  const ending = chosen.one(['finish', 'deadline', 'deadline', 'restart'] as const);
  const secondsLeft = chosen.integer(-90, 45);
  const response = chosen.one(['silent', 503, 'json'] as const);
  if (chosen.likely(0.3)) use.service.faults.add({ path: 'get_submissions', response });
  else if (secondsLeft > 35 && chosen.likely(0.5)) use.service.faults.add({ response: 'silent', times: 2 });
  if (ending === 'deadline') {
    await advance(use.timeLeft() - secondsLeft * SECOND);
    use.setNetwork('good');
    await advance(60 * SECOND);
  } else {
    await advance(chosen.integer(0, 3) * MINUTE);
    if (ending === 'restart') {
      use.kill();
      use.setNetwork('good');
      use.launch();
      await advance(chosen.one([1, 60]) * SECOND);
      await use.open();
      await advance(60 * SECOND);
    } else {
      use.setNetwork('good');
      for (let press = 0; press < 4 && use.attempt?.state.finishing === undefined; press++) {
        await advance(chosen.integer(1, 20) * SECOND);
        use.attempt?.finish();
        await advance(10 * SECOND);
      }
    }
  }
  const session = sessionIn(use.service, quizId);
  tally.answers += wanted.size;
  tally.faults.push(...aboutDevices(use.errors).map((text) => `${seed}: ${text}`));
  if (ending === 'finish' && quizId !== fixtures.tests.timed && !session?.finished)
    tally.faults.push(`${seed} not finished: ${use.attempt?.state.notice?.text}`);
  for (const [uid, given] of wanted) {
    if (choiceText(session?.choices.get(uid)) !== choiceText(given))
      tally.lost.push(
        `${seed} ${ending} ${uid}: ${choiceText(given)}, not ${choiceText(session?.choices.get(uid))}`,
      );
  }
  use.kill();
}

/** Two phones in turn. The one that is put aside sleeps, is closed, or stays open without a connection. */
async function playInTurn(phones: readonly [Phone, Phone], seed: number, tally: Tally) {
  const chosen = choices(`in turn ${seed}`);
  const quizId = fixtures.tests.olderReports;
  const first = takePhone(phones[0], quizId, choices(`first network ${seed}`));
  const second = takePhone(phones[1], quizId, choices(`second network ${seed}`), first.service);
  const both = [first, second];
  for (const use of both) await use.open();
  const last = new Map<string, { readonly rank: number; readonly given: readonly string[] }>();
  for (let turn = 0; turn < 5; turn++) {
    const [use, other] = turn % 2 === 0 ? [first, second] : [second, first];
    use.wake();
    // Whoever is offline can only go on with a test that is open.
    use.setNetwork(use.attempt && chosen.likely(0.5) ? chosen.one(OUTAGES) : 'good');
    use.launch();
    await advance(2 * SECOND);
    if (!use.attempt) await use.open();
    await advance(SECOND);
    for (let count = 0; count < 6; count++) {
      const choice = chooseAnswer(use, chosen, other);
      if (choice) last.set(choice.question.uid, { rank: choice.question.questionRank, given: choice.given });
      await advance(chosen.integer(1, 10) * SECOND);
      goElsewhere(use, chosen);
      if (chosen.likely(0.2)) use.setNetwork(chosen.one([chosen.one(OUTAGES), 'good']));
    }
    await advance(SECOND);
    const rest = chosen.one(['asleep', 'closed', 'open'] as const);
    if (rest === 'asleep') use.fallAsleep();
    else if (rest === 'closed') use.kill();
    else use.setNetwork(chosen.one(OUTAGES));
    await advance(chosen.integer(60, 240) * SECOND);
  }
  for (const use of both) {
    use.wake();
    await advance(chosen.integer(0, 20) * SECOND);
    use.setNetwork('good');
    use.launch();
    if (use === second && chosen.likely(0.5)) {
      await advance(chosen.integer(0, 10) * SECOND);
      use.attempt?.finish();
    }
    await advance(30 * SECOND);
    if (!use.attempt) await use.open();
    await advance(30 * SECOND);
  }
  const sheet = sessionIn(first.service, quizId)?.choices;
  const heard = both.flatMap(({ errors }) => errors);
  tally.answers += last.size;
  for (const [uid, { rank, given }] of last) {
    if (choiceText(sheet?.get(uid)) === choiceText(given)) continue;
    const list = isNamed(heard, rank) ? tally.faults : tally.lost;
    list.push(`${seed} ${uid}: ${choiceText(given)}, not ${choiceText(sheet?.get(uid))}`);
  }
  for (const use of both) use.kill();
}

/** The time of a quiz is up during an outage. The server closes it five minutes later. */
async function missEndOfQuiz(phone: Phone, seed: number) {
  const quizId = fixtures.tests.short;
  const chosen = choices(`quiz ${seed}`);
  const use = takePhone(phone, quizId, choices(`quiz network ${seed}`), undefined, true);
  const wanted = new Map<string, readonly string[]>();
  const answer = () => {
    const choice = chooseAnswer(use, chosen);
    if (choice) wanted.set(choice.question.uid, choice.given);
    use.attempt?.goToNextQuestion();
  };
  await use.open();
  answer();
  await advance(use.timeLeft() - chosen.integer(1, 90) * SECOND);
  use.setNetwork(chosen.one(OUTAGES));
  for (let count = 0; count < 3; count++) answer();
  await advance(use.timeLeft() + 5 * SECOND);
  const then = chosen.one(['opens the results', 'opens another page', 'closes the app'] as const);
  if (then === 'opens the results') use.openResults();
  if (then === 'closes the app') use.kill();
  const outage = chosen.integer(0, 600);
  await advance(outage * SECOND);
  use.setNetwork('good');
  if (then === 'closes the app') use.launch();
  if (then === 'opens the results') use.openResults();
  await advance(MINUTE);
  const sheet = sessionIn(use.service, quizId)?.choices;
  const missing = [...wanted].filter(([uid, given]) => choiceText(sheet?.get(uid)) !== choiceText(given));
  const heard = Number(/^(\d+) answers? could not be sent in time/.exec(use.message())?.[1] ?? 0);
  use.kill();
  // The next try can come half a minute later.
  return { seed, then, isClosed: outage > 260, missing: missing.length, heard };
}

/** Each request takes 300 ms. Returns the questions whose answers don't count. */
async function sitOutOutage(phone: Phone) {
  const use = takePhone(phone, fixtures.tests.long, choices('outage'));
  await use.open();
  await advance(use.timeLeft() - 6 * MINUTE);
  use.setNetwork('overloaded');
  const uids: string[] = [];
  for (let count = 0; count < 50; count++) {
    const question = use.attempt && shownQuestion(use.attempt.state);
    if (!question) break;
    use.attempt?.answer(question.answerWith({ attempt_list: [question.answers[0]?.uid ?? '7'] }));
    use.attempt?.goToNextQuestion();
    uids.push(question.uid);
    await advance(5 * SECOND);
  }
  await advance(use.timeLeft() - 10 * SECOND);
  use.service.faults.add({ delay: 260 });
  use.setNetwork('good');
  await advance(MINUTE);
  const sheet = sessionIn(use.service, fixtures.tests.long)?.choices;
  use.kill();
  return uids.filter((uid) => !sheet?.has(uid));
}

async function returnToSlowNetwork(phone: Phone) {
  const use = takePhone(phone, fixtures.tests.olderReports, choices('slow'));
  await use.open();
  use.setNetwork('hanging');
  const question = use.attempt && shownQuestion(use.attempt.state);
  chooseAnswer(use, choices('slow'));
  use.attempt?.goToNextQuestion();
  await advance(2 * MINUTE);
  use.setNetwork('slow');
  await advance(MINUTE);
  const sheet = sessionIn(use.service, fixtures.tests.olderReports)?.choices;
  use.kill();
  return sheet?.has(question?.uid ?? '');
}

/** Returns whether the old answer has replaced the other phone's without a word, and whether the test is finished. */
async function returnAfterSilence(
  phones: readonly [Phone, Phone],
  seconds: number,
  then: 'waits' | 'finishes the test',
) {
  const quizId = fixtures.tests.olderReports;
  const first = takePhone(phones[0], quizId, choices('first'));
  const second = takePhone(phones[1], quizId, choices('second'), first.service);
  await first.open();
  await second.open();
  first.setNetwork('hanging');
  for (const [index, { attempt }] of [first, second].entries()) {
    const question = attempt && shownQuestion(attempt.state);
    const option = question?.answers[index]?.uid ?? '';
    if (question) attempt.answer(question.answerWith({ attempt_list: [option] }));
    attempt?.goToNextQuestion();
    await advance(SECOND);
  }
  await advance(seconds * SECOND);
  first.setNetwork('good');
  await advance(SECOND);
  for (let press = 0; press < 2 && then === 'finishes the test'; press++) {
    // A request from before the return can outlast the first press.
    first.attempt?.finish();
    await advance(10 * SECOND);
  }
  await advance(MINUTE);
  const [question] = second.attempt?.state.questions ?? [];
  const given = sessionIn(first.service, quizId)?.choices.get(question?.uid ?? '');
  for (const use of [first, second]) use.kill();
  const isReplaced = choiceText(given) !== question?.answers[1]?.uid && !isNamed(first.errors, 1);
  return { isReplaced, isFinished: sessionIn(first.service, quizId)?.finished };
}

const RUNS = Number(process.env.RUNS ?? 20);

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance', 'Date'],
  });
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
});

afterEach(() => vi.resetModules());

it('delivers every last answer of one phone, and mentions no other', { timeout: 600_000 }, async () => {
  const phone = await buyPhone();
  const tally: Tally = { answers: 0, lost: [], faults: [] };
  for (let seed = 0; seed < RUNS; seed++) await playAlone(phone, seed, tally);
  expect(tally).toEqual({ answers: expect.any(Number), lost: [], faults: [] });
});

it('replaces no last answer of two phones without a word', { timeout: 600_000 }, async () => {
  const phones = [await buyPhone(), await buyPhone()] as const;
  const tally: Tally = { answers: 0, lost: [], faults: [] };
  for (let seed = 0; seed < RUNS; seed++) await playInTurn(phones, seed, tally);
  expect(tally.lost).toEqual([]);
});

it('sends the last answers of a quiz until it is closed, and then says how many are missing', {
  timeout: 600_000,
}, async () => {
  const phone = await buyPhone();
  for (let seed = 0; seed < RUNS; seed++) {
    const outcome = await missEndOfQuiz(phone, seed);
    expect(outcome).toMatchObject({ heard: outcome.missing });
    if (!outcome.isClosed) expect(outcome).toMatchObject({ missing: 0 });
  }
});

it('delivers fifty answers after an outage of the service that ends ten seconds before the test', async () => {
  const lost = await sitOutOutage(await buyPhone());
  expect(lost).toEqual([]);
});

it('delivers an old answer although every request takes five seconds', async () => {
  expect(await returnToSlowNetwork(await buyPhone())).toBe(true);
});

it.each(['waits', 'finishes the test'] as const)(
  'keeps another phone’s newer answer whenever a silent connection returns and the learner %s',
  async (then) => {
    const phones = [await buyPhone(), await buyPhone()] as const;
    for (let seconds = 70; seconds < 100; seconds++) {
      const outcome = await returnAfterSilence(phones, seconds, then);
      expect({ seconds, ...outcome }).toEqual({ seconds, isReplaced: false, isFinished: then !== 'waits' });
    }
  },
);
