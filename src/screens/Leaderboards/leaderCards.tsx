import type { WatchTimeLeaderboardUser } from '@kovani/app/models/leaders';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ProfileBadge } from '@kovani/app/ui-components/images/ProfileBadge';
import {
  KvImageBackground,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, type ReactNode } from 'react';

interface Props {
  readonly leader: WatchTimeLeaderboardUser;
  readonly onPress?: (username: string) => void;
}

function Figures({ leader: { totalWatchTime, streakCompletedDays } }: Props) {
  return (
    <>
      <Span
        text={`${formatUtils.commas(totalWatchTime)} min${formatUtils.getPluralSuffix(totalWatchTime)}`}
      />
      <KvView style={STYLES.streak}>
        <Icon kvIcon name="streak" size="mid" color={streakCompletedDays > 0 ? 'highlight' : 'inactive'} />
        <Span text={formatUtils.pluralize(streakCompletedDays, 'day')} />
      </KvView>
    </>
  );
}

/** `onInfoPress` explains why a learner has no rank. */
export const LearningMinutesRow = memo(function LearningMinutesRow({
  leader,
  onPress,
  onInfoPress,
}: Props & { readonly onInfoPress: () => void }) {
  const { rank = 0 } = leader;
  const open = onPress && (() => onPress(leader.username));
  return (
    <KvTouchable activeOpacity={open ? 0.7 : 1} onPress={open} style={STYLES.row}>
      <ProfileBadge
        avatarUrl={leader.avatar}
        avatarSize={T.ICON_SIZE_LARGE}
        showBorder={leader.hasZelraSubscription}
      />
      <KvView style={STYLES.fill}>
        <P bold color="primary" text={leader.fullName} numberOfLines={1} />
        <KvView style={STYLES.figures}>
          <Figures leader={leader} />
        </KvView>
      </KvView>
      {rank < 0 && (
        <HeaderIcon iconName="info" iconColor="secondary" label="About your rank" onPress={onInfoPress} />
      )}
      <P bold color="primary" text={rank > 0 ? `#${rank}` : '-'} />
    </KvTouchable>
  );
});

const TopLeaderCard = ({ leader, onPress }: Props) => (
  <KvTouchable onPress={() => onPress?.(leader.username)} style={STYLES.top}>
    <KvView style={STYLES.avatar}>
      <ProfileBadge
        avatarUrl={leader.avatar}
        avatarSize={leader.rank === 1 ? T.THUMBNAIL_WIDTH : scaledSize(60)}
        showBorder={leader.hasZelraSubscription}
      />
    </KvView>
    <P bold color="primary" text={leader.fullName} numberOfLines={1} />
    <Figures leader={leader} />
  </KvTouchable>
);

/** The first three learners, with the first in the middle. */
export const Podium = ({
  leaders,
  onPress,
}: Pick<Props, 'onPress'> & { readonly leaders: readonly WatchTimeLeaderboardUser[] }) => (
  <KvImageBackground source={{ uri: getImageUrl('confetti.png') }} style={STYLES.podium}>
    {[1, 0, 2].map((place) => (
      <KvView key={place} style={STYLES.fill}>
        {leaders[place] && <TopLeaderCard leader={leaders[place]} onPress={onPress} />}
      </KvView>
    ))}
  </KvImageBackground>
);

export const HeaderBar = ({
  onBack,
  children,
}: {
  readonly onBack: () => void;
  readonly children: ReactNode;
}) => (
  <KvView style={STYLES.bar}>
    <HeaderIcon iconName="arrow-back" iconColor="heading" onPress={onBack} />
    {children}
  </KvView>
);

const STYLES = {
  bar: { flexDirection: 'row', alignItems: 'center', minHeight: T.SPACING_XXLARGE },
  fill: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  figures: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  streak: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_DWARF },
  podium: { flexDirection: 'row', paddingVertical: T.SPACING_MEDIUM, paddingHorizontal: T.SPACING_TINY },
  top: { alignItems: 'center', gap: T.SPACING_DWARF, paddingHorizontal: T.SPACING_MINIMUM },
  avatar: {
    height: T.THUMBNAIL_WIDTH + T.SPACING_TINY,
    justifyContent: 'flex-end',
    marginBottom: T.SPACING_MINIMUM,
  },
} as const;
