import type { QuizLeader } from '@kovani/app/models/liveQuiz';
import { DashedLine } from '@kovani/app/ui-components/layout/DashedLine';
import {
  KvText,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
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

type RowProps = Omit<LeaderboardRow, 'key'> & { readonly style?: StyleProp<ViewStyle> };

/** A thousand of these can scroll by, so a row has as few views as possible and only prepared styles. */
export const QuizLeaderboardRow = memo(function QuizLeaderboardRow(row: RowProps) {
  const { name, avatar, rank, score, isCurrentUser, isDivider, style } = row;
  const theme = useKvTheme();
  const styles = sheets(theme);
  if (isDivider) {
    return (
      <KvView style={[styles.divider, style]}>
        <DashedLine dashLength={T.BORDER_WIDTH_LARGE} dashGap={5} dashColor={theme.colors.divider} />
      </KvView>
    );
  }
  const own = isCurrentUser && styles.own;
  return (
    <KvView accessible style={[styles.row, style]}>
      {isCurrentUser ? (
        <KvView style={styles.rank}>
          <H4 text={shown(rank)} style={styles.pill} />
        </KvView>
      ) : (
        <KvText style={styles.rankText}>{shown(rank)}</KvText>
      )}
      <AnimatedLearnerAvatar learner={{ name, avatar }} isSmall />
      <KvText numberOfLines={1} style={[styles.text, styles.name, own]}>
        {isCurrentUser ? 'You' : shown(name)}
      </KvText>
      <KvText style={[styles.text, styles.score, own]}>{shown(score)}</KvText>
    </KvView>
  );
});

export const renderLeaderboardRow = ({ key, ...row }: LeaderboardRow, style?: StyleProp<ViewStyle>) => (
  <QuizLeaderboardRow key={key} {...row} style={style} />
);

interface Props {
  readonly leaderboardList: readonly QuizLeader[];
  /** Absent for a host. */
  readonly own?: OwnStanding;
  /** 0 shows every entry. For long lists, put `renderLeaderboardRow` in a virtualised list instead. */
  readonly displayCount?: number;
  readonly scoreHeader?: string;
  readonly style?: StyleProp<ViewStyle>;
}

export function QuizLeaderboardList({ leaderboardList, own, displayCount, scoreHeader, style }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.card, style]}>
      <QuizLeaderboardHeader scoreHeader={scoreHeader} />
      {modifyLeaderboardList(leaderboardList, displayCount, own).map((row) => renderLeaderboardRow(row))}
    </KvView>
  );
}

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
  rankText: {
    width: '18%',
    textAlign: 'center',
    fontFamily: T.AVERTA_FONT_SEMI_BOLD,
    fontSize: T.H4_SIZE,
    lineHeight: T.H4_LINE_HEIGHT,
    color: colors.heading,
  },
  pill: {
    paddingHorizontal: T.SPACING_TINY,
    paddingVertical: T.SPACING_DWARF,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.liveQuizBlue,
    fontFamily: T.AVERTA_FONT_BOLD,
    color: T.COLOR_WHITE,
  },
  text: {
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.TITLE_SIZE,
    lineHeight: T.TITLE_LINE_HEIGHT,
    color: colors.heading,
  },
  name: { flex: 1 },
  score: { minWidth: '18%', textAlign: 'right' },
  own: { fontFamily: T.AVERTA_FONT_BOLD, color: colors.blue },
  divider: {
    justifyContent: 'center',
    paddingVertical: T.SPACING_MINIMUM,
    paddingHorizontal: T.SPACING_SMALL,
  },
}));
