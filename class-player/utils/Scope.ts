import type { Stop } from './Listeners';

/** Owns the timers and listeners of an engine, so that one `dispose` ends them all. */
export class Scope {
  readonly #stops = new Set<Stop>();
  #isDisposed = false;

  /** Check it after every `await`: a late response must change nothing. */
  get isDisposed(): boolean {
    return this.#isDisposed;
  }

  /** Runs the clean-up on dispose, or earlier through the returned function. */
  add(cleanUp: Stop | { remove(): void }): Stop {
    const stop = () => {
      if (!this.#stops.delete(stop)) return;
      if (typeof cleanUp === 'function') cleanUp();
      else cleanUp.remove();
    };
    this.#stops.add(stop);
    if (this.#isDisposed) stop();
    return stop;
  }

  after(milliseconds: number, run: () => void): Stop {
    const timer = setTimeout(() => {
      stop();
      run();
    }, milliseconds);
    const stop = this.add(() => clearTimeout(timer));
    return stop;
  }

  every(milliseconds: number, run: () => void): Stop {
    const timer = setInterval(run, milliseconds);
    return this.add(() => clearInterval(timer));
  }

  dispose(): void {
    this.#isDisposed = true;
    for (const stop of [...this.#stops].reverse()) stop();
  }
}
