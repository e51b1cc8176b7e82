/*
 * Shows the learner's own result as a two-column grid of up to four figures inside a ReportBlock,
 * with a line above it that says when the test was taken. The date parts come from shownDate, so
 * they agree with the page header. The rank predictor can follow below the grid.
 */
import { marksText, marksUnit, outOfText, type Performance } from '@kovani/app/models/quiz/testReport';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1Normal, Span } from '@kovani/app/ui-components/primitives/texts';
import { ReportBlock } from './ReportBlock';
import { type RankPredictorProps, TestSeriesRankPredictor } from './TestSeriesRankPredictor';
import { type AttemptDates, shownDate } from './TestSeriesResultsHeader';

interface Props extends AttemptDates, RankPredictorProps {
  readonly learner: Performance;
  readonly totalMarks: number;
  readonly showRankPredictor?: boolean;
}

/**
 * Leaves out the year that shownDate also returns. Without a date, a scholarship test gets no line
 * at all, while other tests keep the general sentence.
 */
function summaryLine(dates: AttemptDates) {
  const date = shownDate(dates);
  const start = 'Summary of marks scored in the test';
  if (date)
    return `${start} ${dates.isScholarshipTest ? 'submitted' : 'attempted'} on ${date.day} ${date.time}`;
  return dates.isScholarshipTest ? undefined : start;
}

export function TestSeriesResultsMarksOverview(props: Props) {
  const { learner, totalMarks } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { heading, success, error, orangeVariant } = theme.colors;
  const { score, positive, negative, unanswered } = learner;
  // An undefined figure yields false and is dropped by the filter, while a 0 keeps its cell. The
  // negative marks arrive as a positive amount: 2 is written '-2', and 0 becomes '-' without a
  // unit.
  const cells = [
    score !== undefined && {
      label: 'Total marks scored',
      value: marksText(score),
      unit: `${outOfText(totalMarks)} ${marksUnit(score)}`,
      color: heading,
    },
    positive !== undefined && {
      label: 'Correct',
      value: marksText(positive),
      unit: marksUnit(positive),
      color: success,
    },
    negative !== undefined && {
      label: 'Incorrect',
      value: negative > 0 ? `-${marksText(negative)}` : '-',
      unit: negative > 0 ? marksUnit(negative) : '',
      color: error,
    },
    unanswered !== undefined && {
      label: 'Unanswered',
      value: marksText(unanswered),
      unit: marksUnit(unanswered),
      color: orangeVariant,
    },
  ].filter((cell) => cell !== false);
  // Column sides follow the index after filtering, so the grid stays packed when a figure is
  // absent: with three cells, 0 and 2 are on the left and carry the divider. The labels serve as
  // React keys and must stay distinct.
  return (
    <ReportBlock title="Overview" text={summaryLine(props)} testId="test_result_overview_title">
      <KvView style={styles.grid}>
        {cells.map(({ label, value, unit, color }, index) => (
          <KvView key={label} accessible style={[styles.cell, index % 2 === 0 && styles.left]}>
            <Span color="secondary" text={label} />
            <KvView style={styles.figure}>
              <H1Normal text={value} testId="test_result_overview_marks" style={[styles.value, { color }]} />
              <Span color="secondary" text={unit} />
            </KvView>
          </KvView>
        ))}
      </KvView>
      {props.showRankPredictor && <TestSeriesRankPredictor {...props} />}
    </ReportBlock>
  );
}

/**
 * The 50% width with wrapping makes exactly two cells to a line, which the even-index rule for the
 * left style depends on.
 */
const sheets = themedSheets((colors) => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: {
    width: '50%',
    padding: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  value: { fontFamily: T.AVERTA_FONT_BOLD },
  left: { borderRightWidth: T.BORDER_WIDTH },
  figure: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: T.SPACING_MINIMUM },
}));
