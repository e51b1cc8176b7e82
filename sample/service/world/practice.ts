import { type Clock, iso, noonOf } from './clock';
import { findGoal, findNode, type SyllabusNode } from './goals';
import type { LearnerState } from './learnerState';
import { verdictOf } from './marking';
import { drawQuestions, drawQuestionsOn, type Question } from './questions';
import { choices } from './random';

export interface PracticeSession {
  readonly uid: string;
  readonly goalUid: string;
  /** What was practised; none for an educator's set. */
  readonly places: readonly SyllabusNode[];
  readonly questions: readonly Question[];
  readonly answers: Map<string, readonly string[]>;
  seconds: number;
  isFinished: boolean;
}

interface Day {
  attempted: number;
  xp: number;
  threshold: number;
}

/** A learner's practice in one goal. */
interface Progress {
  xp: number;
  /** Questions a day; -1 until it is set. */
  dailyGoal: number;
  /** By date. */
  readonly days: Map<string, Day>;
  language: number | null;
  reminderAt: string | null;
}

const XP = { correct: 10, incorrect: 2, skipped: 0 } as const;
const USUAL_DAILY_GOAL = 10;

export const LEVELS = [
  { name: 'Starter', from: 0, color: '#15B4BB' },
  { name: 'Explorer', from: 300, color: '#2D81F7' },
  { name: 'Solver', from: 700, color: '#7A5AF8' },
  { name: 'Achiever', from: 1300, color: '#D9730D' },
  { name: 'Scholar', from: 2500, color: '#D6409F' },
  { name: 'Master', from: 5000, color: '#0E9F6E' },
] as const;

export const dateOf = (clock: Clock, daysAgo: number): string => iso(noonOf(clock, daysAgo)).slice(0, 10);

export const goalOf = (place: SyllabusNode): SyllabusNode =>
  findGoal(place.uid) || !place.parent ? place : goalOf(place.parent);

interface Kept {
  readonly goals: Map<string, Progress>;
  readonly sessions: Map<string, PracticeSession>;
}

const kept = new WeakMap<LearnerState, Kept>();

function keptFor(state: LearnerState): Kept {
  const own = kept.get(state) ?? { goals: new Map(), sessions: new Map() };
  kept.set(state, own);
  return own;
}

export const setSessionUid = (quizUid: string) => `PRD${quizUid}`;

export const practiceSessions = (state: LearnerState) => keptFor(state).sessions;

/** Streaks of three, one, six and four days; today's goal is still open. */
const DAYS_DONE = [1, 2, 3, 6, 9, 10, 11, 12, 13, 14, 19, 20, 21, 22];

/** A subscriber has practised for weeks and is one short session from the next level. */
function startProgress({ learner, hasHistory }: LearnerState, goalUid: string, clock: Clock): Progress {
  const plan = learner.subscriptions.findLast(({ goal_uid }) => goal_uid === goalUid);
  if (!plan || !hasHistory)
    return { xp: 0, dailyGoal: -1, days: new Map(), language: null, reminderAt: null };
  const hasDailyGoal = learner.batching_threshold === 0;
  const chosen = choices(`practice days ${learner.uid}`);
  const days = new Map<string, Day>([
    [dateOf(clock, 0), { attempted: 4, xp: 24, threshold: USUAL_DAILY_GOAL }],
  ]);
  for (const daysAgo of DAYS_DONE) {
    const attempted = chosen.integer(10, 34);
    days.set(dateOf(clock, daysAgo), { attempted, xp: 6 * attempted, threshold: USUAL_DAILY_GOAL });
  }
  return {
    xp: hasDailyGoal ? 1292 : 420,
    dailyGoal: hasDailyGoal ? USUAL_DAILY_GOAL : -1,
    days,
    language: hasDailyGoal ? 1 : null,
    reminderAt: null,
  };
}

export function progressIn(state: LearnerState, goalUid: string, clock: Clock): Progress {
  const { goals } = keptFor(state);
  const progress = goals.get(goalUid) ?? startProgress(state, goalUid, clock);
  goals.set(goalUid, progress);
  return progress;
}

/** The questions that the learner practised on a day, in all goals. */
export const questionsPractised = (state: LearnerState, clock: Clock, daysAgo: number) =>
  state.learner.goal_uids
    .map((uid) => progressIn(state, uid, clock).days.get(dateOf(clock, daysAgo))?.attempted ?? 0)
    .reduce((sum, count) => sum + count, 0);

/** Today's record, which counts against the current daily goal. */
export function todayIn(progress: Progress, clock: Clock): Day {
  const today = progress.days.get(dateOf(clock, 0)) ?? { attempted: 0, xp: 0, threshold: 0 };
  today.threshold = progress.dailyGoal > 0 ? progress.dailyGoal : USUAL_DAILY_GOAL;
  progress.days.set(dateOf(clock, 0), today);
  return today;
}

export function startPractice(
  state: LearnerState,
  {
    uid,
    goalUid,
    places,
    topic = places[0],
  }: Pick<PracticeSession, 'uid' | 'goalUid' | 'places'> & { readonly topic?: SyllabusNode },
  count: number,
  answered = 0,
): PracticeSession {
  const questions = topic ? drawQuestionsOn(topic, uid, count) : drawQuestions(uid, count);
  const answers = new Map(questions.slice(0, answered).map((question) => [question.uid, question.correct]));
  const session = {
    uid,
    goalUid,
    places,
    questions,
    answers,
    seconds: 48 * answered,
    isFinished: answered === count,
  };
  practiceSessions(state).set(uid, session);
  return session;
}

/** The unfinished session of a place. A subscriber has begun the first place of each list. */
export function unfinishedSessionOf(state: LearnerState, place: SyllabusNode): PracticeSession | undefined {
  const sessions = practiceSessions(state);
  const [uid, goalUid] = [`PRS${place.uid}`, goalOf(place).uid];
  const isSubscriber = state.learner.subscriptions.some(({ goal_uid }) => goal_uid === goalUid);
  if (state.hasHistory && isSubscriber && place.rank === 1 && !sessions.has(uid))
    startPractice(state, { uid, goalUid, places: [place] }, 10, 4);
  return [...sessions.values()].findLast((session) => !session.isFinished && placeOf(session) === place);
}

/** Several concepts are a practice of their topic. */
export const placeOf = ({ places }: PracticeSession) => (places.length > 1 ? places[0]?.parent : places[0]);

export const placesOf = (uids: string) => uids.split(',').map((uid) => findNode(uid));

export const xpOf = ({ questions, answers }: PracticeSession) =>
  questions.reduce((sum, question) => sum + XP[verdictOf(question, answers)], 0);

export function answerQuestion(
  state: LearnerState,
  clock: Clock,
  session: PracticeSession,
  { uid, given, seconds }: { uid: string; given: readonly string[]; seconds: number },
): void {
  const before = xpOf(session);
  session.answers.set(uid, given);
  session.seconds += seconds;
  const progress = progressIn(state, session.goalUid, clock);
  const [today, earned] = [todayIn(progress, clock), xpOf(session) - before];
  today.attempted += 1;
  today.xp += earned;
  progress.xp += earned;
}
