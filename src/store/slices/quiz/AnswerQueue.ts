import { type AnswerRecord, isAnswered } from '@kovani/app/models/quiz/QuizQuestion';
import { learnerKey, rememberLearner, storage } from '@kovani/app/services/storage';
import { parseJson, readOptionalText, readRecord, readRecords } from '@kovani/platform/read';
import { isRefusal, type Outcome } from '../../withOutcome';
import {
  type AnswerEvent,
  hasLateRequest,
  isSame,
  isUnderWay,
  needsComparison,
  next,
  type PendingAnswer,
  readStored,
  type SavedAnswer,
  toStored,
} from './pendingAnswer';

/** JSON: session uid to the answers that the server may not have. */
const UNSENT_TEST_ANSWERS = learnerKey('unsent_test_answers');
const MAX_STORED_SESSIONS = 5;
const MAX_BATCH = 5;
const RESEND_MS = 15_000;
/** Then the next try comes after a few seconds. */
const LAST_MINUTE_MS = 60_000;
/** Then an answer goes out at once, without first being compared with the server's. */
const LAST_MOMENTS_MS = 30_000;

export const answersText = (count: number) => (count === 1 ? '1 answer' : `${count} answers`);

export const lostAnswersText = (count: number) =>
  `${answersText(count)} could not be sent in time and may not be marked.`;

const isStage =
  (...stages: readonly PendingAnswer['stage'][]) =>
  ({ stage }: PendingAnswer) =>
    stages.includes(stage);

const isUndelivered = isStage('waiting', 'refused');

/** While an earlier request may still arrive, the next answer to the question has to know. */
const isSettled = (pending: PendingAnswer) =>
  pending.stage === 'over' && !hasLateRequest(pending, Date.now());

const readPending = (stored: unknown) => readRecords(stored).map((record) => readStored(record, Date.now()));

/** The attempts that have left answers on the phone, with the older quiz's uid where the answers go to one. */
export async function findStoredAttempts(): Promise<readonly AttemptRef[]> {
  const sessions = readRecord(parseJson(await storage.get(UNSENT_TEST_ANSWERS)));
  return Object.entries(sessions).map(([sessionUid, stored]) => ({
    sessionUid,
    quizId: readOptionalText(readRecords(stored)[0]?.quizId),
  }));
}

export interface AttemptRef {
  readonly sessionUid: string;
  /** Set for the older quizzes, which take one option's rank. */
  readonly quizId?: string;
}

/** The time that the server gave with a saved answer. */
export interface TimeLeft {
  readonly timeRemaining: number | undefined;
  readonly servedAt: number;
}

/** By question uid. */
export type SavedAnswers = Pick<ReadonlyMap<string, SavedAnswer>, 'get'>;

/** Neither may reject. */
export interface AnswerSender {
  sendOne(answer: AnswerRecord): Promise<Outcome<TimeLeft | undefined>>;
  /** Without it, every answer is sent alone. */
  sendMany?(answers: readonly AnswerRecord[]): Promise<Outcome<undefined>>;
  /** Reads the answers that the server has. Fails only while nothing responds. */
  readSaved(): Promise<Outcome<SavedAnswers>>;
  /** Tells a learner who has left the attempt how many answers the server didn't take. */
  reportLost?(count: number): void;
}

interface QueueListener {
  /** After each request, and when the phone's storage turns out to be full. */
  onProgress(timeLeft: TimeLeft | undefined): void;
  /** The server won't take this answer, which has left the queue. */
  onRefused(answer: AnswerRecord, reason: string): void;
  /** Another phone has answered this question since, and its answer stays. */
  onReplaced(questionUids: readonly string[]): void;
  /** Milliseconds until the section or the attempt ends. */
  timeLeft?(): number;
}

/**
 * Delivers the answers of one attempt. Each is stored on the phone until the server accepts it, and only one
 * request runs at a time, so that an older answer can't overtake a newer one. `next` decides what becomes of an answer;
 * the queue goes on without a listener until everything has arrived.
 */
