import { restorePlaybackSpeed } from '@kovani/class-player/controls/playbackOptions';
import { startDoubts } from '@kovani/class-player/doubts/startDoubts';
import { startHandouts } from '@kovani/class-player/handouts/startHandouts';
import { startNotes } from '@kovani/class-player/notes/startNotes';
import { startRaiseHand } from '@kovani/class-player/raise-hand/RaiseHandController';
import type { ClassFeature } from '@kovani/class-player/session/ClassProvider';
import { joinRoom } from '@kovani/class-player/sidebar/joinRoom';

/** Reactions that run on every class screen. They start before the source does. */
export const classFeatures: readonly ClassFeature[] = [
  joinRoom,
  startNotes,
  startHandouts,
  restorePlaybackSpeed,
  startDoubts,
  startRaiseHand,
];
