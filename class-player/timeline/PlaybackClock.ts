import { PersistentStateNames, saveState } from '@kovani/class-player/storage/persistentState';
import { Listeners } from '@kovani/class-player/utils/Listeners';
import type { Subscription } from '@kovani/platform/types';

/** The play position. It stays out of the store, so that progress reports render nothing. */
export class PlaybackClock {
  readonly #seconds = new Listeners<[position: number]>();
  #position = 0;
  #origin = 0;

  /** In video seconds. */
  get position(): number {
    return this.#position;
  }

  /** In timeline milliseconds. */
  get time(): number {
    return this.timeAt(this.#position);
  }

  timeAt(position: number): number {
    // Events are timed to the microsecond; rounding keeps a seek to an event's own time from falling short.
    return this.#origin + Math.round(position * 1e6) / 1000;
  }

  /** Ties a live video to the class clock: the chunk that starts at `position` was recorded at `time`. */
  anchor(time: number, position: number): void {
    this.#origin = time - position * 1000;
  }

  report(position: number): void {
    if (!Number.isFinite(position)) return;
    const isNewSecond = Math.floor(position) !== Math.floor(this.#position);
    this.#position = position;
    if (!isNewSecond) return;
    saveState(PersistentStateNames.VIDEO_PROGRESS, position);
    this.#seconds.emit(position);
  }

  /** Calls the listener whenever the position enters another whole second. */
  onSecond(listener: (position: number) => void): Subscription {
    return this.#seconds.add(listener);
  }
}
