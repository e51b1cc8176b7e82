import { Quiz } from '@kovani/app/models/quiz/Quiz';
import { type AnswerRecord, isAnswered } from '@kovani/app/models/quiz/QuizQuestion';
import { type OngoingSection, QuizSession } from '@kovani/app/models/quiz/QuizSession';
import { storage } from '@kovani/app/services/storage';
import { AnswerQueue, type AnswerSender, lostAnswersText } from '@kovani/app/store/slices/quiz/AnswerQueue';
import type { Outcome } from '@kovani/app/store/withOutcome';
import { setAppCovered } from '@kovani/platform/device/appState.web';
import { type Choices, choices } from '@kovani/sample/service/world/random';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Attempt, type AttemptServer } from './Attempt';
import { finishWithoutLabel, isReachable, limitRefusal, mayBeOver, shownQuestion } from './attemptState';

const kinds = ['a test', 'a test with timed sections', 'a quiz'] as const;
type Kind = (typeof kinds)[number];

/** Not a multiple of the queue's retry interval, or it would resend answers just when the time is up. */
const SECTION_SECONDS = 3607;
const LIMIT = 3;
/** The server refuses answers that hold this. */
const UNFIT = 'unfit';
/** It fails at those that hold this. */
const BROKEN = 'broken';

const sections = ['A', 'B', 'C'].map((uid, index) => ({
  uid,
  rank: index + 1,
  max_answerable_question: uid === 'B' ? LIMIT : null,
}));
const questions = sections.flatMap((section, sectionIndex) =>
  Array.from({ length: 7 }, (_, index) => ({
    uid: `${section.uid}${index}`,
    question_rank: 7 * sectionIndex + index + 1,
    section,
  })),
);

