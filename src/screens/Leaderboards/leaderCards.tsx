/*
 * Draws the pieces of the learning-minutes leaderboard: a learner's card, the podium and the
 * header bar. Cards and podium places show their numbers through the same `Figures`, so a change
 * there reaches both. Nothing here loads data or keeps state: leaders and handlers arrive as
 * props, and pressing a leader passes the username back.
 */
import type { WatchTimeLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { LeaderRow } from '@kovani/app/ui-components/composite/leaderboard/LeaderRow';
import { Podium, TopLeaderCard } from '@kovani/app/ui-components/composite/leaderboard/Podium';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { memo, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  readonly leader: WatchTimeLeaderboardUser;
  readonly onPress?: (username: string) => void;
}

/**
 * Undefined minutes are left out, but 0 is shown. The streak appears even at 0 days, then in the
 * inactive colour.
 */
function Figures({ leader: { totalWatchTime, streakCompletedDays } }: Props) {
  return (
    <>
      {totalWatchTime !== undefined && (
        <Span
          text={`${formatUtils.commas(totalWatchTime)} min${formatUtils.getPluralSuffix(totalWatchTime)}`}
        />
      )}
      <KvView style={STYLES.streak}>
        <Icon kvIcon name="streak" size="mid" color={streakCompletedDays > 0 ? 'highlight' : 'inactive'} />
        <Span text={formatUtils.pluralize(streakCompletedDays, 'day')} />
      </KvView>
    </>
  );
}

interface CardProps extends Props {
  /** Explains why a learner has no rank. */
  readonly onInfoPress: () => void;
  /** The card doesn't react to a touch visibly. */
  readonly touchDisabled?: boolean;
  /**
   * Both borders are drawn unless hidden. Stacked cards hide one of them, so that neighbours don't
   * draw a double line.
   */
  readonly hideTopBorder?: boolean;
  readonly hideBottomBorder?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * `memo` compares props one by one, so a handler created anew in each parent render would defeat
 * it.
 */
export const LeaderboardCard = memo(function LeaderboardCard(props: CardProps) {
  const { leader, onPress, onInfoPress, touchDisabled, hideTopBorder, hideBottomBorder, style } = props;
  const styles = sheets(useKvTheme());
  // A missing rank counts as 0 and shows a plain dash. A negative rank shows a dash that can be
  // pressed for the explanation, and 4 shows `#4`.
  const { rank = 0 } = leader;
  // Without `onPress` the row gets no handler at all. `touchDisabled` only keeps the opacity at 1;
  // a given handler still runs. `style` comes last, so a caller can override the borders.
  return (
    <LeaderRow
      leader={leader}
      rank={
        rank < 0 ? (
          <KvTouchable accessibilityLabel="About your rank" onPress={onInfoPress} style={STYLES.noRank}>
            <Icon kvIcon name="info" size="mid_save" color="secondary" />
            <P bold color="primary" text="-" />
          </KvTouchable>
        ) : rank > 0 ? (
          `#${rank}`
        ) : (
          '-'
        )
      }
      onPress={onPress && (() => onPress(leader.username))}
      activeOpacity={touchDisabled ? 1 : undefined}
      style={[!hideTopBorder && styles.topBorder, !hideBottomBorder && styles.bottomBorder, style]}
    >
      <KvView style={STYLES.figures}>
        <Figures leader={leader} />
      </KvView>
    </LeaderRow>
  );
});

/**
 * `onPress` is optional on a card but required here, because each place calls it without a check.
 */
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

/**
 * Children follow the back arrow in a row, so one that should fill the remaining width needs its
 * own `flex: 1`.
 */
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
  noRank: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM, minHeight: T.SPACING_XLARGE },
  streak: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_DWARF },
} as const;

/**
 * These borders take their colour from the theme, so they are looked up in each render, unlike the
 * fixed `STYLES`.
 */
const sheets = themedSheets((colors) => ({
  topBorder: { borderTopWidth: T.BORDER_WIDTH, borderTopColor: colors.divider },
  bottomBorder: { borderBottomWidth: T.BORDER_WIDTH, borderBottomColor: colors.divider },
}));
