import { serverOffset } from '@kovani/platform/network/serverTime';

/** The class's wall clock in milliseconds: the phone's, corrected by the servers' time and then by the live events. */
export class ClassClock {
  #offset = serverOffset();
  /** Of the last three events. */
  #offsets: readonly number[] = [this.#offset, this.#offset, this.#offset];
  #hasServerTime = false;

  now(): number {
    return Date.now() + this.#offset;
  }

  setServerTime(time: number): void {
    this.#offset = time - Date.now();
    this.#hasServerTime = true;
  }

  /** Takes the time of an event that has just been sent; never one from the history. */
  observe(time: number): void {
    if (this.#hasServerTime || Number.isNaN(time)) return;
    this.#offsets = [...this.#offsets.slice(1), time - Date.now()];
    // The middle one, so that a single odd event changes nothing.
    this.#offset = [...this.#offsets].sort((one, other) => one - other)[1] ?? this.#offset;
  }
}