const advanceTime = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** A server behind a network that loses requests and responses, and delivers some requests long after their time-out. */
function createWorld(uid: string, kind: Kind, chosen: Choices) {
  const isTimed = kind === 'a test with timed sections';
  const quiz = new Quiz({ uid: 'quiz', is_timed: isTimed, sections });
  const world = {
    quiz,
    network: 'good' as 'good' | 'slow' | 'weak' | 'none',
    sheet: new Map<string, readonly string[]>(),
    section: 0,
    ends: performance.now() + SECTION_SECONDS * 1000,
    isFinished: false,
    errors: [] as string[],
    endings: 0,
    reads: 0,
    /** Whether the server tells which answers it has. */
    namesSaved: true,
    isOverloaded: false,
    /** Every request fails with 500. */
    isDown: false,
    finishes: 0,
  };
  const secondsLeft = () => Math.max(0, (world.ends - performance.now()) / 1000);
  const ongoing = () => ({ section: sections[world.section], time_remaining: secondsLeft() });
  const session = () =>
    new QuizSession({
      uid,
      time_remaining: secondsLeft(),
      ongoing_section_details: isTimed ? ongoing() : null,
      question_with_user_choices: questions.map((each) => ({
        ...each,
        user_attempt_list: world.sheet.get(each.uid) ?? [],
      })),
    });

  async function request<Result>(handle: () => Result): Promise<Result | undefined> {
    const fates = {
      good: ['fine'],
      slow: ['slow'],
      none: ['lost'],
      weak: ['fine', 'slow', 'lost', 'unanswered', 'late'],
    };
    const fate = chosen.one(fates[world.network]);
    await wait(fate === 'slow' ? chosen.integer(500, 4000) : 20);
    if (fate === 'late') setTimeout(handle, chosen.integer(1000, 20_000));
    if (fate === 'lost' || fate === 'late') return undefined;
    const result = handle();
    await wait(20);
    return fate === 'unanswered' ? undefined : result;
  }

  const settle = async <Data>(handle: () => Outcome<Data>): Promise<Outcome<Data>> =>
    (await request(() => (world.isDown ? { failure: { status: 500, message: 'Down' } } : handle()))) ?? {
      failure: { status: undefined, message: 'Lost' },
    };

  function save(answers: readonly AnswerRecord[]): Outcome<undefined> {
    if (world.isOverloaded) return { failure: { status: 503, message: 'Busy' } };
    if (answers.some(({ attempt_list }) => attempt_list.includes(BROKEN)))
      return { failure: { status: 500, message: 'Internal error' } };
    const sheet = new Map([
      ...world.sheet,
      ...answers.map((each) => [each.question_uid, each.attempt_list] as const),
    ]);
    const isClosed =
      isTimed && answers.some(({ section_uid }) => section_uid !== sections[world.section]?.uid);
    const limited = [...sheet].filter(([question, given]) => question.startsWith('B') && given.length > 0);
    const isUnfit = answers.some(({ attempt_list }) => attempt_list.includes(UNFIT));
    if (world.isFinished || isClosed || isUnfit || answers.length > 5 || limited.length > LIMIT)
      return { failure: { status: 400, message: 'It does not fit.' } };
    world.sheet = sheet;
    return { data: undefined };
  }

  const sender: AnswerSender = {
    sendOne: (answer) => settle(() => save([answer])),
    sendMany: kind === 'a quiz' ? undefined : (answers) => settle(() => save(answers)),
    async readSaved() {
      if (!world.namesSaved) await wait(8000);
      if (!world.namesSaved) return { data: { get: () => 'unknown' } };
      return settle(() => ({
        data: new Map(session().questions.map((question) => [question.uid, question.savedAnswer])),
      }));
    },
    reportLost: (count) => world.errors.push(lostAnswersText(count)),
  };
  const server: Omit<AttemptServer, 'answers'> = {
    readSession() {
      world.reads += 1;
      return request(() => (world.isFinished ? 'closed' : session())).then((read) =>
        world.isDown ? undefined : read,
      );
    },
    mark: () => request(() => true),
    finishSection: (sectionUid) =>
      settle<OngoingSection>(() => {
        if (sectionUid === sections[world.section]?.uid) {
          world.section += 1;
          world.ends = performance.now() + SECTION_SECONDS * 1000;
        }
        const { ongoingSection } = session();
        return ongoingSection
          ? { data: ongoingSection }
          : { failure: { status: 400, message: 'No section is open.' } };
      }),
    finish() {
      world.finishes += 1;
      return settle(() => {
        world.isFinished = true;
        return { data: session() };
      });
    },
  };

  let answers: AnswerQueue | undefined;
  const quitApp = () => answers?.dispose();
  async function open(isNewRun = false) {
    if (isNewRun) quitApp();
    if (!answers?.isActive) answers = new AnswerQueue({ sessionUid: uid }, sender);
    const listener = {
      onChange: () => undefined,
      onError: (message: string) => world.errors.push(message),
      onEnd: () => world.endings++,
    };
    const options = { finishesAtDeadline: kind !== 'a quiz' };
    const attempt = new Attempt(quiz, session(), { ...server, answers }, listener, options);
    // Or it would go on during the next tests.
    onTestFinished(() => {
      attempt.dispose();
      quitApp();
    });
    await attempt.start();
    return attempt;
  }

  return Object.assign(world, { open, quitApp });
}

type Sheet = ReadonlyMap<string, readonly string[]>;

const nonEmpty = (sheet: Sheet) => Object.fromEntries([...sheet].filter(([, given]) => given.length > 0));

