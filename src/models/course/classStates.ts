import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { serverNow } from '@kovani/app/utils/serverTime';

/** The server's class state codes. */
export const CLASS_STATES = { NOT_STARTED: 0, RUNNING: 10, ENDED: 20 } as const;

export const THREE_HOURS_MS = 10_800_000;

/** The class type of a prerecorded class. */
export const PRERECORDED_CLASS = 2;

/** A class counts as live from ten minutes before its start. */
export const LIVE_FROM_SECONDS = 600;

const { NOT_STARTED, RUNNING } = CLASS_STATES;

/**
 * Seconds until the start, 0 after it. `counted` is the server's count, which is wrong a second later: it only stands
 * in for a missing start time.
 */
export function secondsBefore(startsAt: unknown, counted?: number): number | undefined {
  const left = DateTimeUtils.getMillisFromIso(startsAt) - serverNow();
  return Number.isNaN(left) ? counted : Math.max(0, Math.ceil(left / 1000));
}

/** Whether a class or test runs now by its start time. `length` is in milliseconds. */
export function isRunning(startsAt: unknown, length = THREE_HOURS_MS): boolean {
  const sinceStart = serverNow() - DateTimeUtils.getMillisFromIso(startsAt);
  return sinceStart >= 0 && sinceStart < length;
}

/** Whether a class is live now that was, or wasn't, when the server was asked, `age` milliseconds ago. */
export const isStillOrNowLive = (
  wasLive: boolean,
  startsAt: unknown,
  age: number,
  length = THREE_HOURS_MS,
) => (wasLive ? age < THREE_HOURS_MS : isRunning(startsAt, Math.min(age, length)));

/** True if the class was still not started long after its start time. `age` is the record's. */
export const wasNeverStarted = (
  state: unknown,
  startsAt: unknown,
  { threshold = THREE_HOURS_MS, age = 0 } = {},
): boolean =>
  state === NOT_STARTED && serverNow() - age - DateTimeUtils.getMillisFromIso(startsAt) > threshold;

interface ClassTiming {
  readonly state: number | undefined;
  readonly startsAt: unknown;
  /** The server's count. */
  readonly secondsBeforeLive: number | undefined;
  readonly videoUrl: string;
  /** Milliseconds since the record was requested. */
  readonly age?: number;
}

export function isClassLive(timing: ClassTiming): boolean {
  const { state, startsAt, secondsBeforeLive, videoUrl, age = 0 } = timing;
  const secondsLeft = secondsBefore(startsAt, secondsBeforeLive) ?? Infinity;
  if (videoUrl || secondsLeft > LIVE_FROM_SECONDS) return false;
  if (state === NOT_STARTED) return DateTimeUtils.getTimeLeft(startsAt) > -THREE_HOURS_MS / 1000;
  // An older record can't tell whether the class still runs.
  return state === RUNNING && age < THREE_HOURS_MS;
}
