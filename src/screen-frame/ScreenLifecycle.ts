import { withReason } from '@kovani/app/store/storeHelpers';
import type { Subscription } from '@kovani/platform/types';
import { Component } from 'react';

type LoadStatus = 'loading' | 'refreshing' | 'loaded' | 'failed';

export interface LoadState {
  readonly loadStatus?: LoadStatus;
  /** Why something is missing since the latest `load` or `refresh`. */
  readonly loadFailure?: string;
}

/**
 * What a dispatched request returns: a promise that resolves to `undefined` on failure, or `null` when there
 * was nothing to fetch.
 */
export type Request = Promise<unknown> | null;

/** What a request resolves to, unless it fails. */
export type ResponseOf<Sent extends Request> = NonNullable<Awaited<Sent>>;

/** The part of `BaseScreen` that ties subscriptions, timers and requests to the time a screen is mounted. */
export abstract class ScreenLifecycle<Props, State extends LoadState> extends Component<Props, State> {
  #subscriptions: Subscription[] = [];
  #timers = new Set<ReturnType<typeof setTimeout>>();
  #isMounted = false;
  #latestRequestId = 0;
  #hasContent = false;
  #sendAgain?: () => void;

  protected abstract startScreen(): void;
  protected onScreenMount?(): void;
  protected onScreenUnmount?(): void;

  override componentDidMount() {
    this.#isMounted = true;
    this.startScreen();
    this.onScreenMount?.();
  }

  override componentWillUnmount() {
    this.#isMounted = false;
    for (const subscription of this.#subscriptions) subscription.remove();
    for (const timer of this.#timers) clearTimeout(timer);
    this.#subscriptions = [];
    this.#timers.clear();
    this.onScreenUnmount?.();
  }

  /** These subscriptions are removed on unmount. */
  protected addSubscriptions(...subscriptions: readonly Subscription[]) {
    this.#subscriptions.push(...subscriptions);
  }

  /** A timeout that is cleared on unmount. Returns a function that cancels it. */
  protected after(milliseconds: number, run: () => void): () => void {
    const timer = setTimeout(() => {
      this.#timers.delete(timer);
      run();
    }, milliseconds);
    this.#timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.#timers.delete(timer);
    };
  }

  /** Calls back with the result, unless the screen has unmounted. */
  protected whenResolved<Result>(promise: Promise<Result>, callback: (result: Result) => void): void {
    promise.then((result) => {
      if (this.#isMounted) callback(result);
    });
  }

  protected setStateIfMounted<Changes extends LoadState>(changes: Changes) {
    if (this.#isMounted) this.setState((state) => ({ ...state, ...changes }));
  }

  /** The status of the latest `load` or `refresh`; `loading` before the first. */
  protected get status(): LoadStatus {
    return this.state?.loadStatus ?? 'loading';
  }

  /**
   * Sends the requests for the screen's content: `status` is `loading`, then `loaded` or `failed`, and a `FailureView` says
   * why. A later `load` or `refresh` supersedes it, and it then neither changes the status nor calls `onLoaded`. Returns
   * what `send` does.
   */
  protected load<Sent extends Request>(
    send: () => Sent,
    onLoaded?: (response: ResponseOf<Sent>) => void,
  ): Sent {
    this.#hasContent = false;
    return this.#track('loading', send, onLoaded);
  }

  /** Repeats the latest `load` or `refresh` if the page has nothing to show. */
  protected readonly retryLoad = () => {
    if (this.status === 'failed') this.#sendAgain?.();
  };

  /** Like `load`, but `status` is `refreshing` meanwhile, and content that had loaded survives a failure. */
  protected refresh<Sent extends Request>(send: () => Sent, onLoaded?: (response: ResponseOf<Sent>) => void) {
    this.#track('refreshing', send, onLoaded);
  }

  /**
   * Sends requests for a part of the page, which then says why they failed. Returns what `send` does. In `load` and
   * `refresh`, only what is sent after an `await` needs it.
   */
  protected loadPart<Sent extends Request>(send: () => Sent): Sent {
    const [request, getReason] = withReason(send);
    if (request) this.whenResolved(request, () => this.#noteFailure(getReason()));
    return request;
  }

  #noteFailure(loadFailure: string | undefined) {
    if (loadFailure !== undefined) this.setStateIfMounted({ loadFailure });
  }

  #track<Sent extends Request>(
    pending: LoadStatus,
    send: () => Sent,
    onLoaded?: (response: ResponseOf<Sent>) => void,
  ): Sent {
    const id = ++this.#latestRequestId;
    this.#sendAgain = () => this.#track('loading', send, onLoaded);
    const [request, getReason] = withReason(send);
    this.#hasContent ||= !request;
    this.setStateIfMounted({ loadStatus: request ? pending : 'loaded', loadFailure: undefined });
    if (!request) return request;
    this.whenResolved(
      request.catch(() => undefined),
      (response) => {
        if (id !== this.#latestRequestId) return;
        this.#hasContent ||= response !== undefined;
        this.#noteFailure(getReason());
        this.setStateIfMounted({ loadStatus: this.#hasContent ? 'loaded' : 'failed' });
        // `Sent` is known only to the caller.
        if (response !== undefined) onLoaded?.(response as ResponseOf<Sent>);
      },
    );
    return request;
  }
}
