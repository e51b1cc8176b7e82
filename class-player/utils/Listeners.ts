import type { Subscription } from '@kovani/platform/types';

/** Cancels a timer. */
export type Stop = () => void;

export class Listeners<Args extends readonly unknown[] = []> {
  readonly #listeners = new Set<(...args: Args) => void>();

  add(listener: (...args: Args) => void): Subscription {
    this.#listeners.add(listener);
    return { remove: () => void this.#listeners.delete(listener) };
  }

  emit(...args: Args): void {
    for (const listener of this.#listeners) listener(...args);
  }

  clear(): void {
    this.#listeners.clear();
  }
}
