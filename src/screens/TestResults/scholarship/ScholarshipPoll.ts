import {
  SCHOLAR_REATTEMPT,
  SCHOLAR_WIN,
  type ScholarshipResult,
} from '@kovani/app/models/quiz/scholarshipResult';

const MAX_REQUESTS = 10;
/** After this many requests the learner is told that it takes longer. */
const QUICK_REQUESTS = 2;
const WAIT_MS = 5000;

/** The server has no instant result for this test. */
export const DST_RESULT_PENDING = 'pending';
export const DST_TAKING_LONGER = 'takingLonger';
const DST_RESULT_READY = 'ready';

export interface PollOutcome {
  readonly status: typeof DST_RESULT_PENDING | typeof DST_TAKING_LONGER | typeof DST_RESULT_READY;
  readonly result?: ScholarshipResult;
}

interface Options {
  /** Resolves to undefined on failure. */
  readonly request: () => Promise<ScholarshipResult | undefined>;
  /** Whether the server has answered that there is no such result. */
  readonly shouldStop: () => boolean;
  readonly onOutcome: (outcome: PollOutcome) => void;
  /** Called after a final result or the last request. */
  readonly onEnd: () => void;
}

/** Asks for the scholarship result until it is final, a bounded number of times. */
export class ScholarshipPoll {
  #timer?: ReturnType<typeof setTimeout>;
  #isDisposed = false;

  constructor(private readonly options: Options) {
    this.#poll(0);
  }

  dispose(): void {
    this.#isDisposed = true;
    clearTimeout(this.#timer);
  }

  async #poll(round: number, previous?: ScholarshipResult) {
    const { request, shouldStop, onOutcome, onEnd } = this.options;
    if (round > 0 && shouldStop()) return onOutcome({ status: DST_RESULT_PENDING });
    if (round === QUICK_REQUESTS) onOutcome({ status: DST_TAKING_LONGER, result: previous });
    const result = await request();
    if (this.#isDisposed) return;
    const isFinal = result?.state === SCHOLAR_WIN || result?.state === SCHOLAR_REATTEMPT;
    if (isFinal || round + 1 === MAX_REQUESTS) {
      onOutcome({ status: isFinal ? DST_RESULT_READY : DST_TAKING_LONGER, result });
      onEnd();
    } else this.#timer = setTimeout(() => this.#poll(round + 1, result), WAIT_MS);
  }
}
