import {
  isRecord,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

/** One entry of a class's timeline, as the educator's app sent it. */
export interface ClassEvent {
  /** One of `PLUGINS`. */
  readonly plugin: string;
  /** Its `e` is one of `EVENTS`. */
  readonly data: UnknownRecord;
  /** Timeline milliseconds: the class clock in a live class, the time since the start in a recording. */
  readonly time: number;
  /** The class clock when it was sent. */
  readonly ct: number;
}

/** Parses an event where it enters the player; one without a time or a plugin has no place on the timeline. */
export function readClassEvent(raw: unknown, isLive: boolean): ClassEvent | undefined {
  if (!isRecord(raw)) return undefined;
  const plugin = readText(raw.plugin);
  const ct = readOptionalNumber(raw.ct);
  const microseconds = readOptionalNumber(raw.p_time);
  const time = isLive ? ct : microseconds && microseconds / 1000;
  return plugin && time !== undefined ? { plugin, data: readRecord(raw.data), time, ct: ct ?? 0 } : undefined;
}
