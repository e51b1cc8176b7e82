import { getVantorBadgeAndLevelAndColor, type RatingLevel } from '@kovani/app/models/contestLevels';
import { rankText, type VantorLeaderboardUser } from '@kovani/app/models/leaders';
import { ROW, SquareImage } from '@kovani/app/ui-components/composite/contest/contestParts';
import { ProfileBadge } from '@kovani/app/ui-components/images/ProfileBadge';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';

interface Props {
  readonly leader: VantorLeaderboardUser;
  readonly rank?: number;
  readonly levels?: readonly RatingLevel[];
  /** Without it the row can't be pressed. */
  readonly onPress?: (username: string) => void;
}

const Portrait = ({
  avatar,
  badge,
  size,
}: {
  readonly avatar: string;
  readonly badge: string;
  readonly size: number;
}) => (
  <KvView style={styles.portrait}>
    <ProfileBadge avatarUrl={avatar} avatarSize={size} />
    <KvView style={styles.badge}>
      <SquareImage uri={badge} size={T.ICON_SIZE_SMALL} />
    </KvView>
  </KvView>
);

export const VantorLeaderRow = memo(function VantorLeaderRow({ leader, rank, levels, onPress }: Props) {
  const { badge, level } = getVantorBadgeAndLevelAndColor(leader.rating, levels);
  return (
    <KvTouchable disabled={!onPress} style={styles.row} onPress={() => onPress?.(leader.username)}>
      <Portrait avatar={leader.avatar} badge={badge} size={T.ICON_SIZE_LARGE} />
      <KvView style={styles.texts}>
        <P bold color="primary" numberOfLines={1} text={leader.fullName} />
        <Span text={level ? `${leader.rating} · ${level}` : leader.rating} />
      </KvView>
      <P bold color="primary" text={rankText(rank, '#')} />
    </KvTouchable>
  );
});

function VantorTopLeader({ leader, rank, levels, onPress }: Props) {
  const { badge, level } = getVantorBadgeAndLevelAndColor(leader.rating, levels);
  return (
    <KvTouchable style={styles.place} onPress={() => onPress?.(leader.username)}>
      <Portrait avatar={leader.avatar} badge={badge} size={rank === 1 ? T.THUMBNAIL_WIDTH : scaledSize(60)} />
      <P bold color="primary" numberOfLines={1} text={leader.fullName} />
      <H3 text={leader.rating} />
      <Span text={level} />
    </KvTouchable>
  );
}

const PODIUM_RANKS = [2, 1, 3];
export const PODIUM_SIZE = PODIUM_RANKS.length;

export const Podium = ({
  leaders,
  ...props
}: Omit<Props, 'leader'> & { readonly leaders: readonly VantorLeaderboardUser[] }) => (
  <KvView style={styles.podium}>
    <KvImage source={{ uri: getImageUrl('confetti.png') }} resizeMode="contain" style={styles.confetti} />
    {PODIUM_RANKS.map((rank) => {
      const leader = leaders[rank - 1];
      return leader && <VantorTopLeader key={rank} {...props} leader={leader} rank={rank} />;
    })}
  </KvView>
);

const PODIUM_HEIGHT = scaledSize(210);

const styles = {
  row: {
    ...ROW,
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  portrait: { pointerEvents: 'none' },
  badge: { position: 'absolute', right: -T.SPACING_MINIMUM, bottom: -T.SPACING_MINIMUM },
  podium: { ...ROW, alignItems: 'flex-end', height: PODIUM_HEIGHT, padding: T.SPACING_SMALL },
  confetti: { position: 'absolute', top: 0, left: 0, width: T.SCREEN_WIDTH, height: PODIUM_HEIGHT },
  place: { flex: 1, alignItems: 'center', gap: T.SPACING_MINIMUM },
} as const;
