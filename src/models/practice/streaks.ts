import { daysBetween } from '@kovani/app/utils/calendar';
import { readStreakDay, streakToday } from '@kovani/app/utils/streakCalendar';
import { readFlag, readNumber, readText, type UnknownRecord } from '@kovani/platform/read';
import { goalPercentage } from '../rewards/streakWeek';

export const readPracticeDay = (day: UnknownRecord) => ({
  /** "YYYY-MM-DD". */
  start_date: readText(day.start_date),
  attempted: readNumber(day.attempted),
  threshold: readNumber(day.threshold),
  is_completed: readFlag(day.is_completed),
  xp: readNumber(day.xp),
  /** The length of the streak that ends on this day. */
  days: readNumber(day.days),
});

export type PracticeDay = ReturnType<typeof readPracticeDay>;

export interface StreakRun {
  /** Newest first. */
  readonly daily_tasks: readonly PracticeDay[];
  /** The streak's length, also while only its latest days have loaded. */
  readonly days: number;
}

/** Groups days, newest first, into streaks. Today joins the streak that ended yesterday. */
export function generatePracticeStreak(entries: readonly PracticeDay[]): readonly StreakRun[] {
  const [today] = entries;
  if (!today) return [];
  const todayCount = today.is_completed ? 1 : 0;
  const runs: StreakRun[] = [{ daily_tasks: [today], days: todayCount }];
  for (let index = 1; index < entries.length; ) {
    const length = Math.max(0, entries[index]?.days ?? 0);
    const days = entries.slice(index, index + length);
    if (index === 1) runs[0] = { daily_tasks: [today, ...days], days: todayCount + length };
    else if (length > 0) runs.push({ daily_tasks: days, days: length });
    index += length || 1;
  }
  return runs;
}

/** The share of the day's goal that is done, from 0 to 100. */
export const dayPercent = ({ attempted, threshold }: Pick<PracticeDay, 'attempted' | 'threshold'>) =>
  goalPercentage(attempted, threshold);

const recordOn = (records: readonly PracticeDay[], today: Date, offset: number) =>
  records.find(({ start_date }) => {
    const date = readStreakDay(start_date);
    return date && daysBetween(today, date) === offset;
  });

/** `records` are newest first. A streak lasts until a whole day has been missed. */
export function getTodayStreakDetails(records: readonly PracticeDay[], now = streakToday()) {
  const [today, yesterday] = [recordOn(records, now, 0), recordOn(records, now, -1)];
  const earlier = yesterday?.is_completed ? Math.max(1, yesterday.days) : 0;
  return {
    questionsAttemptedToday: today?.attempted ?? 0,
    streak: today?.is_completed ? Math.max(today.days, earlier + 1) : earlier,
  };
}

/** This week from Monday to Sunday; a day without practice has no `record`. */
export function getFullWeekStreaksArray(records: readonly PracticeDay[], today = streakToday()) {
  const sinceMonday = (today.getDay() + 6) % 7;
  return ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'].map((weekday, index) => ({
    weekday,
    isToday: index === sinceMonday,
    record: recordOn(records, today, index - sinceMonday),
  }));
}
