import type { ApiResponse } from '@kovani/app/services/apiTypes';
import type { Dispatch, TypedRequestAction } from '@kovani/app/store/requestAction';
import { sendQuietly, watchScreen, withScreenKey } from '@kovani/app/store/storeHelpers';
import { isRefusal } from '@kovani/app/store/withOutcome';
import { currentAppState, onAppStateChange } from '@kovani/platform/device/appState';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import { isRecord, parseJson, readOptionalNumber, readRecord } from '@kovani/platform/read';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';

const FIRST_DELAY = 5000;
/** With its random part and a slow response, everything is there within a minute. */
const MAX_DELAY = 40_000;
/** Phones regain a connection together. */
const RECONNECT_TIME = 2000;
/** Without a failure for so long, the next one begins another outage. */
const CALM_TIME = 2 * 60_000;

type Typed = TypedRequestAction<unknown>;

const isTyped = (request: object): request is Typed => 'typed' in request && isRecord(request.typed);

/** No response, a time-out, or a service that can't respond now. A refusal is an answer, and so is one we can't read. */
const lacksAnswer = (error: unknown) =>
  !(error instanceof Error) && !isRefusal(readOptionalNumber(readRecord(error).status));

/** Tells whether two requests ask for the same, also for the same page of a list. */
const idOf = ({ types, params }: Typed) => `${types[0]} ${JSON.stringify(params)}`;

interface Asked {
  /** Set once it got no answer. */
  unanswered?: Typed;
}

/**
 * What an open page and its components have asked for and got no answer to. It is asked for again while the page is in
 * front, and the store sees nothing of it before the answer. Then whatever still shows a failure tries again.
 */
export class Unanswered {
  /** The newest request of each kind. What it superseded is of no use any more, even if it fails later. */
  readonly #newest = new Map<string, Asked>();
  readonly #retries = new Set<() => void>();
  readonly #answers = new Map<string, ApiResponse>();
  /**
   * Resolves once all that the learner has changed here is done. Each further change replaces it, an optimistic one only when
   * it is confirmed.
   */
  #changes: Promise<unknown> = Promise.resolve();
  #isRetrying = false;
  #isInFront = () => false;
  #delay = FIRST_DELAY;
  #askedAt = 0;
  #isAsking = false;
  #timer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly dispatch: Dispatch,
    private readonly screenKey: string,
  ) {
    // The components mount before their page.
    this.#watch();
  }

  start(screen: ScreenFocus): readonly Subscription[] {
    this.#isInFront = () => screen.isFocused() && currentAppState() === 'active';
    return [
      this.#watch(),
      screen.addListener('focus', () => this.#askIn(0)),
      onAppStateChange(() => this.#askIn(0)),
      onReconnect(() => this.#askIn(RECONNECT_TIME * Math.random())),
      { remove: () => this.#stop() },
    ];
  }

  get #requests() {
    return [...this.#newest.values()].flatMap(({ unanswered = [] }) => unanswered);
  }

  /** Calls back after answers that came late. */
  onAnswer(retry: () => void): Subscription {
    this.#retries.add(retry);
    return { remove: () => this.#retries.delete(retry) };
  }

  #watch() {
    return watchScreen(this.screenKey, (request) => {
      if (!isTyped(request)) return request;
      const { isRead, isChange, isLimited, latestKey = JSON.stringify(request.params) } = request.typed;
      if (isChange) return { ...request, promise: this.#followChange(request) };
      if (!isRead || isLimited) return request;
      const key = `${request.types[0]} ${latestKey}`;
      const asked: Asked = {};
      this.#newest.set(key, asked);
      return {
        ...request,
        promise: this.#promiseOf(request),
        onFailure: (error: unknown) => {
          request.onFailure?.(error);
          if (!lacksAnswer(error) || this.#newest.get(key) !== asked) return;
          asked.unanswered = request;
          this.#schedule();
        },
      };
    });
  }

  #schedule() {
    if (this.#timer !== undefined || this.#isAsking) return;
    if (steadyNow() - this.#askedAt > CALM_TIME) this.#delay = FIRST_DELAY;
    this.#askIn(this.#delay * (0.75 + Math.random() / 2));
  }

  #askIn(delay: number) {
    clearTimeout(this.#timer);
    this.#timer = this.#requests.length > 0 ? setTimeout(() => void this.#ask(), delay) : undefined;
  }

  #stop() {
    clearTimeout(this.#timer);
    this.#newest.clear();
    // A request may still be under way.
    this.#isInFront = () => false;
  }

  async #ask() {
    this.#timer = undefined;
    // It asks once the page is in front again.
    if (this.#isAsking || !this.#isInFront()) return;
    this.#isAsking = true;
    this.#askedAt = steadyNow();
    this.#delay = Math.min(2 * this.#delay, MAX_DELAY);
    const answers = await Promise.all(
      this.#requests.map((request) =>
        this.dispatch(
          withScreenKey({ ...request, isRepeat: true, hideGloabalErrorToast: true }, this.screenKey),
        ),
      ),
    );
    this.#isAsking = false;
    if (answers.some((answer) => answer !== undefined)) this.#retryAll();
    this.#answers.clear();
    this.#schedule();
  }

  #followChange({ promise, optimisticUpdate }: Typed): Typed['promise'] {
    return async (client) => {
      const sent = promise(client);
      // An answer that comes before the confirmation can't undo it: the confirmed value is then shown again.
      if (optimisticUpdate) await sent;
      this.#changes = Promise.allSettled([this.#changes, sent]).then(() => undefined);
      this.#answers.clear();
      return sent;
    };
  }

  /** What has just come late is there for all who now try again: they needn't wait for it once more. */
  #promiseOf(request: Typed): Typed['promise'] {
    const id = idOf(request);
    const known = this.#isRetrying ? this.#answers.get(id) : undefined;
    // The store owns the first copy.
    if (known) return async () => ({ ...known, response: parseJson(JSON.stringify(known.response)) });
    if (!request.isRepeat) return request.promise;
    const ask: Typed['promise'] = async (client) => {
      const changes = this.#changes;
      await changes;
      const answer = await request.promise(client);
      // It may be older than a change that was under way meanwhile, and would undo it here.
      if (changes !== this.#changes) return ask(client);
      this.#answers.set(id, answer);
      return answer;
    };
    return ask;
  }

  #retryAll() {
    this.#isRetrying = true;
    for (const retry of [...this.#retries]) {
      // The learner has read already that it failed.
      sendQuietly(retry);
    }
    this.#isRetrying = false;
  }
}
