/*
 * Draws the parts of a test report, from the score rings down to the comparison with the topper.
 * The components get parsed report data as props and hold no state of their own; presses go back
 * to the caller through callbacks. Answer counts pass through one helper that turns them into
 * percentages, and the fixed order of its result ties each share to its colour in both the rings
 * and the section bars. Unknown values arrive as undefined and show as a dash or are left out. The
 * styles come from one themed sheet at the end, looked up on each render.
 */
import type {
  AnswerCounts,
  MarksInfo,
  TestAnalyticsReport as Report,
} from '@kovani/app/models/quiz/olderReport';
import { marksOrDash, marksText, marksWithUnit, outOfText } from '@kovani/app/models/quiz/testReport';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, H3, H4, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { getMinutesSecondsFromSeconds } from '@kovani/app/utils/durations';
import { shorten } from '@kovani/platform/text/characters';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';

/**
 * The colours also serve as React keys for the rings and the section bars, so the three values
 * must stay different from each other.
 */
const COLORS = { correct: '#08BD80', incorrect: '#EB5757', skipped: '#FFAD3B' };
/**
 * sharesOf returns its shares in this order. The score chart destructures them by position and the
 * section list maps an index back to a kind, so a new order has to be carried through to both.
 */
const KINDS = ['correct', 'incorrect', 'skipped'] as const;
/**
 * The order matches the cells built in TestReportsTopicTable, and each title is the key of its
 * column, so titles must not repeat.
 */
const COLUMNS = ['Topics', 'Correct', 'Incorrect', 'Unanswered'];
/**
 * Shared by the rings and by the box around them, so that the absolutely placed layers fill that
 * box exactly.
 */
const RING = scaledSize(150);

/**
 * The sheet is a constant declared further down. Reading it inside this function delays the access
 * until a component renders, when the module has been fully evaluated.
 */
const useStyles = () => sheets(useKvTheme());

/** Empty unless all counts are known. */
function sharesOf(counts: AnswerCounts): readonly number[] {
  // Only undefined is dropped, so a count of 0 is still a known count.
  const known = KINDS.map((kind) => counts[kind]).filter((count) => count !== undefined);
  const sum = known.reduce((total, count) => total + count, 0);
  // Counts of 6, 3 and 1 give 60, 30 and 10. If all three are 0, the divisor falls back to 1 and
  // the result is three zeros instead of NaN. If one count is missing the result is empty, since a
  // share of an incomplete sum would mislead.
  return known.length === KINDS.length ? known.map((count) => (100 * count) / (sum || 1)) : [];
}

function Figures({
  cells,
}: {
  /**
   * The label doubles as the React key, so labels within one call must differ. An absent or empty
   * detail adds no third line.
   */
  readonly cells: readonly (readonly [label: string, value: string, detail?: string])[];
}) {
  const styles = useStyles();
  return (
    <KvView style={[styles.row, styles.divided]}>
      {cells.map(([label, value, detail]) => (
        <KvView key={label} accessible style={[styles.fill, styles.centred]}>
          <Span text={label} />
          <H3 text={value} numberOfLines={1} />
          {detail && <Span text={detail} />}
        </KvView>
      ))}
    </KvView>
  );
}

interface ScoreProps {
  readonly data: Report;
  readonly totalScore: number;
}

/**
 * Builds one segmented ring out of three full ones. With shares of 60 correct, 30 incorrect and 10
 * skipped, the rings are filled to 100, 90 and 60, so the later ones leave only the last 10 of the
 * first and the last 30 of the second visible. The longest must therefore be drawn first.
 */
