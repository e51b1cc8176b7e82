import { Throttle } from './Throttle';

/** Gathers what can come many times a second, and hands it over once per window. */
export class Accumulator<Item> {
  readonly #throttle: Throttle;
  readonly #onFlush: (items: readonly Item[]) => void;
  readonly #items: Item[] = [];

  constructor(window: number, onFlush: (items: readonly Item[]) => void) {
    this.#throttle = new Throttle(window);
    this.#onFlush = onFlush;
  }

  /** An urgent item doesn't wait, nor do those before it. */
  accumulate(item: Item, isUrgent = false): void {
    this.#items.push(item);
    if (isUrgent) this.flush();
    else this.#throttle.run(() => this.flush());
  }

  flush(): void {
    if (this.#items.length > 0) this.#onFlush(this.#items.splice(0));
  }

  stop(): void {
    this.#throttle.cancel();
    this.flush();
  }
}
