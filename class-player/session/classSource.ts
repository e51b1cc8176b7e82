import type { VideoBinding } from '@kovani/class-player/video/videoBinding';
import type { ClassResult } from './classProps';

/** The learner's microphone connection, for a raised hand or a mentoring session. */
export interface ClassCall {
  start(callbacks: {
    onLearnerConnect(): void;
    onEducatorDisconnect(): void;
    /** The learner can't be heard, and nothing is retried. */
    onFailure(): void;
    /** Whether the educator is speaking. */
    onTalking?(isTalking: boolean): void;
  }): void;
  end(): void;
  setMuted(isMuted: boolean): void;
}

/** Where a class's video and events come from: the gateway, a low-latency stream or a recording. */
export interface ClassSource {
  readonly video: VideoBinding;
  readonly call?: ClassCall;
  /** The learner has paused the video, so nothing else resumes it. */
  readonly isPausedByLearner: boolean;
  start(): Promise<void>;
  /** The learner pauses. Only needed where the class goes on meanwhile. */
  pause?(): void;
  /** The position is in video seconds. */
  seek(position: number): void;
  goLive?(): void;
  /** Switches the educator's picture on or off. */
  toggleVideo(): void;
  /** While nobody watches or hears the class, only what brings the learner back at once is worth its data. */
  setAway(isAway: boolean): void;
  /** The source's own fields of the result that the app gets when the class closes. */
  exitResult(): ClassResult | undefined;
  dispose(): void;
}
