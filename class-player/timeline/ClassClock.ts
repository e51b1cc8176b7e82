/** The class's wall clock in milliseconds: the phone's, corrected by the server's time, else by the newest event. */
export class ClassClock {
  #offset = 0;
  #hasServerTime = false;

  now(): number {
    return Date.now() + this.#offset;
  }

  setServerTime(time: number): void {
    this.#offset = time - Date.now();
    this.#hasServerTime = true;
  }

  /** Takes the `ct` of an event that has just been sent; never one from the history. */
  observe(ct: number): void {
    if (!this.#hasServerTime) this.#offset = ct - Date.now();
  }
}
