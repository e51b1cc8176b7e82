import { getWeekIndex, weekArrSetup } from '@kovani/app/utils/dateTexts';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';

/** Today's progress towards the daily watch goal, and the streak it belongs to. */
export class StreakStatus {
  readonly completedDays: number;
  /** Today, such as "Mon". */
  readonly weekDay: string;
  readonly date: string;
  readonly todayWatchedSec: number | undefined;
  readonly todayThresholdSec: number | undefined;
  readonly todayCompleted: boolean;
  /** Can exceed 100. */
  readonly completedPercentage: number;
  readonly multiplier: number;
  /** Today's index within the streak. */
  readonly currentDay: number;
  /** The weekdays, starting with the first day of the streak's current week. */
  readonly streakDayArray: readonly string[];
  readonly totalDays: number;
  readonly creditsEarned: number | undefined;

  constructor(record: UnknownRecord = {}) {
    this.completedDays = readNumber(record.days);
    this.weekDay = readText(record.weekday);
    this.date = readText(record.date);
    this.todayWatchedSec = readOptionalNumber(record.duration);
    this.todayThresholdSec = readOptionalNumber(record.threshold);
    this.todayCompleted = readFlag(record.is_completed);
    this.completedPercentage = readNumber(record.percentage_completed);
    this.multiplier = readNumber(record.multiplier);
    const streak = { days: this.completedDays, is_completed: this.todayCompleted, weekday: this.weekDay };
    this.currentDay = getWeekIndex(streak);
    this.streakDayArray = weekArrSetup(streak);
    this.totalDays = Math.trunc(readNumber(record.total_days));
    const credits = readOptionalNumber(record.credits_to_earn);
    this.creditsEarned = credits === undefined ? undefined : Math.trunc(credits);
  }

  getGenericAnalyticsData(): UnknownRecord {
    return {};
  }
}
