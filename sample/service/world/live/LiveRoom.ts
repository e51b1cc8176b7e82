import type { SectionName } from '@kovani/app/models/liveQuiz';
import type { Goal } from '../goals';
import { changeCredits, type LearnerState } from '../learnerState';
import { audience, type Person } from '../people';
import type { Question } from '../questions';
import { choices } from '../random';

/** Milliseconds that each timed section lasts. */
export type Timing = Readonly<Record<Exclude<SectionName, 'POLL' | 'SUMMARY'>, number>>;

export interface RoomPlan {
  readonly uid: string;
  readonly code: string;
  readonly title: string;
  readonly topic: string;
  readonly goal: Goal;
  /** A quiz has one round. */
  readonly rounds: readonly (readonly Question[])[];
  readonly timing: Timing;
  /** How many other players there are. */
  readonly crowd: number;
  readonly host?: Person;
  /** A scheduled start, on the live server's clock. */
  readonly startsAt?: number;
  /** The host starts the quiz this long after the first learner has joined. */
  readonly hostWaits?: number;
  /** Each round ends with a round summary, and answers earn no credits. */
  readonly isContest?: boolean;
  readonly isPractice?: boolean;
}

interface Step {
  readonly section: SectionName;
  readonly questionIndex: number;
  readonly roundIndex: number;
}

interface Mark {
  readonly answer: readonly string[];
  readonly isCorrect: boolean;
  readonly xp: number;
  readonly credits: number;
}

export interface Player {
  readonly person: Person;
  language?: number;
  /** By question uid. */
  readonly marks: Map<string, Mark>;
  /** Only for a learner who plays through the app. */
  readonly state?: LearnerState;
}

const PENALTY = 24;

function stepsOf({ rounds, isContest }: RoomPlan): readonly Step[] {
  const steps: Step[] = [];
  let questionIndex = 0;
  rounds.forEach((questions, roundIndex) => {
    steps.push({ section: 'INIT_TICKER', questionIndex, roundIndex });
    for (const _ of questions) {
      for (const section of ['QUESTION', 'ANSWER', 'LEADERBOARD'] as const)
        steps.push({ section, questionIndex, roundIndex });
      questionIndex += 1;
    }
    if (isContest) steps.push({ section: 'ROUND_SUMMARY', questionIndex: questionIndex - 1, roundIndex });
  });
  return [...steps, { section: 'SUMMARY', questionIndex: questionIndex - 1, roundIndex: rounds.length - 1 }];
}

/** One quiz or contest. It has no timers: where it stands follows from its start and the clock. */
export class LiveRoom {
  readonly plan: RoomPlan;
  readonly questions: readonly Question[];
  readonly players = new Map<string, Player>();
  timing: Timing;
  /** Infinite until somebody starts the quiz. */
  startsAt: number;
  readonly #steps: readonly Step[];
  readonly #now: () => number;

  constructor(plan: RoomPlan, now: () => number) {
    this.plan = plan;
    this.questions = plan.rounds.flat();
    this.timing = plan.timing;
    this.startsAt = plan.startsAt ?? Number.POSITIVE_INFINITY;
    this.#steps = stepsOf(plan);
    this.#now = now;
    this.fill(plan.crowd);
  }

