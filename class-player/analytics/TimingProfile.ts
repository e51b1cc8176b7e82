/**
 * Measures running time as the sum of finished stretches plus the current one. `start`, `pause`,
 * `resume` and `end` move the stopwatch between its states, and promises from `ttl` follow it:
 * their timers stop on a pause and are set again for the remaining time on `resume`. After `end`,
 * `resume` has no effect until `start` or `reset` is called.
 */
type Context = Readonly<Record<string, unknown>>;

interface Limit {
  readonly after: number;
  readonly onReached: () => void;
  timer?: ReturnType<typeof setTimeout>;
}

/** A stopwatch that excludes pauses. Times are in milliseconds. */
export class TimingProfile {
  /** -1 initially, 0 once the class start has timed out. */
  classHasFailure = -1;

  #accumulatedMs = 0;
  /**
   * Undefined while paused, which is also how `isProfileRunning` tells the states apart.
   */
  #runningSince: number | undefined;
  #isComplete = false;
  #lastCall = Date.now();
  #context: Context = {};
  #limits: readonly Limit[] = [];

  get isProfileRunning(): boolean {
    return this.#runningSince !== undefined;
  }

  get isProfileComplete(): boolean {
    return this.#isComplete;
  }

  get elapsed(): number {
    return this.#accumulatedMs + (this.#runningSince === undefined ? 0 : Date.now() - this.#runningSince);
  }

  /**
   * Limits that are still waiting survive a restart and count from zero again.
   */
  start(): void {
    this.#accumulatedMs = 0;
    this.#runningSince = undefined;
    this.#isComplete = false;
    this.resume();
  }

  pause(): void {
    // Has to be read before `#runningSince` is cleared, or the current stretch would be lost.
    this.#accumulatedMs = this.elapsed;
    this.#runningSince = undefined;
    this.#lastCall = Date.now();
    for (const { timer } of this.#limits) clearTimeout(timer);
  }

  resume(): void {
    if (this.#isComplete) return;
    // Keeps the earlier moment if the profile is already running, so a repeated call loses no
    // time.
    this.#runningSince ??= Date.now();
    this.#lastCall = Date.now();
    for (const limit of this.#limits) this.#wait(limit);
  }

  end(): { readonly dts: number } {
    this.pause();
    this.#isComplete = true;
    // Their timers were cleared by `pause`, so promises that still wait never resolve.
    this.#limits = [];
    return { dts: this.#accumulatedMs };
  }

  reset(): void {
    this.end();
    this.#accumulatedMs = 0;
    this.#isComplete = false;
    this.#context = {};
    this.classHasFailure = -1;
  }

  /** Resolves once the profile has run this long; stays pending if the profile ends earlier. */
  ttl(after: number): Promise<void> {
    return new Promise((onReached) => {
      const limit: Limit = { after, onReached };
      this.#limits = [...this.#limits, limit];
      if (this.isProfileRunning) this.#wait(limit);
    });
  }

  /**
   * Sets the timer for what is left: a limit of 1,000 ms after 600 ms of running waits another
   * 400. The old timer is cleared first, as `resume` may be called while one is pending. If the
   * limit has already passed, the delay is zero or negative and the timer fires as soon as it can.
   */
  #wait(limit: Limit): void {
    clearTimeout(limit.timer);
    limit.timer = setTimeout(() => {
      this.#limits = this.#limits.filter((waiting) => waiting !== limit);
      limit.onReached();
    }, limit.after - this.elapsed);
  }

  /**
   * Counts from the previous call or from the last `pause` or `resume`, whichever came later, and
   * includes paused time.
   */
  timeSinceLastCall(): { readonly dts: number } {
    const dts = Date.now() - this.#lastCall;
    this.#lastCall = Date.now();
    return { dts };
  }

  setDataInContext(key: string, value: unknown): void {
    this.#context = { ...this.#context, [key]: value };
  }

  getRawDataFromContext(): Context {
    return this.#context;
  }

  getStrDataFromContext(): string {
    return JSON.stringify(this.#context);
  }
}
