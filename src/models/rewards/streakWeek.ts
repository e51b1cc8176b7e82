import { isStreakToday } from '@kovani/app/utils/streakCalendar';

type Slot = { readonly day: number; readonly date: string } | undefined;

/** Numbers a streak's seven slots. The current one is today's, or else the first that is still to come. */
export function numberSlots(slots: readonly Slot[]) {
  let number = 0;
  let current = 0;
  return slots.map((slot) => {
    number = slot ? slot.day : number + 1;
    if (slot ? isStreakToday(slot.date) : current === 0) current = number;
    return { number, isCurrent: number === current };
  });
}

/** Rounded up, since whoever stops a minute early loses the streak. */
export const minutesLeft = (doneSeconds: number, goalSeconds: number) =>
  Math.max(0, Math.ceil((goalSeconds - doneSeconds) / 60));

export const goalPercentage = (done: number, threshold = 0) =>
  threshold > 0 ? Math.min(100, Math.floor((100 * done) / threshold)) : 0;