/** Answers, changes, clears, moves, section ends and restarts, on a network that comes and goes. */
async function sitTest(kind: Kind, seed: number) {
  const chosen = choices(`run ${seed}`);
  const world = createWorld(`session ${seed}`, kind, chosen);
  const wanted = new Map<string, readonly string[]>();
  let attempt = await world.open();
  /** No client can outwait a request that arrives after the section has ended. */
  const outwaitLateRequests = async () => {
    world.network = 'none';
    await advanceTime(25_000);
  };

  for (let step = 0; step < 50; step++) {
    const question = shownQuestion(attempt.state);
    const action = chosen.integer(0, 19);
    if (action < 9 && question) {
      const attempt_list = action < 2 ? [] : [action === 2 ? UNFIT : `choice ${step}`];
      attempt.answer(question.answerWith({ attempt_list }));
      if (!limitRefusal(attempt.state, world.quiz)) wanted.set(question.uid, attempt_list);
    } else if (action < 12) attempt.goToNextQuestion();
    else if (action < 14) {
      attempt.goToQuestion(
        chosen.one(attempt.state.questions.filter((each) => isReachable(attempt.state, each))).uid,
      );
    } else if (action < 17) world.network = chosen.one(['good', 'weak', 'weak', 'none'] as const);
    else if (action === 17) {
      attempt.dispose();
      if (chosen.one([true, false])) await advanceTime(3000);
      attempt = await world.open(chosen.one([true, false]));
    } else if (action === 18) attempt.sync();
    else if (world.quiz.isTimed && world.section < 2) {
      await outwaitLateRequests();
      world.network = chosen.one(['good', 'none'] as const);
      attempt.finish();
      await advanceTime(2000);
    }
    await advanceTime(chosen.one([0, 10, 300, 6000]));
  }
  await outwaitLateRequests();
  return { world, wanted, attempt };
}

type World = ReturnType<typeof createWorld>;

/** Whether a message names this question's answer as refused. */
const isNamed = ({ errors }: World, uid: string) => {
  const rank = questions.find((question) => question.uid === uid)?.question_rank;
  return errors.some((text) => new RegExp(`questions? ([\\d, ]* )?${rank}\\b`).test(text));
};

const replacedIn = ({ errors }: World) => errors.filter((text) => text.includes('another device'));

/** The latest answers that neither arrived nor were refused with a message. */
const missingFrom = (world: World, wanted: Sheet) =>
  [...wanted].filter(
    ([uid, given]) => String(world.sheet.get(uid) ?? []) !== String(given) && !isNamed(world, uid),
  );

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance', 'Date'],
  });
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
});

it.each(kinds)(
  'delivers every answer of %s on submission, or lists it as lost',
  async (kind) => {
    for (let seed = 0; seed < 70; seed++) {
      const { world, wanted, attempt } = await sitTest(kind, seed);
      world.network = 'good';
      attempt.sync();
      await advanceTime(1000);
      for (let press = 0; press < 6 && world.endings === 0; press++) {
        attempt.finish();
        await advanceTime(2000);
      }
      const shown = Object.entries(attempt.state.answers).filter(([, answer]) => isAnswered(answer));
      expect({
        seed,
        endings: world.endings,
        missing: missingFrom(world, wanted),
        shown: Object.fromEntries(shown.map(([uid, answer]) => [uid, answer?.attempt_list])),
        replaced: replacedIn(world),
      }).toEqual({ seed, endings: 1, missing: [], shown: nonEmpty(world.sheet), replaced: [] });
    }
  },
  120_000,
);

it.each(kinds)(
  'delivers every answer of %s when its time is up, or counts it as lost',
  async (kind) => {
    for (let seed = 0; seed < 36; seed++) {
      const { world, wanted } = await sitTest(kind, seed);
      world.network = (['good', 'weak', 'none'] as const)[seed % 3] ?? 'good';
      while (world.endings === 0 && performance.now() < world.ends + 60_000) await advanceTime(30_000);
      world.network = 'good';
      await advanceTime(3 * SECTION_SECONDS * 1000);
      const counted = world.errors
        .map((text) => Number(/(\d+) answers? could not be sent in time/.exec(text)?.[1] ?? 0))
        .reduce((sum, count) => sum + count, 0);
      const { endings, isFinished } = world;
      expect({ seed, endings, isFinished, replaced: replacedIn(world) }).toEqual({
        seed,
        replaced: [],
        endings: 1,
        isFinished: kind !== 'a quiz',
      });
      expect(counted, `run ${seed}`).toBeGreaterThanOrEqual(missingFrom(world, wanted).length);
    }
  },
  120_000,
);

