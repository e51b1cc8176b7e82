import { steadyNow } from '@kovani/platform/device/steadyNow';
import type { Subscription } from '@kovani/platform/types';
import { Component } from 'react';

type LoadStatus = 'loading' | 'refreshing' | 'loaded' | 'failed';

export interface LoadState {
  readonly loadStatus?: LoadStatus;
}

/**
 * What a dispatched request returns: a promise that resolves to `undefined` on failure, or `null` when there
 * was nothing to fetch.
 */
export type Request<Response> = Promise<Response | undefined> | null;

/** The part of `BaseScreen` that ties subscriptions, timers and requests to the time a screen is mounted. */
export abstract class ScreenLifecycle<Props, State extends LoadState> extends Component<Props, State> {
  #subscriptions: Subscription[] = [];
  #timers = new Set<ReturnType<typeof setTimeout>>();
  #isMounted = false;
  #latestRequestId = 0;
  #hasContent = false;
  /** When the latest `load` or `refresh` began. */
  protected loadingSince?: number;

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
   * Tracks the request for the screen's content: `status` is `loading`, then `loaded` or `failed`. A later
   * `load` or `refresh` supersedes it, and it then neither changes the status nor calls `onLoaded`. Returns the request.
   */
  protected load<Response>(request: Request<Response>, onLoaded?: (response: Response) => void) {
    this.#hasContent = false;
    this.#track('loading', request, onLoaded);
    return request;
  }

  /** Like `load`, but `status` is `refreshing` meanwhile, and content that had loaded survives a failure. */
  protected refresh<Response>(request: Request<Response>, onLoaded?: (response: Response) => void) {
    this.#track('refreshing', request, onLoaded);
  }

  #track<Response>(pending: LoadStatus, request: Request<Response>, onLoaded?: (response: Response) => void) {
    const id = ++this.#latestRequestId;
    this.loadingSince = steadyNow();
    const finish = (hasSucceeded: boolean) => {
      this.#hasContent ||= hasSucceeded;
      this.setStateIfMounted({ loadStatus: this.#hasContent ? 'loaded' : 'failed' });
    };
    if (!request) {
      finish(true);
      return;
    }
    this.setStateIfMounted({ loadStatus: pending });
    this.whenResolved(
      request.catch(() => undefined),
      (response) => {
        if (id !== this.#latestRequestId) return;
        finish(response !== undefined);
        if (response !== undefined) onLoaded?.(response);
      },
    );
  }
}
