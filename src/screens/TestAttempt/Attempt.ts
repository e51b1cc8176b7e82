import { hasRemainingSections } from '@kovani/app/models/quiz/attemptOverview';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import type { AnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import type { OngoingSection, QuizSession } from '@kovani/app/models/quiz/QuizSession';
import {
  AnswerQueue,
  type AnswerSender,
  answersText,
  lostAnswersText,
} from '@kovani/app/store/slices/quiz/AnswerQueue';
import { steadyNow } from '@kovani/app/utils/steadyNow';
import {
  type AttemptState,
  adjustForSleep,
  emptyAttempt,
  inSection,
  isReachable,
  limitRefusal,
  movedTo,
  nextIndex,
  shownQuestion,
  withSession,
} from './attemptState';

/** The requests of one attempt. Each resolves to undefined on failure. */
export interface AttemptServer extends AnswerSender {
  /** Resolves to "closed" if the server has ended the attempt. */
  readSession(): Promise<QuizSession | 'closed' | undefined>;
  mark(questionUid: string, isMarked: boolean): Promise<unknown>;
  view(questionUid: string): void;
  finishSection(sectionUid: string): Promise<OngoingSection | undefined>;
  finish(): Promise<QuizSession | undefined>;
}

interface AttemptListener {
  onChange(state: AttemptState): void;
  onError(message: string): void;
  onSuccess(message: string): void;
  /** Called once. There is no result if the server closed the attempt by itself. */
  onEnd(result: QuizSession | undefined): void;
}

/** How long unsent answers may delay the finish once the time is up. */
const LAST_SEND_MS = 5000;
const RETRY_MS = 5000;
/** This close to the deadline, an answer is sent at the tap. */
const LAST_MOMENTS_MS = 30_000;

const FINISH_FAILED = 'Something went wrong.. Please try again.';

/** Runs one attempt of a test: its answers, marks, sections, deadline and finish. */
export class Attempt {
  #state = emptyAttempt;
  readonly #queue: AnswerQueue;
  /** What the learner answered or marked on this phone; a response that was on its way must not undo it. */
  readonly #ownAnswers: Record<string, AnswerRecord> = {};
  readonly #ownMarks = new Map<string, boolean>();
  readonly #marking = new Set<string>();
  #timer?: ReturnType<typeof setTimeout>;
  #viewedUid?: string;
  #latestRead = 0;
  #rereadTimer?: ReturnType<typeof setTimeout>;
  /** How far the phone's clock was ahead of `steadyNow` when the app went to the background. */
  #clockOffset?: number;
  /** When to try again after the finish at the deadline has failed. */
  #retryAt = 0;
  #isOver = false;
  /** Ends the wait for unsent answers early. */
  #skipWait?: () => void;

  constructor(
    private readonly quiz: Quiz,
    private readonly session: QuizSession,
    private readonly server: AttemptServer,
    private readonly listener: AttemptListener,
  ) {
    this.#queue = new AnswerQueue(session.uid, server, () => this.#countUnsent());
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
    this.#applySession(this.session);
    this.#queue.send();
  }

  /** Stops the clock and the queue. Unsent answers stay stored for the next opening. */
  dispose(): void {
    this.#isOver = true;
    clearTimeout(this.#timer);
    clearTimeout(this.#rereadTimer);
    this.#queue.dispose();
  }

  /** Reads the session again, until it arrives. That corrects the deadline and shows whether the attempt is open. */
  async sync(): Promise<void> {
    const id = ++this.#latestRead;
    clearTimeout(this.#rereadTimer);
    this.#queue.send();
    const session = await this.server.readSession();
    if (this.#isOver || id !== this.#latestRead) return;
    if (session === 'closed') this.#end(undefined);
    else if (session) this.#applySession(session);
    else this.#rereadTimer = setTimeout(() => this.sync(), RETRY_MS);
  }

  /** The app goes to the background. */
  suspend(): void {
    this.#clockOffset ??= Date.now() - steadyNow();
    this.#queue.send();
  }

  /** The app is back. `steadyNow` stops while the phone sleeps, so the deadline may be off. */
  wake(): void {
    const slept = this.#clockOffset === undefined ? 0 : Date.now() - steadyNow() - this.#clockOffset;
    this.#clockOffset = undefined;
    this.#set(adjustForSleep(this.#state, slept, steadyNow()));
    this.sync();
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
      this.#queue.put(answer);
      if (state.deadline !== undefined && state.deadline - state.sleptMs - steadyNow() < LAST_MOMENTS_MS)
        this.#queue.send();
    }
    this.#set(next);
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
    const isAccepted = await this.server.mark(uid, isMarked);
    this.#marking.delete(uid);
    if (this.#isOver) return;
    if (!isAccepted) return this.listener.onError('Error on marking/unmarking');
    this.#ownMarks.set(uid, isMarked);
    this.#set(this.#withOwnMarks(this.#state));
    this.listener.onSuccess(`Question ${isMarked ? 'marked' : 'unmarked'} successfully.`);
  }

  /** Finishes the ongoing section or, if none remains, the test. While there is time, every answer must arrive first. */
  async finish(): Promise<void> {
    if (this.#isOver || this.#state.finishing) return;
    const { ongoingSection: section } = this.#state;
    const endsSection = section && hasRemainingSections(this.quiz.sections, section);
    this.#saveShown();
    this.#change({ finishing: endsSection ? 'section' : 'test', sheet: undefined, notice: undefined });

    await this.#flush(section?.uid);
    if (this.#isOver) return;
    // A read may have found that the server has moved on to the next section.
    if (this.#state.ongoingSection?.uid !== section?.uid) return this.#resume(this.#state);
    const unsent = this.#queue.unsent.filter(
      ({ section_uid }) => !section || section_uid === section.uid,
    ).length;
    if (unsent > 0 && !this.#isTimeUp) {
      return this.#fail(`${answersText(unsent)} could not be sent. Check your connection and try again.`);
    }

    if (endsSection) {
      const next = await this.server.finishSection(section.uid);
      if (this.#isOver) return;
      if (!next) return this.#fail(FINISH_FAILED);
      if (unsent > 0) this.#reportLostAnswers(unsent);
      return this.#resume(inSection(this.#state, next, steadyNow()));
    }
    const result = await this.server.finish();
    if (this.#isOver) return;
    if (result) this.#end(result);
    else this.#fail(FINISH_FAILED);
  }

  get #isTimeUp() {
    const { deadline } = this.#state;
    return deadline !== undefined && steadyNow() >= deadline;
  }

  async #flush(sectionUid: string | undefined) {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const limit = new Promise<void>((resolve) => {
      this.#skipWait = () => {
        timer ??= setTimeout(resolve, LAST_SEND_MS);
      };
    });
    if (this.#isTimeUp) this.#skipWait?.();
    await Promise.race([this.#queue.flush(sectionUid), limit]);
    clearTimeout(timer);
    this.#skipWait = undefined;
  }

  #resume(state: AttemptState) {
    this.#set({ ...state, finishing: undefined });
    this.#schedule();
  }

  /** The request may have arrived although its response didn't, so the session is read again. */
  #fail(notice: string) {
    this.#change({ finishing: undefined, sheet: 'review', notice });
    if (this.#isTimeUp) this.#retryAt = steadyNow() + RETRY_MS;
    this.#schedule();
    this.sync();
  }

  #end(result: QuizSession | undefined) {
    const unsent = this.#queue.unsent.length;
    this.#queue.clear();
    this.#change({ finishing: 'test', sheet: undefined });
    this.dispose();
    if (unsent > 0) this.#reportLostAnswers(unsent);
    this.listener.onEnd(result);
  }

  #reportLostAnswers(count: number) {
    this.listener.onError(lostAnswersText(count));
  }

  #applySession(session: QuizSession) {
    this.#set(this.#withOwnMarks(withSession(this.#state, this.quiz, session, this.#ownAnswers)));
    this.#schedule();
  }

  #withOwnMarks(state: AttemptState): AttemptState {
    const uids = [...state.marked, ...this.#ownMarks.keys()];
    return { ...state, marked: new Set(uids.filter((uid) => this.#ownMarks.get(uid) ?? true)) };
  }

  #schedule() {
    const { deadline } = this.#state;
    if (deadline === undefined) return this.#after(RETRY_MS, () => this.sync());
    const wait = Math.max(deadline, this.#retryAt) - steadyNow();
    this.#after(Math.ceil(wait), () => {
      if (!this.#isTimeUp) this.#schedule();
      else if (this.#state.finishing) this.#skipWait?.();
      else this.finish();
    });
  }

  #after(milliseconds: number, run: () => void) {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(run, Math.max(0, milliseconds));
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
    const unsentCount = this.#queue.failedCount;
    if (unsentCount === this.#state.unsentCount) return;
    // The notice was about answers that have arrived since.
    this.#change(unsentCount === 0 ? { unsentCount, notice: undefined } : { unsentCount });
  }

  #change(changes: Partial<AttemptState>) {
    this.#set({ ...this.#state, ...changes });
  }

  #set(state: AttemptState) {
    if (this.#isOver) return;
    this.#state = state;
    this.listener.onChange(state);
    const uid = shownQuestion(state)?.uid;
    if (uid && uid !== this.#viewedUid) this.server.view(uid);
    this.#viewedUid = uid;
  }
}