function TestReportsScoreChart({ data, totalScore }: ScoreProps) {
  const styles = useStyles();
  // When a count is missing the array is empty and these defaults leave the rings unfilled, while
  // the legend below can still list the counts that are known.
  const [correct = 0, incorrect = 0, skipped = 0] = sharesOf(data);
  // Each ring is drawn over the longer one before it.
  const rings = [
    [COLORS.skipped, correct + incorrect + skipped],
    [COLORS.incorrect, correct + incorrect],
    [COLORS.correct, correct],
  ] as const;
  // The total is left out when it is 0, so no "/ 0" appears under the score. The legend skips
  // undefined counts but keeps a 0, and it has its own order, which is independent of the order of
  // the shares.
  return (
    <KvView style={[styles.row, styles.chart]}>
      <KvView accessible style={[styles.centred, styles.ring]}>
        {rings.map(([color, share]) => (
          <ProgressRing
            key={color}
            size={RING}
            strokeWidth={RING / 20}
            fillPercentage={share}
            fillColor={color}
            backgroundColor="transparent"
            hasRoundEnds={false}
            style={styles.layer}
          />
        ))}
        <Span text="Score" />
        <H1 text={marksOrDash(data.score)} />
        {totalScore > 0 && <Span text={`/ ${marksText(totalScore)}`} />}
      </KvView>
      <KvView style={styles.stack}>
        {(['correct', 'skipped', 'incorrect'] as const)
          .filter((kind) => data[kind] !== undefined)
          .map((kind) => (
            <KvView key={kind} style={styles.line}>
              <KvView style={[styles.dot, { backgroundColor: COLORS[kind] }]} />
              <Span color="primary" text={`${data[kind]} ${kind === 'skipped' ? 'unanswered' : kind}`} />
            </KvView>
          ))}
      </KvView>
    </KvView>
  );
}

interface HeaderProps {
  /** Without it, only the way to the solutions shows. */
  readonly data: Report | undefined;
  /**
   * At 0 or below, the score stands alone without a total.
   */
  readonly totalScore: number;
  readonly viewAllSolutions: () => void;
}

export function TestReportsHeaderCard({ data, totalScore, viewAllSolutions }: HeaderProps) {
  const styles = useStyles();
  // Rank, percentile and the topper's score show only for a live test. A rank of 0 becomes a dash
  // because of the || operator, while a percentile of 0 is kept because ?? replaces only null and
  // undefined.
  return (
    <KvView style={styles.card}>
      {data && <TestReportsScoreChart data={data} totalScore={totalScore} />}
      {data?.isLive && (
        <Figures
          cells={[
            ['Rank', String(data.rank || '-')],
            ['Percentile', String(data.percentile ?? '-')],
            ["Topper's score", marksOrDash(data.topper?.score)],
          ]}
        />
      )}
      <KvTouchable style={[styles.row, styles.divided, styles.centred]} onPress={viewAllSolutions}>
        <Icon kvIcon name="notes" size="mid_save" color="success" />
        <H3 text="View solutions" style={styles.link} />
      </KvTouchable>
    </KvView>
  );
}

/**
 * Returns a bare array of rows without a wrapper, so the caller decides on the container and an
 * empty list draws nothing.
 */
export function TestReportsSectionList({
  data,
  goToTestSectionResults,
}: {
  readonly data: Report['sections'];
  readonly goToTestSectionResults: (uid: string) => void;
}) {
  const styles = useStyles();
  // A score of 0 is shown, since only undefined hides it. The line below it joins just the parts
  // that are known: 7 correct and 70 accuracy read "7 correct • 70% accuracy", and without the
  // accuracy the bullet goes too.
  return data.map((section) => (
    <KvTouchable
      key={section.uid}
      style={[styles.row, styles.divided]}
      onPress={() => goToTestSectionResults(section.uid)}
    >
      <KvView style={styles.fill}>
        <H3 text={section.title} />
        {section.score !== undefined && (
          <P color="primary" text={marksText(section.score) + outOfText(section.totalScore)} />
        )}
        <Span
          text={[
            section.correct !== undefined && `${section.correct} correct`,
            section.accuracy !== undefined && `${section.accuracy}% accuracy`,
          ]
            .filter(Boolean)
            .join(' • ')}
        />
      </KvView>
      <KvView style={[styles.stack, styles.bars]}>
        {sharesOf(section).map((share, index) => {
          // The index stays below 3, because sharesOf returns three shares or none, so the
          // fallback is there for the type and is not reached.
          const backgroundColor = COLORS[KINDS[index] ?? 'skipped'];
          // The floor of 5 keeps a bar visible for a kind with no answers: shares of 0, 40 and 60
          // are drawn 5%, 40% and 60% wide.
          return (
            <KvView
              key={backgroundColor}
              style={[styles.bar, { width: `${Math.max(5, share)}%`, backgroundColor }]}
            />
          );
        })}
      </KvView>
      <Icon kvIcon name="chevron-right" color="secondary" />
    </KvTouchable>
  ));
}

