/*
 * Turns the learner's stored rank record into leaderboard rows, one for each period, and selects
 * the row asked for.
 */
import { WatchTimeLeaderboardUser } from '@kovani/app/models/leaders';
import { cachedByRecord } from '@kovani/app/models/modelOf';
import { isRecord, readRecord } from '@kovani/platform/read';
import { selectMyRank } from './selectors';
import type { ProfileRootState } from './state';

type RankPeriod = 'TODAY' | '7DAY' | '30DAYS';

/**
 * Builds all three rows together and caches them by record, so repeated selections give the same
 * row object.
 */
const rowsOf = cachedByRecord(({ leaderboard, streak, user }) => {
  const row = (period: RankPeriod) => {
    const standing = readRecord(leaderboard)[period];
    // Streak and user are shared by the periods and override fields of the same name in the
    // standing.
    return isRecord(standing) ? new WatchTimeLeaderboardUser({ ...standing, streak, user }) : undefined;
  };
  return { TODAY: row('TODAY'), '7DAY': row('7DAY'), '30DAYS': row('30DAYS') };
});

/** The signed-in learner as a row of a goal's learning-minutes leaderboard. */
export const selectOwnLeaderRow = (state: ProfileRootState, goalUid: string, period: RankPeriod) =>
  rowsOf(selectMyRank(state, goalUid))[period];
