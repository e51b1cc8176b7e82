/*
 * Builds timeline events by hand and plays them on a TimelinePlayer, so that a test needs no
 * recorded class. The builders for the board, the canvas and the controls all wrap their data with
 * rawEvent; receiveAll then reads each event and hands it to a player such as createTimelinePlayer
 * makes.
 */
import { EVENTS, PLUGINS } from '@kovani/class-player/constants/wire';
import { toClassData } from '@kovani/class-player/roots/classData';
import { createClassReducer } from '@kovani/class-player/store/classState';
import { createPlayerStore } from '@kovani/class-player/store/playerStore';
import type { TimelineKind } from '@kovani/class-player/timeline/controlEvents';
import { readClassEvent } from '@kovani/class-player/timeline/events';
import { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import type { UnknownRecord } from '@kovani/platform/read';

/** Raw timeline events, with both clocks at `time` milliseconds. */
export const rawEvent = (time: number, plugin: string, data: UnknownRecord) => ({
  plugin,
  data,
  ct: time,
  p_time: time * 1000,
});

export const onBoard = (time: number, data: UnknownRecord) =>
  rawEvent(time, PLUGINS.DrawingBoardControls, data);

/**
 * The data sits one level deeper here, beside `id`. What a stroke gets as `more` therefore lands
 * in the inner data and can't change `id`, which stays 0.
 */
export const onCanvas = (time: number, data: UnknownRecord, id = 0) =>
  rawEvent(time, PLUGINS.CanvasWrapper, { id, data });

export const control = (time: number, data: UnknownRecord) => rawEvent(time, PLUGINS.Control, data);

/** A horizontal stroke across the middle of the first slide, at height `y`. */
export const stroke = (time: number, oid: string, y = 0.5, more: UnknownRecord = {}) => [
  onCanvas(time, { e: EVENTS.DOWN, oid, p: { x: 0.4, y }, ...more }),
  onCanvas(time, { e: EVENTS.MOVE, p: { x: 0.5, y }, ...more }),
  onCanvas(time, { e: EVENTS.UP, p: { x: 0.6, y }, ...more }),
];

/** A timeline player on a class store of its own. */
export function createTimelinePlayer(kind: TimelineKind, lessonData = {}): TimelinePlayer {
  // Every kind but 'live' counts as a replay.
  const store = createPlayerStore(createClassReducer(toClassData({ replay: kind !== 'live' }, lessonData)));
  return new TimelinePlayer(store, kind);
}

export function receiveAll(player: TimelinePlayer, rawEvents: readonly unknown[]): void {
  for (const raw of rawEvents) {
    // An event that the reader doesn't accept is skipped without an error, so a malformed one
    // shows only by its missing effect.
    const event = readClassEvent(raw, true);
    if (event) player.receive(event);
  }
}
