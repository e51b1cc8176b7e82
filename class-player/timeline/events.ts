import { EVENTS } from '@kovani/class-player/constants/wire';
import {
  isRecord,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** One entry of a class's timeline, as the educator's app sent it. */
export interface ClassEvent {
  /** One of `PLUGINS`. */
  readonly plugin: string;
  /** Its `e` is one of `EVENTS`. */
  readonly data: UnknownRecord;
  /**
   * Timeline milliseconds: the class clock in a live class, the time since the start in a recording. Only places
   * the event: the order is that of arrival. NaN until it is placed, if it names none.
   */
  readonly time: number;
  /** The class clock when it was sent. */
  readonly ct: number;
  /** Its place in the recording, in milliseconds; 0 for a live event that names none. */
  readonly recordingTime: number;
}

/** Parses an event where it enters the player. */
export function readClassEvent(raw: unknown, isLive: boolean): ClassEvent | undefined {
  if (!isRecord(raw)) return undefined;
  const plugin = readText(raw.plugin);
  const ct = readOptionalNumber(raw.ct);
  const microseconds = readOptionalNumber(raw.p_time);
  const recordingTime = (microseconds ?? 0) / 1000;
  if (!plugin) return undefined;
  // Event files shorten `data` to `d`.
  const data = readRecord(raw.data ?? raw.d);
  const time = (isLive ? ct : microseconds && recordingTime) ?? Number.NaN;
  return { plugin, data, time, ct: ct ?? 0, recordingTime };
}

/** About ten seconds of writing. */
const LOOK_AHEAD = 100;

const timeInRecording = (raw: unknown) => (readOptionalNumber(readRecord(raw).p_time) ?? Number.NaN) / 1000;

/**
 * Reads one of a recording's events. A time that contradicts the order, which lies before the previous event or ahead
 * of much later ones, gives way to that of the previous event.
 */
export function readRecordedEvent(
  rawEvents: readonly unknown[],
  place: number,
  previous: number,
): ClassEvent | undefined {
  const event = readClassEvent(rawEvents[place], false);
  if (!event) return undefined;
  // Two of them, since one can be odd itself.
  const later = Math.min(place + LOOK_AHEAD, rawEvents.length - 1);
  const isAhead =
    event.time > timeInRecording(rawEvents[later]) && !(event.time <= timeInRecording(rawEvents[later - 1]));
  if (event.time >= previous && !isAhead) return event;
  return { ...event, time: previous, recordingTime: previous };
}

/** The event's name; pings and the camera-only switch nest it one level deeper. */
export const eventName = ({ data }: ClassEvent): unknown => readRecord(optional(data).data).e ?? data.e;

/** The handout that an added slide belongs to; empty for any other event. */
export const handoutOfAddedSlide = ({ data }: ClassEvent): string =>
  data.e === EVENTS.ADD_SLIDE ? readText(readRecord(data.meta).hId) : '';

/** How many entries of a list in time order lie at or before the time. */
export function countUntil(list: readonly { readonly time: number }[], time: number): number {
  let [low, high] = [0, list.length];
  while (low < high) {
    const middle = (low + high) >>> 1;
    if ((list[middle]?.time ?? 0) <= time) low = middle + 1;
    else high = middle;
  }
  return low;
}

export const lastAtOrBefore = <Entry extends { readonly time: number }>(
  list: readonly Entry[],
  time: number,
) => list[countUntil(list, time) - 1];
