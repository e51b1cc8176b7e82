import { type DateTimeValue, daysBetween, readDate, shortMonth, twoDigits } from './calendar';
import { serverNow } from './serverTime';

const FULL_WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/**
 * The days of streaks, which the server counts. Abroad, its date changes hours before or after the phone's, so today is
 * what the responses call it.
 */
class StreakCalendar {
  /** How many days the server's date is ahead of the phone's. */
  #daysAhead = 0;

  /** Takes over the date from a response that says which day is today. */
  noteToday(today: DateTimeValue): void {
    const date = readDate(today);
    const days = date && daysBetween(new Date(serverNow()), date);
    // Time zones make no greater difference.
    if (days !== undefined && Math.abs(days) <= 1) this.#daysAhead = days;
  }

  /** For tests, which put the clock back. */
  forgetToday(): void {
    this.#daysAhead = 0;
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