it('shows how many answers are unsent, and doesn’t finish, while offline', async () => {
  for (let seed = 100; seed < 136; seed++) {
    const { world, wanted, attempt } = await sitTest(kinds[seed % 3] ?? 'a test', seed);
    attempt.finish();
    await advanceTime(2000);
    expect(world.isFinished).toBe(false);
    expect(attempt.state.sheet).toBe('review');
    const count = Number.parseInt(attempt.state.notice?.text ?? '', 10) || 0;
    expect(count, `run ${seed}`).toBeGreaterThanOrEqual(missingFrom(world, wanted).length);
    attempt.dispose();
    world.quitApp();
  }
}, 120_000);

async function openFirst(kind: Kind = 'a test') {
  const world = createWorld('session', kind, choices('fixed'));
  const attempt = await world.open();
  const answer = (choice = 'x') =>
    attempt.answer({ question_uid: 'A0', section_uid: 'A', attempt_list: [choice] });
  return { world, attempt, answer };
}

it.each(kinds)('lists the answers of %s that the server refuses, and delivers the others', async (kind) => {
  const { world, attempt } = await openFirst(kind);
  world.network = 'none';
  for (const [index, { uid, section }] of questions.slice(0, 6).entries()) {
    const attempt_list = [index % 3 === 1 ? UNFIT : 'x'];
    attempt.answer({ question_uid: uid, section_uid: section.uid, attempt_list });
    attempt.goToNextQuestion();
  }
  await advanceTime(1000);
  world.network = 'good';
  await advanceTime(20_000);
  expect([...world.sheet.keys()].sort()).toEqual(['A0', 'A2', 'A3', 'A5']);
  expect(world.errors.at(-1)).toBe('Your answers to questions 2, 5 were not accepted. It does not fit.');
  expect([isAnswered(attempt.state.answers.A1), attempt.state.unsentCount]).toEqual([false, 0]);
  for (const [question_uid, choice] of [
    ['A1', 'x'],
    ['A6', UNFIT],
  ] as const) {
    attempt.goToQuestion(question_uid);
    attempt.answer({ question_uid, section_uid: 'A', attempt_list: [choice] });
  }
  attempt.showSheet('review');
  await advanceTime(1000);
  expect(world.errors.at(-1)).toBe('Your answers to questions 5, 7 were not accepted. It does not fit.');
  for (let section = 0; section < (world.quiz.isTimed ? 3 : 1); section++) {
    attempt.finish();
    await advanceTime(1000);
  }
  expect([world.endings, world.sheet.get('A1')]).toEqual([1, ['x']]);
});

it.each(kinds)('resends the unsent answers of %s when the time is up', async (kind) => {
  const { world, attempt, answer } = await openFirst(kind);
  world.network = 'none';
  answer();
  attempt.goToNextQuestion();
  await advanceTime(SECTION_SECONDS * 1000 - 1000);
  world.network = 'good';
  await advanceTime(900);
  expect(world.sheet.size).toBe(0);
  await advanceTime(1100);
  expect([world.sheet.get('A0'), world.errors]).toEqual([['x'], []]);
});

it('can finish on a slow network although many answers needed a second try', async () => {
  const { world, attempt } = await openFirst();
  for (const { uid, section } of questions.filter(({ section }) => section.uid !== 'B')) {
    attempt.goToQuestion(uid);
    world.network = 'none';
    attempt.answer({ question_uid: uid, section_uid: section.uid, attempt_list: ['x'] });
    attempt.sync();
    await advanceTime(1000);
    world.network = 'good';
    await advanceTime(15_000);
  }
  world.network = 'slow';
  for (let press = 0; press < 2; press++) {
    attempt.finish();
    await advanceTime(30_000);
  }
  expect(world.isFinished).toBe(true);
});

