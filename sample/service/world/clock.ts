/**
 * A time in the world: a clock time some days from today, or minutes from the moment the world began.
 * Nothing but the latter ever falls on today, so that what is past and what is to come does not depend
 * on the hour.
 */
export type Moment = { readonly day: number; readonly hour: number } | { readonly minutes: number };

export const MINUTE = 60_000;
export const DAY = 24 * 60 * MINUTE;

export interface Clock {
  now(): number;
  at(moment: Moment): number;
}

export function createClock(now: () => number = Date.now): Clock {
  const began = Math.floor(now() / (5 * MINUTE)) * 5 * MINUTE;
  return {
    now,
    at(moment) {
      if ('minutes' in moment) {
        // A service that runs for days shows each day what it showed on the first.
        const daysSince = Math.floor((now() - began) / DAY);
        return began + daysSince * DAY + moment.minutes * MINUTE;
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
