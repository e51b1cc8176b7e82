import { daysBetween } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { isStreakToday, readStreakDay, streakToday } from '@kovani/app/utils/streakCalendar';

interface DailyTask {
  readonly date: string;
  readonly isCompleted: boolean;
  readonly percentage: number;
}

export interface MarkedDay extends DailyTask {
  readonly isToday: boolean;
  /** Part of the streak that is still running. */
  readonly isOngoing: boolean;
  readonly start: boolean;
  readonly end: boolean;
}

export function markDays(tasks: readonly DailyTask[]): readonly MarkedDay[] {
  const days: MarkedDay[] = [];
  // Backwards, because a day's marks depend on those of the next.
  for (const [index, task] of [...tasks.entries()].reverse()) {
    const [next] = days;
    const isToday = isStreakToday(task.date);
    days.unshift({
      ...task,
      isToday,
      isOngoing: task.isCompleted && (isToday || !next || next.isToday || next.isOngoing),
      start: task.isCompleted && !tasks[index - 1]?.isCompleted,
      end: task.isCompleted && !next?.isCompleted,
    });
  }
  return days;
}

interface StreakWeek {
  readonly sunday: Date;
  /** By weekday; a day that the history lacks is undefined. */
  readonly days: readonly (MarkedDay | undefined)[];
}

const addDays = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
const sundayOf = (date: Date) => addDays(date, -date.getDay());
const isInWeek = (date: Date | undefined, sunday: Date) =>
  date !== undefined && daysBetween(sundayOf(date), sunday) === 0;

/** Groups the days by calendar week. A learner who joined in the last week sees only that one. */
export function streakWeeks(tasks: readonly DailyTask[], dateJoined?: Date): readonly StreakWeek[] {
  const weeks: { sunday: Date; days: (MarkedDay | undefined)[] }[] = [];
  for (const day of markDays(tasks)) {
    const date = readStreakDay(day.date);
    if (!date) continue;
    let week = weeks.at(-1);
    if (!week || !isInWeek(date, week.sunday)) {
      week = { sunday: sundayOf(date), days: Array.from({ length: 7 }) };
      weeks.push(week);
    }
    week.days[date.getDay()] = day;
  }
  const last = weeks.at(-1);
  return last && isInWeek(dateJoined, last.sunday) ? [last] : weeks;
}

export const THIS_WEEK = 'This week';

export function weekLabel(sunday: Date): string {
  if (isInWeek(streakToday(), sunday)) return THIS_WEEK;
  const saturday = addDays(sunday, 6);
  const { formatMonthDateString } = DateTimeUtils;
  const end =
    saturday.getMonth() === sunday.getMonth() ? saturday.getDate() : formatMonthDateString(saturday);
  return `${formatMonthDateString(sunday)} - ${end}`;
}
