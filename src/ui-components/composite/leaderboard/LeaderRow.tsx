import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { ProfileBadge } from '../../images/ProfileBadge';
import { KvImage, KvTouchable, KvView, THEME_CONSTANTS as T } from '../../primitives/KvPrimitives';
import { P } from '../../primitives/texts';

/** The fields that all leaderboard rows share. */
interface Leader {
  readonly fullName: string;
  readonly avatar?: string;
  readonly hasZelraSubscription?: boolean;
}

export interface LeaderProps {
  readonly leader: Leader;
  /** The URL of an image that overlaps the avatar's corner. */
  readonly badge?: string;
  readonly onPress?: () => void;
  /** The figures below the name. */
  readonly children: ReactNode;
}

export const LeaderAvatar = ({
  leader,
  badge,
  size,
}: Pick<LeaderProps, 'leader' | 'badge'> & { readonly size: number }) => (
  <KvView aria-hidden style={STYLES.avatar}>
    <ProfileBadge avatarUrl={leader.avatar} avatarSize={size} showBorder={leader.hasZelraSubscription} />
    {badge ? <KvImage source={{ uri: badge }} resizeMode="contain" style={STYLES.badge} /> : null}
  </KvView>
);

interface Props extends LeaderProps {
  /** Shown in place of the learner's name. */
  readonly name?: string;
  /** A text, or a view in its place. */
  readonly rank: ReactNode;
  readonly activeOpacity?: number;
  readonly style?: StyleProp<ViewStyle>;
}

export function LeaderRow(props: Props) {
  const { leader, badge, name, rank, onPress, activeOpacity = 0.7, style, children } = props;
  const content = (
    <>
      <LeaderAvatar leader={leader} badge={badge} size={T.ICON_SIZE_LARGE} />
      <KvView style={STYLES.texts}>
        <P bold color="primary" numberOfLines={1} text={name ?? leader.fullName} />
        {children}
      </KvView>
      {typeof rank === 'string' ? <P bold color="primary" text={rank} /> : rank}
    </>
  );
  return onPress ? (
    <KvTouchable activeOpacity={activeOpacity} style={[STYLES.row, style]} onPress={onPress}>
      {content}
    </KvTouchable>
  ) : (
    <KvView accessible style={[STYLES.row, style]}>
      {content}
    </KvView>
  );
}

const STYLES = {
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  // A tap on the avatar belongs to the row or the podium place around it.
  avatar: { pointerEvents: 'none' },
  badge: {
    position: 'absolute',
    right: -T.SPACING_MINIMUM,
    bottom: -T.SPACING_MINIMUM,
    width: T.ICON_SIZE_SMALL,
    height: T.ICON_SIZE_SMALL,
  },
} as const;
