/** A barrier over milestones that complete independently. */
export class Thenables {
  readonly #missing = new Set<string>();
  #callbacks: readonly (() => void)[] = [];

  create(key: string): void {
    this.#missing.add(key);
  }

  mark(key: string): void {
    this.#missing.delete(key);
    this.#settle();
  }

  /** Runs the callback once all milestones that have been created are marked. */
  // biome-ignore lint/suspicious/noThenProperty: milestones can be awaited
  then(callback: () => void): void {
    this.#callbacks = [...this.#callbacks, callback];
    this.#settle();
  }

  #settle(): void {
    if (this.#missing.size > 0) return;
    const callbacks = this.#callbacks;
    this.#callbacks = [];
    for (const callback of callbacks) callback();
  }
}
