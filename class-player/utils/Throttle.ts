/** Runs the first task at once, and the latest of those that follow when the window ends. */
export class Throttle {
  readonly #window: number;
  #timer?: ReturnType<typeof setTimeout>;
  #waiting?: () => void;

  constructor(milliseconds: number) {
    this.#window = milliseconds;
  }

  run(task: () => void): void {
    if (this.#timer !== undefined) {
      this.#waiting = task;
      return;
    }
    this.#timer = setTimeout(() => {
      const waiting = this.#waiting;
      this.cancel();
      if (waiting) this.run(waiting);
    }, this.#window);
    task();
  }

  /** Drops the waiting task and ends the window. */
  cancel(): void {
    clearTimeout(this.#timer);
    this.#timer = this.#waiting = undefined;
  }
}
