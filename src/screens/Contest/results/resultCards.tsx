/*
 * Provides the cards of the results screen, each of them a titled `ResultCard` filled from the
 * same ContestResults. The cards keep no state and request nothing; taps go back to the screen
 * through callbacks. Values that may still be lacking are handled one by one, with a dash, a
 * shorter text or a left-out part, so the cards can be shown before everything has loaded.
 */
import { ROW } from '@kovani/app/components/contest/contestParts';
import { type ContestResults, NO_RANK } from '@kovani/app/models/contest/results';
import { DashedLink } from '@kovani/app/ui-components/composite/DashedLink';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { MissingBlocks } from '@kovani/app/ui-components/lists/ListEnds';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { ContestBadgeView } from '../ContestBadgeView';
import { PercentileCurve } from './PercentileCurve';
import { performanceTitle } from './resultValues';

/**
 * The card's `gap` style spaces the title and the children, so content placed in it needs no outer
 * margins of its own.
 */
export function ResultCard({ title, children }: { readonly title: string; readonly children?: ReactNode }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.card}>
      <H2 text={title} style={styles.centred} />
      {children}
    </KvView>
  );
}

interface Props {
  readonly values: ContestResults;
}

/**
 * Tells two cases apart that both lack a rank. NO_RANK means that the learner answered nothing and
 * gets an explanation in place of figures; an undefined rank is merely unknown and leaves the
 * tiles in place, with a dash for the rank.
 */
export function PerformanceCard({ values, firstName }: Props & { readonly firstName: string }) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { userRank, leaderBoardCount, userRating, userScore, accuracy } = values;
  const heading = performanceTitle(firstName, userRank, leaderBoardCount);
  if (userRank === NO_RANK) {
    return (
      <ResultCard title={heading}>
        <P
          text="You need to answer at least one question to receive your score and accuracy"
          style={styles.centred}
        />
      </ResultCard>
    );
  }
  const { success, orangeVariant, purpleDark, blue, onAccent } = theme.colors;
  // The rating tile is left out when the rating is undefined or 0, which leaves three tiles
  // instead of four. The others stay and show a dash for an undefined value, while a score of 0 is
  // shown as 0 and an accuracy of 0 as 0%. `as const` keeps the icon names as literal types.
  const tiles = [
    ...(userRating
      ? [{ title: 'My rating', value: userRating, icon: 'trending-up' as const, color: success }]
      : []),
    { title: 'Score', value: userScore ?? '-', icon: 'flash-on', color: orangeVariant },
    { title: 'Rank', value: userRank ?? '-', icon: 'star', color: purpleDark },
    { title: 'Accuracy', value: accuracy === undefined ? '-' : `${accuracy}%`, icon: 'check', color: blue },
  ] as const;
  // The curve needs both numbers to find a place, so it is left out when one of them is unknown,
  // and the tiles move up.
  return (
    <ResultCard title={heading}>
      {userRank !== undefined && leaderBoardCount !== undefined && (
        <PercentileCurve userRank={userRank} leaderBoardCount={leaderBoardCount} />
      )}
      <KvView style={styles.tiles}>
        {tiles.map(({ title, value, icon, color }) => (
          <KvView key={title} style={styles.tile}>
            <KvView style={[styles.disc, { backgroundColor: color }]}>
              <Icon name={icon} size="mid" color={onAccent} />
            </KvView>
            <KvView>
              <H2 text={value} style={styles.value} />
              <Span text={title} />
            </KvView>
          </KvView>
        ))}
      </KvView>
    </ResultCard>
  );
}

interface RoundsProps extends Props {
  /**
   * Called from the link at the bottom, which is shown whether or not the rounds have loaded.
   */
  readonly onViewSolutions: () => void;
  /** Given if the rounds and the accuracy could not be loaded. */
  readonly onRetry?: () => void;
}

/**
 * The retry notice stands above the rounds and doesn't replace them. A round without a correct
 * count shows only its name; one without a total shows "3 correct" and no bar. With both, 3 of 4
 * gives a bar of 75%. A total of 0 is divided as 1, because 0 / 0 would give the width `NaN%`.
 */
export function RoundsCard({ values, onViewSolutions, onRetry }: RoundsProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  return (
    <ResultCard title="How did you perform in each subject?">
      {onRetry && <MissingBlocks onRetry={onRetry} />}
      {values.userRoundStat.map(({ name, correctSubmissionCount: correct, totalQuestions }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two rounds can share a subject, and the rows hold no state.
        <KvView key={index} style={styles.round}>
          <KvView style={styles.line}>
            <P color="primary" text={name} numberOfLines={1} style={styles.name} />
            {correct !== undefined && (
              <>
                <P bold color="primary" text={correct} />
                <P text={totalQuestions === undefined ? ' correct' : ` / ${totalQuestions} correct`} />
              </>
            )}
          </KvView>
          {correct !== undefined && totalQuestions !== undefined && (
            <KvView style={styles.track}>
              <KvView style={[styles.fill, { width: `${(100 * correct) / (totalQuestions || 1)}%` }]} />
            </KvView>
          )}
        </KvView>
      ))}
      <DashedLink text="View solutions" color={theme.colors.heading} onPress={onViewSolutions} />
    </ResultCard>
  );
}

/**
 * Without badges the whole card disappears, title included. The list is empty both when nothing
 * was earned and, after a live contest, while the badges haven't arrived.
 */
export function BadgesCard({ values }: Props) {
  const styles = sheets(useKvTheme());
  if (values.badgesEarned.length === 0) return null;
  return (
    <ResultCard title="Badges unlocked">
      <KvView style={styles.badges}>
        {values.badgesEarned.map((badge, index) => (
          <ContestBadgeView
            // biome-ignore lint/suspicious/noArrayIndexKey: names can repeat, and the badges hold no state.
            key={index}
            hideDescription
            badgeData={badge}
            colorTheme="light"
            style={styles.badge}
          />
        ))}
      </KvView>
    </ResultCard>
  );
}

/**
 * Tiles are half the card wide and wrap, so they stand two to a row. `fill` has square ends and
 * relies on `overflow: 'hidden'` in `track` to be clipped to the rounded shape.
 */
const sheets = themedSheets((colors) => ({
  card: {
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_MEDIUM,
    gap: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV4,
  },
  centred: { textAlign: 'center' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: T.SPACING_SMALL },
  tile: { ...ROW, gap: T.SPACING_XSMALL, width: '50%', paddingLeft: T.SPACING_SMALL },
  disc: { ...circle(T.SPACING_MEDIUM), alignItems: 'center', justifyContent: 'center' },
  value: { fontSize: T.fontSize20 },
  round: { gap: T.SPACING_TINY },
  line: { flexDirection: 'row' },
  name: { flex: 1 },
  track: {
    height: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.lightBlueV3,
    overflow: 'hidden',
  },
  fill: { height: T.SPACING_TINY, backgroundColor: colors.blue },
  badge: { width: scaledSize(140) },
  badges: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around', rowGap: T.SPACING_SMALL },
}));