it.each(['is started anew', 'was only offline'])(
  'keeps newer answers of another phone, and says so, when one that %s goes on',
  async (when) => {
    const world = createWorld('two phones', 'a test', choices('two phones'));
    const answer = (attempt: Attempt, ...given: readonly string[]) => {
      const question = shownQuestion(attempt.state);
      if (question) attempt.answer(question.answerWith({ attempt_list: given }));
    };
    let attempt = await world.open();
    answer(attempt, 'delivered');
    attempt.goToNextQuestion();
    await advanceTime(1000);
    world.network = 'none';
    for (const given of ['old', 'only here']) {
      answer(attempt, given);
      attempt.goToNextQuestion();
    }
    await advanceTime(120_000);
    world.sheet = new Map([...world.sheet, ['A0', ['changed']], ['A1', ['newer']]]);
    world.network = 'good';
    if (when === 'is started anew') attempt = await world.open(true);
    await advanceTime(20_000);
    attempt.sync();
    await advanceTime(1000);
    expect(nonEmpty(world.sheet)).toEqual({ A0: ['changed'], A1: ['newer'], A2: ['only here'] });
    expect(world.errors).toEqual([
      'You have also answered question 2 on another device. That answer counts.',
    ]);
    const shown = Object.values(attempt.state.answers).map((each) => each?.attempt_list[0]);
    expect(shown).toEqual(['changed', 'newer', 'only here']);
  },
);

it.each<[string, string, readonly string[]]>([
  ['typed and corrected', '05.0', ['1', '11', '11.', '11.2', '-', '-1', '-12', '-12.', '-12.7', '-12.75']],
  ['changed after the server has written it in its own way', '5', ['-12.75']],
])('sends a number that was %s without a connection', async (_, written, typed) => {
  const { world, attempt, answer } = await openFirst();
  answer('05.0');
  attempt.showSheet('overview');
  await advanceTime(1000);
  world.sheet = new Map([...world.sheet, ['A0', [written]]]);
  world.network = 'none';
  for (const text of typed) answer(text);
  await advanceTime(120_000);
  world.network = 'good';
  await advanceTime(20_000);
  expect(world.errors).toEqual([]);
  expect(nonEmpty(world.sheet)).toEqual({ A0: ['-12.75'] });
});

it('mentions no answer that counts although its section was finished on another phone', async () => {
  const { world, answer } = await openFirst('a test with timed sections');
  world.network = 'none';
  answer();
  await advanceTime(16_000);
  // Only the response was lost.
  world.sheet = new Map([['A0', ['x']]]);
  world.section = 1;
  world.network = 'good';
  await advanceTime(16_000);
  expect(world.errors).toEqual([]);
});

it('delivers the open section’s answers before it finds out whether refused ones had arrived', async () => {
  const { world, attempt } = await openFirst('a test with timed sections');
  world.network = 'none';
  const answer = (uid: string) => {
    attempt.goToQuestion(uid);
    attempt.answer({ question_uid: uid, section_uid: uid.charAt(0), attempt_list: ['x'] });
  };
  for (const uid of ['A0', 'A1', 'A2', 'A3']) answer(uid);
  await advanceTime(16_000);
  // The section was finished on another phone.
  world.section = 1;
  world.namesSaved = false;
  world.network = 'good';
  attempt.sync();
  await advanceTime(1000);
  answer('B0');
  attempt.showSheet('review');
  await advanceTime(9000);
  expect([...world.sheet.keys()]).toEqual(['B0']);
  expect(world.errors.at(-1)).toBe(
    'Your answers to questions 1, 2, 3, 4 were not accepted. It does not fit.',
  );
});

it('delivers an answer whose place in a full section is still taken by one that was cleared', async () => {
  const { world, attempt } = await openFirst('a quiz');
  const answer = async (uid: string, ...attempt_list: readonly string[]) => {
    attempt.goToQuestion(uid);
    attempt.answer({ question_uid: uid, section_uid: 'B', attempt_list });
    attempt.showSheet('overview');
    await advanceTime(1000);
  };
  for (const uid of ['B0', 'B1', 'B2']) await answer(uid, 'x');
  world.network = 'none';
  await answer('B0');
  // It fails once more, and those with fewer failures go first.
  await advanceTime(15_000);
  await answer('B3', 'x');
  world.network = 'good';
  await advanceTime(16_000);
  expect([nonEmpty(world.sheet), world.errors]).toEqual([{ B1: ['x'], B2: ['x'], B3: ['x'] }, []]);
});

