import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';

interface Choice {
  readonly label: string;
  /** In milliseconds. */
  readonly value: number;
}

const DAYS = 14;
const FIRST_MINUTE = 6 * 60;
const HALF_HOURS = Array.from({ length: 36 }, (_, index) => FIRST_MINUTE + index * 30);
const USUAL_MINUTE = 9 * 60;

/** A time on the same calendar day, some days later. */
function at(day: number, minute: number, daysLater = 0): number {
  const date = new Date(day);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + daysLater, 0, minute).getTime();
}

export const midnightOf = (time: number) => at(time, 0);

/** The half hours of a day that are still to come, without the night. */
export const timeChoices = (day: number, now: number): readonly Choice[] =>
  HALF_HOURS.map((minute) => at(day, minute))
    .filter((time) => time > now)
    .map((time) => ({ label: DateTimeUtils.formatTime(time), value: time }));

/** The midnights of today, unless it is nearly over, and of the next days. */
export const dayChoices = (now: number): readonly Choice[] =>
  Array.from({ length: DAYS }, (_, index) => at(now, 0, index))
    .map((value, index) => ({
      label: ['Today', 'Tomorrow'][index] ?? DateTimeUtils.formatDateWeek(value),
      value,
    }))
    .filter(({ value }) => timeChoices(value, now).length > 0);

/** The same time on another day, or that day's first choice if it has passed. Starts with 9 AM. */
export function moveToDay(time: number | undefined, day: number, now: number): number | undefined {
  const old = time === undefined ? undefined : new Date(time);
  const moved = at(day, old ? old.getHours() * 60 + old.getMinutes() : USUAL_MINUTE);
  return moved > now ? moved : timeChoices(day, now)[0]?.value;
}
