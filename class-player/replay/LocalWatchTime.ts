import { readNumber } from '@kovani/platform/read';
import { getItem, load, setItem } from '@kovani/platform/storage/expiringStorage';

const SAVE_INTERVAL = 10_000;

/** Where the learner stopped in a downloaded class, which may never reach the servers. In seconds. */
export class LocalWatchTime {
  readonly #key: string;
  #unsaved: number | undefined;
  #savedAt = Date.now();

  constructor(learnerUid: string, lessonUid: string) {
    this.#key = `LESSON_WATCH_TIME/${learnerUid}/${lessonUid}`;
  }

  async read(): Promise<number> {
    await load([this.#key]);
    return readNumber(getItem(this.#key));
  }

  note(position: number): void {
    this.#unsaved = position;
    if (Date.now() - this.#savedAt > SAVE_INTERVAL) this.save();
  }

  save(): void {
    if (this.#unsaved === undefined) return;
    // After a failed write the class resumes at an earlier place.
    setItem(this.#key, this.#unsaved).catch(() => {});
    this.#unsaved = undefined;
    this.#savedAt = Date.now();
  }
}