export class AnswerQueue {
  /** By question uid, in the order of the first answers. */
  readonly #answers = new Map<string, PendingAnswer>();
  #timer?: ReturnType<typeof setTimeout>;
  #run: Promise<void> = Promise.resolve();
  #isWaiting = false;
  #isRestored = false;
  #isDisposed = false;
  #isStored = true;
  /** The attempt has ended. */
  #isOver = false;
  /** The questions at whose answer the server failed although it came alone. */
  readonly #faulty = new Set<string>();
  #listener?: QueueListener;
  /** Why the latest try got no further. */
  #failure?: Outcome['failure'];
  readonly #isOwnerSignedIn = rememberLearner();

  constructor(
    private readonly attempt: AttemptRef,
    private readonly sender: AnswerSender,
  ) {}

  /** Reports to this listener until `leave`. */
  follow(listener: QueueListener): void {
    this.#listener = listener;
    this.#applyToAll({ type: 'opened' });
  }

  /** The learner has left the attempt. */
  leave(): void {
    this.#listener = undefined;
    this.send();
  }

  get unsent(): readonly AnswerRecord[] {
    return this.#all.filter(isUndelivered).map(({ answer }) => answer);
  }

  /** How many answers wait because a request has failed. */
  get stuckCount(): number {
    return this.#failure ? this.unsent.length : 0;
  }

  /** Whether the answers would survive the end of the app. */
  get isStored(): boolean {
    return this.#isStored;
  }

