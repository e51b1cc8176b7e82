import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { ClassStartTimeout } from '@kovani/class-player/constants/limits';
import { MediaEvents } from './mediaEvents';

/**
 * Times a live class's start without the wait for the educator, so it begins paused. The canvas reports both
 * profiles when it shows the first slide.
 */
export class ClassStartTimer {
  readonly #classStart = EventSender.getOrCreateProfile('START_CLASS_SUCCESS_PROFILE');
  readonly #profiles = [this.#classStart, EventSender.getOrCreateProfile('CLICK_TO_VIEW_PROFILE')];
  #hasSucceeded = false;

  constructor() {
    this.pause();
    this.#classStart.ttl(ClassStartTimeout.Live).then(() => {
      if (this.#hasSucceeded) return;
      this.#classStart.classHasFailure = 0;
      EventSender.sendData(MediaEvents.CLASS_START_FAILURE, { ttlExpired: true, refreshed: true });
    });
  }

  pause(): void {
    if (!this.#hasSucceeded) for (const profile of this.#profiles) profile.pause();
  }

  resume(): void {
    if (!this.#hasSucceeded) for (const profile of this.#profiles) profile.resume();
  }

  succeed(): void {
    this.#hasSucceeded = true;
  }

  dispose(): void {
    for (const profile of this.#profiles) profile.reset();
  }
}
