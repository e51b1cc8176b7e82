import type { QuizLeader } from '@kovani/app/models/liveQuiz';

export interface OwnStanding extends Omit<QuizLeader, 'score'> {
  readonly rank?: number;
  readonly score?: number;
}

/** A blank row has no fields but its key. */
export interface LeaderboardRow extends Partial<OwnStanding> {
  readonly key: string;
  readonly isCurrentUser?: boolean;
  readonly isDivider?: boolean;
}

const PODIUM = 3;

function pick(
  ranked: readonly OwnStanding[],
  count: number,
  own?: OwnStanding,
): readonly Partial<OwnStanding>[] {
  const place = own ? ranked.findIndex(({ userUid }) => userUid === own.userUid) : -1;
  const missing = own && place < 0 ? [own] : [];
  if (count === 0) return [...ranked, ...missing];
  if (ranked.length < count) return [...ranked, ...Array.from({ length: count - ranked.length }, () => ({}))];
  if (missing.length > 0) return [...ranked.slice(0, PODIUM), ...ranked.slice(-2), ...missing];
  return place < count
    ? ranked.slice(0, count)
    : [...ranked.slice(0, PODIUM), ...ranked.slice(place - 2, place + 1)];
}

/** The rows to show: `displayCount` of them around the learner, or all for 0, with a divider under the top three. */
export function modifyLeaderboardList(leaders: readonly QuizLeader[], displayCount = 0, own?: OwnStanding) {
  const ranked = leaders.map((leader, index) => ({ ...leader, rank: index + 1 }));
  const rows = pick(ranked, displayCount, own).map(
    (row, index): LeaderboardRow => ({
      ...row,
      key: String(index),
      isCurrentUser: own !== undefined && row.userUid === own.userUid,
    }),
  );
  if (rows.length > PODIUM) rows.splice(PODIUM, 0, { key: 'divider', isDivider: true });
  return rows;
}

export const checkIfValueExistsReturnValueOrHyphen = (value: string | number | undefined) =>
  !value || value === -1 ? '-' : String(value);
