import { readNumber, type UnknownRecord } from '@kovani/platform/read';

type BookClassState = 'Book' | 'Booked' | 'Watch';

/** Seconds until the class begins, by the server's clock; Infinity while it isn't scheduled. */
export const secondsToStart = (lesson: UnknownRecord | undefined) =>
  lesson ? readNumber(lesson.seconds_before_live) : Infinity;

/** The label of the page's one button. */
export function getClassState(isBooked: boolean, secondsLeft: number): BookClassState {
  if (secondsLeft <= 0) return 'Watch';
  return isBooked ? 'Booked' : 'Book';
}
