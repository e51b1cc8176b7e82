import { ReportBlock } from '@kovani/app/components/testReports/ReportBlock';
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { type PaperReport, UPLOAD_STATUS_DONE } from '@kovani/app/models/quiz/subjective';
import type { TestReport } from '@kovani/app/models/quiz/testReport';
import { marksOrDash, outOfText } from '@kovani/app/models/quiz/testReport';
import { StrengthRadarChart } from '@kovani/app/ui-components/charts/StrengthRadarChart';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import type { MaterialGlyph } from '@kovani/app/ui-components/icons/iconSets';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { getHoursMinutesSeconds } from '@kovani/app/utils/durations';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

/** Only a learner's first attempt is ranked, and an expired one has no marks. */
export function attemptFacts({ previousSessions }: Quiz, sessionUid: string) {
  const session = previousSessions.find(({ uid }) => uid === sessionUid);
  const isFirst = session !== undefined && session === previousSessions.at(-1);
  const isExpired = session?.expired === true;
  return {
    isFirst,
    isExpired,
    isRanked: isFirst && !isExpired,
    hasSheet: isFirst && session.upload_state === UPLOAD_STATUS_DONE,
  };
}

type Facts = ReturnType<typeof attemptFacts>;

interface ScoreProps extends Facts {
  readonly scores: TestReport;
  readonly attempted: number | undefined;
  readonly questionCount: number | undefined;
}

export function ScoreBlock({ scores, attempted, questionCount, isExpired, isRanked }: ScoreProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const stat = (
    title: string,
    value: string | number,
    testId: string,
    color = theme.colors.heading,
    icon?: MaterialGlyph,
  ) => (
    <KvView style={[styles.row, styles.stat]}>
      <KvView style={styles.fill}>
        <Span text={title} />
        <H2 text={value} style={{ color }} testId={`sub_test_result_${testId}`} />
      </KvView>
      {icon && <Icon name={icon} color="secondary" />}
    </KvView>
  );
  return (
    <KvView style={styles.scores}>
      <KvView>
        <Span text="My Score" />
        <H1
          text={isExpired ? 'N/A' : marksOrDash(scores.learner.positive) + outOfText(scores.totalMarks)}
          testId="sub_test_result_my_score"
        />
      </KvView>
      <KvView style={styles.row}>
        {stat(
          'Questions attempted',
          `${attempted ?? '-'}${questionCount ? `/${questionCount}` : ''}`,
          'questions_attempted',
          theme.colors.aqua,
        )}
        {stat(
          'Marks missed',
          isExpired ? 'N/A' : marksOrDash(scores.learner.unanswered),
          'marks_missed',
          theme.colors.purpleDark,
        )}
      </KvView>
      {isRanked && (
        <KvView style={styles.row}>
          {stat('Rank', scores.rank ?? '-', 'rank', undefined, 'emoji-events')}
          {stat('Percentile', scores.percentile ?? '-', 'percentile', undefined, 'trending-up')}
        </KvView>
      )}
    </KvView>
  );
}

export function SolutionsBlock({
  hasSheet,
  onOpen,
}: {
  readonly hasSheet: boolean;
  readonly onOpen: (onAnswers: boolean) => void;
}) {
  const styles = sheets(useKvTheme());
  const link = (icon: KvGlyph, title: string, subtitle: string, onAnswers: boolean) => (
    <KvTouchable
      style={[styles.row, styles.link, styles.inset]}
      testId="sub_test_result_solution_button"
      onPress={() => onOpen(onAnswers)}
    >
      <Icon kvIcon name={icon} size="medium" color="success" />
      <KvView style={styles.fill}>
        <H3 text={title} />
        <Span text={subtitle} />
      </KvView>
      {hasSheet && <Span bold text="View" />}
      <Icon kvIcon name="chevron-right" color="secondary" />
    </KvTouchable>
  );
  return (
    <ReportBlock title="Solutions">
      {hasSheet && link('file-text', 'Your answers', 'Check your evaluated answer sheet', true)}
      {link('award', 'Model solution', 'Sample solution by Kovani', false)}
    </ReportBlock>
  );
}

export function StrengthsBlock({
  report: { criteria, upperBound, remarks },
}: {
  readonly report: PaperReport;
}) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  if (criteria.length === 0) return null;
  return (
    <ReportBlock title="Strengths">
      <StrengthRadarChart data={criteria} maxValue={upperBound} lineStokeColor={theme.colors.orange} />
      {criteria.map(({ content, score }) => (
        <KvView key={content} style={[styles.row, styles.inset]}>
          <P color="primary" text={content} numberOfLines={1} style={styles.fill} />
          <H3 text={`${score} /${upperBound} `} />
        </KvView>
      ))}
      {remarks ? (
        <KvView style={[styles.advice, styles.inset]}>
          <KvView style={styles.row}>
            <Icon name="lightbulb-outline" size="mid" color="highlight" />
            <H3 text="Evaluator’s Advice" />
          </KvView>
          <P color="secondary" text={remarks} />
        </KvView>
      ) : null}
    </ReportBlock>
  );
}

export function OverviewTable({
  overview,
  isExpired,
}: Pick<PaperReport, 'overview'> & { readonly isExpired: boolean }) {
  const styles = sheets(useKvTheme());
  if (overview.length === 0) return null;
  const hasTimes = overview.every(({ seconds }) => seconds > 0);
  const rows = [
    ['Overview', 'You', 'Others', 'Topper'],
    ...(hasTimes
      ? [['Time Taken', ...overview.map(({ seconds }) => getHoursMinutesSeconds(seconds).trim())]]
      : []),
    ['Questions attempted', ...overview.map(({ attempted }) => attempted ?? '-')],
    [
      'Marks missed',
      ...overview.map(({ missed }, index) => (index === 0 && isExpired ? 'NA' : (missed ?? '-'))),
    ],
  ];
  return (
    <KvView style={styles.inset}>
      {rows.map((cells, row) => (
        <KvView key={cells[0]} style={[styles.row, styles.line]}>
          {['name', 'you', 'others', 'topper'].map((column, index) => (
            <Span
              key={column}
              bold={row === 0}
              color="primary"
              text={cells[index]}
              style={index === 0 ? styles.fill : styles.cell}
            />
          ))}
        </KvView>
      ))}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1, gap: T.SPACING_DWARF },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  scores: { gap: T.SPACING_XSMALL, margin: T.SPACING_SMALL, marginTop: T.SPACING_TINY },
  stat: {
    flex: 1,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV2,
  },
  inset: { marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_XSMALL },
  link: {
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.border,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  advice: {
    gap: T.SPACING_MINIMUM,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBgV5,
  },
  line: {
    paddingVertical: T.SPACING_XSMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderBottomColor: colors.divider,
  },
  cell: { flex: 1, textAlign: 'center' },
}));
