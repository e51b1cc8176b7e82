import type { ContestRating } from '@kovani/app/models/contest/contest';
import { readPastContest } from '@kovani/app/models/contest/contest';
import { VantorLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import type User from '@kovani/app/models/User';
import { contestLeaderboardPath, pastContestsPath } from '@kovani/app/services/endpoints/contests';
import { pagedList } from '@kovani/app/store/lists/pagedList';

export const pastContests = pagedList({
  name: 'pastContests',
  request: 'contest/FETCH_PAST_CONTESTS',
  url: pastContestsPath,
  readRow: readPastContest,
});

/** More rows than fit on a phone: a list that can't be scrolled would never request its next page. */
const LEADERS_PER_PAGE = 20;

export const contestLeaderboard = pagedList({
  name: 'contestLeaderboard',
  request: 'contest/FETCH_CONTEST_LEADERBOARD',
  url: (goalUid: string) => contestLeaderboardPath(goalUid, LEADERS_PER_PAGE),
  key: (goalUid) => goalUid,
  readRow: (row) => new VantorLeaderboardUser(row),
});

/** The signed-in learner as a row of the leaderboard. */
export const ownLeader = (user: User | null | undefined, rating?: ContestRating) =>
  new VantorLeaderboardUser({
    rating: rating?.currentRating,
    rank: rating?.rank,
    user: {
      uid: user?.uid,
      username: user?.username,
      first_name: user?.firstName,
      last_name: user?.lastName,
      avatar: user?.avatar,
    },
  });
