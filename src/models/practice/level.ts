import {
  readNumber,
  readOptionalText,
  readPath,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { readPracticeDay } from './streaks';

/** The accent of practice screens, and of topics and levels that have no colour. */
export const PRACTICE_COLOR = '#15B4BB';

export function readLevel(value: unknown) {
  const level = readRecord(value);
  return {
    /** From 1; 0 if unknown. */
    index: readNumber(level.index),
    color_code: readText(level.color_code) || PRACTICE_COLOR,
    current_threshold: readNumber(level.current_threshold),
    /** 0 at the top level. */
    next_threshold: readNumber(level.next_threshold),
  };
}

export function readLevelDetails(response: unknown) {
  const details = readRecord(response);
  return {
    xp: readNumber(details.xp),
    level: readLevel(details.level),
    /** Newest first. Days without practice may be missing. */
    daily_streaks: readRecords(readPath(details, 'practice_streak.daily_streaks')).map(readPracticeDay),
    /** The daily question goal; not positive if the learner has set none. */
    streak_threshold: readNumber(details.streak_threshold, -1),
    weekPercentile: readNumber(details['7_day_percentile']),
    dataKey: readOptionalText(details.dataKey),
  };
}

export type LevelDetails = ReturnType<typeof readLevelDetails>;

export function levelPercent({ xp, level }: Pick<LevelDetails, 'xp' | 'level'>): number {
  const span = level.next_threshold - level.current_threshold;
  return span > 0 ? Math.round((100 * (xp - level.current_threshold)) / span) : 0;
}
