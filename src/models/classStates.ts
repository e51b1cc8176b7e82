import { DateTimeUtils } from '../utils/DateTimeUtils';

/** The states of a class, as the server numbers them. */
export const CLASS_STATES = { NOT_STARTED: 0, RUNNING: 10, ENDED: 20 } as const;

export const THREE_HOURS_MS = 10_800_000;

/** A class still waits for its educator long after its time: it didn't happen. */
export const wasNeverStarted = (state: unknown, startsAt: unknown, threshold = THREE_HOURS_MS) =>
  state === CLASS_STATES.NOT_STARTED && Date.now() - DateTimeUtils.getMillisFromIso(startsAt) > threshold;
