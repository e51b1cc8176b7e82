/*
 * Draws a quiz's leaderboard as a card: a header, then the rows that `modifyLeaderboardList` makes
 * of the leaders, the display count and the learner's own standing. Each row goes through
 * `renderLeaderboardRow`, which a longer list can use by itself to get the same rows. Header and
 * rows share the styles of one themed sheet, which keeps the rank and score columns in line.
 */
import type { QuizLeader } from '@kovani/app/models/liveQuiz';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { DashedLine } from '../../layout/DashedLine';
import { KvView, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../../primitives/KvPrimitives';
import { H4, Span, Title } from '../../primitives/texts';
import { AnimatedLearnerAvatar } from './LearnerAvatars';
import {
  type LeaderboardRow,
  modifyLeaderboardList,
  type OwnStanding,
  checkIfValueExistsReturnValueOrHyphen as shown,
} from './leaderboardRows';

export function QuizLeaderboardHeader({ scoreHeader = 'Total XP' }: { readonly scoreHeader?: string }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.row}>
      <KvView style={styles.rank}>
        <Span text="Rank" color="secondary" />
      </KvView>
      <Span text="Learners" color="secondary" style={styles.name} />
      <Span text={scoreHeader} color="secondary" style={styles.score} />
    </KvView>
  );
}

/**
 * Takes the fields as separate props, not as one row object, so that `memo` compares them one by
 * one: a list that is rebuilt with equal fields doesn't redraw its rows.
 */
export const QuizLeaderboardRow = memo(function QuizLeaderboardRow(row: Omit<LeaderboardRow, 'key'>) {
  const { name, avatar, rank, score, isCurrentUser, isDivider } = row;
  const theme = useKvTheme();
  const styles = sheets(theme);
  // A divider needs none of the learner's fields. The return has to stay below the theme hook,
  // which must run for both kinds of row.
  if (isDivider)
    return (
      <DashedLine
        dashLength={T.BORDER_WIDTH_LARGE}
        dashGap={5}
        dashColor={theme.colors.divider}
        style={styles.divider}
      />
    );
  // `false` for other learners, which React Native skips in a style array.
  const own = isCurrentUser && styles.own;
  return (
    <KvView style={styles.row}>
      <KvView style={styles.rank}>
        <KvView style={isCurrentUser && styles.pill}>
          <H4 text={shown(rank)} style={isCurrentUser && styles.ownRank} />
        </KvView>
      </KvView>
      <AnimatedLearnerAvatar learner={{ name, avatar }} size={AVATAR} />
      <Title text={isCurrentUser ? 'You' : shown(name)} numberOfLines={1} style={[styles.name, own]} />
      <Title text={shown(score)} style={[styles.score, own]} />
    </KvView>
  );
});

/**
 * React keeps `key` for itself and doesn't pass it on as a prop, so it is taken out of the row and
 * set explicitly. Keys must differ within one list.
 */
export const renderLeaderboardRow = ({ key, ...row }: LeaderboardRow) => (
  <QuizLeaderboardRow key={key} {...row} />
);

interface Props {
  readonly leaderboardList: readonly QuizLeader[];
  /** Absent for a host. */
  readonly own?: OwnStanding;
  /** 0 shows every entry. For long lists, put `renderLeaderboardRow` in a virtualised list instead. */
  readonly displayCount?: number;
  /**
   * If undefined, the header's own default applies, 'Total XP'.
   */
  readonly scoreHeader?: string;
  readonly style?: StyleProp<ViewStyle>;
}

export function QuizLeaderboardList({ leaderboardList, own, displayCount, scoreHeader, style }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.card, style]}>
      <QuizLeaderboardHeader scoreHeader={scoreHeader} />
      {modifyLeaderboardList(leaderboardList, displayCount, own).map(renderLeaderboardRow)}
    </KvView>
  );
}

const AVATAR = scaledSize(22);

/**
 * The name takes the width that rank, avatar and score leave. The score has a minimum width only,
 * so a long one grows at the name's expense, and the name is cut to one line.
 */
const sheets = themedSheets((colors) => ({
  card: { paddingVertical: T.SPACING_TINY, borderRadius: T.BORDER_RADIUS_BIG, backgroundColor: colors.bg },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: scaledSize(31),
    paddingRight: T.SPACING_SMALL,
  },
  rank: { width: '18%', alignItems: 'center' },
  pill: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.liveQuizBlue,
  },
  ownRank: { fontFamily: T.AVERTA_FONT_BOLD, color: T.COLOR_WHITE },
  name: { flex: 1 },
  score: { minWidth: '18%', textAlign: 'right' },
  own: { fontFamily: T.AVERTA_FONT_BOLD, color: colors.blue },
  divider: { marginVertical: T.SPACING_MINIMUM, marginHorizontal: T.SPACING_SMALL },
}));
