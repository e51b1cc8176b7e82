import { getRandomValue } from '@kovani/app/utils/generalUtils';
import type { Subscription } from '@kovani/platform/types';

/** Seconds. A quiz ends for all players at once, so what they request then is spread over this time. */
const SPREAD = 5;
const TRIES = 3;

/** Each wait is longer than the one before, and spread wider. */
function waitAfter(failures: number): number {
  const growth = 2 ** failures;
  return 1000 * (SPREAD * (growth - 1) + getRandomValue(SPREAD * growth));
}

export const randomWait = () => waitAfter(0);

/** Sends requests after random waits, and gives each up after three failures. */
export class SpreadRequests implements Subscription {
  readonly #timers = new Set<ReturnType<typeof setTimeout>>();
  #isRemoved = false;

  /** `request` resolves to undefined on failure. Resolves to whether a try has succeeded. */
  send(request: () => Promise<unknown>, wait = randomWait(), failures = 0): Promise<boolean> {
    return new Promise((resolve) => {
      if (this.#isRemoved) return;
      const timer = setTimeout(async () => {
        this.#timers.delete(timer);
        const hasFailed = (await request()) === undefined;
        const isLast = failures + 1 === TRIES;
        resolve(
          hasFailed && !isLast ? this.send(request, waitAfter(failures + 1), failures + 1) : !hasFailed,
        );
      }, wait);
      this.#timers.add(timer);
    });
  }

  remove(): void {
    this.#isRemoved = true;
    for (const timer of this.#timers) clearTimeout(timer);
  }
}
