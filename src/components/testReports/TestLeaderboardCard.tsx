/*
 * Shows one learner of a test leaderboard, either as a plain LeaderRow or, with newDesign, as a
 * touchable card with a medal or rank text in front. Both layouts take their strings from
 * leaderTexts, which decides what is locked or not available and builds on scoreParts for marks
 * and time. The component then adds the layout, the highlight of the learner's own entry and the
 * link to a solution.
 */
import type { TestLeaderboardEntry } from '@kovani/app/models/quiz/TestLeaderboardEntry';
import { marksText } from '@kovani/app/models/quiz/testReport';
import { LeaderRow } from '@kovani/app/ui-components/composite/leaderboard/LeaderRow';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursMinutesSecondsFromMillis } from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { memo } from 'react';
import { RankMedal } from './RankMedal';

interface Props {
  readonly leader: TestLeaderboardEntry;
  /**
   * Replaces the name with 'You', turns on the highlight and rules out the solution link.
   */
  readonly isMyRank?: boolean;
  /** A card with the rank in front, in place of the plain row. */
  readonly newDesign?: boolean;
  /** Row: hides the learner's own score and rank. */
  readonly shouldLockTestResult?: boolean;
  /** Row: hides the score. */
  readonly isResultPageExp?: boolean;
  /** Row: these two leave out a divider. */
  readonly hideTopBorder?: boolean;
  readonly hideBottomBorder?: boolean;
  /** Card: shown after the score. */
  readonly totalScore?: number;
  /**
   * Card: puts 'NA' in place of rank and score, and also turns off the medal and the solution
   * link.
   */
  readonly showRankNA?: boolean;
  /** Card: pinned below a list, without margins. */
  readonly showAsFooter?: boolean;
  /** Card: called for another learner of the top three who has a solution document. */
  readonly onCardClick?: (leader: TestLeaderboardEntry) => void;
}

/**
 * The sign is added by hand, so the formatters only see a magnitude: -1234.5 becomes '-' plus
 * '1,234.50'.
 */
const scoreText = (score: number) => (score < 0 ? '-' : '') + formatUtils.commas(marksText(Math.abs(score)));

/** The time is empty when the server sent none. */
export const scoreParts = ({ score, timeTakenInMs }: TestLeaderboardEntry, separator = ' ') => ({
  marks: `${scoreText(score)}${separator}mark${formatUtils.getPluralSuffix(score)}`,
  time: timeTakenInMs ? getHoursMinutesSecondsFromMillis(timeTakenInMs) : '',
});

/**
 * Uses no hooks, so it can be called outside a component.
 */
export function leaderTexts({ leader, isMyRank, newDesign, totalScore, ...flags }: Props) {
  const { rank } = leader;
  // Comes first because it overrides any rank, score and time that the leader does have.
  if (newDesign && flags.showRankNA) return { rank: 'NA', score: 'NA' };
  // The lock covers only the learner's own plain row; other learners' rows and the card keep their
  // figures.
  const isLocked = !newDesign && flags.shouldLockTestResult && isMyRank;
  // Goes between the number and its unit. A totalScore of 100 gives '45  /100 marks'; with a total
  // of 0 or none, the card keeps just the two spaces.
  const total = newDesign ? `  ${totalScore ? `/${marksText(totalScore)} ` : ''}` : ' ';
  const { marks, time } = scoreParts(leader, total);
  // Used only for a rank above 0, so an unranked learner reads 'N/A' even when the result is
  // locked. The time is appended separately and stays visible beside a score replaced by '-'.
  const place = isLocked ? '-' : `#${rank}`;
  return {
    rank: rank > 0 ? place : 'N/A',
    score: `${isLocked || (!newDesign && flags.isResultPageExp) ? '-' : marks}${time && ` • ${time}`}`,
  };
}

/**
 * memo compares props shallowly, so a list has to pass the same leader object and a stable
 * onCardClick for a card to skip rendering.
 */
export const TestLeaderboardCard = memo(function TestLeaderboardCard(props: Props) {
  const { leader, isMyRank, onCardClick } = props;
  const styles = sheets(useKvTheme());
  const { rank, score } = leaderTexts(props);
  const name = isMyRank ? 'You' : leader.fullName;
  if (!props.newDesign) {
    return (
      <LeaderRow
        leader={leader}
        name={name}
        rank={rank}
        style={[
          !props.hideTopBorder && styles.topBorder,
          !props.hideBottomBorder && styles.bottomBorder,
          isMyRank && styles.own,
        ]}
      >
        <Span text={score} />
      </LeaderRow>
    );
  }
  // RankMedal has colours for ranks 1 to 3 only, so any other rank falls back to text.
  const isTopThree = !props.showRankNA && leader.rank > 0 && leader.rank <= 3;
  // One condition drives the press handler, the link text and the chevron, so the card never looks
  // tappable while it is disabled.
  const hasSolution = isTopThree && leader.pdfUrl !== '' && !isMyRank;
  return (
    <KvTouchable
      disabled={!hasSolution}
      style={[styles.row, props.showAsFooter ? styles.footer : styles.card]}
      onPress={hasSolution ? () => onCardClick?.(leader) : undefined}
    >
      <KvView style={styles.rank}>
        {isTopThree ? <RankMedal rank={leader.rank} /> : <H4 text={rank} />}
      </KvView>
      <Avatar uri={leader.avatar} size="large" />
      <KvView style={styles.texts}>
        <H3 text={name} numberOfLines={1} style={isMyRank && styles.you} />
        <Span text={score} />
        {hasSolution && <H4 text="View Solution" style={styles.link} />}
      </KvView>
      {hasSolution && <Icon kvIcon name="chevron-right" color="secondary" />}
    </KvTouchable>
  );
});

/**
 * In own, the left padding gives up the 3 that the border takes, so the content still starts
 * SPACING_SMALL from the edge. Change both numbers together.
 */
const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  /** Lies on the bottom border of the row above. */
  topBorder: {
    marginTop: -T.BORDER_WIDTH,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.dividerLight,
  },
  bottomBorder: { borderBottomWidth: T.BORDER_WIDTH, borderBottomColor: colors.dividerLight },
  own: {
    paddingLeft: T.SPACING_SMALL - 3,
    borderLeftWidth: 3,
    borderLeftColor: colors.teal,
    backgroundColor: colors.cardBgV2,
  },
  card: {
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
  },
  footer: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.divider, backgroundColor: colors.cardBg },
  rank: { minWidth: T.SPACING_LARGE, alignItems: 'center' },
  texts: { flex: 1, gap: T.SPACING_DWARF },
  you: { color: colors.success },
  link: { color: colors.blue },
}));
