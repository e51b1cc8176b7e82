import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

/** The server's class state codes. */
export const CLASS_STATES = { NOT_STARTED: 0, RUNNING: 10, ENDED: 20 } as const;

export const THREE_HOURS_MS = 10_800_000;

/** True if the class is still not started long after its start time. */
export const wasNeverStarted = (state: unknown, startsAt: unknown, threshold = THREE_HOURS_MS) =>
  state === CLASS_STATES.NOT_STARTED && Date.now() - DateTimeUtils.getMillisFromIso(startsAt) > threshold;

/** The class type of a prerecorded class. */
export const PRERECORDED_CLASS = 2;

/** A class counts as live from ten minutes before its start. */
export const LIVE_FROM_SECONDS = 600;

const { NOT_STARTED, RUNNING } = CLASS_STATES;

interface ClassTiming {
  readonly state: number | undefined;
  readonly startsAt: unknown;
  readonly secondsBeforeLive: number | undefined;
  readonly videoUrl: string;
}

export function isClassLive({ state, startsAt, secondsBeforeLive, videoUrl }: ClassTiming): boolean {
  if (state === NOT_STARTED && DateTimeUtils.getTimeLeft(startsAt) <= -THREE_HOURS_MS / 1000) return false;
  return (
    secondsBeforeLive !== undefined &&
    secondsBeforeLive <= LIVE_FROM_SECONDS &&
    !videoUrl &&
    (state === NOT_STARTED || state === RUNNING)
  );
}
