/*
 * Turns playback calls into analytics events that carry a duration in milliseconds. The loading,
 * playing and progress methods keep the last picture, position and playing state, and compare
 * against them to decide whether there is something to send. The private report method adds the
 * picture and position to each event, so callers update those before they report.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import { byName } from '@kovani/class-player/utils/byName';

const EVENTS = byName(
  'VIDEO_LOADED',
  'VIDEO_PLAY',
  'VIDEO_PAUSE',
  'VIDEO_BUFFERED',
  'VIDEO_QUALITY_CHANGED',
  'VIDEO_ERROR',
);

/** The shortest wait that learners notice. */
const NOTICEABLE_MS = 1000;

interface Picture {
  readonly height: number;
  readonly width: number;
  /** -1 while unknown. */
  readonly bitrate: number;
}

const UNKNOWN: Picture = { height: 0, width: 0, bitrate: -1 };

let shared: VideoAnalytics | undefined;

/** Reports playback metrics of a recording. One instance is shared by the whole player. */
export class VideoAnalytics {
  /**
   * The loading clock starts with the instance, at the first read of the static getter. After one
   * load it is undefined, and later loads report 0.
   */
  #loadingSince: number | undefined = Date.now();
  #isPlaying = false;
  #position = 0;
  #progressedAt = 0;
  #picture = UNKNOWN;

  static get instance(): VideoAnalytics {
    shared ??= new VideoAnalytics();
    return shared;
  }

  static dispose(): void {
    shared = undefined;
  }

  get currentBitrate(): number {
    return this.#picture.bitrate;
  }

  loaded(height: number, width: number, bitrate: number): void {
    const loadTime = this.#loadingSince === undefined ? 0 : Date.now() - this.#loadingSince;
    this.#loadingSince = undefined;
    this.#picture = { height, width, bitrate };
    if (height > 0 && width > 0) this.#report(EVENTS.VIDEO_LOADED, loadTime);
  }

  /** `position` is in seconds. Also called on each progress event during playback. */
  play(position: number, isProgress = false): void {
    const now = Date.now();
    // Time since the last call: progress at 10,000 ms and again at 11,600 ms reports a wait of
    // 1600. After a pause #isPlaying is false, so the pause itself does not count as buffering.
    const wait = now - this.#progressedAt;
    this.#position = position;
    this.#progressedAt = now;
    if (!this.#isPlaying) this.#report(EVENTS.VIDEO_PLAY);
    else if (isProgress && wait > NOTICEABLE_MS) this.#report(EVENTS.VIDEO_BUFFERED, wait);
    this.#isPlaying = true;
  }

  pause(): void {
    if (this.#isPlaying) this.#report(EVENTS.VIDEO_PAUSE);
    this.#isPlaying = false;
  }

  /** In auto mode the quality changes during playback. */
  progress(height: number, width: number, bitrate: number): void {
    const { height: lastHeight, width: lastWidth, bitrate: lastBitrate } = this.#picture;
    // Without this check each call would send an event, even for an unchanged picture.
    if (height === lastHeight && width === lastWidth && bitrate === lastBitrate) return;
    this.#picture = { height, width, bitrate };
    this.#report(EVENTS.VIDEO_QUALITY_CHANGED, 0, { quality: 'auto' });
  }

  error(message: string): void {
    this.#report(EVENTS.VIDEO_ERROR, 0, { message });
  }

  #report(name: string, milliseconds = 0, data: Readonly<Record<string, unknown>> = {}): void {
    // The extra data comes last, so its fields win over the remembered ones.
    const details = { ...this.#picture, position: this.#position, ...data };
    EventSender.sendData(name, details, { [MeasureFields.Measure1]: milliseconds });
  }
}
