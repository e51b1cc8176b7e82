/**
 * A time in the sample data: an hour on another day, or minutes from now. Events of today always use minutes,
 * so that the same ones are past, live or upcoming at any hour.
 */
export type Moment = { readonly day: number; readonly hour: number } | { readonly minutes: number };

export const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export interface Clock {
  now(): number;
  /** When the service started. What lies some days or hours from then keeps its time. */
  readonly began: number;
  at(moment: Moment): number;
  /** Gives one event another time, wherever it is listed. */
  move(moment: Moment, time: number): void;
  /** When educators ended their classes before the time, by uid. The recordings are ready at once. */
  readonly endedClasses: Map<string, number>;
}

/** "Now" moves on once an hour after the start, so that times stay the same between requests. */
export function createClock(now = () => Date.now()): Clock {
  const began = Math.floor(now() / (5 * MINUTE)) * 5 * MINUTE;
  const moved = new WeakMap<Moment, number>();
  return {
    now,
    began,
    move: (moment, time) => void moved.set(moment, time),
    endedClasses: new Map(),
    at(moment) {
      const time = moved.get(moment);
      if (time !== undefined) return time;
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

/** Noon in India, where the service counts days. */
export function noonOf(clock: Clock, daysAgo: number): number {
  const today = Math.floor((clock.now() + 5.5 * HOUR) / DAY);
  return (today - daysAgo) * DAY + 6.5 * HOUR;
}

export const iso = (time: number) => new Date(time).toISOString();
