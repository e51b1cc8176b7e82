import { isOutdated } from '@kovani/app/utils/isOutdated';
import { currentAppState, onAppStateChange } from '@kovani/platform/device/appState';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';

/** Milliseconds between two requests of a page that stays open, also after a failure. */
const WATCH_INTERVAL = 4 * 60_000;

/** Repeats a page's request as soon as the learner sees the page and its last response is old. */
export class PageUpdater {
  #requestedAt = Date.now();

  constructor(
    private readonly screen: ScreenFocus,
    /** Resolves to undefined on failure; the next return to the page then tries again. */
    private readonly request: () => Promise<unknown> | null,
  ) {}

  start(): readonly Subscription[] {
    return [
      this.screen.addListener('focus', this.updateIfOld),
      onAppStateChange(this.updateIfOld),
      onReconnect(this.updateIfOld),
    ];
  }

  /** For a page whose content can change while the learner looks at it. */
  watch(): Subscription {
    const timer = setInterval(this.updateIfOld, WATCH_INTERVAL);
    return { remove: () => clearInterval(timer) };
  }

  /** What the page shows has changed: repeats the request now, or when the learner returns. */
  update(): void {
    this.updateOnReturn();
    this.updateIfOld();
  }

  /** The page that opens next is about to change it. */
  updateOnReturn(): void {
    this.#requestedAt = 0;
  }

  /** The page is as new as this request, unless it fails. */
  follow(request: Promise<unknown> | null): void {
    this.#requestedAt = Date.now();
    request?.then(
      (response) => {
        if (response === undefined) this.updateOnReturn();
      },
      () => this.updateOnReturn(),
    );
  }

  /** After a failure, the page counts as old. */
  readonly updateIfOld = () => {
    if (!this.screen.isFocused() || currentAppState() !== 'active' || !isOutdated(this.#requestedAt)) return;
    this.follow(this.request());
  };
}
