import {
  type QuizSection,
  type ScreenPollResult,
  Screens,
  type Sections,
  sectionToOpen,
  timeLeft,
} from '@kovani/app/models/liveQuiz';
import { sendUntilAnswered } from './sendUntilAnswered';

const RETRY_DELAY = 1000;

interface Options {
  /** Resolves to undefined on failure. */
  readonly poll: (resync: boolean) => Promise<ScreenPollResult | undefined>;
  readonly open: (section: QuizSection) => void;
  /** Sees each resync's response first. Returns true if it has dealt with it. */
  readonly onResynced: (poll: ScreenPollResult) => boolean;
}

/** Keeps one screen in step with the server: one pending move, one pending retry, one poll in flight. */
export class SectionFollower {
  readonly #options: Options;
  #sectionTimer?: ReturnType<typeof setTimeout>;
  #retry?: ReturnType<typeof setTimeout>;
  #pollTimer?: ReturnType<typeof setTimeout>;
  #running?: Promise<ScreenPollResult | undefined>;
  #isResyncing = false;
  #isDisposed = false;

  constructor(options: Options) {
    this.#options = options;
  }

  get isDisposed() {
    return this.#isDisposed;
  }

  /** Replaces the pending move. */
  schedule(delay: number, move: () => void) {
    clearTimeout(this.#sectionTimer);
    if (!this.#isDisposed) this.#sectionTimer = setTimeout(move, delay);
  }

  /** Opens the next section when the current one ends. */
  follow({ currentSection, nextSection }: Sections) {
    this.schedule(timeLeft(currentSection), () => this.#open(nextSection));
  }

  /** Polls, or shares the poll in flight. The callback is dropped after `dispose`. */
  async poll(onResponse: (poll: ScreenPollResult | undefined) => void, resync = false) {
    if (this.#isDisposed) return;
    this.#running ??= sendUntilAnswered(
      () => this.#options.poll(resync),
      () => this.#isDisposed,
    ).finally(() => {
      this.#running = undefined;
    });
    const poll = await this.#running;
    if (!this.#isDisposed) onResponse(poll);
  }

  /** Polls now, and again after each response at the server's pace. A failure doesn't end it. */
  keepPolling(onPoll: (poll: ScreenPollResult) => void, period = 2000) {
    this.poll((poll) => {
      const next = poll?.pollFrequency ?? period;
      clearTimeout(this.#pollTimer);
      this.#pollTimer = setTimeout(() => this.keepPolling(onPoll, next), next);
      if (poll) onPoll(poll);
    });
  }

  /** Polls the quiz's current section until the server responds, then opens it. */
  syncQuiz() {
    if (this.#isResyncing) return;
    this.#isResyncing = true;
    this.poll((poll) => {
      this.#isResyncing = false;
      if (!poll) return this.syncQuizWithTimeout();
      if (this.#options.onResynced(poll)) return;
      const { section, delay } = sectionToOpen(poll);
      clearTimeout(this.#retry);
      if (delay > 0) return this.schedule(delay, () => this.#open(section));
      clearTimeout(this.#sectionTimer);
      this.#open(section);
    }, true);
  }

  syncQuizWithTimeout() {
    clearTimeout(this.#retry);
    if (!this.#isDisposed) this.#retry = setTimeout(() => this.syncQuiz(), RETRY_DELAY);
  }

  dispose() {
    this.#isDisposed = true;
    clearTimeout(this.#sectionTimer);
    clearTimeout(this.#retry);
    clearTimeout(this.#pollTimer);
  }

  #open(section: QuizSection) {
    // A running quiz never returns to its lobby: the server is behind, or sent no section.
    if (section.section === undefined || section.section === Screens.POLL) this.syncQuizWithTimeout();
    else this.#options.open(section);
  }
}
