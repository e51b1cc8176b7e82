/** Despite its name it evicts first in, first out: reading or replacing an entry doesn't refresh it. */
export class LRUCache<Value> {
  readonly #entries = new Map<string, Value>();
  #limit = 0;

  /** Empties the cache. Until this is called it stores nothing. */
  initialize(limit: number): void {
    this.#entries.clear();
    this.#limit = limit;
  }

  has(key: string): boolean {
    return this.#entries.has(key);
  }

  get(key: string): Value | null {
    return this.#entries.get(key) ?? null;
  }

  /** Returns whether it was stored. */
  set(key: string, value: Value): boolean {
    if (this.#limit === 0) return false;
    this.#entries.set(key, value);
    const [oldest] = this.#entries.keys();
    if (oldest !== undefined && this.#entries.size > this.#limit) this.#entries.delete(oldest);
    return true;
  }

  /** Returns whether there was such an entry. */
  remove(key: string): boolean {
    return this.#entries.delete(key);
  }

  clear(): void {
    this.initialize(0);
  }
}
