/**
 * A time in the world: a clock time some days from today, or minutes from now. Nothing but the latter ever
 * falls on today, so that what is past, live and to come does not depend on the hour.
 */
export type Moment = { readonly day: number; readonly hour: number } | { readonly minutes: number };

export const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export interface Clock {
  now(): number;
  at(moment: Moment): number;
  /** Classes that their educator has ended early, by uid. Their recordings are ready at once. */
  readonly endedClasses: Set<string>;
}

/** Minutes from now are counted from the latest full hour of the world's run, so that times are stable. */
export function createClock(now = () => Date.now()): Clock {
  const began = Math.floor(now() / (5 * MINUTE)) * 5 * MINUTE;
  return {
    now,
    endedClasses: new Set(),
    at(moment) {
      if ('minutes' in moment) {
        const hoursSince = Math.floor((now() - began) / HOUR);
        return began + hoursSince * HOUR + moment.minutes * MINUTE;
      }
      const today = new Date(now());
      const whole = Math.floor(moment.hour);
      const minutes = Math.round((moment.hour - whole) * 60);
      return new Date(
        today.getFullYear(),
        today.getMonth(),
        today.getDate() + moment.day,
        whole,
        minutes,
      ).getTime();
    },
  };
}

export const iso = (time: number) => new Date(time).toISOString();