export function TestReportsTopicTable({ data }: { readonly data: Report['topics'] }) {
  const styles = useStyles();
  // Without this the header row would stand alone above an empty table.
  if (data.length === 0) return null;
  // The dashes replace only undefined counts, so a 0 stays a 0. The spoken text uses the full
  // title because the visible cell may hold a shortened one.
  const rows = data.map(({ title, correct = '-', incorrect = '-', skipped = '-' }) => ({
    cells: [shorten(title, 17, 15), correct, incorrect, skipped],
    spoken: `${title}: ${correct} correct, ${incorrect} incorrect, ${skipped} unanswered`,
  }));
  // The header is put in front as row 0, which gives it the secondary colour and makes rows 1, 3,
  // 5 the tinted ones. Column 0 takes the wide topic style; the others are right-aligned, and the
  // last gets extra room for its longer heading.
  return (
    <KvView style={styles.block}>
      {[{ cells: COLUMNS, spoken: 'Topics' }, ...rows].map(({ cells, spoken }, row) => (
        <KvView
          // biome-ignore lint/suspicious/noArrayIndexKey: shortened titles can repeat, and the rows hold no state.
          key={row}
          accessible
          accessibilityLabel={spoken}
          style={[styles.row, styles.tight, row % 2 === 1 && styles.tinted]}
        >
          {cells.map((cell, column) => (
            <Span
              key={COLUMNS[column]}
              color={row ? 'primary' : 'secondary'}
              text={String(cell)}
              numberOfLines={1}
              style={column ? [styles.count, column === 3 && styles.wide] : styles.topic}
            />
          ))}
        </KvView>
      ))}
    </KvView>
  );
}

function TestReportsAnalyticsCard({
  headerTitle,
  value,
  children,
}: {
  readonly headerTitle: string;
  readonly value: string;
  readonly children: ReactNode;
}) {
  const styles = useStyles();
  return (
    <KvView style={styles.block}>
      <KvView accessible style={[styles.centred, styles.chart]}>
        <Span text={headerTitle} style={styles.caption} />
        <H2 text={value} />
      </KvView>
      {children}
    </KvView>
  );
}

/** Marks lost, time taken and marks missed. */
export function AnalysisCards({
  report,
  areThereSections,
}: {
  readonly report: Report;
  /**
   * Unless this is true, the most and least time figures are left out even if the report has them.
   */
  readonly areThereSections?: boolean;
}) {
  const styles = useStyles();
  const { mostTime: most, leastTime: least } = report;
  // Zero seconds is a real value and gets formatted; only undefined becomes a dash.
  const time = (seconds: number | undefined) =>
    seconds === undefined ? '-' : getMinutesSecondsFromSeconds(seconds);
  // Yields false, which React draws as nothing, when there is neither a total nor a topic. A total
  // of 1.5 reads "1.50 Marks"; topics without a total get a dash as the heading value. The key
  // joins section and title, so the same title may occur in two sections.
  const marksCard = (title: string, { total, topics }: MarksInfo) =>
    (total !== undefined || topics.length > 0) && (
      <TestReportsAnalyticsCard
        headerTitle={title}
        value={total === undefined ? '-' : `${total.toFixed(2)} Marks`}
      >
        {topics.map((topic) => (
          <KvView key={`${topic.section}_${topic.title}`} accessible style={[styles.row, styles.divided]}>
            <KvView style={styles.fill}>
              <P color="primary" text={topic.title} />
              {topic.section ? <Span text={topic.section} /> : null}
            </KvView>
            {topic.marks !== undefined && <P color="primary" text={marksWithUnit(topic.marks)} />}
          </KvView>
        ))}
      </TestReportsAnalyticsCard>
    );
  // The time card is drawn even if the average is unknown, whereas the cards around it disappear
  // when they have no data.
  return (
    <>
      {marksCard('NEGATIVE MARKING', report.negativeMarks)}
      <TestReportsAnalyticsCard
        headerTitle="YOUR AVERAGE TIME / QUESTION"
        value={time(report.averageSeconds)}
      >
        {areThereSections && most && least && (
          <Figures
            cells={[
              ['MOST TIME', most.name, time(most.seconds)],
              ['LEAST TIME', least.name, time(least.seconds)],
            ]}
          />
        )}
      </TestReportsAnalyticsCard>
      {marksCard('YOU MISSED OUT', report.missedMarks)}
    </>
  );
}