  /** The current and the next section, as the server sends them. */
  get sections() {
    const now = this.#now();
    const lobby: Step = { section: 'POLL', questionIndex: 0, roundIndex: 0 };
    const [first = lobby, ...rest] = this.#steps;
    let current = { ...lobby, endTime: this.startsAt };
    let next = { ...first, endTime: this.startsAt + this.#lengthOf(first) };
    for (const step of [...rest, undefined]) {
      if (now < current.endTime) break;
      current = next;
      if (step) next = { ...step, endTime: current.endTime + this.#lengthOf(step) };
    }
    const timed = (step: typeof current, from: number) =>
      Number.isFinite(step.endTime)
        ? { ...step, timeRemaining: step.endTime - from }
        : { ...step, endTime: 0, timeRemaining: 0 };
    return { currentSection: timed(current, now), nextSection: timed(next, current.endTime) };
  }

  get current() {
    return this.sections.currentSection;
  }

  get hasEnded() {
    return this.current.section === 'SUMMARY';
  }

  /** The questions whose time is up. */
  get closedQuestions(): readonly Question[] {
    const { section, questionIndex } = this.current;
    const isOpen = section === 'POLL' || section === 'INIT_TICKER' || section === 'QUESTION';
    return this.questions.slice(0, questionIndex + (isOpen ? 0 : 1));
  }

  join(state: LearnerState, language?: number): Player {
    const player: Player = this.players.get(state.learner.uid) ?? {
      person: state.learner,
      marks: new Map(),
      state,
    };
    player.language = language ?? player.language;
    this.players.set(state.learner.uid, player);
    const { hostWaits } = this.plan;
    if (hostWaits !== undefined && !Number.isFinite(this.startsAt)) this.startsAt = this.#now() + hostWaits;
    return player;
  }

  answer(player: Player, question: Question, answer: readonly string[]) {
    const mark = this.#mark(question, answer, this.current.timeRemaining / this.timing.QUESTION);
    player.marks.set(question.uid, mark);
    if (!player.state) return;
    changeCredits(player.state, { amount: mark.credits, title: 'Live quiz', time: this.#now() });
  }

  /** A player's totals over these questions. */
  totals({ marks }: Player, questions = this.closedQuestions) {
    const given = questions.flatMap(({ uid }) => marks.get(uid) ?? []);
    const correct = given.filter(({ isCorrect }) => isCorrect).length;
    return {
      score: given.reduce((sum, { xp }) => sum + xp, 0),
      credits: given.reduce((sum, { credits }) => sum + credits, 0),
      correct,
      wrong: given.length - correct,
      accuracy: given.length > 0 ? Math.round((10_000 * correct) / given.length) / 100 : 0,
    };
  }

  /** Every player with totals and rank, best first. A contest ranks nobody who has answered nothing. */
  get standings() {
    const closed = this.closedQuestions;
    return [...this.players.values()]
      .filter(({ marks }) => !this.plan.isContest || marks.size > 0)
      .map((player) => ({ player, ...this.totals(player, closed) }))
      .sort((one, other) => other.score - one.score)
      .map((standing, index) => ({ ...standing, rank: index + 1 }));
  }

  start() {
    this.startsAt = Math.min(this.startsAt, this.#now());
  }

  /** Ends the current section now. */
  skip() {
    if (this.current.section === 'POLL') this.start();
    else this.startsAt -= this.current.timeRemaining;
  }

  /** Skips to the start of the next section of this name, or to the end. */
  skipTo(section: string) {
    do this.skip();
    while (this.current.section !== section && !this.hasEnded);
  }

  /** Adds other players up to this count. Their answers are fixed in advance. */
  fill(crowd: number) {
    const offset = choices(this.plan.code).integer(0, audience.length - 1);
    const { host } = this.plan;
    for (let index = 0; index < crowd; index += 1) {
      const mate = audience[(index + offset) % audience.length];
      if (!mate) continue;
      const other = index < audience.length ? mate : { ...mate, uid: `${mate.uid}x${index}` };
      const person = index === 0 && host && audience.includes(host) ? host : other;
      if (!this.players.has(person.uid)) this.players.set(person.uid, { person, marks: this.#play(person) });
    }
  }

  #play({ uid }: Person): Map<string, Mark> {
    const chosen = choices(`${this.plan.code} ${uid}`);
    const marks = new Map<string, Mark>();
    for (const question of this.questions.filter(() => chosen.likely(0.9))) {
      const guess = question.answers.length > 0 ? chosen.one(question.answers).uid : '0';
      const answer = chosen.likely(0.5) ? question.correct : [guess];
      marks.set(question.uid, this.#mark(question, answer, chosen.integer(5, 80) / 100));
    }
    return marks;
  }

  /** A right answer earns more, the more of the question's time is left. */
  #mark({ type, correct }: Question, answer: readonly string[], shareLeft: number): Mark {
    const isCorrect =
      type === 3
        ? Number(answer[0]) === Number(correct[0])
        : answer.length === correct.length && correct.every((uid) => answer.includes(uid));
    const xp = isCorrect ? 60 + Math.round(60 * shareLeft) : -PENALTY;
    return { answer, isCorrect, xp, credits: isCorrect && !this.plan.isContest ? Math.round(xp / 30) : 0 };
  }

  #lengthOf({ section }: Step): number {
    return section === 'POLL' || section === 'SUMMARY' ? Number.POSITIVE_INFINITY : this.timing[section];
  }
}
