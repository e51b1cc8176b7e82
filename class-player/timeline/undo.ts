import { DRAWING_MODE } from '@kovani/class-player/constants/wire';
import type { BoardAction, SlideEvent } from './slides';

const UNDOABLE: ReadonlySet<BoardAction['type']> = new Set(['down', 'delete', 'paste', 'correct', 'select']);

/** Marks the newest stroke or object operation as undone, and the highlighter strokes that followed it. */
export function undoLastOperation(events: readonly SlideEvent[], undoneAt: number): void {
  for (let at = events.length - 1; at >= 0; at--) {
    const event = events[at];
    if (!event || event.undoneAt !== undefined || !UNDOABLE.has(event.action.type)) continue;
    event.undoneAt = undoneAt;
    const { action } = event;
    if (action.type !== 'down' || action.object.mode !== DRAWING_MODE.HIGHLIGHTER) return;
  }
}

/** Marks every event of the newest action as undone. */
export function undoLastAction(events: readonly SlideEvent[], undoneAt: number): void {
  let aId: unknown;
  for (let at = events.length - 1; at >= 0; at--) {
    const event = events[at];
    if (event?.aId === undefined || event.undoneAt !== undefined) continue;
    aId ??= event.aId;
    if (event.aId !== aId) return;
    event.undoneAt = undoneAt;
  }
}
