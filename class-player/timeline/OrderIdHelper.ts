import { NOT_PLACED } from '@kovani/class-player/store/models/learnerNote';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import type { SyncPoint } from './EventLists';
import type { PreProcessor } from './PreProcessor';

/** Translates between the ordering ids that notes are stored with and times of the class. */
export class OrderIdHelper {
  readonly #timeline: PreProcessor;
  #latestOrderId = 0;
  #startedAt = 0;

  constructor(timeline: PreProcessor) {
    this.#timeline = timeline;
  }

  /** The sync point that the class has reached; 0 before any. */
  get latestOrderId(): number {
    return this.#latestOrderId;
  }

  /** The timeline time of the class's start; only a live class needs it. */
  setStartedAt(time: number): void {
    this.#startedAt = time;
  }

  setSyncEventData({ orderId }: SyncPoint): void {
    if (orderId === this.#latestOrderId) return;
    this.#latestOrderId = orderId;
    PlayerEventBus.send({ type: 'TimeSyncEvent', data: { latestOrderId: orderId } });
  }

  /** Takes the sync point that was reached last at this timeline time. */
  reach(time: number): void {
    const point = this.#timeline.getSeekedSyncEvent(time);
    if (point) this.setSyncEventData(point);
  }

  /** Follows a recording, whose position is in seconds. */
  setVideoCurrentTime(position: number): void {
    this.reach(position * 1000);
  }

  /** In timeline milliseconds. An id from before the first sync point lies at the start of the class. */
  getTimeStampFromOrderId(id: number): number {
    const points = this.#timeline.syncEvents;
    const next = points.findIndex(({ orderId }) => orderId >= id);
    if (next < 0) return NOT_PLACED;
    return points[points[next]?.orderId === id ? next : next - 1]?.time ?? this.#startedAt;
  }

  /** When the slide was first shown, in seconds since the start of the class. */
  getTimeStampFromSlideUid(slideUid: string): number {
    const startTime = this.#timeline.slidesList.find(({ uid }) => uid === slideUid)?.startTime ?? null;
    return startTime === null ? NOT_PLACED : Math.max(0, startTime - this.#startedAt) / 1000;
  }
}
