import { readLevel } from '@kovani/app/models/practice/level';
import { readPracticeDay } from '@kovani/app/models/practice/streaks';
import { practiceStreakPath, xpLeaderboardPath } from '@kovani/app/services/endpoints/practice';
import { readOptionalNumber, readOptionalText, readRecord, readText } from '@kovani/platform/read';
import { pagedList } from '../../lists/pagedList';

/** A goal's days of practice, newest first. */
export const practiceDays = pagedList({
  name: 'practiceStreak',
  request: 'practiceSet/FETCH_STREAK',
  url: practiceStreakPath,
  // The id keeps a day in place when the list is updated.
  readRow: (day) => ({ ...readPracticeDay(day), id: readText(day.start_date) }),
});

export const practiceLeaderboard = pagedList({
  name: 'practiceLeaderboard',
  request: 'practiceSet/FETCH_LEADERBOARD',
  url: (goalUid: string, duration: number) => xpLeaderboardPath(goalUid, duration),
  readRow(row) {
    const { username, first_name, last_name, avatar } = readRecord(row.user);
    return {
      username: readText(username),
      name: `${readText(first_name)} ${readText(last_name)}`.trim() || readText(username),
      avatar: readOptionalText(avatar),
      level: readLevel(row.level),
      percentile: readOptionalNumber(row.percentile),
      score: readOptionalNumber(row.score),
    };
  },
});
