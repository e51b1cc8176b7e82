import { type AnswerRecord, isAnswered, readAttemptList } from '@kovani/app/models/quiz/QuizQuestion';
import { learnerKey, rememberLearner, storage } from '@kovani/app/services/storage';
import { parseJson, readOptionalText, readRecord, readRecords, readText } from '@kovani/platform/read';

/** JSON: session uid to the answers that the server may not have. */
const UNSENT_TEST_ANSWERS = learnerKey('unsent_test_answers');
const MAX_STORED_SESSIONS = 5;
const MAX_BATCH = 5;
const RESEND_MS = 15_000;

export const answersText = (count: number) => (count === 1 ? '1 answer' : `${count} answers`);

export const lostAnswersText = (count: number) =>
  `${answersText(count)} could not be sent in time and may not be marked.`;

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

/** Both resolve to a truthy value on success. */
export interface AnswerSender {
  sendOne(answer: AnswerRecord): Promise<unknown>;
  sendMany(answers: readonly AnswerRecord[]): Promise<unknown>;
}

/**
 * Delivers the answers of one attempt. Each is stored on the phone until the server accepts it, and only one
 * request runs at a time, so that an older answer can't overtake a newer one.
 */
export class AnswerQueue {
  readonly #unsent = new Map<string, AnswerRecord>();
  /**
   * The latest answers to questions that had a request without a response. That request may still arrive and
   * overwrite a newer answer, so `flush` sends these once more.
   */
  readonly #unconfirmed = new Map<string, AnswerRecord>();
  readonly #timer = setInterval(() => this.send(), RESEND_MS);
  #run: Promise<void> = Promise.resolve();
  #isWaiting = false;
  #isDisposed = false;
  readonly #isOwnerSignedIn = rememberLearner();

  constructor(
    private readonly sessionUid: string,
    private readonly sender: AnswerSender,
    /** Called after each request. */
    private readonly onProgress?: () => void,
  ) {}

  get unsent(): readonly AnswerRecord[] {
    return [...this.#unsent.values()];
  }

  /** How many answers are unsent although a request has been tried. */
  get failedCount(): number {
    return this.unsent.filter(({ question_uid }) => this.#unconfirmed.has(question_uid)).length;
  }

  /** Takes over the answers that an earlier run of the app left behind, and returns them. Call it first. */
  async restore(): Promise<readonly AnswerRecord[]> {
    const sessions = readRecord(parseJson(await storage.get(UNSENT_TEST_ANSWERS)));
    const answers = readRecords(sessions[this.sessionUid]).map((answer) => ({
      question_uid: readText(answer.question_uid),
      section_uid: readOptionalText(answer.section_uid) ?? null,
      attempt_list: readAttemptList(answer.attempt_list),
    }));
    for (const answer of answers) {
      this.#unsent.set(answer.question_uid, answer);
      this.#unconfirmed.set(answer.question_uid, answer);
    }
    return answers;
  }

  /** Keeps the answer for the next `send`. */
  put(answer: AnswerRecord): void {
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
      if (!sectionUid || answer.section_uid === sectionUid) this.#unsent.set(uid, { ...answer });
    }
    return this.send();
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
  get #isActive(): boolean {
    return !this.#isDisposed && this.#isOwnerSignedIn();
  }

  /** Section by section, so that a section which the server has closed doesn't hold up the others. */
  async #deliver() {
    const failedSections = new Set<string | null>();
    while (this.#isActive) {
      const due = this.unsent.filter(({ section_uid }) => !failedSections.has(section_uid));
      const [first] = due;
      if (!first) return;
      const batch = due
        .filter(({ section_uid }) => section_uid === first.section_uid)
        // Cleared answers go first, because they free places in a limited section.
        .sort((one, other) => Number(isAnswered(one)) - Number(isAnswered(other)))
        .slice(0, MAX_BATCH);
      const isFirstTry = batch.length === 1 && !this.#unconfirmed.has(first.question_uid);
      const request = isFirstTry ? this.sender.sendOne(first) : this.sender.sendMany(batch);
      const isAccepted = await request.catch(() => false);
      if (!isAccepted) failedSections.add(first.section_uid);
      for (const answer of batch) {
        const latest = this.#unsent.get(answer.question_uid);
        if (!isAccepted && latest) this.#unconfirmed.set(answer.question_uid, latest);
        else if (latest === answer) this.#unsent.delete(answer.question_uid);
      }
      this.#store();
      this.onProgress?.();
    }
  }

  #store() {
    // A later queue of the same attempt owns the stored answers.
    if (!this.#isActive) return;
    const answers = [...new Map([...this.#unconfirmed, ...this.#unsent])].map(([uid, answer]) => ({
      ...answer,
      wasAccepted: !this.#unsent.has(uid),
    }));
    storage.change(UNSENT_TEST_ANSWERS, (stored) => {
      const others = Object.entries(readRecord(parseJson(stored))).filter(([uid]) => uid !== this.sessionUid);
      const sessions = answers.length > 0 ? [...others, [this.sessionUid, answers]] : others;
      return JSON.stringify(Object.fromEntries(sessions.slice(-MAX_STORED_SESSIONS)));
    });
  }
}
