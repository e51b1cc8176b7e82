/*
 * Compares the learner with the topper and the median of a test in three views: a bell curve with
 * a sentence on the rank, percentile bars and a table of figures. Each view reads the same
 * TestReport and leaves out what the report lacks. StatsBlock supplies the heading that an owner
 * can wrap around them. When locked, the bars drop the topper's bar and the table writes dashes.
 */
import {
  marksOrDash,
  marksText,
  marksUnit,
  outOfText,
  type Performance,
  type TestReport,
} from '@kovani/app/models/quiz/testReport';
import { BellCurve } from '@kovani/app/ui-components/charts/BellCurve';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4, P, Span, Title } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { ReactNode } from 'react';
import { ReportBlock } from './ReportBlock';

interface ReportProps {
  readonly report: TestReport;
  /** Hides the figures of the comparison. */
  readonly isLocked?: boolean;
}

/**
 * The live flag changes only the wording; the children are rendered the same either way.
 */
export const StatsBlock = ({
  isLive,
  children,
}: {
  readonly isLive?: boolean;
  readonly children?: ReactNode;
}) => (
  <ReportBlock
    title={isLive ? 'Live Stats' : 'Stats'}
    text={`Comparison of your standing with the other learners and the topper of the ${isLive ? 'live ' : ''}test`}
    testId="test_result_stats_title"
  >
    {children}
  </ReportBlock>
);

interface ChartProps extends Pick<ReportProps, 'report'> {
  readonly color?: string;
}

export function ComparisonChart({ report: { curve, rank, percentile }, color }: ChartProps) {
  const styles = sheets(useKvTheme());
  // An absent curve, one without heights or an unknown percentile leaves nothing to draw. The
  // comparison with undefined matters, because a percentile of 0 is a valid place on the curve.
  if (!curve?.heights.length || percentile === undefined) return null;
  return (
    <KvView style={styles.chart}>
      <BellCurve {...curve} percentile={percentile} color={color} />
      {rank !== undefined && (
        <P
          color="secondary"
          text={`You were ranked ${rank} in this test. You’re doing better than ${percentile}% of learners who appeared in this test.`}
        />
      )}
    </KvView>
  );
}

interface BarsProps extends ReportProps {
  /**
   * Stands in the learner's own bar, and also in the topper's when the learner is at percentile
   * 100.
   */
  readonly avatarUrl?: string;
  /** Otherwise the others' figures are labelled as those of the live test. */
  readonly isLive: boolean;
  /**
   * Defaults to true; even then the bar needs a percentile.
   */
  readonly showCurrentUser?: boolean;
  /** Defaults to whether the median is at least 0. */
  readonly showOtherUsers?: boolean;
}

/** Percentile bars of the topper, the learner and the others. */
export function TestSeriesResultsComparision(props: BarsProps) {
  const { report, isLocked, avatarUrl, isLive, showCurrentUser = true } = props;
  const { learner, topper, median, totalMarks } = report;
  const theme = useKvTheme();
  const { colors } = theme;
  const styles = sheets(theme);
  // A missing score counts as -1, so absent and negative scores both hide the comparison, while a
  // score of 0 keeps it. The lock switches both flags off.
  const [hasTopper, hasMedian] = [topper, median].map((other) => !isLocked && (other?.score ?? -1) >= 0);
  // Without the learner's place, there is no bar for them.
  const percentile = isLocked ? 0 : report.percentile;
  const suffix = isLive ? '' : ' (Live test)';
  const avatar = <Avatar uri={avatarUrl} size="small" />;
  // The width grows linearly from 28% at place 0, which leaves room for the label, to 70% at place
  // 100; place 50 gives 28 + 21 = 49%. The rest of the row holds the figures. Place 0, which the
  // lock also sets, prints no percentile text.
  const bar = (
    label: string,
    place: number,
    score: number | undefined,
    color: string,
    backgroundColor: string,
    picture: ReactNode,
  ) => (
    <KvView accessible style={styles.barRow}>
      <KvView style={[styles.bar, { width: `${28 + 0.42 * place}%`, backgroundColor }]}>
        <H4 text={label} numberOfLines={1} style={[styles.barLabel, { color }]} />
        {picture}
      </KvView>
      <KvView style={styles.fill}>
        {place > 0 && <Span color="primary" text={`${place} percentile`} />}
        {score !== undefined && (
          <Span
            color="secondary"
            text={`${marksText(score)}${outOfText(totalMarks)} ${marksUnit(score)}`}
            style={styles.small}
          />
        )}
      </KvView>
    </KvView>
  );
  // Icon for the bars that show no avatar, with the margin that sets it off from the rounded end.
  const sign = (name: KvGlyph, color: string) => (
    <Icon kvIcon name={name} color={color} style={styles.sign} />
  );
  // The title names only the comparisons whose flags are on. The extra checks of topper and median
  // narrow their types for the score access. The topper stands at 100 and the median at 50 by
  // definition, so neither place is read from the report. An explicit showOtherUsers overrides the
  // score check, but a median must still exist.
  return (
    <KvView style={styles.bars}>
      <Title
        text={['You', hasMedian && 'vs. Others', hasTopper && 'vs. Topper'].filter(Boolean).join(' ')}
        style={styles.title}
      />
      {hasTopper &&
        topper &&
        bar(
          `Topper${suffix}`,
          100,
          topper.score,
          colors.orangeVariant,
          colors.cardBgV5,
          percentile === 100 ? avatar : sign('trophy', colors.orangeVariant),
        )}
      {showCurrentUser &&
        percentile !== undefined &&
        bar('You', percentile, learner.score, colors.blue, colors.lightBlue, avatar)}
      {(props.showOtherUsers ?? hasMedian) &&
        median &&
        bar(
          `Others${suffix}`,
          50,
          median.score,
          colors.heading,
          colors.cardBgV1,
          sign('users', colors.iconInactive),
        )}
    </KvView>
  );
}

