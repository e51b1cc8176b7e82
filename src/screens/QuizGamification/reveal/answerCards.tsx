/*
 * Draws the room's answers to one question as a card: a row of upright bars, one per entry of
 * answerBars, or for a numeric question a single bar with the right and wrong shares. Neither card
 * loads anything; both turn the given stats, and the learner's own result if there is one, into
 * text and sizes. The rules that decide which answer counts as what lie in revealRules, and
 * colorOf turns their types into theme colours for both cards.
 */
import { useProgress } from '@kovani/app/components/liveQuiz/AnimatedFillBar';
import { textSize } from '@kovani/app/components/liveQuiz/quizStyles';
import type { QuizAnswerStats, UserAnswerStats } from '@kovani/app/models/liveQuiz';
import {
  KvAnimatedView,
  KvView,
  THEME_CONSTANTS as T,
  type ThemeColors,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, H3Bold, H4, Title } from '@kovani/app/ui-components/primitives/texts';
import { AnimatedProgressBar } from '@kovani/app/ui-components/status/AnimatedProgressBar';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { type AnswerType, answerBars, answerLine, resultTypeOf } from './revealRules';

/**
 * A right answer can have either of two colours, success as correct or blue as missing, while
 * MEANINGS describes both with the same words.
 */
const colorOf = (type: AnswerType, colors: ThemeColors) =>
  ({ correct: colors.success, wrong: colors.error, missing: colors.blue, default: colors.textSecondary })[
    type
  ];

/** What the bar's colour says. */
const MEANINGS = { correct: 'right answer', wrong: 'wrong answer', missing: 'right answer', default: '' };

/**
 * The props are whatever answerBars returns for one bar, so a change there reaches this component
 * through the type.
 */
function AnswerPollBar({ name, percentage, type, isSelected }: ReturnType<typeof answerBars>[number]) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const color = colorOf(type, theme.colors);
  // Only the scale is animated; the height holds the final share from the start. The fill's origin
  // at the bottom makes it grow upwards.
  const scaleY = useProgress(1500);
  // Screen readers get the bar as one image with one label, for example "B, 40%, right answer" for
  // B at 40 with the type correct. The fill stops at 100% of the height even if the percentage is
  // larger.
  return (
    <KvView
      accessible
      role="img"
      aria-label={[name, `${percentage}%`, MEANINGS[type]].filter(Boolean).join(', ')}
      style={[styles.bar, isSelected && { borderColor: color }]}
    >
      <KvAnimatedView
        style={[
          styles.fill,
          { height: `${Math.min(100, percentage)}%`, backgroundColor: color, transform: [{ scaleY }] },
        ]}
      />
      <Title text={`${percentage}%`} style={[styles.share, isSelected && styles.strong, { color }]} />
      <H2
        text={name}
        style={[styles.name, textSize(name.length > 1 ? T.fontSize16 : T.fontSize20), { color }]}
      />
    </KvView>
  );
}

interface Props {
  readonly stats: QuizAnswerStats;
  /** Absent for a host. */
  readonly own?: UserAnswerStats;
}

export function AnswerPollCard({ stats, own }: Props) {
  const styles = sheets(useKvTheme());
  // Without an own result, as for a host, both helpers get undefined and have to cope with it. An
  // empty line leaves out the heading. The names of the bars serve as keys, so they must be
  // unique.
  const line = answerLine(stats, own);
  return (
    <KvView style={styles.card}>
      {line ? <H3Bold text={line} style={styles.centred} /> : null}
      <KvView style={styles.bars}>
        {answerBars(stats, own).map((bar) => (
          <AnswerPollBar key={bar.name} {...bar} />
        ))}
      </KvView>
    </KvView>
  );
}

/**
 * Unlike the poll card this one can't do without the own result, which decides the side to mark.
 */
export function NumericAnswerCard({ stats, own }: Required<Props>) {
  const theme = useKvTheme();
  const { colors } = theme;
  const styles = sheets(theme);
  const type = resultTypeOf(own);
  const isWrong = type === 'wrong';
  // A side without an entry in the counts is shown as 0%.
  const shareOf = (name: string) => stats.submissionCounts.find(({ uid }) => uid === name)?.percentage ?? 0;
  // Only the marked side takes the colour of the outcome. For a wrong answer that is INCORRECT on
  // the right, and CORRECT stays in the secondary text colour; any other outcome marks CORRECT.
  const share = (name: string, isMarked: boolean, textAlign: 'left' | 'right') => {
    const style = { textAlign, color: colorOf(isMarked ? type : 'default', colors) };
    return (
      <KvView>
        <H2 text={`${shareOf(name)}%`} style={style} />
        <H4 text={name} style={style} />
      </KvView>
    );
  };
  // For a wrong answer the bar is turned by 180 degrees, so that it fills from the right, where
  // the INCORRECT share stands. Its width leaves out four paddings: the page's and the card's, on
  // both sides.
  return (
    <KvView style={[styles.card, styles.spread]}>
      <H4 text="Correct answer is" style={styles.centred} />
      <H1 text={stats.correctAnswer.join(', ')} style={styles.value} />
      <KvView style={[styles.track, isWrong && styles.turned]}>
        <AnimatedProgressBar
          fillPercentage={shareOf(isWrong ? 'INCORRECT' : 'CORRECT')}
          width={deviceUtils.getScreenWidth() - 4 * T.SPACING_SMALL}
          height={T.SPACING_MID}
          backgroundColor={colors.darkBgV5}
          fillColor={colorOf(type, colors)}
        />
      </KvView>
      <KvView style={styles.shares}>
        {share('CORRECT', !isWrong, 'left')}
        {share('INCORRECT', isWrong, 'right')}
      </KvView>
    </KvView>
  );
}

/**
 * A bar has a transparent border even when it isn't selected, so that selecting it changes the
 * colour but not the layout. It clips its fill to the rounded corners, and the low opacity sits on
 * the fill alone, which keeps the text at full strength.
 */
const sheets = themedSheets((colors) => ({
  card: {
    flex: 1,
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.bg,
  },
  spread: { justifyContent: 'space-between' },
  centred: { textAlign: 'center' },
  bars: { flex: 1, flexDirection: 'row', gap: T.SPACING_TINY },
  bar: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'space-between',
    overflow: 'hidden',
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: 'transparent',
    backgroundColor: colors.cardBgV2,
  },
  fill: { position: 'absolute', right: 0, bottom: 0, left: 0, opacity: 0.24, transformOrigin: 'bottom' },
  // Margins, because Yoga would leave the bar's padding out of the fill's percentage.
  share: { ...textSize(T.fontSize16), marginTop: T.SPACING_XSMALL },
  name: { marginBottom: T.SPACING_XSMALL },
  strong: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  value: {
    ...textSize(T.fontSize20),
    padding: T.SPACING_XSMALL,
    textAlign: 'center',
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBgV2,
  },
  track: { opacity: 0.5 },
  turned: { transform: [{ rotate: '180deg' }] },
  shares: { flexDirection: 'row', justifyContent: 'space-between' },
}));
