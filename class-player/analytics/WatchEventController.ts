import { liveClass } from '@kovani/platform/host';
import { attempt } from '@kovani/platform/telemetry/hostAnalytics';
import { TimingProfile } from './TimingProfile';

const TICK_MS = 400;

/**
 * Reports watch progress to the host app, at most once per second of playback. A live class counts as playing
 * from `onLive` to `onOffline`. Times are in milliseconds unless stated otherwise.
 */
export class WatchEventController {
  readonly #clock = new TimingProfile();
  #ticker: ReturnType<typeof setInterval> | undefined;
  #reportedSeconds = 0;
  #playedTill = 0;
  #reportedTill = 0;
  #durationSeconds = 0;
  #startedAt: number | undefined;
  #isBehindLive = false;

  constructor(
    private readonly lessonUid: string,
    private readonly isReplay: boolean,
    private readonly goalUid = '',
    /** The class's clock, which `updateStartTime` uses, too. */
    private readonly now: () => number = Date.now,
  ) {}

  onConnected(): void {
    this.#report('connected');
  }

  onLive(): void {
    this.startSendingWatchEvent();
    this.#clock.resume();
  }

  onOffline(): void {
    this.#clock.pause();
  }

  onLiveDvrSwitch(isBehindLive: boolean): void {
    this.#isBehindLive = isBehindLive;
  }

  updateStartTime(startedAt: number): void {
    this.#startedAt = startedAt;
  }

  /** Starts tracking a recording; repeated calls are ignored. */
  startSendingWatchEvent(): void {
    if (this.#ticker !== undefined) return;
    this.#clock.start();
    this.#ticker = setInterval(() => this.#reportWatched(), TICK_MS);
  }

  onPlay(): void {
    this.#clock.resume();
    this.#report('play');
  }

  onPause(): void {
    this.#clock.pause();
    this.#report('pause');
  }

  setVideoDuration(seconds: number): void {
    this.#durationSeconds = seconds;
  }

  updatePlayedTillTime(playedTill: number): void {
    this.#playedTill = playedTill;
  }

  destroy(): void {
    // Seeking while paused is reported by no other event, yet the class should resume there.
    if (this.isReplay && this.#playedTill !== this.#reportedTill) this.#report('pause');
    clearInterval(this.#ticker);
    this.#clock.end();
  }

  #reportWatched(): void {
    const seconds = Math.floor(this.#clock.elapsed / 1000);
    if (seconds <= this.#reportedSeconds) return;
    this.#reportedSeconds = seconds;
    this.#report('watched');
  }

  #report(type: 'connected' | 'play' | 'pause' | 'watched'): void {
    const liveTime = this.#startedAt === undefined ? undefined : this.now() - this.#startedAt;
    const event = {
      type,
      lesson_uid: this.lessonUid,
      goal_uid: this.goalUid,
      is_replay: this.isReplay,
      is_behind_live: this.#isBehindLive,
      played_till: this.#isBehindLive ? this.#playedTill : (liveTime ?? this.#playedTill),
      watched_seconds: this.#reportedSeconds,
      duration_seconds: this.#durationSeconds,
    };
    this.#reportedTill = this.#playedTill;
    attempt(() => liveClass.sendWatchEvent?.(event));
  }
}
