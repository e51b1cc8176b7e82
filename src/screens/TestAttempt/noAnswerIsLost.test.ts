/*
 * Checks that Attempt delivers a learner's answers in spite of bad networks, restarts, clock jumps
 * and deadlines. createWorld holds the server's side, with the saved sheet, the current section
 * and the deadline, and opens attempts on it. sitTest drives such an attempt through random steps
 * and records in wanted what the learner last chose, and the first two tests compare the two; the
 * others play fixed scenes. Random choices are seeded and timers are fake, so a failing seed can
 * be run again.
 */
import { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { AnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import { QuizSession, readOngoingSection } from '@kovani/app/models/quiz/QuizSession';
import { type Choices, choices } from '@kovani/sample/service/world/random';
import { beforeEach, expect, it, vi } from 'vitest';
import { Attempt, type AttemptServer } from './Attempt';
import { isReachable, limitRefusal, shownQuestion } from './attemptState';

const SECTION_SECONDS = 3600;
const LIMIT = 3;

const sections = ['A', 'B', 'C'].map((uid, index) => ({
  uid,
  rank: index + 1,
  max_answerable_question: uid === 'B' ? LIMIT : null,
}));
/**
 * Gives A0 to A6, B0 to B6 and C0 to C6. The server's limit check relies on the section's letter
 * coming first in the uid.
 */
const questions = sections.flatMap((section) =>
  Array.from({ length: 7 }, (_, index) => ({ uid: `${section.uid}${index}`, section })),
);

const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
/**
 * Runs on the fake setTimeout, so it resolves only when a test moves time on with pass.
 */
const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** A server behind a network that loses requests and responses, and delivers some requests long after their time-out. */
function createWorld(uid: string, isTimed: boolean, chosen: Choices) {
  const quiz = new Quiz({ uid: 'quiz', is_timed: isTimed, sections });
  const world = {
    quiz,
    network: 'good' as 'good' | 'weak' | 'none',
    sheet: new Map<string, readonly string[]>(),
    section: 0,
    ends: performance.now() + SECTION_SECONDS * 1000,
    isFinished: false,
    errors: [] as string[],
    endings: 0,
  };
  // Measured with performance.now, which vi.setSystemTime doesn't shift, so the server's deadline
  // is immune to changes of the phone's clock.
  const secondsLeft = () => Math.max(0, (world.ends - performance.now()) / 1000);
  const ongoing = () => ({ section: sections[world.section], time_remaining: secondsLeft() });
  // Built anew on each call, so a session is a snapshot of what the server holds at that moment.
  const session = () =>
    new QuizSession({
      uid,
      time_remaining: secondsLeft(),
      ongoing_section_details: isTimed ? ongoing() : null,
      question_with_user_choices: questions.map((each) => ({
        ...each,
        user_attempt_list: world.sheet.get(each.uid),
      })),
    });

  async function request<Result>(handle: () => Result): Promise<Result | undefined> {
    // A lost request never reaches the server, and an unanswered one is handled although the
    // client hears nothing. A late one looks lost to the client after 20 ms but is handled 1 to 20
    // seconds afterwards. The client sees undefined in all three cases and can't tell them apart.
    const fates = { good: ['fine'], none: ['lost'], weak: ['fine', 'slow', 'lost', 'unanswered', 'late'] };
    const fate = chosen.one(fates[world.network]);
    await wait(fate === 'slow' ? chosen.whole(500, 4000) : 20);
    // The fate is settled when the request is sent, so a late one still arrives if the network has
    // since gone.
    if (fate === 'late') setTimeout(handle, chosen.whole(1000, 20_000));
    if (fate === 'lost' || fate === 'late') return undefined;
    const result = handle();
    await wait(20);
    return fate === 'unanswered' ? undefined : result;
  }

  function save(answers: readonly AnswerRecord[]): boolean {
    // Merges into a copy, so that a refused batch leaves the saved sheet untouched: a batch is
    // taken whole or not at all.
    const sheet = new Map([
      ...world.sheet,
      ...answers.map((each) => [each.question_uid, each.attempt_list] as const),
    ]);
    // In a timed test only the current section takes answers: once A has ended, an answer to A0 is
    // refused, even if it was sent in time.
    const isClosed =
      isTimed && answers.some(({ section_uid }) => section_uid !== sections[world.section]?.uid);
    // Cleared questions have an empty list and don't use up the limit of B.
    const limited = [...sheet].filter(([question, given]) => question.startsWith('B') && given.length > 0);
    // False is a refusal by the server, unlike the undefined of a request that got no answer. A
    // batch may hold at most five answers.
    if (world.isFinished || isClosed || answers.length > 5 || limited.length > LIMIT) return false;
    world.sheet = sheet;
    return true;
  }

  const server: AttemptServer = {
    sendOne: (answer) => request(() => save([answer])),
    sendMany: (answers) => request(() => save(answers)),
    readSession: () => request(() => (world.isFinished ? 'closed' : session())),
    mark: () => request(() => true),
    view: () => undefined,
    finishSection: (sectionUid) =>
      request(() => {
        // Makes a repeated request harmless: if A has ended but the answer got lost, a second
        // request for A leaves B running instead of skipping to C.
        if (sectionUid === sections[world.section]?.uid) {
          world.section += 1;
          world.ends = performance.now() + SECTION_SECONDS * 1000;
        }
        return readOngoingSection(ongoing());
      }),
    finish: () =>
      request(() => {
        world.isFinished = true;
        return session();
      }),
  };

  async function open() {
    // Starts from the server's present session, so a restart sees what has been saved by then.
    const attempt = new Attempt(quiz, session(), server, {
      onChange: () => undefined,
      onSuccess: () => undefined,
      onError: (message) => world.errors.push(message),
      // Counts instead of setting a flag, so that a second ending would be noticed.
      onEnd: () => world.endings++,
    });
    await attempt.start();
    return attempt;
  }

  // Returns the same object that the closures above use, so a test that sets network or ends on it
  // changes the server's behaviour.
  return Object.assign(world, { open });
}

/**
 * Drops empty lists, so that a cleared question equals one that was never answered.
 */
const nonEmpty = (sheet: ReadonlyMap<string, readonly string[]>) =>
  Object.fromEntries([...sheet].filter(([, given]) => given.length > 0));

/** Answers, changes, clears, moves, section ends and restarts, on a network that comes and goes. */
async function sitTest(seed: number) {
  const chosen = choices(`run ${seed}`);
  // Even seeds run with timed sections, odd ones without.
  const world = createWorld(`session ${seed}`, seed % 2 === 0, chosen);
  const wanted = new Map<string, readonly string[]>();
  let attempt = await world.open();
  /** No client can outwait a request that arrives after the section has ended. */
  const outwaitLateRequests = async () => {
    // With the network gone no new late request can start, and 25 seconds outlast the longest
    // delay of 20.
    world.network = 'none';
    await pass(25_000);
  };

  for (let step = 0; step < 50; step++) {
    const question = shownQuestion(attempt.state);
    const action = chosen.whole(0, 19);
    // Actions 0 and 1 clear the shown question and 2 to 8 choose an answer. The step number makes
    // each choice different, so an outdated answer on the server would show up.
    if (action < 9 && question) {
      const attempt_list = action < 2 ? [] : [`choice ${step}`];
      attempt.answer(question.answerWith({ attempt_list }));
      // A choice that the limit of B refuses isn't expected on the server.
      if (!limitRefusal(attempt.state, world.quiz)) wanted.set(question.uid, attempt_list);
    } else if (action < 12) attempt.goToNextQuestion();
    else if (action < 14) {
      attempt.goToQuestion(
        chosen.one(attempt.state.questions.filter((each) => isReachable(attempt.state, each))).uid,
      );
    } else if (action < 17) world.network = chosen.one(['good', 'weak', 'weak', 'none'] as const);
    else if (action === 17) {
      // A restart: the old attempt is stopped before a new one opens on the same server.
      attempt.dispose();
      attempt = await world.open();
    } else if (action === 18) attempt.sync();
    else if (world.quiz.isTimed && world.section < 2) {
      // Late answers must arrive while their section still runs, because the server refuses them
      // afterwards. The last section is left open for the tests to finish.
      await outwaitLateRequests();
      // Leaves out the weak network, so that ending the section creates no new late requests.
      world.network = chosen.one(['good', 'none'] as const);
      attempt.finish();
      await pass(2000);
    }
    // Pauses of 0 and 10 ms are shorter than the 20 ms a request travels, so the next step can
    // meet one under way.
    await pass(chosen.one([0, 10, 300, 6000]));
  }
  // Leaves the network at none, which the test of unsent answers relies on.
  await outwaitLateRequests();
  return { world, wanted, attempt };
}

beforeEach(() => {
  // Fakes performance as well as Date, so that tests can move the two clocks apart.
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance', 'Date'],
  });
});

