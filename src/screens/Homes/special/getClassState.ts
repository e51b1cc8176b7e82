import { secondsBefore } from '@kovani/app/models/course/classStates';
import { readOptionalNumber, type UnknownRecord } from '@kovani/platform/read';

type BookClassState = 'Book' | 'Booked' | 'Watch';

/** The label of the page's one button now. A class that isn't scheduled yet can only be booked. */
export function getClassState(isBooked: boolean, lesson: UnknownRecord | undefined): BookClassState {
  const { live_at, seconds_before_live } = lesson ?? {};
  if (secondsBefore(live_at, readOptionalNumber(seconds_before_live)) === 0) return 'Watch';
  return isBooked ? 'Booked' : 'Book';
}
