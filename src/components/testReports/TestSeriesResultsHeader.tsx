/*
 * Heads a result page with the test's title, date, size and buttons. The date comes from
 * shownDate, which is exported so that other blocks of the page choose and format the same date.
 * Whatever is absent from the props is left out of the header rather than shown as a blank.
 */
import { marksWithUnit } from '@kovani/app/models/quiz/testReport';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readDate } from '@kovani/app/utils/calendar';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';

export interface AttemptDates {
  readonly currentSessionStartDate?: string;
  /** Shown in place of the start for a scholarship test. */
  readonly sessionEndDate?: string;
  /**
   * Chooses which of the two dates is shown, the order of day and month, and 'Submitted' or
   * 'Conducted' in the header.
   */
  readonly isScholarshipTest?: boolean;
}

interface Props extends AttemptDates {
  readonly title: string;
  readonly durationMinutes: number;
  readonly totalMarks: number;
  readonly noOfQuestions: number;
  readonly onViewSolutionPress?: () => void;
  /**
   * The re-attempt button exists only when this is passed, whereas the solutions button is
   * rendered either way.
   */
  readonly onReAttemptPress?: () => void;
}

/** The parts of the date that a result page shows. */
export function shownDate({ isScholarshipTest, sessionEndDate, currentSessionStartDate }: AttemptDates) {
  const text = isScholarshipTest ? sessionEndDate : currentSessionStartDate;
  const date = text ? readDate(text) : undefined;
  // Callers get undefined both when the text is absent and when readDate yields no date, so they
  // need a single check. The formatters below run only on text that gave a date.
  if (!date) return undefined;
  // For the 5th, a scholarship test gets '5' and then the month; other tests get the month and
  // then '5,', whose comma leads on to the year.
  const month = DateTimeUtils.getMonth(text);
  return {
    day: isScholarshipTest ? `${date.getDate()} ${month}` : `${month} ${date.getDate()},`,
    year: date.getFullYear(),
    time: DateTimeUtils.formatTime(text),
  };
}

export function TestSeriesResultsHeader(props: Props) {
  const { title, durationMinutes, totalMarks, noOfQuestions, isScholarshipTest, onReAttemptPress } = props;
  const { pluralize } = formatUtils;
  const date = shownDate(props);
  // No test has none, so a 0 didn't come.
  const size = [
    durationMinutes > 0 && pluralize(durationMinutes, 'min'),
    totalMarks > 0 && marksWithUnit(totalMarks),
    noOfQuestions > 0 && pluralize(noOfQuestions, 'question'),
  ].filter(Boolean);
  // Absent parts were filtered out before the join, so no stray bullet appears: with totalMarks 0,
  // one bullet stands between minutes and questions.
  return (
    <KvView style={HEADER}>
      <H2 text={title} />
      {date && (
        <Span
          text={`${isScholarshipTest ? 'Submitted' : 'Conducted'} on ${date.day} ${date.year} at ${date.time}`}
        />
      )}
      <P color="secondary" text={size.join(' • ')} />
      <ButtonRow>
        <Button
          size="fullWidth"
          label="View solutions"
          testId="test_result_view_solutions_button"
          onPress={props.onViewSolutionPress}
        />
      </ButtonRow>
      {onReAttemptPress && (
        <ButtonRow>
          <Button
            size="fullWidth"
            type="hollow"
            label="Re-attempt test"
            testId="test_result_re_attempt_button"
            onPress={onReAttemptPress}
          />
        </ButtonRow>
      )}
    </KvView>
  );
}

const HEADER = { padding: T.SPACING_SMALL, gap: T.SPACING_TINY };
