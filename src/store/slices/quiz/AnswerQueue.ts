import { type AnswerRecord, isAnswered, readAttemptList } from '@kovani/app/models/quiz/QuizQuestion';
import { learnerKey, storage } from '@kovani/app/services/storage';
import { parseJson, readOptionalText, readRecord, readRecords, readText } from '@kovani/platform/read';

/** JSON: session uid to the answers that the server may not have. */
const UNSENT_TEST_ANSWERS = learnerKey('unsent_test_answers');
const MAX_STORED_SESSIONS = 5;
const MAX_BATCH = 5;
const RESEND_MS = 15_000;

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
  readonly #doubtful = new Map<string, AnswerRecord>();
  readonly #timer = setInterval(() => this.send(), RESEND_MS);
  #run: Promise<void> = Promise.resolve();
  #isWaiting = false;
  #isDisposed = false;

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
    return this.unsent.filter(({ question_uid }) => this.#doubtful.has(question_uid)).length;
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
      this.#doubtful.set(answer.question_uid, answer);
    }
    return answers;
  }

  /** Keeps the answer for the next `send`. */
  put(answer: AnswerRecord): void {
    this.#unsent.set(answer.question_uid, answer);
    if (this.#doubtful.has(answer.question_uid)) this.#doubtful.set(answer.question_uid, answer);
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

  /** Like `send`, but also repeats the doubtful answers. Call it before finishing a section or the attempt. */
  flush(sectionUid?: string): Promise<void> {
    for (const [uid, answer] of this.#doubtful) {
      // A copy, so that a request in flight doesn't count as its delivery.
      if (!sectionUid || answer.section_uid === sectionUid) this.#unsent.set(uid, { ...answer });
    }
    return this.send();
  }

  /** Forgets everything: the attempt is over. */
  clear(): void {
    this.#unsent.clear();
    this.#doubtful.clear();
    this.#store();
    this.dispose();
  }

  dispose(): void {
    this.#isDisposed = true;
    clearInterval(this.#timer);
  }

  /** Section by section, so that a section which the server has closed doesn't hold up the others. */
  async #deliver() {
    const failedSections = new Set<string | null>();
    while (!this.#isDisposed) {
      const due = this.unsent.filter(({ section_uid }) => !failedSections.has(section_uid));
      const [first] = due;
      if (!first) return;
      const batch = due
        .filter(({ section_uid }) => section_uid === first.section_uid)
        // Cleared answers go first, because they free places in a limited section.
        .sort((one, other) => Number(isAnswered(one)) - Number(isAnswered(other)))
        .slice(0, MAX_BATCH);
      const isFirstTry = batch.length === 1 && !this.#doubtful.has(first.question_uid);
      const request = isFirstTry ? this.sender.sendOne(first) : this.sender.sendMany(batch);
      const isAccepted = await request.catch(() => false);
      if (!isAccepted) failedSections.add(first.section_uid);
      for (const answer of batch) {
        const latest = this.#unsent.get(answer.question_uid);
        if (!isAccepted && latest) this.#doubtful.set(answer.question_uid, latest);
        else if (latest === answer) this.#unsent.delete(answer.question_uid);
      }
      this.#store();
      this.onProgress?.();
    }
  }

  #store() {
    // A later queue of the same attempt owns the stored answers.
    if (this.#isDisposed) return;
    const answers = [...new Map([...this.#doubtful, ...this.#unsent]).values()];
    storage.change(UNSENT_TEST_ANSWERS, (stored) => {
      const others = Object.entries(readRecord(parseJson(stored))).filter(([uid]) => uid !== this.sessionUid);
      const sessions = answers.length > 0 ? [...others, [this.sessionUid, answers]] : others;
      return JSON.stringify(Object.fromEntries(sessions.slice(-MAX_STORED_SESSIONS)));
    });
  }
}