it('leaves the server with exactly the last choices whenever the network is there at the end', async () => {
  for (let seed = 0; seed < 300; seed++) {
    const { world, wanted, attempt } = await sitTest(seed);
    world.network = 'good';
    // Three calls are enough for three timed sections. Where fewer are needed, the extra ones must
    // not end the attempt again, as the single ending below checks.
    for (let section = 0; section < 3; section++) {
      attempt.finish();
      await pass(2000);
    }
    expect({ seed, endings: world.endings, sheet: nonEmpty(world.sheet) }).toEqual({
      seed,
      endings: 1,
      sheet: nonEmpty(wanted),
    });
  }
}, 120_000);

it('says how many answers are unsent, and finishes nothing, when the network is not there', async () => {
  for (let seed = 300; seed < 360; seed++) {
    const { world, wanted, attempt } = await sitTest(seed);
    // Compares the lists as text. A cleared question that the server never heard of isn't missing,
    // since both sides give an empty list.
    const missing = [...wanted].filter(
      ([uid, given]) => String(world.sheet.get(uid) ?? []) !== String(given),
    );
    attempt.finish();
    await pass(2000);
    expect(world.isFinished).toBe(false);
    expect(attempt.state.sheet).toBe('review');
    // Reads the number that the notice starts with, or 0 if there is none. It may exceed the
    // missing answers, because a saved answer whose response got lost still counts as unsent for
    // the client.
    expect(Number.parseInt(attempt.state.notice ?? '', 10) || 0).toBeGreaterThanOrEqual(missing.length);
    attempt.dispose();
  }
}, 120_000);

