import { serverOffset } from '@kovani/platform/network/serverTime';

/** The class's wall clock in milliseconds, which is the servers'. */
export class ClassClock {
  #offset: number | undefined;

  now(): number {
    return Date.now() + (this.#offset ?? serverOffset());
  }

  setServerTime(time: number): void {
    this.#offset = time - Date.now();
  }
}
