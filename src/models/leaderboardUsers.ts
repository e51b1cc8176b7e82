import { minutesDone } from '@kovani/app/utils/durations';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import type { getVantorBadgeAndLevelAndColor } from './contest/contestLevels';
import { withChanges } from './withChanges';

/** "mary ann" and "MARY ANN" become "Mary Ann". */
const capitaliseWords = (name: unknown) =>
  readText(name)
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ');

class Leader {
  readonly rank: number | undefined;
  readonly firstName: string;
  readonly lastName: string;
  readonly fullName: string;
  readonly username: string;
  readonly avatar: string;

  constructor(row: UnknownRecord) {
    const user = readRecord(row.user);
    this.rank = readOptionalNumber(row.rank);
    this.firstName = capitaliseWords(user.first_name);
    this.lastName = capitaliseWords(user.last_name);
    this.fullName = `${this.firstName} ${this.lastName}`.trim();
    this.username = readText(user.username);
    this.avatar = readText(user.avatar);
  }
}

/** A row of a goal's contest-rating leaderboard. */
export class VantorLeaderboardUser extends Leader {
  readonly rating: number;
  /** Null for a learner without an account, whose row still takes its place. */
  readonly uid: string | null;
  readonly permaLink: string;
  // The level that the rating has reached in the goal; empty until it is set.
  readonly badge: string = '';
  readonly level: string = '';
  readonly vantorColor: string = '';

  constructor(row: UnknownRecord = {}) {
    super(row);
    const user = readRecord(row.user);
    this.rating = readNumber(row.rating);
    this.uid = readText(user.uid) || null;
    this.permaLink = readText(optional(user).permaLink);
  }

  /** Returns a copy, because the models in the store must not change. */
  setBadgeAndLevelAndColor({ badge, level, color }: ReturnType<typeof getVantorBadgeAndLevelAndColor>) {
    return withChanges<VantorLeaderboardUser>(this, { badge, level, vantorColor: color });
  }
}

/** A row of a learning-minutes leaderboard. */
export class WatchTimeLeaderboardUser extends Leader {
  /** In minutes. */
  readonly totalWatchTime: number | undefined;
  readonly streakCompletedDays: number;
  readonly hasZelraSubscription: boolean;

  constructor(row: UnknownRecord = {}) {
    super(row);
    this.totalWatchTime = minutesDone(readOptionalNumber(row.total_watch_time));
    this.streakCompletedDays = readNumber(readRecord(row.streak).days);
    this.hasZelraSubscription = readFlag(row.has_zelra_subscription);
  }
}

export function rankText(rank = 0, prefix = ''): string {
  if (rank < 1) return '-';
  return rank > 999 ? '999+' : `${prefix}${rank}`;
}