it('counts all answers that wait, and notices that the phone has no room for them', async () => {
  const { world, attempt } = await openFirst();
  world.network = 'none';
  vi.spyOn(storage, 'change').mockResolvedValue(false);
  for (const { uid, section } of questions.slice(0, 7)) {
    attempt.answer({ question_uid: uid, section_uid: section.uid, attempt_list: ['x'] });
    attempt.goToNextQuestion();
    await advanceTime(100);
  }
  expect(attempt.state).toMatchObject({ unsentCount: 7, areAnswersStored: false });
});

it('never returns to an answer that was changed while the phone’s storage was full', async () => {
  const { world, attempt, answer } = await openFirst();
  const choose = async (choice: string) => {
    answer(choice);
    attempt.showSheet('overview');
    await advanceTime(1000);
  };
  await choose('kept');
  world.network = 'none';
  await choose('dropped');
  const change = vi.spyOn(storage, 'change').mockResolvedValue(false);
  await choose('kept');
  world.network = 'good';
  // Until then, the dropped answer's request could arrive late.
  await advanceTime(90_000);
  attempt.dispose();
  await advanceTime(1000);
  (await world.open()).dispose();
  await advanceTime(16_000);
  expect(nonEmpty(world.sheet)).toEqual({ A0: ['kept'] });
  change.mockRestore();
  await advanceTime(16_000);
  await world.open(true);
  await advanceTime(16_000);
  expect(nonEmpty(world.sheet)).toEqual({ A0: ['kept'] });
});

it('keeps another phone’s newer answer if the test is finished while the answers are compared', async () => {
  const { world, attempt, answer } = await openFirst();
  for (const network of ['none', 'good'] as const) {
    world.network = network;
    answer(network);
    attempt.showSheet('overview');
    await advanceTime(1000);
  }
  world.network = 'none';
  await advanceTime(120_000);
  world.sheet = new Map([['A0', ['newer']]]);
  world.network = 'good';
  attempt.sync();
  await advanceTime(10);
  attempt.finish();
  await advanceTime(2000);
  expect([world.isFinished, nonEmpty(world.sheet)]).toEqual([true, { A0: ['newer'] }]);
});

it('sends the shown answer when the app goes to the background', async () => {
  const { world, answer } = await openFirst();
  answer();
  setAppCovered(true);
  await advanceTime(1000);
  expect(nonEmpty(world.sheet)).toEqual({ A0: ['x'] });
});

it('delivers the answers that wait with one at which the server fails, and is handed in without it at the second press', async () => {
  const { world, attempt } = await openFirst();
  world.network = 'none';
  for (const uid of ['A0', 'A1', 'A2', 'A3', 'A4']) {
    attempt.goToQuestion(uid);
    attempt.answer({ question_uid: uid, section_uid: 'A', attempt_list: [uid === 'A1' ? BROKEN : 'x'] });
  }
  attempt.showSheet('review');
  await advanceTime(1000);
  world.network = 'good';
  await advanceTime(120_000);
  expect([...world.sheet.keys()].sort()).toEqual(['A0', 'A2', 'A3', 'A4']);
  expect(attempt.state.unsentCount).toBe(1);
  const press = async () => {
    attempt.finish();
    await advanceTime(60_000);
    return [world.isFinished, attempt.state.notice?.text, finishWithoutLabel(attempt.state)];
  };
  const asked = [
    false,
    'Your answer to question 2 could not be saved yet. We keep trying.',
    'Finish without it',
  ];
  expect(await press()).toEqual(asked);
  // Whoever has answered anew hasn't agreed to finish without that answer.
  attempt.goToQuestion('A1');
  attempt.answer({ question_uid: 'A1', section_uid: 'A', attempt_list: [BROKEN, 'x'] });
  attempt.showSheet('review');
  expect(await press()).toEqual(asked);
  attempt.finish();
  await advanceTime(1000);
  expect([world.isFinished, world.errors]).toEqual([true, [lostAnswersText(1)]]);
});