  /** Whether the server fails at each of these answers, and not for want of a connection or of capacity. */
  failsAt(answers: readonly AnswerRecord[]): boolean {
    return answers.every(({ question_uid }) => this.#faulty.has(question_uid));
  }

  /** What the learner can do about answers that could not be sent. */
  get advice(): string {
    return this.#failure?.status ? 'Try again in a minute.' : 'Check your connection and try again.';
  }

  /** Takes over the answers that an earlier run of the app left behind. Returns all that the server may not have. */
  async restore(): Promise<readonly AnswerRecord[]> {
    const sessions = readRecord(parseJson(await storage.get(UNSENT_TEST_ANSWERS)));
    const stored = this.#isRestored ? [] : readPending(sessions[this.attempt.sessionUid]);
    this.#isRestored = true;
    for (const pending of stored) {
      const uid = pending.answer.question_uid;
      if (!this.#answers.has(uid)) this.#answers.set(uid, pending);
    }
    if (this.#listener) this.#applyToAll({ type: 'opened' });
    return this.#all.filter(isStage('waiting', 'accepted', 'refused')).map(({ answer }) => answer);
  }

  get #all(): readonly PendingAnswer[] {
    return [...this.#answers.values()];
  }

  #apply(uid: string, event: AnswerEvent) {
    this.#answers.set(uid, next(this.#answers.get(uid), event, Date.now()));
  }

  #applyToAll(event: AnswerEvent, sectionUid?: string) {
    for (const [uid, { answer }] of this.#answers)
      if (!sectionUid || answer.section_uid === sectionUid) this.#apply(uid, event);
  }

  /** The answers that are over and done with. A read of the session that begins now is newer than they are. */
  get settled(): readonly PendingAnswer[] {
    return this.#all.filter(isSettled);
  }

  /** Forgets these answers, except where the learner has answered anew. Returns the questions. */
  release(settled: readonly PendingAnswer[]): readonly string[] {
    const uids = settled
      .map((pending) => [pending.answer.question_uid, pending] as const)
      .flatMap(([uid, pending]) => (this.#answers.get(uid) === pending ? [uid] : []));
    for (const uid of uids) this.#answers.delete(uid);
    return uids;
  }

  /** Tells the listener, once, which questions were answered elsewhere while this phone had older answers. */
  reportReplaced(): void {
    const replaced = this.#all.filter(isStage('replaced')).map(({ answer }) => answer.question_uid);
    if (!this.#listener || replaced.length === 0) return;
    for (const uid of replaced) this.#apply(uid, { type: 'told' });
    this.#store();
    this.#listener.onReplaced(replaced);
  }

  /** Keeps the answer for the next `send`. `saved` is the server's answer, as the learner has seen it. */
  put(answer: AnswerRecord, saved?: AnswerRecord): void {
    this.#apply(answer.question_uid, { type: 'chosen', answer, saved });
    this.#store();
    if (this.#isWithin(LAST_MOMENTS_MS)) this.send();
  }

  /** Sends what is unsent, after the run in progress. Never rejects; `unsent` tells what is left. */
  send(): Promise<void> {
    if (this.#isWaiting) return this.#run;
    this.#isWaiting = true;
    this.#run = this.#run.then(async () => {
      this.#isWaiting = false;
      clearTimeout(this.#timer);
      await this.#deliver();
      this.#sendLater();
    });
    return this.#run;
  }

  #isWithin(duration: number) {
    return (this.#listener?.timeLeft?.() ?? Number.POSITIVE_INFINITY) < duration;
  }

  /** Everybody's test ends at the same moment, so the last tries are spread at random. */
  #sendLater() {
    if (this.#isDisposed) return;
    const isLastMinute = this.#isWithin(LAST_MINUTE_MS) && !this.#isWithin(0);
    const wait = isLastMinute ? 2000 * (1 + Math.random()) : RESEND_MS;
    this.#timer = setTimeout(() => this.send(), wait);
  }

  /** Like `send`, but also repeats what may have been overwritten. Call it before finishing a section or the attempt. */
  flush(sectionUid?: string): Promise<void> {
    this.#applyToAll({ type: 'repeated' }, sectionUid);
    return this.send();
  }

  /** Forgets the answers of a section that is over. */
  forget(sectionUid: string): void {
    for (const [uid, { answer }] of this.#answers)
      if (answer.section_uid === sectionUid) this.#answers.delete(uid);
    this.#store();
  }

  /** The attempt has ended. What is left goes on until the server has taken it, refused it, or fails at it. */
  end(): void {
    // Whoever has the attempt open ends it.
    if (this.#listener) return;
    this.#isOver = true;
    this.send();
  }

  /** Forgets everything: the attempt is handed in. */
  clear(): void {
    this.#answers.clear();
    this.#store();
    this.dispose();
  }

  dispose(): void {
    this.#isDisposed = true;
    clearTimeout(this.#timer);
  }

  /** Another learner's token and storage must never get these answers. */
  get isActive(): boolean {
    return !this.#isDisposed && this.#isOwnerSignedIn();
  }

  async #deliver() {
    const reasons = new Map<string, string>();
    let isReached = await this.#compare();
    while (isReached && this.isActive) {
      const batch = this.#nextBatch();
      const [first] = batch;
      if (!first) break;
      const { data, failure } = await this.#request(batch, first);
      // Nothing else says that an answer is at fault.
      const isRefused = isRefusal(failure?.status);
      isReached = !failure || isRefused;
      this.#failure = isReached ? undefined : failure;
      if (failure?.status === 500 && batch.length === 1) this.#faulty.add(first.question_uid);
      // If one of them gets through, an outage has ended, and nothing is known of the others.
      else if (isReached && batch.some(({ question_uid }) => this.#faulty.has(question_uid)))
        this.#faulty.clear();
      if (!failure) this.#report(batch, (answer) => ({ type: 'accepted', answer }));
      else if (!isRefused || batch.length > 1 || this.#mayFindRoom(first))
        this.#report(batch, () => ({ type: 'lost', isSuspect: isRefused }));
      else {
        this.#report(batch, (answer) => ({ type: 'refused', answer }));
        reasons.set(first.question_uid, failure.message);
      }
      await this.#store();
      this.#listener?.onProgress(data);
    }
    if (reasons.size > 0) await this.#reportRefused(reasons);
    const waiting = this.#all.filter(isStage('waiting')).map(({ answer }) => answer);
    if (this.#isOver && this.isActive && this.failsAt(waiting)) {
      this.#answers.clear();
      await this.#store();
      if (waiting.length > 0) this.sender.reportLost?.(waiting.length);
    }
    // After a failed write, the phone's storage holds older answers, which must not come back.
    if (!this.#isStored) await this.#store();
    const isDone = this.#isStored && !this.#all.some((pending) => isUnderWay(pending, Date.now()));
    if ((isDone && !this.#listener) || !this.isActive) this.dispose();
  }

  #report(batch: readonly AnswerRecord[], eventFor: (answer: AnswerRecord) => AnswerEvent) {
    for (const answer of batch) {
      // The attempt or its section can have ended meanwhile.
      if (this.#answers.has(answer.question_uid)) this.#apply(answer.question_uid, eventFor(answer));
    }
  }

  /** In a full section, an answer that was cleared may free a place. */
  #mayFindRoom(refused: AnswerRecord) {
    const isFree = ({ section_uid, attempt_list }: AnswerRecord) =>
      section_uid === refused.section_uid && attempt_list.length === 0;
    return isAnswered(refused) && this.#all.some((each) => each.stage === 'waiting' && isFree(each.answer));
  }

  /** Whatever has failed lets the others go first, since the service may fail at a single answer. */
  #nextBatch(): readonly AnswerRecord[] {
    const [first, ...others] = this.#all
      .filter(isStage('waiting'))
      .sort(
        (one, other) =>
          Number(one.goesAlone) - Number(other.goesAlone) ||
          one.failures - other.failures ||
          Number(isAnswered(one.answer)) - Number(isAnswered(other.answer)),
      );
    if (!first) return [];
    const company = others.filter(
      ({ goesAlone, answer }) => !goesAlone && answer.section_uid === first.answer.section_uid,
    );
    // Unlike an overload, an internal error may be due to one of them, which would make them fail together again.
    const isAlone = !this.sender.sendMany || first.goesAlone || this.#failure?.status === 500;
    return [first, ...(isAlone ? [] : company)].slice(0, MAX_BATCH).map(({ answer }) => answer);
  }

  #request(batch: readonly AnswerRecord[], first: AnswerRecord): Promise<Outcome<TimeLeft | undefined>> {
    const isFirstTry = batch.length === 1 && this.#answers.get(first.question_uid)?.lostAt === undefined;
    this.#report(batch, () => ({ type: 'sent' }));
    const request = isFirstTry ? undefined : this.sender.sendMany?.(batch);
    return request ?? this.sender.sendOne(first);
  }

  /**
   * Asks once, for all old answers, whether the learner has answered on another phone since. Returns false if nothing
   * responds, so that they have to wait.
   */
  async #compare(): Promise<boolean> {
    const old = this.#all.filter((pending) => needsComparison(pending, Date.now()));
    if (old.length === 0 || !this.isActive || this.#isWithin(LAST_MOMENTS_MS)) return true;
    const { data: saved, failure } = await this.sender.readSaved();
    if (failure) this.#failure = failure;
    for (const { answer } of old) {
      const uid = answer.question_uid;
      // The learner can have answered anew.
      if (saved && this.#answers.get(uid)?.answer === answer)
        this.#apply(uid, { type: 'compared', saved: saved.get(uid) });
    }
    this.#store();
    this.reportReplaced();
    this.#listener?.onProgress(undefined);
    return !failure;
  }

  /** An answer counts all the same if an earlier request had brought it before its section ended. */
  async #reportRefused(reasons: ReadonlyMap<string, string>) {
    const mayHaveArrived = (uid: string) => this.#answers.get(uid)?.lostAt !== undefined;
    const saved = [...reasons.keys()].some(mayHaveArrived) ? (await this.sender.readSaved()).data : undefined;
    let unheard = 0;
    for (const [uid, reason] of reasons) {
      const pending = this.#answers.get(uid);
      // The learner can have answered anew.
      if (pending?.stage !== 'refused') continue;
      const { answer } = pending;
      const found = saved && mayHaveArrived(uid) ? saved.get(uid) : 'unknown';
      if (found !== 'unknown' && isSame(found, answer)) this.#apply(uid, { type: 'accepted', answer });
      else if (this.#listener) {
        this.#apply(uid, { type: 'told' });
        this.#listener.onRefused(answer, reason);
      } else unheard += 1;
    }
    this.#store();
    if (unheard > 0 && this.isActive) this.sender.reportLost?.(unheard);
    this.#listener?.onProgress(undefined);
  }

  async #store() {
    // A later queue of the same attempt owns the stored answers.
    if (!this.isActive) return;
    const { sessionUid, quizId } = this.attempt;
    const answers = this.#all
      .filter((pending) => !isSettled(pending))
      .map((pending) => ({ ...toStored(pending), quizId }));
    const isStored = await storage.change(UNSENT_TEST_ANSWERS, (stored) => {
      const others = Object.entries(readRecord(parseJson(stored))).filter(([uid]) => uid !== sessionUid);
      const sessions = answers.length > 0 ? [...others, [sessionUid, answers]] : others;
      return JSON.stringify(Object.fromEntries(sessions.slice(-MAX_STORED_SESSIONS)));
    });
    if (isStored === this.#isStored) return;
    this.#isStored = isStored;
    this.#listener?.onProgress(undefined);
  }
}
