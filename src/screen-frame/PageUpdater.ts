import { isOutdated } from '@kovani/app/utils/isOutdated';
import { currentAppState, onAppStateChange } from '@kovani/platform/device/appState';
import { onReconnect } from '@kovani/platform/network/onReconnect';
import type { Subscription } from '@kovani/platform/types';
import type { ScreenFocus } from '@kovani/platform/ui/ScreenFocus';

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
      this.screen.addListener('focus', this.#update),
      onAppStateChange(this.#update),
      onReconnect(this.#update),
    ];
  }

  /** The learner has changed something that the page shows, or is about to on the page that opens next. */
  outdate(isAboutToChange = false): void {
    this.#requestedAt = 0;
    if (!isAboutToChange) this.#update();
  }

  readonly #update = async () => {
    if (!this.screen.isFocused() || currentAppState() !== 'active' || !isOutdated(this.#requestedAt)) return;
    this.#requestedAt = Date.now();
    const response = await this.request();
    if (response === undefined) this.#requestedAt = 0;
  };
}