it('leaves no answer out however often the learner presses while the service is down', async () => {
  for (let run = 0; run < 20; run++) {
    const recovery = 10 * run;
    const { world, attempt } = await openFirst();
    world.isDown = true;
    for (const uid of ['A0', 'A1']) {
      attempt.goToQuestion(uid);
      attempt.answer({ question_uid: uid, section_uid: 'A', attempt_list: ['x'] });
    }
    for (let press = 0; press < 6 + (run % 2); press++) {
      await advanceTime(2000);
      attempt.finish();
    }
    await advanceTime(recovery);
    world.isDown = false;
    for (let press = 0; press < 3; press++) {
      await advanceTime(2000);
      attempt.finish();
    }
    await advanceTime(1000);
    expect([recovery, world.isFinished, world.sheet.size, world.errors]).toEqual([recovery, true, 2, []]);
    world.quitApp();
  }
});

it('takes back that answers could not be sent once the last of them has arrived', async () => {
  const { world, attempt } = await openFirst('a quiz');
  world.isOverloaded = true;
  for (const uid of ['A0', 'A1', 'A2']) {
    attempt.goToQuestion(uid);
    attempt.answer({ question_uid: uid, section_uid: 'A', attempt_list: ['x'] });
  }
  attempt.finish();
  await advanceTime(1000);
  expect(attempt.state.notice?.text).toBe('3 answers could not be sent. Try again in a minute.');
  world.isOverloaded = false;
  await advanceTime(20_000);
  expect([world.sheet.size, attempt.state.notice]).toEqual([3, undefined]);
});

it('says how many answers were lost when the time of their section was up', async () => {
  const { world, answer } = await openFirst('a test with timed sections');
  world.isOverloaded = true;
  answer();
  await advanceTime(SECTION_SECONDS * 1000 + 46_000);
  expect([world.section, world.errors]).toEqual([
    1,
    ['1 answer could not be sent in time and may not be marked.'],
  ]);
});

it('keeps a newer answer when an older response arrives', async () => {
  const { attempt, answer } = await openFirst();
  answer('old');
  attempt.sync();
  await advanceTime(1000);
  attempt.sync();
  await advanceTime(30);
  answer('new');
  await advanceTime(1000);
  expect(attempt.state.answers.A0?.attempt_list).toEqual(['new']);
});

function reconnect() {
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  window.dispatchEvent(new Event('offline'));
  online.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
}

it('finishes soon after the connection has returned, although the first request still fails', async () => {
  const { world, answer } = await openFirst();
  world.network = 'none';
  answer();
  await advanceTime(SECTION_SECONDS * 1000 + 120_000);
  reconnect();
  world.network = 'good';
  await advanceTime(11_000);
  expect([world.endings, world.sheet.get('A0')]).toEqual([1, ['x']]);
});

it('reloads the session after a lost connection, but not without one', async () => {
  const { world } = await openFirst();
  await advanceTime(60_000);
  expect(world.reads).toBe(0);
  reconnect();
  await advanceTime(60_000);
  expect(world.reads).toBe(1);
});

it('requests the time limit once more if the test came without one', async () => {
  const world = createWorld('session', 'a test', choices('fixed'));
  world.ends = Number.NaN;
  await world.open();
  await advanceTime(600_000);
  expect(world.reads).toBe(1);
});

it('saves the shown answer and ends the section when its time is up, whatever the phone’s clock says', async () => {
  const { world, attempt, answer } = await openFirst('a test with timed sections');
  vi.setSystemTime(Date.now() + 86_400_000);
  await advanceTime(SECTION_SECONDS * 1000 - 500);
  expect(world.section).toBe(0);
  answer();
  await advanceTime(1000);
  expect([world.section, world.sheet.get('A0'), shownQuestion(attempt.state)?.uid]).toEqual([1, ['x'], 'B0']);
});

