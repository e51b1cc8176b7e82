import { type LearnerNoteRecord, shownNotes } from '@kovani/class-player/store/models/learnerNote';

export const THUMB_SIZE = 12;

interface SeekFacts {
  readonly isAtLiveEdge: boolean;
  readonly duration: number;
}

/** The thumb's position in seconds. */
export function shownPosition(facts: SeekFacts, position: number): number {
  if (!Number.isFinite(facts.duration)) return 0;
  return facts.isAtLiveEdge ? facts.duration : Math.min(position, facts.duration);
}

/**
 * A jump starts where the video plays, which near the live edge isn't where the thumb is. One that would leave
 * the video is ignored, not shortened.
 */
export function jumpTarget(duration: number, position: number, seconds: number): number | undefined {
  const target = Math.floor(position) + seconds;
  return target >= 0 && target <= duration ? target : undefined;
}

/** One note per sync point, earliest first. */
export const notesToMark = (notes: readonly LearnerNoteRecord[]): readonly LearnerNoteRecord[] =>
  [...new Map(shownNotes(notes).map((note) => [note.ordering_id, note])).values()].sort(
    (one, other) => one.ordering_id - other.ordering_id,
  );
