import { steadyNow } from '@kovani/platform/device/steadyNow';
import { type DateTimeValue, daysBetween, readDate, shortMonth, twoDigits } from './calendar';
import { serverNow } from './serverTime';

const FULL_WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** The phone's date at a time on the clock of `steadyNow`. */
const dateAt = (time = steadyNow()) => new Date(serverNow() - steadyNow() + time);

/**
 * The days of streaks, which the server counts. Abroad, its date changes hours before or after the phone's, so today is
 * what the responses call it.
 */
class StreakCalendar {
  /** The phone's date when a response came, and by how many days the server's was ahead of it. */
  #noted?: { readonly phoneDate: Date; readonly daysAhead: number };

  /** Takes over the date from a response that says which day is today. */
  noteToday(today: DateTimeValue, servedAt?: number): void {
    const date = readDate(today);
    const phoneDate = dateAt(servedAt);
    const daysAhead = date && daysBetween(phoneDate, date);
    // Time zones make no greater difference.
    if (daysAhead !== undefined && Math.abs(daysAhead) <= 1) this.#noted = { phoneDate, daysAhead };
  }

  /**
   * Takes over the date from the newest record, if that is later than the phone's. An earlier one can mean that the
   * learner has done nothing today, so only `other` tells whether the server's date is behind.
   */
  noteNewest(day: DateTimeValue, other: StreakCalendar, servedAt?: number): void {
    const date = readDate(day);
    const phoneDate = dateAt(servedAt);
    const daysAhead = date && daysBetween(phoneDate, date);
    if (daysAhead !== undefined && daysAhead <= 1)
      this.#noted = { phoneDate, daysAhead: Math.max(daysAhead, Math.min(0, other.#daysAhead)) };
  }

  /** For tests, which put the clock back. */
  forgetToday(): void {
    this.#noted = undefined;
  }

  get #daysAhead(): number {
    // At the phone's midnight the server's date stays as it is, so that the two are the same again.
    const isSameDate = this.#noted && daysBetween(this.#noted.phoneDate, new Date(serverNow())) === 0;
    return isSameDate ? (this.#noted?.daysAhead ?? 0) : 0;
  }

  get today(): Date {
    const now = new Date(serverNow());
    return new Date(now.getFullYear(), now.getMonth(), now.getDate() + this.#daysAhead);
  }

  isToday(day: DateTimeValue): boolean {
    const date = readDate(day);
    return date !== undefined && daysBetween(date, this.today) === 0;
  }

  /** "Today", "Yesterday" or "Monday, Jan 05"; empty for an invalid date. */
  nameOf(day: DateTimeValue): string {
    const date = readDate(day);
    if (!date) return '';
    const recent = ['Today', 'Yesterday'][daysBetween(date, this.today)];
    return recent ?? `${FULL_WEEKDAYS[date.getDay()]}, ${shortMonth(date)} ${twoDigits(date.getDate())}`;
  }
}

// Apart, because one has dates and the other times, which abroad can fall on another date.
export const learningCalendar = new StreakCalendar();
export const practiceCalendar = new StreakCalendar();
