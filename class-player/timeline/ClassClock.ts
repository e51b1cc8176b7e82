import { serverOffset } from '@kovani/platform/network/serverTime';

/** The class's wall clock in milliseconds: the servers', until the newest event tells the class's own time. */
export class ClassClock {
  #offset: number | undefined;
  #hasServerTime = false;

  now(): number {
    return Date.now() + (this.#offset ?? serverOffset());
  }

  setServerTime(time: number): void {
    this.#offset = time - Date.now();
    this.#hasServerTime = true;
  }

  /** Takes the timeline time of an event that has just been sent; never one from the history. */
  observe(time: number): void {
    if (!this.#hasServerTime) this.#offset = time - Date.now();
  }
}
