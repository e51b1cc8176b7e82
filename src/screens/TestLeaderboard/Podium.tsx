/*
 * Shows up to three leaders side by side, with first place in the middle and its picture larger
 * than the others. The podium picks entries by their position in the list it is given, so that
 * list must already be in rank order. Each card takes its marks and time from one score text.
 */
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { RankMedal } from '@kovani/app/ui-components/composite/leaderboard/RankMedal';
import { leaderTexts } from '@kovani/app/ui-components/composite/leaderboard/TestLeaderboardCard';
import { ProfileBadge } from '@kovani/app/ui-components/images/ProfileBadge';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

function TopLeaderCard({
  leader,
  rankIndex,
}: {
  readonly leader: TestLeaderboardEntry;
  /**
   * Counts from zero; the medal gets one more, so index 0 shows rank 1.
   */
  readonly rankIndex: number;
}) {
  const styles = sheets(useKvTheme());
  // The text is cut at the spaced bullet: '12 • 5 min' gives '12' and '5 min'. Without a bullet,
  // the time is undefined and its line is left out.
  const [marks, time] = leaderTexts({ leader }).score.split(' • ');
  return (
    <KvView style={styles.place}>
      <ProfileBadge
        avatarUrl={leader.avatar}
        avatarSize={scaledSize(rankIndex === 0 ? 80 : 60)}
        showBorder={leader.hasZelraSubscription}
      />
      <RankMedal rank={rankIndex + 1} />
      <H3Bold text={leader.fullName} numberOfLines={1} />
      <Span text={marks} />
      {time && <Span text={time} />}
    </KvView>
  );
}

/**
 * The order 1, 0, 2 puts second place on the left and third on the right. With two leaders, index
 * 2 finds nothing and that place is not drawn.
 */
export const Podium = ({ leaders }: { readonly leaders: readonly TestLeaderboardEntry[] }) => (
  <KvView style={sheets(useKvTheme()).podium}>
    {[1, 0, 2].map(
      (index) => leaders[index] && <TopLeaderCard key={index} leader={leaders[index]} rankIndex={index} />,
    )}
  </KvView>
);

const sheets = themedSheets((colors) => ({
  podium: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.cardBgV2,
  },
  place: { flex: 1, alignItems: 'center', gap: T.SPACING_DWARF },
}));
