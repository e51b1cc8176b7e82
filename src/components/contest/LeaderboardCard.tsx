/*
 * Shows the top of a leaderboard as a card, with the learner's own row below a divider if the list
 * lacks it. The card takes ranks and order as given and neither sorts nor counts. Both kinds of
 * leaders share one row component, which shows a medal or a written rank, the avatar, the name and
 * the result.
 */
import {
  rankText,
  type VantorLeaderboardUser,
  type WatchTimeLeaderboardUser,
} from '@kovani/app/models/leaderboardUsers';
import { DashedLink } from '@kovani/app/ui-components/composite/DashedLink';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { memo } from 'react';

type Leader = VantorLeaderboardUser | WatchTimeLeaderboardUser;

/**
 * Ordered by rank: index 0 belongs to rank 1. Leaders who share a rank get the same medal.
 */
const MEDALS = ['subjective/rank_first.png', 'subjective/silver.png', 'subjective/bronze.png'];

function achievement(leader: Leader): string | undefined {
  // Tells the two models apart by the presence of the property, not by its value.
  if ('rating' in leader) return `${leader.rating} rating`;
  // Zero minutes still give a text; only an undefined time leaves the result out.
  const minutes = leader.totalWatchTime;
  return minutes === undefined
    ? undefined
    : `${formatUtils.commas(minutes)} min${formatUtils.getPluralSuffix(minutes)}`;
}

const LeaderboardRow = memo(function LeaderboardRow({ leader }: { readonly leader: Leader }) {
  const { rank = 0 } = leader;
  // Rank 3 reads index 2 and gets the last medal. Rank 4 finds nothing, and neither does a missing
  // rank, which became 0 and reads index -1; both fall back to the written rank.
  const medal = MEDALS[rank - 1];
  return (
    <KvView style={styles.row}>
      <KvView style={styles.rank}>
        {medal ? (
          <KvImage
            aria-label={`Rank ${rank}`}
            source={{ uri: getImageUrl(medal) }}
            resizeMode="contain"
            style={styles.medal}
          />
        ) : (
          <H3 text={rankText(rank)} />
        )}
      </KvView>
      <Avatar size="medium" uri={leader.avatar && getImageUrl(leader.avatar)} />
      <KvView style={styles.texts}>
        <H3 text={leader.fullName} numberOfLines={1} />
        <Span text={achievement(leader)} />
      </KvView>
    </KvView>
  );
});

interface Props {
  /** The top rows, best first. Each shows a rating or minutes, according to its model. */
  readonly leaderboardList: readonly Leader[];
  /** Shown below the list, unless the list has them. */
  readonly currentUser?: Leader;
  readonly showGoalName?: boolean;
  /**
   * Used in the heading only together with showGoalName.
   */
  readonly goalName?: string;
  /** Explains a learning-minutes leaderboard. */
  readonly showSubtitle?: boolean;
  /** In days. */
  readonly duration?: number;
  readonly seeLeaderboardPress?: () => void;
}

export const LeaderboardCard = memo(function LeaderboardCard(props: Props) {
  // The default of 30 days shows only in the subtitle; it doesn't filter the rows.
  const { leaderboardList, currentUser, showGoalName, goalName, showSubtitle, duration = 30 } = props;
  const { colors } = useKvTheme();
  // The rank doesn't tell: with equal results, the fourth row can have rank 3.
  const isListed = leaderboardList.some(({ username }) => username === currentUser?.username);
  // Rows are keyed by username, so a username may occur only once in the list. Without a current
  // user, neither the divider nor the extra row is shown.
  return (
    <KvView style={styles.card}>
      <KvView style={styles.heading}>
        <H2 text={showGoalName && goalName ? `${goalName} Leaderboard` : 'Leaderboard'} />
        {showSubtitle && <Span text={`Based on minutes watched in the last ${duration} days`} />}
      </KvView>
      {leaderboardList.map((leader) => (
        <LeaderboardRow key={leader.username} leader={leader} />
      ))}
      {currentUser && !isListed && (
        <>
          <Divider />
          <LeaderboardRow leader={currentUser} />
        </>
      )}
      <DashedLink text="See leaderboard" color={colors.success} onPress={props.seeLeaderboardPress} />
    </KvView>
  );
});

/**
 * The rank column has a fixed width, so avatars and names line up whether a row has a medal or a
 * written rank.
 */
const styles = {
  card: { padding: T.SPACING_SMALL, gap: T.SPACING_XMID },
  heading: { gap: T.SPACING_MINIMUM },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  rank: { width: T.SPACING_XLARGE, alignItems: 'center' },
  medal: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL / 1.1 },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
} as const;
