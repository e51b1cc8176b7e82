import { hasRemainingSections } from '@kovani/app/models/quiz/attemptOverview';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { AnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import type { OngoingSection, QuizSession } from '@kovani/app/models/quiz/QuizSession';
import {
  type AnswerQueue,
  answersText,
  lostAnswersText,
  type TimeLeft,
} from '@kovani/app/store/slices/quiz/AnswerQueue';
import type { Outcome } from '@kovani/app/store/withOutcome';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { onSleep } from '@kovani/platform/device/onSleep';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import type { Subscription } from '@kovani/platform/types';
import {
  type AttemptState,
  answersOf,
  emptyAttempt,
  inSection,
  isReachable,
  limitRefusal,
  movedTo,
  nextIndex,
  refusedText,
  replacedText,
  shownQuestion,
  unsavedText,
  withSession,
} from './attemptState';

/** The requests of one attempt. */
export interface AttemptServer {
  readonly answers: AnswerQueue;
  /** Resolves to "closed" if the server has ended the attempt, and to undefined on failure. */
  readSession(): Promise<QuizSession | 'closed' | undefined>;
  /** Resolves to undefined on failure. */
  mark?(questionUid: string, isMarked: boolean): Promise<unknown>;
  view?(questionUid: string): void;
  finishSection(sectionUid: string): Promise<Outcome<OngoingSection>>;
  finish(): Promise<Outcome<QuizSession>>;
}

interface AttemptListener {
  onChange(state: AttemptState): void;
  onError(message: string): void;
  onSuccess?(message: string): void;
  /** Called once. There is no result if the attempt ended without being handed in. */
  onEnd(result: QuizSession | undefined): void;
}

interface Options {
  /** Whether an attempt whose time is up is handed in, or left for the server to close. */
  readonly finishesAtDeadline: boolean;
}

/** How long unsent answers may delay a finish, and how long the end of a quiz that the server closes itself. */
const LAST_SEND_MS = { beforeFinish: 5000, beforeLeaving: 2000 };
const RETRY_MS = 5000;
/** Everybody's test ends at the same moment, so a service that fails is asked ever more rarely, and at random times. */
const MAX_RETRY_MS = 30_000;
/** Once the time is up, the finish waits for answers until the server has responded so often without taking them. */
const LATE_TRIES = 6;
/** Several refusals in a row are followed by one read of the session. */
const READ_DELAY_MS = 1000;

/** Runs one attempt of a test or quiz: its answers, marks, sections, deadline and finish. */
export class Attempt {
  #state = emptyAttempt;
  readonly #queue: AnswerQueue;
  /** What the learner answered or marked on this phone; a response that was on its way must not undo it. */
  readonly #ownAnswers: Record<string, AnswerRecord> = {};
  readonly #ownMarks = new Map<string, boolean>();
  readonly #marking = new Set<string>();
  /** The questions whose answers the server refused, until they are answered anew. */
  readonly #refused = new Set<string>();
  /** The message about them since the last press of the finish button. */
  #refusal?: string;
  #subscriptions: readonly Subscription[] = [];
  #timer?: ReturnType<typeof setTimeout>;
  #viewedUid?: string;
  #latestRead = 0;
  #readTimer?: ReturnType<typeof setTimeout>;
  /** When to try again after the finish at the deadline has failed. */
  #retryAt = 0;
  #retryMs = RETRY_MS;
  /** How many of `LATE_TRIES` the ongoing section or attempt has used. */
  #lateTries = 0;
  #isOver = false;

  constructor(
    private readonly quiz: Quiz,
    private readonly session: QuizSession,
    private readonly server: AttemptServer,
    private readonly listener: AttemptListener,
    private readonly options: Options = { finishesAtDeadline: true },
  ) {
    this.#queue = server.answers;
    this.#queue.follow({
      onProgress: (timeLeft) => {
        if (timeLeft) this.#shortenTo(timeLeft);
        this.#countUnsent();
      },
      onRefused: (answer, reason) => this.#onRefused(answer, reason),
      onReplaced: (questionUids) => this.#onReplaced(questionUids),
      timeLeft: () => {
        const { deadline = Number.POSITIVE_INFINITY, sleptMs } = this.#state;
        return deadline - sleptMs - steadyNow();
      },
    });
  }

  get sessionUid(): string {
    return this.session.uid;
  }

  get language(): number | undefined {
    return this.session.language;
  }

  get state(): AttemptState {
    return this.#state;
  }

  async start(): Promise<void> {
    for (const answer of await this.#queue.restore()) this.#ownAnswers[answer.question_uid] = answer;
    if (this.#isOver) return;
    // The learner is waiting, and the first request over a new connection often fails, too.
    const syncAnew = () => {
      this.#retryMs = RETRY_MS;
      this.sync();
    };
    this.#subscriptions = [
      // `steadyNow` stops while the phone sleeps, so the deadline may be off until the server gives the time.
      onSleep((slept) => this.#change({ sleptMs: this.#state.sleptMs + slept })),
      onAppStateChange((appState) => (appState === 'active' ? syncAnew() : this.#queue.send())),
      onReconnect(syncAnew),
    ];
    this.#resume(this.#merge(this.session));
    this.#queue.reportReplaced();
    this.#queue.send();
  }

  /** Stops the clock. The queue goes on until every answer has arrived. */
  dispose(): void {
    this.#isOver = true;
    for (const subscription of this.#subscriptions) subscription.remove();
    clearTimeout(this.#timer);
    clearTimeout(this.#readTimer);
    this.#queue.leave();
  }

  /** Reads the session again, until it arrives. That corrects the deadline and shows whether the attempt is open. */
  async sync(): Promise<void> {
    const id = ++this.#latestRead;
    clearTimeout(this.#readTimer);
    this.#queue.send();
    const { settled } = this.#queue;
    const session = await this.server.readSession();
    if (this.#isOver || id !== this.#latestRead) return;
    if (session === 'closed') this.#leaveToServer();
    else if (session) {
      this.#retryMs = RETRY_MS;
      this.#retryAt = Math.min(this.#retryAt, steadyNow() + RETRY_MS);
      if (this.#isTimeUp) this.#lateTries += 1;
      // The learner may have answered these anew on another phone.
      for (const uid of this.#queue.release(settled)) delete this.#ownAnswers[uid];
      this.#set(this.#merge(session));
      this.#schedule();
    } else {
      this.#syncIn(this.#retryMs);
      this.#retryMs = Math.min(2 * this.#retryMs, MAX_RETRY_MS);
    }
  }

  /** Takes the time that came with a saved answer. A slow response would only make it seem longer. */
  #shortenTo({ timeRemaining, servedAt }: TimeLeft): void {
    const { deadline = Number.POSITIVE_INFINITY, ongoingSection } = this.#state;
    if (this.#isOver || timeRemaining === undefined || ongoingSection) return;
    this.#change({ deadline: Math.min(deadline, servedAt + timeRemaining * 1000), sleptMs: 0 });
    this.#schedule();
  }

  answer(answer: AnswerRecord): void {
    const state = this.#state;
    const shown = shownQuestion(state);
    if (this.#isOver || this.#isTimeUp || state.finishing) return;
    if (shown?.uid !== answer.question_uid || !isReachable(state, shown)) return;
    const next = { ...state, answers: { ...state.answers, [answer.question_uid]: answer } };
    // An answer beyond the limit is only shown, until the next move refuses it.
    if (!limitRefusal(next, this.quiz)) {
      this.#ownAnswers[answer.question_uid] = answer;
      this.#refused.delete(answer.question_uid);
      this.#queue.put(answer, shown.savedAnswer);
    }
    this.#set(next);
    this.#countUnsent();
  }

  goToNextQuestion(): void {
    this.#submitQuestionOnNav(nextIndex(this.#state));
  }

  goToPrevQuestion(): void {
    if (this.#state.slideIndex > 0) this.#submitQuestionOnNav(this.#state.slideIndex - 1);
  }

  goToQuestion(questionUid: string): void {
    this.#submitQuestionOnNav(this.#state.questions.findIndex(({ uid }) => uid === questionUid));
  }

  showSheet(sheet: AttemptState['sheet']): void {
    if (this.#state.finishing) return;
    if (!sheet || this.#saveShown()) this.#change({ sheet, notice: undefined });
  }

  async toggleMark(): Promise<void> {
    const uid = shownQuestion(this.#state)?.uid;
    if (!uid || this.#marking.has(uid)) return;
    const isMarked = !this.#state.marked.has(uid);
    this.#marking.add(uid);
    const isAccepted = await this.server.mark?.(uid, isMarked);
    this.#marking.delete(uid);
    if (this.#isOver) return;
    if (!isAccepted) return this.listener.onError('Error on marking/unmarking');
    this.#ownMarks.set(uid, isMarked);
    this.#set(this.#withOwnMarks(this.#state));
    this.listener.onSuccess?.(`Question ${isMarked ? 'marked' : 'unmarked'} successfully.`);
  }

  /**
   * Finishes the ongoing section or, if none remains, the attempt. Every answer must arrive first, but once the time is
   * up, the finish waits only for a while.
   */
  async finish(): Promise<void> {
    if (this.#isOver || this.#state.finishing) return;
    const { ongoingSection: section, notice } = this.#state;
    const endsSection = section && hasRemainingSections(this.quiz.sections, section);
    this.#saveShown();
    this.#refusal = undefined;
    this.#change({ finishing: endsSection ? 'section' : 'test', sheet: undefined, notice: undefined });

    await this.#flush(section?.uid);
    if (this.#isOver) return;
    // A read may have found that the server has moved on to the next section.
    if (this.#state.ongoingSection?.uid !== section?.uid) return this.#resume(this.#state);
    const areFaulty = await this.#areFaulty(section?.uid);
    if (this.#isOver) return;
    const answers = this.#unsentIn(section?.uid);
    const unsent = answers.length;
    const isLate = this.#isTimeUp;
    const mayWait = !isLate || (this.options.finishesAtDeadline && this.#lateTries < LATE_TRIES);
    const isAgreed =
      areFaulty && !isLate && answers.every(({ question_uid }) => notice?.leftOut?.includes(question_uid));
    if (unsent > 0 && mayWait && !isAgreed) return this.#fail(this.#explainUnsent(answers, areFaulty));
    // The learner can still answer these questions anew, or finish without them.
    if (this.#refusal && !isLate) return this.#resume({ ...this.#state, sheet: 'review' });

    if (endsSection) {
      const { data: next, failure } = await this.server.finishSection(section.uid);
      if (this.#isOver) return;
      if (failure) return this.#fail({ text: failure.message });
      if (unsent > 0) this.#reportUnsent(lostAnswersText(unsent));
      this.#refused.clear();
      this.#queue.forget(section.uid);
      return this.#resume(inSection(this.#state, next));
    }
    if (this.#isTimeUp && !this.options.finishesAtDeadline) return this.#leaveToServer();
    const { data: result, failure } = await this.server.finish();
    if (this.#isOver) return;
    if (failure) this.#fail({ text: failure.message });
    else this.#end(result);
  }

  get #isTimeUp() {
    const { deadline } = this.#state;
    return deadline !== undefined && steadyNow() >= deadline;
  }

  async #flush(sectionUid: string | undefined) {
    const leavesAnyway = this.#isTimeUp && !this.options.finishesAtDeadline;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const limit = new Promise<void>((resolve) => {
      timer = setTimeout(resolve, leavesAnyway ? LAST_SEND_MS.beforeLeaving : LAST_SEND_MS.beforeFinish);
    });
    await Promise.race([this.#queue.flush(sectionUid), limit]);
    clearTimeout(timer);
  }

  /** If the server gave no time, that may be missing from one response only, so it is asked once more. */
  #resume(state: AttemptState) {
    this.#lateTries = 0;
    this.#set({ ...state, finishing: undefined });
    this.#schedule();
    if (state.deadline === undefined) this.#syncIn(RETRY_MS);
  }

  /** The request may have arrived although its response didn't, so the session is read again. */
  #fail(notice: AttemptState['notice']) {
    this.#change({ finishing: undefined, sheet: 'review', notice });
    // Before the next read, which this makes unnecessary.
    if (this.#isTimeUp) this.#retryAt = steadyNow() + this.#retryMs * (1 - Math.random() / 4);
    this.#schedule();
    this.sync();
  }

  #unsentIn(sectionUid: string | undefined) {
    return this.#queue.unsent.filter(({ section_uid }) => !sectionUid || section_uid === sectionUid);
  }

  /** Whether the server fails at the unsent answers only. During an outage, it fails at the session, too. */
  async #areFaulty(sectionUid: string | undefined): Promise<boolean> {
    const failsAtAll = () => {
      const answers = this.#unsentIn(sectionUid);
      return answers.length > 0 && this.#queue.failsAt(answers);
    };
    if (this.#isTimeUp || !failsAtAll()) return false;
    const session = await this.server.readSession();
    if (this.#isOver || !session || session === 'closed') return false;
    // An outage may just have ended.
    await this.#flush(sectionUid);
    return failsAtAll();
  }

  /** The learner can finish without answers at which the server fails, whatever they are. */
  #explainUnsent(answers: readonly AnswerRecord[], areFaulty: boolean): AttemptState['notice'] {
    if (this.#isTimeUp || !areFaulty) {
      return { text: `${answersText(answers.length)} could not be sent. ${this.#queue.advice}`, leftOut: [] };
    }
    const leftOut = answers.map(({ question_uid }) => question_uid);
    return { text: unsavedText(this.#state.questions.filter(({ uid }) => leftOut.includes(uid))), leftOut };
  }

  /** The server closes the attempt, or has done so, and may still take answers that were given in time. */
  #leaveToServer() {
    const unsent = this.#queue.unsent.length;
    this.#change({ finishing: 'test', sheet: undefined, unsentCount: unsent });
    this.dispose();
    if (unsent > 0) this.#reportUnsent(`Still sending ${answersText(unsent)}. Please stay online.`);
    this.listener.onEnd(undefined);
  }

  #end(result: QuizSession) {
    const unsent = this.#queue.unsent.length;
    this.#queue.clear();
    this.#change({ finishing: 'test', sheet: undefined });
    this.dispose();
    // A message replaces the one shown, which may be a refusal from the last seconds.
    if (unsent > 0) this.#reportUnsent(lostAnswersText(unsent));
    else if (!this.#refusal) this.listener.onSuccess?.('Test submitted');
    this.listener.onEnd(result);
  }

  /** The message replaces the one shown, so it repeats what was refused a moment ago. */
  #reportUnsent(text: string) {
    this.listener.onError([this.#refusal, text].filter(Boolean).join(' '));
  }

  /** The question shows what the server held at the last read, usually nothing, until the next one corrects it. */
  #onRefused({ question_uid: uid }: AnswerRecord, reason: string) {
    if (this.#isOver) return;
    const { questions, answers } = this.#state;
    delete this.#ownAnswers[uid];
    this.#refused.add(uid);
    this.#change({ answers: { ...answers, [uid]: answersOf(questions)[uid] } });
    this.#refusal = refusedText(
      questions.filter((question) => this.#refused.has(question.uid)),
      reason,
    );
    this.listener.onError(this.#refusal);
    this.#syncIn(READ_DELAY_MS);
  }

  #onReplaced(questionUids: readonly string[]) {
    if (this.#isOver) return;
    for (const uid of questionUids) delete this.#ownAnswers[uid];
    const replaced = this.#state.questions.filter(({ uid }) => questionUids.includes(uid));
    if (replaced.length > 0) this.listener.onError(replacedText(replaced));
    this.sync();
  }

  #merge(session: QuizSession): AttemptState {
    return this.#withOwnMarks(withSession(this.#state, this.quiz, session, this.#ownAnswers));
  }

  #withOwnMarks(state: AttemptState): AttemptState {
    const uids = [...state.marked, ...this.#ownMarks.keys()];
    return { ...state, marked: new Set(uids.filter((uid) => this.#ownMarks.get(uid) ?? true)) };
  }

  #schedule() {
    clearTimeout(this.#timer);
    const { deadline } = this.#state;
    if (deadline === undefined) return;
    const wait = Math.max(deadline, this.#retryAt) - steadyNow();
    this.#timer = setTimeout(
      () => {
        if (!this.#isTimeUp) this.#schedule();
        else if (!this.#state.finishing) this.finish();
      },
      Math.max(0, Math.ceil(wait)),
    );
  }

  #syncIn(milliseconds: number) {
    clearTimeout(this.#readTimer);
    this.#readTimer = setTimeout(() => this.sync(), milliseconds);
  }

  /** Returns false, after dropping the shown answer, if the section's limit refuses it. */
  #saveShown(): boolean {
    const refusal = limitRefusal(this.#state, this.quiz);
    const uid = shownQuestion(this.#state)?.uid ?? '';
    if (refusal) {
      this.#change({ answers: { ...this.#state.answers, [uid]: this.#ownAnswers[uid] } });
      this.listener.onError(refusal);
    }
    this.#queue.send();
    return !refusal;
  }

  #submitQuestionOnNav(index: number) {
    if (this.#isOver || this.#state.finishing || index < 0) return;
    if (this.#saveShown()) this.#set(movedTo(this.#state, index));
  }

  #countUnsent() {
    const { stuckCount: unsentCount, isStored, unsent } = this.#queue;
    const haveArrived = unsent.length === 0 && this.#state.notice?.leftOut !== undefined;
    if (haveArrived) this.#change({ notice: undefined });
    if (unsentCount === this.#state.unsentCount && isStored === this.#state.areAnswersStored) return;
    this.#change({ unsentCount, areAnswersStored: isStored });
  }

  #change(changes: Partial<AttemptState>) {
    this.#set({ ...this.#state, ...changes });
  }

  #set(state: AttemptState) {
    if (this.#isOver) return;
    this.#state = state;
    this.listener.onChange(state);
    const uid = shownQuestion(state)?.uid;
    if (uid && uid !== this.#viewedUid) this.server.view?.(uid);
    this.#viewedUid = uid;
  }
}