it.each([
  ['a test', 'has slept', 60_000, [1, 0]],
  ['a quiz', 'has slept', 60_000, [1, 0]],
  ['a test with timed sections', 'has slept', 60_000, [0, 1]],
  ['a test', 'had its clock put forward', SECTION_SECONDS * 1000, [0, 0]],
] as const)(
  'uses the phone’s clock in %s only until the server responds, after the phone %s',
  async (kind, _, left, endingsAndSection) => {
    const { world, attempt } = await openFirst(kind);
    const shownTime = () => (attempt.state.deadline ?? 0) - attempt.state.sleptMs - performance.now();
    setAppCovered(true);
    vi.setSystemTime(Date.now() + SECTION_SECONDS * 1000 - 60_000);
    world.ends = performance.now() + left;
    world.network = 'none';
    setAppCovered(false);
    expect(shownTime()).toBeCloseTo(60_000, -3);
    await advanceTime(20_000);
    world.network = 'good';
    await advanceTime(39_000);
    expect([shownTime(), world.isFinished]).toEqual([expect.closeTo(left - 59_000, -3), false]);
    await advanceTime(2000);
    expect([world.endings, world.section]).toEqual(endingsAndSection);
  },
);

it('says after a long sleep that the time may be up, until the server responds', async () => {
  const { world, attempt } = await openFirst();
  setAppCovered(true);
  vi.setSystemTime(Date.now() + 2 * SECTION_SECONDS * 1000);
  world.network = 'none';
  setAppCovered(false);
  await advanceTime(60_000);
  expect(mayBeOver(attempt.state, performance.now())).toBe(true);
  world.network = 'good';
  await advanceTime(6000);
  expect(mayBeOver(attempt.state, performance.now())).toBe(false);
});

it('submits a test with a refused answer only on the second press', async () => {
  const { world, attempt, answer } = await openFirst();
  answer(UNFIT);
  for (const isFinished of [false, true]) {
    attempt.finish();
    await advanceTime(500);
    expect([world.isFinished, world.errors.length]).toEqual([isFinished, 1]);
  }
});

it('sends an answer from the last seconds while the server still accepts it', async () => {
  const { world, answer } = await openFirst();
  await advanceTime(SECTION_SECONDS * 1000 - 3000);
  answer();
  await advanceTime(1000);
  expect(world.sheet.get('A0')).toEqual(['x']);
});

it('retries finishing after the deadline, ever more rarely, and delivers the answers first', async () => {
  const { world, answer } = await openFirst();
  // The service could already finish the test, but doesn't take the answer yet.
  world.isOverloaded = true;
  answer();
  await advanceTime(SECTION_SECONDS * 1000 + 10_000);
  world.isOverloaded = false;
  world.network = 'none';
  await advanceTime(51_000);
  expect(world.endings).toBe(0);
  expect(world.finishes).toBeLessThan(8);
  world.network = 'good';
  await advanceTime(35_000);
  expect([world.endings, world.sheet.get('A0'), world.errors]).toEqual([1, ['x'], []]);
});

it('reports lost answers when the server has closed the attempt', async () => {
  const { world, attempt, answer } = await openFirst();
  world.network = 'none';
  answer();
  attempt.goToNextQuestion();
  await advanceTime(1000);
  world.isFinished = true;
  world.network = 'good';
  attempt.sync();
  await advanceTime(1000);
  expect([world.endings, world.errors.at(-1)]).toEqual([1, lostAnswersText(1)]);
});

it('ends its requests after the learner has left, although the server never tells which answer it has', async () => {
  const lost = { failure: { status: undefined, message: 'Lost' } };
  const sendOne = vi.fn<AnswerSender['sendOne']>(async () => ({ data: undefined }));
  const queue = new AnswerQueue({ sessionUid: 'left' }, { sendOne, readSaved: async () => lost });
  onTestFinished(() => queue.dispose());
  sendOne.mockResolvedValueOnce(lost);
  for (const option of ['lost', 'kept']) {
    queue.put({ question_uid: 'A0', section_uid: null, attempt_list: [option] });
    await queue.send();
  }
  await advanceTime(60_000);
  expect(queue.isActive).toBe(true);
  await advanceTime(10 * 60_000);
  expect(queue.isActive).toBe(false);
});
