const POOR_CONNECTION = { reports: 5, within: 20_000 } as const;
const VIDEO_OFF = { reports: 56, within: 60_000 } as const;
const IMAGE_QUALITY_WINDOW = 30_000;

/** Counts reports in a window that opens with the first of them. */
class Window {
  #count = 0;
  #openedAt = 0;

  constructor(private readonly limit: { readonly reports: number; readonly within: number }) {}

  /** Returns true for the report that fills the window; it also opens the next. */
  add(now: number): boolean {
    if (now - this.#openedAt >= this.limit.within) this.#count = 0;
    const isFull = this.#count + 1 >= this.limit.reports;
    if (isFull) this.#count = 0;
    if (this.#count === 0) this.#openedAt = now;
    this.#count += 1;
    return isFull;
  }
}

/** Decides what the gateway's slow-link reports mean for the learner. */
export class SlowLinks {
  readonly #poorConnection = new Window(POOR_CONNECTION);
  readonly #videoOff = new Window(VIDEO_OFF);
  #slowLinkTsList: readonly number[] = [];
  #isSlowLinkNotified = false;

  /** The video is dropped only once: if the learner turns it back on, it stays on. */
  report(canDropVideo: boolean, now = Date.now()) {
    this.#slowLinkTsList = [...this.#recent(now), now];
    const shouldDropVideo = canDropVideo && !this.#isSlowLinkNotified && this.#videoOff.add(now);
    this.#isSlowLinkNotified ||= shouldDropVideo;
    return { isPoorConnection: this.#poorConnection.add(now), shouldDropVideo };
  }

  imageQuality(now = Date.now()): number {
    const { length } = this.#recent(now);
    if (length < 5) return 60;
    return length < 10 ? 30 : 1;
  }

  #recent(now: number): readonly number[] {
    return this.#slowLinkTsList.filter((time) => now - time <= IMAGE_QUALITY_WINDOW);
  }
}
