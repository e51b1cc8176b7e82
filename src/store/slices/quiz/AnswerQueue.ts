import { type AnswerRecord, isAnswered, readAnswerRecord } from '@kovani/app/models/quiz/QuizQuestion';
import { learnerKey, rememberLearner, storage } from '@kovani/app/services/storage';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import {
  parseJson,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readTexts,
} from '@kovani/platform/read';
import { isRefusal, type Outcome } from '../../withOutcome';

/** JSON: session uid to the answers that the server may not have. */
const UNSENT_TEST_ANSWERS = learnerKey('unsent_test_answers');
const MAX_STORED_SESSIONS = 5;
const MAX_BATCH = 5;
const RESEND_MS = 15_000;
/** A request without a response doesn't reach the server later than this. */
const MAX_DELAY_MS = 40_000;
/** After that, the learner may have gone on with another phone. */
const OLD_MS = 60_000;

/** Numbers count by their value: the server may return "05.0" as "5". */
const versionOf = (answer: AnswerRecord | undefined) =>
  JSON.stringify((answer?.attempt_list ?? []).map((text) => readOptionalNumber(text) ?? text).sort());

export const answersText = (count: number) => (count === 1 ? '1 answer' : `${count} answers`);

export const lostAnswersText = (count: number) =>
  `${answersText(count)} could not be sent in time and may not be marked.`;

/** The attempts that have answers for the server, with the older quiz's uid where the answers go to one. */
export async function findUnsentAttempts(): Promise<readonly AttemptRef[]> {
  const sessions = readRecord(parseJson(await storage.get(UNSENT_TEST_ANSWERS)));
  return Object.entries(sessions).flatMap(([sessionUid, stored]) => {
    const unsent = readRecords(stored).filter(({ wasAccepted }) => !wasAccepted);
    return unsent.slice(0, 1).map(({ quizId }) => ({ sessionUid, quizId: readOptionalText(quizId) }));
  });
}

