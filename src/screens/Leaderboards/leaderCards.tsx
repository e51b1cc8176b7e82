import type { WatchTimeLeaderboardUser } from '@kovani/app/models/leaders';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { LeaderRow } from '@kovani/app/ui-components/composite/leaderboard/LeaderRow';
import { Podium, TopLeaderCard } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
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
  return (
    <LeaderRow
      leader={leader}
      rank={rank > 0 ? `#${rank}` : '-'}
      beforeRank={
        rank < 0 && (
          <HeaderIcon iconName="info" iconColor="secondary" label="About your rank" onPress={onInfoPress} />
        )
      }
      onPress={onPress && (() => onPress(leader.username))}
    >
      <KvView style={STYLES.figures}>
        <Figures leader={leader} />
      </KvView>
    </LeaderRow>
  );
});

export const LearningMinutesPodium = ({
  leaders,
  onPress,
}: Required<Pick<Props, 'onPress'>> & { readonly leaders: readonly WatchTimeLeaderboardUser[] }) => (
  <Podium
    leaders={leaders}
    renderPlace={(leader, rankIndex) => (
      <TopLeaderCard leader={leader} rankIndex={rankIndex} onPress={() => onPress(leader.username)}>
        <Figures leader={leader} />
      </TopLeaderCard>
    )}
  />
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
  figures: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  streak: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_DWARF },
} as const;