export function TestReportsTopperComparison({
  report,
  avatar,
}: {
  readonly report: Report;
  readonly avatar?: string;
}) {
  const theme = useKvTheme();
  // Calls the sheet directly instead of useStyles, because the theme itself is needed below for
  // the bar colours.
  const styles = sheets(theme);
  const { isLive, topper, percentile } = report;
  // At 100 both bars would have the same length, so there is nothing to compare. A percentile of 0
  // passes, as only undefined is refused.
  if (!isLive || !topper || percentile === undefined || percentile === 100) return null;
  // A place of 100 makes the bar 0.45 of the screen width, and 60 makes it 0.27. A place of 0 is
  // measured as 5, while the text still says 0, and the style's minimum width keeps short bars
  // wide enough for label and picture.
  const line = (
    label: string,
    place: number,
    correct: number | undefined,
    backgroundColor: string,
    picture: ReactNode,
  ) => (
    <KvView accessible style={[styles.line, styles.place]}>
      <KvView
        style={[
          styles.line,
          styles.placeBar,
          { backgroundColor, width: 0.0045 * (place || 5) * T.SCREEN_WIDTH },
        ]}
      >
        <H4 text={label} />
        {picture}
      </KvView>
      <KvView>
        <Span color="primary" text={`${place} percentile`} />
        {correct !== undefined && <Span text={`${correct} correct`} />}
      </KvView>
    </KvView>
  );
  return (
    <KvView style={styles.block}>
      <H2 text="You vs Topper" style={styles.row} />
      {line(
        'Topper',
        100,
        topper.correct,
        theme.colors.cardBgV5,
        <Icon kvIcon name="trophy" color="highlight" />,
      )}
      {line('You', percentile, report.correct, theme.colors.lightBlue, <Avatar uri={avatar} size="small" />)}
    </KvView>
  );
}

/**
 * Where styles are combined in an array, the later entry wins. That is why tight and chart follow
 * row: they replace its gap or padding, and would have no effect if listed before it.
 */
const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  centred: { alignItems: 'center', justifyContent: 'center' },
  stack: { gap: T.SPACING_TINY },
  line: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  tight: { gap: 0 },
  divided: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.dividerLight },
  block: { borderTopWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
  card: {
    margin: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
  },
  chart: { justifyContent: 'space-evenly', paddingVertical: T.SPACING_MEDIUM },
  ring: { width: RING, height: RING },
  layer: { position: 'absolute' },
  dot: { width: T.SPACING_TINY, height: T.SPACING_TINY, borderRadius: T.SPACING_TINY },
  link: { color: colors.success },
  bars: { width: scaledSize(70) },
  bar: { height: T.SPACING_MINIMUM, borderRadius: T.SPACING_MINIMUM },
  tinted: { backgroundColor: colors.cardBgV2 },
  topic: { flex: 2 },
  count: { flex: 1, textAlign: 'right' },
  wide: { flex: 1.3 },
  caption: { letterSpacing: 1 },
  place: { marginBottom: T.SPACING_SMALL },
  placeBar: {
    justifyContent: 'space-between',
    minWidth: scaledSize(84),
    height: T.SPACING_XLARGE,
    paddingLeft: T.SPACING_SMALL,
    paddingRight: T.SPACING_TINY,
    borderTopRightRadius: T.SPACING_XMID,
    borderBottomRightRadius: T.SPACING_XMID,
  },
}));