/** Forgets the stored answers of attempts that are over, and resolves to how many of them never arrived. */
export async function takeLostAnswers(closedSessionUids: readonly string[]): Promise<number> {
  const entriesIn = (stored: string | null) => Object.entries(readRecord(parseJson(stored)));
  const isClosed = ([uid]: [string, unknown]) => closedSessionUids.includes(uid);
  if (!entriesIn(await storage.get(UNSENT_TEST_ANSWERS)).some(isClosed)) return 0;
  let lost = 0;
  await storage.change(UNSENT_TEST_ANSWERS, (stored) => {
    const entries = entriesIn(stored);
    const answers = entries.filter(isClosed).flatMap(([, answers]) => readRecords(answers));
    lost = answers.filter(({ wasAccepted }) => !wasAccepted).length;
    return JSON.stringify(Object.fromEntries(entries.filter((entry) => !isClosed(entry))));
  });
  return lost;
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

/** By question uid. "unknown": the server has an answer, but doesn't say enough to tell which. */
export type SavedAnswers = Readonly<Record<string, AnswerRecord | 'unknown' | undefined>>;

/** Neither may reject. */
export interface AnswerSender {
  sendOne(answer: AnswerRecord): Promise<Outcome<TimeLeft | undefined>>;
  /** Without it, every answer is sent alone. */
  sendMany?(answers: readonly AnswerRecord[]): Promise<Outcome<undefined>>;
  /** Reads the answers that the server has. */
  readSaved(): Promise<Outcome<SavedAnswers>>;
}

interface QueueListener {
  /** After each request. */
  onProgress(timeLeft: TimeLeft | undefined): void;
  /** The server won't take this answer, which has left the queue. */
  onRefused(answer: AnswerRecord, reason: string): void;
  /** Another phone has answered this question since, and its answer stays. */
  onReplaced(questionUids: readonly string[]): void;
}

/**
 * Delivers the answers of one attempt. Each is stored on the phone until the server accepts it, and only one
 * request runs at a time, so that an older answer can't overtake a newer one. The queue goes on without a listener
 * until everything has arrived.
 */
export class AnswerQueue {
  readonly #unsent = new Map<string, AnswerRecord>();
  /**
   * The latest answers to questions that had a request without a response. That request may still arrive and
   * overwrite a newer answer, so `flush` sends these once more. Undefined after a refusal.
   */
  readonly #unconfirmed = new Map<string, AnswerRecord | undefined>();
  /**
   * What the server can have while nobody answers elsewhere: its answer when the learner gave this phone's first one, and
   * all that this phone has sent.
   */
  readonly #versions = new Map<string, readonly string[]>();
  /** When an answer was given, or last compared with the server's. */
  readonly #comparedAt = new Map<string, number>();
  readonly #deliveredAt = new Map<string, number>();
  /** The questions answered elsewhere since, until the learner hears of it. */
  readonly #replaced = new Set<string>();
  /** When a question's latest request without a response ended, on the clock of `steadyNow`. */
  readonly #lostAt = new Map<string, number>();
  readonly #openedAt = steadyNow();
  /**
   * Answers whose batch failed go alone from then on, because one of them may be the cause. The value counts
   * how often that failed, too: such an answer goes last.
   */
  readonly #alone = new Map<string, number>();
  /** Refused while nobody listened. They stay stored, so that the learner hears of them at the next opening. */
  readonly #parked = new Set<string>();
  readonly #timer = setInterval(() => this.send(), RESEND_MS);
  #run: Promise<void> = Promise.resolve();
  #isWaiting = false;
  #isRestored = false;
  #isDisposed = false;
  #listener?: QueueListener;
  /** Whether the last request that failed got a response. */
  #wasReached = false;
  readonly #isOwnerSignedIn = rememberLearner();

  constructor(
    private readonly attempt: AttemptRef,
    private readonly sender: AnswerSender,
  ) {}

  /** Reports to this listener until `leave`. */
  follow(listener: QueueListener): void {
    this.#listener = listener;
    this.#parked.clear();
  }

  /** The learner has left the attempt. */
  leave(): void {
    this.#listener = undefined;
    this.send();
  }

  get unsent(): readonly AnswerRecord[] {
    return [...this.#unsent.values()];
  }

  /** How many answers are unsent although a request has been tried. */
  get failedCount(): number {
    return this.unsent.filter(({ question_uid }) => this.#unconfirmed.has(question_uid)).length;
  }

  /** What the learner can do about answers that could not be sent. */
  get advice(): string {
    return this.#wasReached ? 'Try again in a minute.' : 'Check your connection and try again.';
  }

  /** Takes over the answers that an earlier run of the app left behind. Returns all that the server may not have. */
  async restore(): Promise<readonly AnswerRecord[]> {
    const sessions = readRecord(parseJson(await storage.get(UNSENT_TEST_ANSWERS)));
    const stored = this.#isRestored ? [] : readRecords(sessions[this.attempt.sessionUid]);
    this.#isRestored = true;
    for (const record of stored) {
      const answer = readAnswerRecord(record);
      const uid = answer.question_uid;
      if (record.isReplaced) {
        this.#replaced.add(uid);
        continue;
      }
      if (!record.wasAccepted) this.#unsent.set(uid, answer);
      this.#unconfirmed.set(uid, answer);
      // Earlier versions stored none. The question was probably open then.
      this.#noteVersions(uid, versionOf(undefined), versionOf(answer));
      if (record.versions) this.#versions.set(uid, readTexts(record.versions));
      this.#comparedAt.set(uid, Number.NEGATIVE_INFINITY);
    }
    return this.#undelivered;
  }

  get #undelivered(): readonly AnswerRecord[] {
    return [...new Map([...this.#unconfirmed, ...this.#unsent]).values()].filter(
      (answer) => answer !== undefined,
    );
  }

  /** The questions whose answers were accepted before this time, on the clock of `steadyNow`, and can't change since. */
  deliveredBefore(time: number): readonly string[] {
    const settled = [...this.#deliveredAt].filter(
      ([uid, deliveredAt]) => deliveredAt < time && !this.#unsent.has(uid) && !this.#unconfirmed.has(uid),
    );
    return settled.map(([uid]) => uid);
  }

  /** Tells the listener, once, which questions were answered elsewhere while nobody had the attempt open. */
  reportReplaced(): void {
    const replaced = [...this.#replaced];
    if (!this.#listener || replaced.length === 0) return;
    this.#replaced.clear();
    this.#store();
    this.#listener.onReplaced(replaced);
  }

  /** Keeps the answer for the next `send`. `saved` is the server's answer, as the learner has seen it. */
  put(answer: AnswerRecord, saved?: AnswerRecord): void {
    const { question_uid: uid } = answer;
    this.#noteVersions(uid, versionOf(saved));
    this.#comparedAt.set(uid, steadyNow());
    this.#unsent.set(answer.question_uid, answer);
    if (this.#unconfirmed.has(answer.question_uid)) this.#unconfirmed.set(answer.question_uid, answer);
    this.#store();
  }

  /** Sends what is unsent, after the run in progress. Never rejects; `unsent` tells what is left. */
  send(): Promise<void> {
    if (this.#isWaiting) return this.#run;
    this.#isWaiting = true;
    this.#run = this.#run.then(() => {
      this.#isWaiting = false;
      return this.#deliver();
    });
    return this.#run;
  }

  /** Like `send`, but also repeats the unconfirmed answers. Call it before finishing a section or the attempt. */
  flush(sectionUid?: string): Promise<void> {
    for (const [uid, answer] of this.#unconfirmed) {
      // A copy, so that a request in flight doesn't count as its delivery.
      if (answer && (!sectionUid || answer.section_uid === sectionUid)) this.#unsent.set(uid, { ...answer });
    }
    return this.send();
  }

  /** Forgets the answers of a section that is over. */
  forget(sectionUid: string): void {
    for (const answers of [this.#unsent, this.#unconfirmed]) {
      for (const [uid, answer] of answers) if (answer?.section_uid === sectionUid) answers.delete(uid);
    }
    this.#store();
  }

  /** Forgets everything: the attempt is over. */
  clear(): void {
    this.#unsent.clear();
    this.#unconfirmed.clear();
    this.#store();
    this.dispose();
  }

  dispose(): void {
    this.#isDisposed = true;
    clearInterval(this.#timer);
  }

  /** Another learner's token and storage must never get these answers. */
  get isActive(): boolean {
    return !this.#isDisposed && this.#isOwnerSignedIn();
  }

  /** Section by section, so that one whose answers can't be delivered doesn't hold up the others. */
  async #deliver() {
    const stalledSections = new Set<string | null>();
    while (this.isActive) {
      const batch = this.#nextBatch(stalledSections);
      const [first] = batch;
      if (!first) break;
      const compared = await this.#compare(batch);
      if (compared === 'changed') continue;
      const { data, failure } = compared ?? (await this.#request(batch, first));
      if (!failure) this.#accept(batch);
      else if (batch.length === 1 && isRefusal(failure.status)) this.#refuse(first, failure.message);
      else {
        this.#keep(batch, failure.status !== undefined);
        if (batch.length === 1 || failure.status === undefined) stalledSections.add(first.section_uid);
      }
      this.#store();
      this.#listener?.onProgress(data);
    }
    const isDone = !this.#listener && this.unsent.every(({ question_uid }) => this.#parked.has(question_uid));
    if (isDone || !this.isActive) this.dispose();
  }

  #nextBatch(stalledSections: ReadonlySet<string | null>): readonly AnswerRecord[] {
    const due = this.unsent.filter(
      ({ question_uid, section_uid }) => !stalledSections.has(section_uid) && !this.#parked.has(question_uid),
    );
    const failuresOf = ({ question_uid }: AnswerRecord) => this.#alone.get(question_uid);
    const [first, ...others] = due
      .filter(({ section_uid }) => section_uid === due[0]?.section_uid)
      .sort(
        (one, other) =>
          (failuresOf(one) ?? 0) - (failuresOf(other) ?? 0) ||
          // Cleared answers go first, because they free places in a limited section.
          Number(isAnswered(one)) - Number(isAnswered(other)),
      );
    if (!first) return [];
    const goesAlone = !this.sender.sendMany || failuresOf(first) !== undefined;
    const company = goesAlone ? [] : others.filter((answer) => failuresOf(answer) === undefined);
    return [first, ...company].slice(0, MAX_BATCH);
  }

  #request(batch: readonly AnswerRecord[], first: AnswerRecord): Promise<Outcome<TimeLeft | undefined>> {
    for (const answer of batch) this.#noteVersions(answer.question_uid, versionOf(answer));
    const isFirstTry = batch.length === 1 && !this.#unconfirmed.has(first.question_uid);
    const request = isFirstTry ? undefined : this.sender.sendMany?.(batch);
    return request ?? this.sender.sendOne(first);
  }

  #versionsWith(uid: string, ...versions: readonly string[]): readonly string[] {
    return [...new Set([...(this.#versions.get(uid) ?? []), ...versions])];
  }

  #noteVersions(uid: string, ...versions: readonly string[]) {
    this.#versions.set(uid, this.#versionsWith(uid, ...versions));
  }

  /**
   * Compares old answers with the server's before they are sent. Resolves to a failure if that isn't possible, and to
   * "changed" if the batch has lost some of them.
   */
  async #compare(
    batch: readonly AnswerRecord[],
  ): Promise<'changed' | Extract<Outcome, { readonly data?: undefined }> | undefined> {
    const isOld = ({ question_uid: uid }: AnswerRecord) =>
      steadyNow() - (this.#comparedAt.get(uid) ?? 0) > OLD_MS;
    if (!batch.some(isOld)) return undefined;
    const { data: saved, failure } = await this.sender.readSaved();
    // An attempt that can't be read can't be answered either, and the server says why.
    if (failure)
      return isRefusal(failure.status) ? undefined : { failure: { ...failure, status: undefined } };
    const replaced = batch.filter((answer) => {
      const { question_uid: uid } = answer;
      this.#comparedAt.set(uid, steadyNow());
      const present = saved[uid];
      if (present === 'unknown' || this.#unsent.get(uid) !== answer) return false;
      return !this.#versions.get(uid)?.includes(versionOf(present));
    });
    if (replaced.length === 0) return undefined;
    for (const { question_uid: uid } of replaced) {
      for (const answers of [this.#unsent, this.#unconfirmed, this.#versions, this.#alone])
        answers.delete(uid);
      this.#replaced.add(uid);
    }
    this.#store();
    this.reportReplaced();
    return 'changed';
  }

  #accept(batch: readonly AnswerRecord[]) {
    for (const answer of batch) {
      const { question_uid: uid } = answer;
      this.#alone.delete(uid);
      if (this.#unsent.get(uid) !== answer) continue;
      this.#unsent.delete(uid);
      this.#deliveredAt.set(uid, steadyNow());
      if (steadyNow() - (this.#lostAt.get(uid) ?? this.#openedAt) > MAX_DELAY_MS)
        this.#unconfirmed.delete(uid);
    }
  }

  #keep(batch: readonly AnswerRecord[], hasResponse: boolean) {
    this.#wasReached = hasResponse;
    for (const { question_uid: uid } of batch) {
      const latest = this.#unsent.get(uid);
      if (latest) this.#unconfirmed.set(uid, latest);
      this.#lostAt.set(uid, steadyNow());
      const failures = this.#alone.get(uid);
      if (failures !== undefined) this.#alone.set(uid, failures + 1);
      else if (hasResponse && batch.length > 1) this.#alone.set(uid, 0);
    }
  }

  #refuse(answer: AnswerRecord, reason: string) {
    const { question_uid: uid } = answer;
    // The learner has changed the answer meanwhile.
    if (this.#unsent.get(uid) !== answer) return;
    if (!this.#listener) {
      this.#parked.add(uid);
      return;
    }
    this.#unsent.delete(uid);
    this.#alone.delete(uid);
    if (this.#unconfirmed.has(uid)) this.#unconfirmed.set(uid, undefined);
    this.#listener.onRefused(answer, reason);
  }

  #store() {
    // A later queue of the same attempt owns the stored answers.
    if (!this.isActive) return;
    const { sessionUid, quizId } = this.attempt;
    const undelivered = this.#undelivered.map((answer) => ({
      ...answer,
      quizId,
      wasAccepted: !this.#unsent.has(answer.question_uid),
      // The answer may be sent before it is stored again.
      versions: this.#versionsWith(answer.question_uid, versionOf(answer)),
    }));
    const replaced = [...this.#replaced].map((uid) => ({
      question_uid: uid,
      wasAccepted: true,
      isReplaced: true,
    }));
    const answers = [...undelivered, ...replaced];
    storage.change(UNSENT_TEST_ANSWERS, (stored) => {
      const others = Object.entries(readRecord(parseJson(stored))).filter(([uid]) => uid !== sessionUid);
      const sessions = answers.length > 0 ? [...others, [sessionUid, answers]] : others;
      return JSON.stringify(Object.fromEntries(sessions.slice(-MAX_STORED_SESSIONS)));
    });
  }
}
