import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

/** The states of a class, as the server numbers them. */
export const CLASS_STATES = { NOT_STARTED: 0, RUNNING: 10, ENDED: 20 } as const;

export const THREE_HOURS_MS = 10_800_000;

/** A class still waits for its educator long after its time: it didn't happen. */
export const wasNeverStarted = (state: unknown, startsAt: unknown, threshold = THREE_HOURS_MS) =>
  state === CLASS_STATES.NOT_STARTED && Date.now() - DateTimeUtils.getMillisFromIso(startsAt) > threshold;

/** The type of a class that was recorded beforehand, without a live part. */
export const PRERECORDED_CLASS = 2;

/** From ten minutes before its start a class counts as live. */
export const LIVE_FROM_SECONDS = 600;

const { NOT_STARTED, RUNNING } = CLASS_STATES;

interface ClassMoment {
  readonly state: number | undefined;
  readonly startsAt: unknown;
  readonly secondsBeforeLive: number | undefined;
  readonly videoUrl: string;
}

export function isClassLive({ state, startsAt, secondsBeforeLive, videoUrl }: ClassMoment): boolean {
  if (state === NOT_STARTED && DateTimeUtils.getTimeLeft(startsAt) <= -THREE_HOURS_MS / 1000) return false;
  return (
    secondsBeforeLive !== undefined &&
    secondsBeforeLive <= LIVE_FROM_SECONDS &&
    !videoUrl &&
    (state === NOT_STARTED || state === RUNNING)
  );
}
