/*
 * Fits leaderboard learners into the shared row and podium components by adding the badge and
 * level that belong to their rating. Both forms go through the same two helpers, one for the level
 * and one for the press, so they treat a learner alike. The rank always comes from the caller and
 * isn't read from the leader.
 */
import { getVantorBadgeAndLevelAndColor, type RatingLevel } from '@kovani/app/models/contest/contestLevels';
import { rankText, type VantorLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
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

/**
 * Worked out at each render, so a row drawn before the levels have loaded gets its level once they
 * arrive as a new prop.
 */
const withLevel = ({ leader, levels }: Props) =>
  leader.setBadgeAndLevelAndColor(getVantorBadgeAndLevelAndColor(leader.rating, levels));

/** A learner without an account has no profile. */
const profileOpener = ({ leader: { username }, onPress }: Props) =>
  onPress && username ? () => onPress(username) : undefined;

export const VantorLeaderRow = memo(function VantorLeaderRow(props: Props) {
  const { rank } = props;
  const leader = withLevel(props);
  // A rating of 1450 on a level called Gold reads "1450 · Gold". With no level known, the rating
  // stands alone, without the dot.
  return (
    <LeaderRow leader={leader} badge={leader.badge} rank={rankText(rank, '#')} onPress={profileOpener(props)}>
      <Span text={leader.level ? `${leader.rating} · ${leader.level}` : leader.rating} />
    </LeaderRow>
  );
});

function VantorTopLeader(props: Props) {
  // Ranks count from 1 but the card wants an index from 0, so the first place goes from index 0 to
  // rank 1 and back to 0.
  const { rank = 1 } = props;
  const leader = withLevel(props);
  return (
    <TopLeaderCard leader={leader} badge={leader.badge} rankIndex={rank - 1} onPress={profileOpener(props)}>
      <H3 text={leader.rating} />
      <Span text={leader.level} />
    </TopLeaderCard>
  );
}

/**
 * Levels and onPress are passed on to each place. The rank follows the spread, so the position
 * wins over a rank given in the props.
 */
export const VantorPodium = ({
  leaders,
  ...props
}: Omit<Props, 'leader'> & { readonly leaders: readonly VantorLeaderboardUser[] }) => (
  <Podium
    leaders={leaders}
    renderPlace={(leader, index) => <VantorTopLeader {...props} leader={leader} rank={index + 1} />}
  />
);
