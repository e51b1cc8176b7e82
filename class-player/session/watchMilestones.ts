/*
 * Measures playing time with one profile per milestone and reports when a profile reaches its
 * limit. The session's play state starts, resumes and pauses the profiles, and its scope ends
 * them.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { sessionEvents } from '@kovani/class-player/analytics/names/sessionNames';
import type { TimingProfile } from '@kovani/class-player/analytics/TimingProfile';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { Scope } from '@kovani/class-player/utils/Scope';
import type { ClassScreenProps } from './classProps';
import { sendWatchMilestone } from './sessionAnalytics';

/**
 * Profile name, playing time in milliseconds and event: 300,000 is 5 minutes, 900,000 is 15.
 */
const MILESTONES = [
  ['WATCH_TIME_5_MINS', 300_000, sessionEvents.SUCCESSFUL_WATCHTIME_5_MINS],
  ['WATCH_TIME_15_MINS', 900_000, sessionEvents.SUCCESSFUL_WATCHTIME_15_MINS],
] as const;

interface Session {
  readonly state: ClassState;
  readonly scope: Scope;
  readonly props: ClassScreenProps;
  watch<Value>(select: (state: ClassState) => Value, handler: (value: Value) => void): void;
}

/** Counts the time watched, without pauses, and reports each milestone once. */
export class WatchMilestones {
  /**
   * Turns true at the first milestone reached and is never reset here.
   */
  isFiveMinSV = false;
  #profiles: readonly TimingProfile[] = [];

  constructor(private readonly session: Session) {}

  follow(): void {
    const { session } = this;
    session.watch(
      ({ video, screen, classData }) => video.isVideoPlaying && (classData.isReplay || screen.hasClassLoaded),
      (isPlaying) => (isPlaying ? this.#startWatchtimeProfile() : this.#pause()),
    );
    // Reads the field at disposal, so profiles created after this call are ended too.
    session.scope.add(() => {
      for (const profile of this.#profiles) profile.end();
    });
  }

  #startWatchtimeProfile(): void {
    // Profiles are created on the first play only. Later plays just resume them, so each limit has
    // a single handler and is reported once.
    if (this.#profiles.length === 0) {
      this.#profiles = MILESTONES.map(([name, after, event]) => {
        const profile = EventSender.getOrCreateProfile(name);
        profile.start();
        profile.ttl(after).then(() => {
          this.isFiveMinSV = true;
          sendWatchMilestone(event, this.session.props, this.session.state.classData);
        });
        return profile;
      });
    }
    for (const profile of this.#profiles) profile.resume();
  }

  #pause(): void {
    for (const profile of this.#profiles) profile.pause();
  }
}
