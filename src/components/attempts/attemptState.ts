import { NO_CALC, type Quiz, type QuizSection } from '@kovani/app/models/quiz/Quiz';
import { type Answers, isAnswered, type QuizQuestion } from '@kovani/app/models/quiz/QuizQuestion';
import type { OngoingSection, QuizSession } from '@kovani/app/models/quiz/QuizSession';

/** Why the last try to finish failed. */
interface FinishNotice {
  readonly text: string;
  /** Set if answers are unsent: the questions without whose answers the next press finishes. */
  readonly leftOut?: readonly string[];
}

export interface AttemptState {
  readonly questions: readonly QuizQuestion[];
  readonly slideIndex: number;
  /** The learner's current answers, saved or not. */
  readonly answers: Answers;
  readonly marked: ReadonlySet<string>;
  /** Set in a timed test only. */
  readonly ongoingSection: QuizSection | undefined;
  /** When the section or the attempt ends, on the clock of `steadyNow`. Unknown if the server sent no time. */
  readonly deadline: number | undefined;
  /**
   * How long the phone seems to have slept since the server last gave the time. It shortens the time shown
   * but ends nothing, because a changed phone clock looks the same.
   */
  readonly sleptMs: number;
  readonly sheet: 'overview' | 'review' | undefined;
  readonly finishing: 'section' | 'test' | undefined;
  /** How many answers wait, once a request has failed. */
  readonly unsentCount: number;
  /** False if they would be lost with the app, because the phone's storage is full. */
  readonly areAnswersStored: boolean;
  readonly notice: FinishNotice | undefined;
}

export const emptyAttempt: AttemptState = {
  questions: [],
  slideIndex: 0,
  answers: {},
  marked: new Set(),
  ongoingSection: undefined,
  deadline: undefined,
  sleptMs: 0,
  sheet: undefined,
  finishing: undefined,
  unsentCount: 0,
  areAnswersStored: true,
  notice: undefined,
};

export const shownQuestion = ({ questions, slideIndex }: AttemptState) => questions[slideIndex];

/** In a timed test, only the ongoing section's questions can be shown and answered. */
export const isReachable = ({ ongoingSection }: AttemptState, question: QuizQuestion | undefined) =>
  question !== undefined && (!ongoingSection || question.section?.uid === ongoingSection.uid);

const firstReachable = (state: AttemptState) =>
  state.questions.findIndex((question) => isReachable(state, question));

/** The question after the shown one; after the last, the first that can be reached. */
export function nextIndex(state: AttemptState): number {
  const { questions, slideIndex } = state;
  if (slideIndex < questions.length - 1) return slideIndex + 1;
  const first = firstReachable(state);
  return first < 0 ? slideIndex : first;
}

/** A move out of the ongoing section opens the review, where the section can be finished. */
export const movedTo = (state: AttemptState, slideIndex: number): AttemptState =>
  isReachable(state, state.questions[slideIndex])
    ? { ...state, slideIndex, sheet: undefined, notice: undefined }
    : { ...state, sheet: 'review', notice: undefined };

const deadlineIn = (seconds: number | undefined, from: number) =>
  seconds === undefined ? undefined : from + seconds * 1000;

/** Whether the time is up if the phone has slept as long as its clock says. */
export const mayBeOver = ({ deadline, sleptMs }: AttemptState, now: number) =>
  deadline !== undefined && sleptMs > 0 && now >= deadline - sleptMs;

export function inSection(state: AttemptState, ongoing: OngoingSection): AttemptState {
  const next = {
    ...state,
    ongoingSection: ongoing.section,
    deadline: deadlineIn(ongoing.timeRemaining, ongoing.servedAt),
    sleptMs: 0,
  };
  if (isReachable(next, shownQuestion(next))) return next;
  const first = firstReachable(next);
  return { ...next, slideIndex: first < 0 ? next.slideIndex : first, sheet: undefined, notice: undefined };
}

/** The learner's answers: those that the server holds, and over them those given on this phone. */
export function answersOf(questions: readonly QuizQuestion[], own?: Answers): Answers {
  const saved = questions.flatMap(({ uid, savedAnswer }) => (savedAnswer ? [[uid, savedAnswer]] : []));
  return { ...Object.fromEntries(saved), ...own };
}

/** Takes over the server's questions, answers, marks and time. */
export function withSession(
  state: AttemptState,
  quiz: Quiz,
  session: QuizSession,
  own: Answers,
): AttemptState {
  const { questions, ongoingSection, timeRemaining, servedAt } = session;
  const next: AttemptState = {
    ...state,
    questions,
    answers: answersOf(questions, own),
    marked: new Set(questions.filter(({ isMarked }) => isMarked).map(({ uid }) => uid)),
  };
  if (!quiz.isTimed || !ongoingSection) {
    const deadline = deadlineIn(timeRemaining, servedAt);
    return deadline === undefined ? next : { ...next, deadline, sleptMs: 0 };
  }
  // A response that was on its way while the section ended.
  const isStale = state.ongoingSection && ongoingSection.section.rank < state.ongoingSection.rank;
  return isStale ? next : inSection(next, ongoingSection);
}

const sectionOf = (quiz: Quiz, question: QuizQuestion | undefined) =>
  quiz.defaultSection ?? quiz.sections.find(({ uid }) => uid === question?.section?.uid);

export const getCalcForCurrentSection = (quiz: Quiz, question: QuizQuestion | undefined) =>
  sectionOf(quiz, question)?.calculatorType ?? NO_CALC;

/** The message for an answer to the shown question that its section's limit leaves no room for. */
export function limitRefusal(state: AttemptState, quiz: Quiz): string | undefined {
  const shown = shownQuestion(state);
  const section = sectionOf(quiz, shown);
  const limit = section?.maxAnswerable;
  if (!shown || !limit || !isAnswered(state.answers[shown.uid])) return undefined;
  const answered = state.questions.filter(
    (question) => sectionOf(quiz, question) === section && isAnswered(state.answers[question.uid]),
  );
  if (answered.length <= limit) return undefined;
  return `You have already attempted ${limit} of ${limit} ${quiz.defaultSection ? 'questions' : 'in this section'}`;
}

const answersTo = (questions: readonly QuizQuestion[]) => {
  const numbers = questions.map(({ questionRank }) => questionRank).join(', ');
  return questions.length === 1 ? `answer to question ${numbers}` : `answers to questions ${numbers}`;
};

/** Tells the learner which answers the server won't take. */
export const refusedText = (refused: readonly QuizQuestion[], reason: string) =>
  `Your ${answersTo(refused)} ${refused.length === 1 ? 'was' : 'were'} not accepted. ${reason}`;

/** Tells the learner at which answers the server fails. */
export const unsavedText = (unsaved: readonly QuizQuestion[]) =>
  `Your ${answersTo(unsaved)} could not be saved yet. We keep trying.`;

/** Replaces the finish button's usual label while its next press leaves answers out. */
export function finishWithoutLabel({ notice }: AttemptState): string | undefined {
  const count = notice?.leftOut?.length;
  return count ? `Finish without ${count === 1 ? 'it' : 'them'}` : undefined;
}

/** Tells the learner which answers of another phone stay in place of this one's. Nobody knows which are newer. */
export function replacedText(replaced: readonly QuizQuestion[]): string {
  const numbers = replaced.map(({ questionRank }) => questionRank).join(', ');
  return replaced.length === 1
    ? `You have also answered question ${numbers} on another device. That answer counts.`
    : `You have also answered questions ${numbers} on another device. Those answers count.`;
}
