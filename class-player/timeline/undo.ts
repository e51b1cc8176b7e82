import { DRAWING_MODE } from '@kovani/class-player/constants/wire';
import type { BoardAction, SlideEvent } from './slides';

const UNDOABLE: ReadonlySet<BoardAction['type']> = new Set([
  'down',
  'blank',
  'delete',
  'paste',
  'correct',
  'select',
]);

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

/** Marks the newest action as undone: its last event, and those right before it with the same action id. */
export function undoLastAction(events: readonly SlideEvent[], undoneAt: number): void {
  for (let at = events.length - 1; at >= 0; at--) {
    const event = events[at];
    if (event?.aId === undefined || event.undoneAt !== undefined) continue;
    event.undoneAt = undoneAt;
    if (events[at - 1]?.aId !== event.aId) return;
  }
}
