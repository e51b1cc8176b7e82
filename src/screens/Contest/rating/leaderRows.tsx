import { getVantorBadgeAndLevelAndColor, type RatingLevel } from '@kovani/app/models/contest/contestLevels';
import { rankText, type VantorLeaderboardUser } from '@kovani/app/models/leaders';
import { LeaderRow } from '@kovani/app/ui-components/composite/leaderboard/LeaderRow';
import { Podium, TopLeaderCard } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { memo } from 'react';

interface Props {
  readonly leader: VantorLeaderboardUser;
  readonly rank?: number;
  readonly levels?: readonly RatingLevel[];
  /** Without it the row can't be pressed. */
  readonly onPress?: (username: string) => void;
}

export const VantorLeaderRow = memo(function VantorLeaderRow({ leader, rank, levels, onPress }: Props) {
  const { badge, level } = getVantorBadgeAndLevelAndColor(leader.rating, levels);
  return (
    <LeaderRow
      leader={leader}
      badge={badge}
      rank={rankText(rank, '#')}
      onPress={onPress && (() => onPress(leader.username))}
    >
      <Span text={level ? `${leader.rating} · ${level}` : leader.rating} />
    </LeaderRow>
  );
});

function VantorTopLeader({ leader, rank = 1, levels, onPress }: Props) {
  const { badge, level } = getVantorBadgeAndLevelAndColor(leader.rating, levels);
  return (
    <TopLeaderCard
      leader={leader}
      badge={badge}
      rankIndex={rank - 1}
      onPress={() => onPress?.(leader.username)}
    >
      <H3 text={leader.rating} />
      <Span text={level} />
    </TopLeaderCard>
  );
}

export const VantorPodium = ({
  leaders,
  ...props
}: Omit<Props, 'leader'> & { readonly leaders: readonly VantorLeaderboardUser[] }) => (
  <Podium
    leaders={leaders}
    renderPlace={(leader, index) => <VantorTopLeader {...props} leader={leader} rank={index + 1} />}
  />
);