/**
 * One entry per table row: the key is the visible label, and the order here is the order on
 * screen.
 */
const FIGURES: Readonly<Record<string, (figures: Performance, isLearner: boolean) => string>> = {
  Correct: ({ positive }) => marksOrDash(positive),
  // A learner with no negative marks sees '-', while a 0 in another column goes through
  // marksOrDash like any figure.
  Incorrect: ({ negative }, isLearner) => (isLearner && negative === 0 ? '-' : marksOrDash(negative)),
  Unanswered: ({ unanswered }) => marksOrDash(unanswered),
  // Accuracy is a fraction, so 0.756 is shown as 76%.
  Accuracy: ({ accuracy }) => (accuracy === undefined ? '-' : `${Math.round(100 * accuracy)}%`),
};

/**
 * Draws a header and one row per entry of FIGURES, with a column for each party in the comparison.
 */
export function TestSeriesResultsComparisionTable({
  report: { learner, median, topper },
  isLocked,
}: ReportProps) {
  const styles = sheets(useKvTheme());
  // The topper is required for the table, whereas a missing median only removes its column.
  if (!topper) return null;
  // String keys keep their insertion order, so the columns run You, Others, Topper. Spreading an
  // undefined median adds nothing.
  const columns = Object.entries({ You: learner, ...(median && { Others: median }), Topper: topper });
  return (
    <KvView>
      <KvView accessible accessibilityLabel="Overview" style={styles.row}>
        <P bold color="primary" text="Overview" style={styles.name} />
        {columns.map(([name]) => (
          <P key={name} color="secondary" text={name} style={styles.value} />
        ))}
      </KvView>
      {Object.entries(FIGURES).map(([label, write], index) => {
        // The learner's column is found by object identity, so columns must hold the same learner
        // object and not a copy; otherwise its colour and the '-' for no incorrect marks would be
        // lost.
        const cells = columns.map(([name, figures]) => ({
          name,
          text: isLocked ? '-' : write(figures, figures === learner),
          color: figures === learner ? ('primary' as const) : ('secondary' as const),
        }));
        // A screen reader gets the row as one phrase, such as 'Accuracy: You 76%, Others 50%,
        // Topper 90%', because the cells alone don't say whose figure they hold.
        return (
          <KvView
            key={label}
            accessible
            accessibilityLabel={`${label}: ${cells.map(({ name, text }) => `${name} ${text}`).join(', ')}`}
            style={[styles.row, index % 2 === 0 && styles.tinted]}
          >
            <P color="primary" text={label} numberOfLines={1} style={styles.name} />
            {cells.map(({ name, text, color }) => (
              <P key={name} color={color} text={text} numberOfLines={1} style={styles.value} />
            ))}
          </KvView>
        );
      })}
    </KvView>
  );
}

/**
 * The header and the figure rows share name and value, which keeps the columns aligned: with three
 * values, the label takes 1.6 of 4.6 parts, about 35%. The bars are rounded on the right only, as
 * they start at the left edge of a container without side padding.
 */
const sheets = themedSheets((colors) => ({
  chart: { paddingHorizontal: T.SPACING_SMALL, gap: T.SPACING_XSMALL },
  bars: {
    paddingVertical: T.SPACING_SMALL,
    gap: T.SPACING_XSMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  title: { marginHorizontal: T.SPACING_SMALL },
  barRow: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: T.SPACING_XLARGE,
    paddingLeft: T.SPACING_SMALL,
    paddingRight: T.SPACING_MINIMUM,
    borderTopRightRadius: T.SPACING_XMID,
    borderBottomRightRadius: T.SPACING_XMID,
  },
  barLabel: { flex: 1 },
  sign: { marginRight: T.SPACING_MINIMUM },
  fill: { flex: 1 },
  small: { fontSize: T.fontSize11 },
  row: { flexDirection: 'row', paddingHorizontal: T.SPACING_SMALL, paddingVertical: T.SPACING_XSMALL },
  tinted: { backgroundColor: colors.cardBgV2 },
  name: { flex: 1.6 },
  value: { flex: 1, textAlign: 'right' },
}));
