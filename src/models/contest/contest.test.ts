/*
 * Checks the contest readers, the rating levels, the timing texts and two leaderboard helpers,
 * mostly through tables of inputs and expected results. The level rows share one set of levels
 * read from a raw response. The timing rows freeze the clock and add a server offset, so that each
 * row has one fixed text and label.
 */
import { expect, it, vi } from 'vitest';
import { rankText, WatchTimeLeaderboardUser } from '../leaderboardUsers';
import { readUpcomingContest } from './contest';
import { getLevelDetails, getVantorBadgeAndLevelAndColor, readRatingLevels } from './contestLevels';
import { contestActionLabel, contestCountdown } from './contestTiming';

/**
 * The thresholds arrive as text, so the rows below also show that they are read as numbers. Each
 * label repeats its threshold.
 */
const { levels } = readRatingLevels({
  levels: ['500', '1000', '2000'].map((from) => ({ threshold_value: from, label: from })),
});

// A rating of 100 lies below the first level: others see no label, while its owner is put on level
// 500 and lacks 1000 - 100 = 900 for the next.
it.each([
  [0, '', '500', 1000],
  [100, '', '500', 900],
  [999, '500', '500', 1],
  [1000, '1000', '1000', 1000],
  [5000, '2000', '2000', 0],
])('a rating of %i shows level "%s" to others and "%s" to its owner', (rating, shown, own, missing) => {
  expect(getVantorBadgeAndLevelAndColor(rating, levels).level).toBe(shown);
  expect(getLevelDetails(rating, levels)).toMatchObject({
    current: { label: own },
    nextLevelRatingDiff: missing,
  });
});

it.each([{}, { message: 'No contest is planned', data_key: 'a' }, null])(
  'reads %j as no contest',
  (response) => {
    expect(readUpcomingContest(response)).toBeNull();
  },
);

// At 121 s the join window of 120 s is still closed, at exactly 120 s it is open. At -2700 s the
// 45 minutes are used up: the countdown still shows zero, but the button already has no label.
it.each([
  [5400, {}, 'Starts in 2 hours', 'Enroll now'],
  [121, { is_enrolled: true }, 'Starts in 02m : 01s', 'Enrolled'],
  [120, { is_enrolled: true }, 'Starts in 02m : 00s', 'Start'],
  [59.6, {}, 'Starts in 01m : 00s', 'Start'],
  [10, { is_enrolling: true }, 'Starts in 10s', 'Enrolling'],
  [-0.3, { duration_for_join_cta: undefined }, 'Ends in 45m : 00s', 'Enroll now'],
  [-2700, {}, 'Ends in 00s', undefined],
  [-2701, {}, '', undefined],
])(
  '%d s before the start, with %j, on a phone that is five minutes slow',
  (seconds, changes, text, label) => {
    const [now, offset] = [Date.UTC(2026, 2, 5), 300_000];
    vi.spyOn(Date, 'now').mockReturnValue(now);
    // The server's clock reads `now + offset`, so the start is placed relative to that sum for
    // `seconds` to be what remains.
    const starts_at = new Date(now + offset + seconds * 1000).toISOString();
    const contest = readUpcomingContest({
      uid: 'C1',
      starts_at,
      duration_for_join_cta: 120,
      quiz_details: { duration: 45 },
    });
    if (!contest) throw new Error('The record was not read');
    expect(contestCountdown({ ...contest, ...changes }, offset)).toBe(text);
    expect(contestActionLabel({ ...contest, ...changes }, offset)).toBe(label);
  },
);

it('stores a contest without a goal under the requested goal, so that its enrolment is tracked', () => {
  expect(readUpcomingContest({ uid: 'C1', name: 'Open' }, 'G1')?.goal.uid).toBe('G1');
});

it('counts whole minutes, capitalises names and caps ranks', () => {
  const leader = new WatchTimeLeaderboardUser({
    total_watch_time: 119,
    user: { first_name: 'mary ann', last_name: 'DE SOUZA' },
  });
  expect(leader).toMatchObject({ totalWatchTime: 1, fullName: 'Mary Ann De Souza' });
  expect([undefined, 0, 999, 1000].map((rank) => rankText(rank, '#'))).toEqual(['-', '-', '#999', '999+']);
});