async function answerFirst(isTimed: boolean) {
  const world = createWorld('session', isTimed, choices('fixed'));
  const attempt = await world.open();
  const answer = () => attempt.answer({ question_uid: 'A0', section_uid: 'A', attempt_list: ['x'] });
  return { world, attempt, answer };
}

it('saves the shown answer and ends the section when its time is up, whatever the phone’s clock says', async () => {
  const { world, attempt, answer } = await answerFirst(true);
  // Puts the phone's clock a whole day ahead; if the deadline followed it, the section would end
  // at once.
  vi.setSystemTime(Date.now() + 86_400_000);
  // Stops half a second before the end. The answer is given there, and the next second crosses the
  // deadline.
  await pass(SECTION_SECONDS * 1000 - 500);
  expect(world.section).toBe(0);
  answer();
  await pass(1000);
  expect([world.section, world.sheet.get('A0'), shownQuestion(attempt.state)?.uid]).toEqual([1, ['x'], 'B0']);
});

it.each([
  ['has slept', 60_000, 1],
  ['had its clock put forward', SECTION_SECONDS * 1000, 0],
])(
  'follows the phone’s clock only until the server answers, after the phone %s',
  async (_, left, endings) => {
    const { world, attempt } = await answerFirst(false);
    // The deadline is on the scale of performance.now, so time slept through, which that clock may
    // miss, is taken off separately.
    const shownTime = () => (attempt.state.deadline ?? 0) - attempt.state.sleptMs - performance.now();
    attempt.suspend();
    // The clock jumps 3540 of the 3600 seconds, so the phone believes that 60 are left, while left
    // sets what the server really allows.
    vi.setSystemTime(Date.now() + SECTION_SECONDS * 1000 - 60_000);
    world.ends = performance.now() + left;
    world.network = 'none';
    attempt.wake();
    expect(shownTime()).toBeCloseTo(60_000, -3);
    await pass(20_000);
    world.network = 'good';
    await pass(39_000);
    // 59 seconds after waking, the shown time must follow the server: 1 second remains after a
    // real sleep, but 3541 after a mere clock change. Two more seconds therefore end only the
    // first attempt. The precision of -3 allows 500 ms either way.
    expect([shownTime(), world.isFinished]).toEqual([expect.closeTo(left - 59_000, -3), false]);
    await pass(2000);
    expect(world.endings).toBe(endings);
  },
);

it('sends an answer of the last seconds before the deadline, when the server still takes it', async () => {
  const { world, answer } = await answerFirst(false);
  await pass(SECTION_SECONDS * 1000 - 3000);
  answer();
  // Two seconds still remain after this, so the answer has to go out without waiting for the
  // deadline.
  await pass(1000);
  expect(world.sheet.get('A0')).toEqual(['x']);
});

it('keeps trying to finish after the deadline, and delivers the answers first', async () => {
  const { world, answer } = await answerFirst(false);
  world.network = 'none';
  answer();
  // Stays offline until 61 seconds after the deadline; the attempt must neither end nor give up
  // meanwhile.
  await pass(SECTION_SECONDS * 1000 + 61_000);
  expect(world.endings).toBe(0);
  world.network = 'good';
  await pass(6000);
  // The server takes no answers once it is finished, so a saved A0 proves that the answer arrived
  // before the finish.
  expect([world.endings, world.sheet.get('A0'), world.errors]).toEqual([1, ['x'], []]);
});

it('tells of unsent answers when the server has closed the attempt', async () => {
  const { world, attempt, answer } = await answerFirst(false);
  answer();
  // Closes the attempt before any time has passed, so the answer just given reaches a server that
  // refuses it.
  world.isFinished = true;
  attempt.sync();
  await pass(1000);
  expect([world.endings, world.errors]).toEqual([
    1,
    ['1 answer could not be sent in time and may not be marked.'],
  ]);
});
